/*
 * Turns fallen pins into points and a finished bowling round into rewards. Initialize listens to
 * the pin machine and to the player's score, so that a fallen pin goes to AddScore and a rise of
 * that score goes on to the scoreboard. AddRoundRewards pays the streak bonus at the end.
 */
using Brakka.Progression;
using Halcyra.Economy;

namespace Brakka.Rules;

/// <summary>Points for each pin, and a bonus for whoever clears the lane round after round.</summary>
public sealed class BowlingArcadeScoreSystem : BowlingScoreSystem
{
    public BowlingArcadeScoreboard ScoreboardTemplate = null!;

    BowlingArcadeScoreboard scoreboard = null!;

    public override void Initialize(BowlingGameMode mode)
    {
        base.Initialize(mode);
        mode.PinMachine.OnPinFellOver += _ => AddScore(scoreboard.ScoreSettings.ScorePerPin);
        mode.BowlingGameState.OnScoreChanged += OnPlayerScoreChanged;
    }

    public override void AddRoundRewards(BowlingRound round)
    {
        var (settings, last) = (scoreboard.ScoreSettings, round.Turns[^1]);
        scoreboard.PinClearStreak = last.SpecialResult == BowlingSpecialResult.None ? 0 : scoreboard.PinClearStreak + 1;
        // The streak has to be set first, because the multiplier reads it. With the default 0.5 a
        // streak of 2 on 1000 points gives 1000, and a streak of 0 gives nothing.
        int bonus = (int)MathF.Ceiling(scoreboard.GetClearStreakMultiplier() * round.TotalScore);
        AddScore(bonus);
        RewardManager.AddReward<PinsClearedReward>(reward => reward.Configure(last.TotalFallenPins, last.TotalFallenPins * settings.ScorePerPin));
        if (scoreboard.PinClearStreak > 0) RewardManager.AddReward<ClearStreakReward>(reward => reward.Configure(scoreboard.PinClearStreak, bonus));
        // TotalScore is read again after AddScore, so points that the bonus put into the round are
        // paid too.
        scoreboard.LastSoftCurrencyEarnings = (int)MathF.Round(settings.ScoreToSoftCurrencyRatio * round.TotalScore);
        int challengeXp = GameMode.BrakkaGameState.StatsManager.LocalPlayerTracker?.Progression.ChallengeXp ?? 0;
        RewardManager.AddReward<RoundCompletionReward>(reward => reward.Configure(challengeXp, new CurrencyAmount(CurrencyType.Soft, scoreboard.LastSoftCurrencyEarnings)));
    }

    protected override BowlingScoreboard CreateScoreboard() => scoreboard = ScoreboardTemplate.Copy();

    /// <summary>The player's score begins anew with each turn; that of the match goes on.</summary>
    void OnPlayerScoreChanged(BrakkaPlayerState player, int oldScore, int newScore)
    {
        // A fall from 300 to 0 adds nothing, and the next rise to 100 adds 100.
        if (newScore > oldScore) scoreboard.AddScore(newScore - oldScore);
    }
}
