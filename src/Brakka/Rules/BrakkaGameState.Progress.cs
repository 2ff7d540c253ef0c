using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Sessions;
using Halcyra.Storage;

namespace Brakka.Rules;

// What a match brings the player in front of this screen.
public abstract partial class BrakkaGameState
{
    public PlayerStatsManager StatsManager { get; private set; } = null!;

    /// <summary>What is over is paid and counts as played; what runs is counted if the player leaves.</summary>
    protected virtual bool IsMatchOver => RoundManager.HasRoundEnded;
    protected virtual bool IsMatchInProgress => RoundManager.IsRoundInProgress;

    /// <summary>
    /// Pays the match and writes it into the profile, all in one save, as soon as the last points have come back from the host.
    /// Whoever leaves earlier gets it on the way out; who leaves while the round runs is paid nothing.
    /// </summary>
    protected void SettleMatch()
    {
        if (RoundManager.JoinedAfterRoundEnded || StatsManager.LocalPlayerTracker is not { HasBeenWritten: false, Progression.HasBeenFinalized: false } tracker) return;
        if (IsMatchOver) PayMatch(tracker.Progression);
        else if (!IsMatchInProgress) return;
        if (!CheatDetector.HasDetectedCheat) tracker.WriteStats(IsMatchOver, isWon: IsMatchOver && LocalPlayerRanking == 1);
        PlayerProfileManager.IsSavePending = true;
    }

    void PayMatch(PlayerProgression progression)
    {
        progression.FinalizeXp();
        if (progression.BonusXp > 0) RewardManager.AddFreshnessReward(progression.BonusXp);
        AddMatchRewards(progression);
        RewardStorage.ExtendRewards();
    }

    protected virtual void AddMatchRewards(PlayerProgression progression) =>
        RewardManager.AddMatchReward(LocalPlayerRanking, progression.RoundXp, new CurrencyAmount(CurrencyType.Soft, progression.MatchCurrencyReward));

    /// <summary>The host hears of it, and adds to the score.</summary>
    void OnChallengeCompleted(BrakkaPlayerState player, Challenge challenge)
    {
        var told = new ChallengeCompletedMessage { ControllerId = player.ControllerId, ChallengeId = challenge.Id };
        if (player.IsBot)
        {
            ServerTransport.SendLocal(MatchMessage.ChallengeCompleted, told);
            return;
        }
        AnalyticsManager.TrackEvent("player.challenge.completed", new EventParameter("challenge", challenge.Id));
        RewardManager.AddChallengeReward(challenge);
        ServerTransport.Send(MatchMessage.ChallengeCompleted, told);
    }

    /// <summary>Everybody shall see it.</summary>
    void OnLocalPlayerLeveledUp(BrakkaPlayerProfile profile) => SendPlayerProfiles();

    protected override void OnQuit() => SettleMatch();

    protected override void OnRemoved()
    {
        if (!HalcyraCore.IsShuttingDown) SettleMatch();
        StatsManager.Destroy();
        BrakkaPlayerProfileManager.OnPlayerLeveledUp -= OnLocalPlayerLeveledUp;
        base.OnRemoved();
    }
}
