using Brakka.Progression;
using Brakka.Storage;

namespace Brakka.Rules;

/// <summary>Follows one player through a match: the one in front of the screen, or a bot of this host.</summary>
public sealed class PlayerStatsTracker
{
    readonly ChallengeTracker challenges;

    public PlayerStatsTracker(BrakkaGameState match, BrakkaPlayerState player)
    {
        Player = player;
        Profile = player.IsLocalPlayer && !player.IsBot ? BrakkaPlayerProfile.Instance : null;
        Progression = new(Profile);
        challenges = new(match, player);
        challenges.OnChallengeCompleted += OnChallengeCompletedInternal;
        player.OnKillsChanged += OnKillsChanged;
        player.OnDeathsChanged += OnDeathsChanged;
    }

    public BrakkaPlayerState Player { get; }

    /// <summary>None for a bot.</summary>
    public BrakkaPlayerProfile? Profile { get; }

    public PlayerProgression Progression { get; }

    /// <summary>The match stands in the profile.</summary>
    public bool HasBeenWritten { get; private set; }

    public event Action<BrakkaPlayerState, Challenge>? OnChallengeCompleted;

    /// <summary>A match of the player has come into his profile.</summary>
    public static event Action? OnStatsWritten;

    public void ResetTracking()
    {
        Progression.Clear();
        HasBeenWritten = false;
    }

    /// <summary>Adds the match to what the player has done in his life, once.</summary>
    public void WriteStats(bool isCompleted, bool isWon)
    {
        if (HasBeenWritten || Profile is not { } profile) return;
        HasBeenWritten = true;
        profile.MatchesPlayed++;
        if (isCompleted) profile.MatchesCompleted++;
        if (isWon) profile.MatchesWon++;
        profile.Score += Progression.RoundXp + Progression.ChallengeXp;
        profile.Kills += Progression.Kills;
        profile.Deaths += Progression.Deaths;
        profile.PlayTime += (uint)Math.Round(Progression.PlayTime);
        challenges.SaveProgress();
        OnStatsWritten.InvokeEach();
    }

    public void Destroy()
    {
        challenges.Destroy();
        Player.OnKillsChanged -= OnKillsChanged;
        Player.OnDeathsChanged -= OnDeathsChanged;
    }

    void OnChallengeCompletedInternal(Challenge challenge)
    {
        Progression.AddCompletedChallenge(challenge);
        OnChallengeCompleted.InvokeEach(Player, challenge);
    }

    void OnKillsChanged(BrakkaPlayerState player, int oldKills, int newKills) => Progression.AddKills(newKills - oldKills);
    void OnDeathsChanged(BrakkaPlayerState player, int oldDeaths, int newDeaths) => Progression.AddDeaths(newDeaths - oldDeaths);
}
