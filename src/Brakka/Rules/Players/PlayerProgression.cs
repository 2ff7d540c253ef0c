using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Economy;

namespace Brakka.Rules;

/// <summary>
/// What a match has brought one player so far, by where it came from. For the player of this device, xp enters the profile at
/// the same moment.
/// </summary>
/// <param name="profile">None for a bot, and to try out how it is shown.</param>
public sealed class PlayerProgression(BrakkaPlayerProfile? profile = null)
{
    /// <summary>Dollars for each xp.</summary>
    public const float XpToMatchRewardMultiplier = 0.5f;

    readonly Dictionary<Challenge, int> completedChallenges = [];
    readonly List<Daily> completedDailies = [];

    /// <summary>How often each was done.</summary>
    public IReadOnlyDictionary<Challenge, int> CompletedChallenges => completedChallenges;
    public IReadOnlyList<Daily> CompletedDailies => completedDailies;

    /// <summary>Those of the profile when the match began.</summary>
    public int StartingLevel { get; private set; } = profile?.Level ?? 0;
    public int StartingXp { get; private set; } = profile?.Xp ?? 0;

    /// <summary>From the score.</summary>
    public int RoundXp { get; private set; }
    public int ChallengeXp { get; private set; }
    public int DailyXp { get; private set; }

    /// <summary>What multipliers add to the others at the end.</summary>
    public int BonusXp { get; private set; }

    public int TotalXp => RoundXp + ChallengeXp + DailyXp + BonusXp;

    /// <summary>The dollars of the match.</summary>
    public int MatchCurrencyReward { get; private set; }

    /// <summary>The match is paid: what comes later would stand on no card, and counts no more.</summary>
    public bool HasBeenFinalized { get; private set; }

    public int Kills { get; private set; }
    public int Deaths { get; private set; }

    public double StartTime { get; private set; } = Clock.UnscaledTime;

    /// <summary>Seconds.</summary>
    public double PlayTime => Clock.UnscaledTime - StartTime;

    /// <summary>A new round begins.</summary>
    public void Clear()
    {
        (StartingLevel, StartingXp) = (profile?.Level ?? 0, profile?.Xp ?? 0);
        RoundXp = ChallengeXp = DailyXp = BonusXp = MatchCurrencyReward = Kills = Deaths = 0;
        completedChallenges.Clear();
        completedDailies.Clear();
        HasBeenFinalized = false;
        StartTime = Clock.UnscaledTime;
    }

    public void AddRoundXp(int amount)
    {
        if (amount <= 0 || HasBeenFinalized) return;
        RoundXp += amount;
        profile?.AddXp(amount);
    }

    /// <summary>A bonus that is known only once all else is settled.</summary>
    public void AddLateXp(int amount)
    {
        RoundXp += amount;
        profile?.AddXp(amount);
    }

    /// <summary>The cards count up so much: they begin where that ends at the profile's xp.</summary>
    public void BeginBefore(int shownXp)
    {
        if (profile is null) return;
        var ranks = BrakkaPlayerProfileManager.Instance;
        (StartingLevel, StartingXp) = (profile.Level, profile.Xp - shownXp);
        while (StartingXp < 0 && StartingLevel > ranks.StartingLevel) StartingXp += ranks.GetRank(--StartingLevel)!.MaxXp;
        StartingXp = Math.Max(StartingXp, 0);
    }

    public void AddCompletedChallenge(Challenge challenge)
    {
        completedChallenges[challenge] = completedChallenges.GetValueOrDefault(challenge) + 1;
        ChallengeXp += challenge.XpReward;
        profile?.AddXp(challenge.XpReward);
    }

    /// <summary>It has paid by itself.</summary>
    public void AddCompletedDaily(Daily daily)
    {
        completedDailies.Add(daily);
        DailyXp += daily.XpReward;
    }

    public int GetDailyCurrencyReward(CurrencyType type) => completedDailies.Sum(daily => daily.GetCurrencyReward(type));

    public void AddKills(int amount) => Kills += Math.Max(amount, 0);
    public void AddDeaths(int amount) => Deaths += Math.Max(amount, 0);

    /// <summary>Settles the match, once.</summary>
    public void FinalizeXp()
    {
        if (HasBeenFinalized) return;
        HasBeenFinalized = true;
        BonusXp = BrakkaPlayerProfileManager.Instance.AddXpMultipliers(TotalXp) - TotalXp;
        MatchCurrencyReward = (int)MathF.Round(TotalXp * XpToMatchRewardMultiplier);
    }
}
