using Brakka.Storage;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>The place, the score and the money. The xp is in the profile since the moment it was earned.</summary>
public sealed class MatchReward : Reward
{
    static readonly string[] places = ["First place", "Second place", "Third place"];

    /// <summary>The best first.</summary>
    public Sprite[] WinnerTrophies = [];

    /// <summary>For everybody else.</summary>
    public Sprite? ConsolationTrophy;

    /// <summary>Counted from 1.</summary>
    public int RankingPosition { get; set; }
    public int MatchXp { get; set; }
    public IReadOnlyList<CurrencyAmount> CurrencyRewards { get; set; } = [];

    public override int Xp => MatchXp;
    public override IReadOnlyList<CurrencyAmount> CurrencyAmounts => CurrencyRewards;
    public override string Reason => RankingPosition < 1 ? "Took part" : places.ElementAtOrDefault(RankingPosition - 1) ?? $"{RankingPosition}th place";
    public override Sprite? Picture => WinnerTrophies.ElementAtOrDefault(RankingPosition - 1).OrNull() ?? ConsolationTrophy;

    public override void ConfigureTestData() => (RankingPosition, MatchXp, CurrencyRewards) =
        (Chance.Int(1, 5), Chance.Int(100, 2000), [new(CurrencyType.Soft, Chance.Int(500, 2000)), new(CurrencyType.Hard, Chance.Int(5, 50))]);

    protected override void Pay()
    {
        foreach (var amount in CurrencyRewards)
            if (amount.Amount > 0) BrakkaPlayerProfile.Instance?.AdjustCurrencyAmount(amount);
    }
}

/// <summary>Paid when it was done.</summary>
public sealed class ChallengeReward : Reward
{
    public Challenge? Challenge { get; set; }

    public override int Xp => Challenge.OrNull()?.XpReward ?? 0;
    public override string Reason => Challenge.OrNull()?.Name ?? "";
    public override Sprite? Picture => Challenge.OrNull()?.RibbonSprite;

    public override void ConfigureTestData() => Challenge = Chance.Pick(ChallengeManager.Instance.Challenges);
}

/// <summary>Paid when it was done.</summary>
public sealed class DailyReward : Reward
{
    public Daily? Daily { get; set; }

    public override int Xp => Daily.OrNull()?.XpReward ?? 0;
    public override string Reason => Daily.OrNull()?.Difficulty == DailyDifficulty.High ? "Bonus daily completed!" : "Daily completed!";
    public override IReadOnlyList<CurrencyAmount> CurrencyAmounts => Daily.OrNull()?.CurrencyRewards ?? [];

    public override void ConfigureTestData() => Daily = Chance.Pick(RetentionManager.Instance.Dailies);
}

/// <summary>More xp for whoever has just changed something on a car.</summary>
public sealed class FreshnessReward : Reward
{
    public int FreshnessXp { get; set; }

    public override int Xp => FreshnessXp;
    public override string Reason => "Fresh from the garage";

    public override void ConfigureTestData() => FreshnessXp = Chance.Int(500, 1500);

    protected override void Pay() => BrakkaPlayerProfile.Instance?.AddXp(FreshnessXp);
}

/// <summary>The pins of a bowling round. They pay once more beside the score, as challenges do.</summary>
public sealed class PinsClearedReward : Reward
{
    int xp;

    public int PinsCleared { get; private set; }

    public override int Xp => xp;
    public override string Reason => $"{PinsCleared} {(PinsCleared > 1 ? "pins" : "pin")} cleared";

    public void Configure(int totalPinsCleared, int totalXp) => (PinsCleared, xp) = (totalPinsCleared, totalXp);

    public override void ConfigureTestData()
    {
        int pins = Chance.Int(1, 10);
        Configure(pins, 10 * pins);
    }

    protected override void Pay() => BrakkaPlayerProfile.Instance?.AddXp(xp);
}

/// <summary>Bowling rounds in a row that left no pin. It came as score, so this only shows it.</summary>
public sealed class ClearStreakReward : Reward
{
    int xp;

    public int ClearStreak { get; private set; }

    public override int Xp => xp;
    public override string Reason => $"Clear streak x{ClearStreak}";

    public void Configure(int clearStreak, int totalXp) => (ClearStreak, xp) = (clearStreak, totalXp);

    public override void ConfigureTestData()
    {
        int streak = Chance.Int(1, 5);
        Configure(streak, 100 * streak);
    }
}

/// <summary>What a bowling round earned, and the xp of its challenges.</summary>
public sealed class RoundCompletionReward : Reward
{
    int xp;
    CurrencyAmount[] currencyRewards = [];

    public override int Xp => xp;
    public override IReadOnlyList<CurrencyAmount> CurrencyAmounts => currencyRewards;
    public override string Reason => "Round completed";

    public void Configure(int newXp, params CurrencyAmount[] newCurrencyRewards) => (xp, currencyRewards) = (newXp, newCurrencyRewards);

    public override void ConfigureTestData() =>
        Configure(Chance.Int(100, 1000), new(CurrencyType.Soft, Chance.Int(100, 1000)), new(CurrencyType.Hard, Chance.Int(1, 10)));

    protected override void Pay()
    {
        foreach (var amount in currencyRewards) BrakkaPlayerProfile.Instance?.AdjustCurrencyAmount(amount);
    }
}
