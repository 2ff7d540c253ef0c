using Brakka.Storage;
using Halcyra.Storage;

namespace Brakka.Progression;

// The reward for coming back each day.
public sealed partial class RetentionManager
{
    ConsecutivePlayReward?[] consecutivePlayRewards = [];

    /// <summary>By day: the first one is for day 1.</summary>
    public IReadOnlyList<ConsecutivePlayReward?> ConsecutivePlayRewards => consecutivePlayRewards;

    public int MaxConsecutivePlayStreak => consecutivePlayRewards.Length;

    /// <summary>Earned by this start of the game, and not shown yet.</summary>
    public static ConsecutivePlayReward? ConsecutivePlayReward { get; private set; }

    /// <summary>Days since the first one in a row.</summary>
    public static int GetConsecutivePlayStreak() => BrakkaPlayerProfile.Instance is { } profile ? GetStreak(profile) : 0;

    /// <summary>For who shows it: it is offered once.</summary>
    public static void ClearConsecutivePlayReward() => ConsecutivePlayReward = null;

    public void ExtendConsecutivePlayReward(int day)
    {
        if (day < 1 || day > consecutivePlayRewards.Length || consecutivePlayRewards[day - 1].OrNull() is not { } reward)
        {
            LogWarning($"Could not extend consecutive play reward because there's no reward for day {day}.");
            return;
        }
        Debug($"Extending consecutive play reward for day {day}.");
        ConsecutivePlayReward = reward;
    }

    static int GetStreak(BrakkaPlayerProfile profile) => DateTimeTools.GetElapsedDays(profile.RetentionModule.ConsecutivePlayStartDate, DateTimeTools.Now);

    /// <summary>
    /// The first start of a day earns something. Whoever has missed a day, or has had all rewards, begins again with the first;
    /// so does he whose clock was ahead when he began.
    /// </summary>
    void InvalidateConsecutivePlay(BrakkaPlayerProfile profile)
    {
        int elapsed = DateTimeTools.GetElapsedDays(profile.LastStartup, DateTimeTools.Now);
        if (elapsed <= 0) return;
        if (elapsed > 1 || GetStreak(profile) < 1 || GetStreak(profile) > MaxConsecutivePlayStreak)
        {
            Debug($"Resetting consecutive play streak (finished: {elapsed == 1}).");
            profile.RetentionModule.ConsecutivePlayStartDate = DateTimeTools.Now.Date.AddDays(-1);
        }
        ExtendConsecutivePlayReward(GetStreak(profile));
        PlayerProfileManager.IsSavePending = true;
    }

    void LoadConsecutivePlayRewards()
    {
        var rewards = ResourcesManager.LoadAll<ConsecutivePlayReward>("Retention/ConsecutivePlayRewards");
        consecutivePlayRewards = new ConsecutivePlayReward?[rewards.Select(reward => reward.Day).Append(0).Max()];
        foreach (var reward in rewards)
            if (reward.Day < 1) LogWarning($"Consecutive play reward \"{reward.Name}\" has an invalid day \"{reward.Day}\". Ignoring.");
            else consecutivePlayRewards[reward.Day - 1] = reward;
        for (int i = 0; i < consecutivePlayRewards.Length; i++)
            if (!consecutivePlayRewards[i].Exists()) LogWarning($"Missing a consecutive play reward for day {i + 1}.");
    }
}
