using Brakka.Rules;

namespace Brakka.Progression;

/// <summary>Watches one player of a match for the challenges that can be done there.</summary>
public sealed class ChallengeTracker
{
    readonly BrakkaGameState match;
    readonly BrakkaPlayerState player;
    readonly List<(Challenge Original, Challenge Copy)> challenges = [];

    /// <summary>The match is in the books. Cars that still roll into each other bring nothing more.</summary>
    bool isSaved;

    public ChallengeTracker(BrakkaGameState match, BrakkaPlayerState player)
    {
        (this.match, this.player) = (match, player);
        foreach (var original in ChallengeManager.Instance.Challenges)
            if (original.IsGameModeSupported(match)) challenges.Add((original, Watch(original)));
        match.OnPlayerKilledEvent += OnPlayerKilled;
        match.RoundManager.OnRoundStarted += ResetTracking;
        match.RoundManager.OnRoundEnded += OnRoundEnded;
    }

    public event Action<Challenge>? OnChallengeCompleted;

    /// <summary>What the match has counted is now what the player has done in his life.</summary>
    public void SaveProgress()
    {
        foreach (var (original, copy) in challenges) original.Restore(copy.CompletionCount);
        isSaved = true;
    }

    public void Destroy()
    {
        match.OnPlayerKilledEvent -= OnPlayerKilled;
        match.RoundManager.OnRoundStarted -= ResetTracking;
        match.RoundManager.OnRoundEnded -= OnRoundEnded;
        foreach (var (_, copy) in challenges) copy.Destroy();
        challenges.Clear();
    }

    Challenge Watch(Challenge original)
    {
        var copy = original.Copy();
        copy.Restore(original.CompletionCount);
        copy.Player = player;
        copy.ResetTracking();
        copy.OnCompleted += _ => OnCompleted(original);
        return copy;
    }

    void OnCompleted(Challenge challenge)
    {
        Log.Info($"{player.Name} completed challenge \"{challenge.Name}\".");
        ChallengeManager.Tell(player, challenge);
        OnChallengeCompleted.InvokeEach(challenge);
    }

    void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        if (isSaved) return;
        foreach (var (_, copy) in challenges) copy.OnPlayerKilled(receiver, instigator);
    }

    void ResetTracking()
    {
        isSaved = false;
        foreach (var (_, copy) in challenges) copy.ResetTracking();
    }

    /// <summary>Whoever came after the end hears of it too, and has done nothing for it.</summary>
    void OnRoundEnded()
    {
        if (match.RoundManager.JoinedAfterRoundEnded) return;
        foreach (var (_, copy) in challenges) copy.OnRoundEnded();
    }
}
