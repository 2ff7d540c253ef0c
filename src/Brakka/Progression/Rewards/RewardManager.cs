using Brakka.Leagues;
using Halcyra.Economy;

namespace Brakka.Progression;

/// <summary>Gives out rewards. They wait in <see cref="RewardStorage"/> until their cards are shown.</summary>
public sealed class RewardManager : Manager<RewardManager>
{
    /// <summary>One of each kind, with its card.</summary>
    public Reward[] Rewards = [];

    public static void AddMatchReward(int rankingPosition, int matchXp, params CurrencyAmount[] currencyRewards)
    {
        var reward = Create<MatchReward>();
        (reward.RankingPosition, reward.MatchXp, reward.CurrencyRewards) = (rankingPosition, matchXp, currencyRewards);
        RewardStorage.AddReward(reward);
    }

    public static void AddChallengeReward(Challenge challenge)
    {
        var reward = Create<ChallengeReward>();
        reward.Challenge = challenge;
        RewardStorage.AddReward(reward);
    }

    public static void AddDailyReward(Daily daily)
    {
        var reward = Create<DailyReward>();
        reward.Daily = daily;
        RewardStorage.AddReward(reward);
    }

    public static void AddFreshnessReward(int freshnessXp)
    {
        var reward = Create<FreshnessReward>();
        reward.FreshnessXp = freshnessXp;
        RewardStorage.AddReward(reward);
    }

    public static void AddLeagueMatchReward(PendingMatchReward matchReward)
    {
        var reward = Create<LeagueMatchReward>();
        reward.MatchReward = matchReward;
        matchReward.OnConsumed += _ => RewardStorage.RemoveUnpaid(reward);
        RewardStorage.AddReward(reward);
    }

    public static void AddLeagueReward(ChampionshipRecord record)
    {
        var reward = Create<LeagueReward>();
        reward.SetRecord(record);
        record.OnPrizesExtended += () => RewardStorage.RemoveUnpaid(reward);
        RewardStorage.AddReward(reward);
    }

    static T Create<T>() where T : Reward => Instance.Rewards.OfType<T>().First().Copy();
}

/// <summary>What was earned and isn't shown yet, in the order in which it came. It isn't saved.</summary>
public static class RewardStorage
{
    static readonly List<Reward> rewards = [];

    public static IReadOnlyList<Reward> Rewards => rewards;

    public static void AddReward(Reward reward) => rewards.Add(reward);

    /// <summary>What was claimed elsewhere has no card. One that pays just now keeps it.</summary>
    public static void RemoveUnpaid(Reward reward)
    {
        if (!reward.IsPaid) rewards.Remove(reward);
    }

    public static void RemoveRewards(Predicate<Reward> choose) => rewards.RemoveAll(choose);

    /// <summary>Whatever isn't paid yet is paid now.</summary>
    public static void ExtendRewards()
    {
        foreach (var reward in rewards) reward.Extend();
    }

    /// <summary>For who shows them: they are gone from here.</summary>
    public static Reward[] ConsumeRewards()
    {
        Reward[] consumed = [.. rewards];
        rewards.Clear();
        return consumed;
    }
}
