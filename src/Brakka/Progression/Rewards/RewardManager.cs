using Brakka.Leagues;
using Halcyra.Economy;

namespace Brakka.Progression;

/// <summary>Gives out rewards. They wait in <see cref="RewardStorage"/> until their cards are shown.</summary>
public sealed class RewardManager : Manager<RewardManager>
{
    /// <summary>One of each kind, with its card.</summary>
    public Reward[] Rewards = [];

    public static void AddMatchReward(int rankingPosition, int matchXp, params CurrencyAmount[] currencyRewards) =>
        AddReward<MatchReward>(reward => (reward.RankingPosition, reward.MatchXp, reward.CurrencyRewards) = (rankingPosition, matchXp, currencyRewards));

    public static void AddChallengeReward(Challenge challenge) => AddReward<ChallengeReward>(reward => reward.Challenge = challenge);
    public static void AddDailyReward(Daily daily) => AddReward<DailyReward>(reward => reward.Daily = daily);
    public static void AddFreshnessReward(int freshnessXp) => AddReward<FreshnessReward>(reward => reward.FreshnessXp = freshnessXp);

    public static void AddReward<T>(Action<T> configure) where T : Reward
    {
        var reward = Instance.Rewards.OfType<T>().First().Copy();
        configure(reward);
        RewardStorage.AddReward(reward);
    }

    public static void AddLeagueMatchReward(PendingMatchReward matchReward) => AddReward<LeagueMatchReward>(reward =>
    {
        reward.MatchReward = matchReward;
        matchReward.OnConsumed += _ => RewardStorage.RemoveUnpaid(reward);
    });

    public static void AddLeagueReward(ChampionshipRecord record) => AddReward<LeagueReward>(reward =>
    {
        reward.SetRecord(record);
        record.OnPrizesExtended += () => RewardStorage.RemoveUnpaid(reward);
    });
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
