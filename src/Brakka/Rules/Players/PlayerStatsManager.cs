/*
 * Gives each player or bot controlled on this peer a tracker when he joins, and passes score
 * changes and completed dailies on to its progression. Kills, deaths and challenges reach a
 * tracker through its own subscriptions. Destroy has to be called at the end, since the daily
 * event is static and would otherwise keep this object alive.
 */
using System.Diagnostics.CodeAnalysis;
using Brakka.Progression;
using Halcyra.Sessions;

namespace Brakka.Rules;

/// <summary>Keeps the books of a match for everybody who is driven on this peer.</summary>
public sealed class PlayerStatsManager
{
    readonly BrakkaGameState match;
    readonly Dictionary<PlayerState, PlayerStatsTracker> trackers = [];

    public PlayerStatsManager(BrakkaGameState match)
    {
        this.match = match;
        match.OnPlayerJoined += OnPlayerJoined;
        match.OnPlayerLeft += OnPlayerLeft;
        match.OnScoreChanged += OnScoreChanged;
        RetentionManager.OnDailyCompleted += OnDailyCompleted;
    }

    /// <summary>That of the player in front of the screen. It stays when he has left.</summary>
    public PlayerStatsTracker? LocalPlayerTracker { get; private set; }

    public event Action<BrakkaPlayerState, Challenge>? OnChallengeCompleted;

    public bool TryGetStatTracker(BrakkaPlayerState player, [NotNullWhen(true)] out PlayerStatsTracker? tracker) => trackers.TryGetValue(player, out tracker);

    public void Destroy()
    {
        RetentionManager.OnDailyCompleted -= OnDailyCompleted;
        foreach (var tracker in trackers.Values) tracker.Destroy();
        // Once he has left, his tracker is missing from the dictionary and the loop above passes
        // it by.
        LocalPlayerTracker?.Destroy();
    }

    void OnPlayerJoined(PlayerState player)
    {
        if (player is not BrakkaPlayerState { IsLocallyControlled: true } joined || trackers.ContainsKey(player)) return;
        var tracker = trackers[player] = new(match, joined);
        tracker.OnChallengeCompleted += (completing, challenge) => OnChallengeCompleted.InvokeEach(completing, challenge);
        // A bot's tracker has no profile, so it can't take this place.
        if (tracker.Profile is not null) LocalPlayerTracker ??= tracker;
    }

    void OnPlayerLeft(PlayerState player)
    {
        if (trackers.Remove(player, out var tracker) && tracker != LocalPlayerTracker) tracker.Destroy();
    }

    /// <summary>Each point is an xp.</summary>
    void OnScoreChanged(BrakkaPlayerState player, int oldScore, int newScore)
    {
        // From 100 to 125 adds 25; a fall back to 0 gives a negative amount, which AddRoundXp
        // ignores.
        if (trackers.TryGetValue(player, out var tracker)) tracker.Progression.AddRoundXp(newScore - oldScore);
    }

    void OnDailyCompleted(Daily daily) => LocalPlayerTracker?.Progression.AddCompletedDaily(daily);

    /// <summary>
    /// Reaches only players still in the dictionary; a local one who has left keeps his sums.
    /// </summary>
    public void ResetTracking()
    {
        foreach (var tracker in trackers.Values) tracker.ResetTracking();
    }
}
