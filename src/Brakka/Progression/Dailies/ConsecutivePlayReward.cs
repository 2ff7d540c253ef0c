/*
 * Describes what one day of a streak pays. RetentionManager files it under its Day and offers it;
 * Extend then credits the profile, asks for a save and reports the claim.
 */
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Progression;

/// <summary>For coming back on so many days, one after the other.</summary>
public sealed class ConsecutivePlayReward : DataAsset
{
    /// <summary>Counted from 1.</summary>
    public int Day = 1;

    public Sprite? Icon;
    public CurrencyAmount[] CurrencyRewards = [new(CurrencyType.Soft, 100), new(CurrencyType.Hard, 10)];

    /// <summary>
    /// Takes the first entry of that type: with the default rewards, Soft gives 100 and Hard gives
    /// 10.
    /// </summary>
    public int GetReward(CurrencyType type) => Array.Find(CurrencyRewards, reward => reward.CurrencyType == type).Amount;

    /// <summary>Pays it.</summary>
    public void Extend()
    {
        foreach (var reward in CurrencyRewards) BrakkaPlayerProfile.Instance?.AdjustCurrencyAmount(reward);
        PlayerProfileManager.IsSavePending = true;
        AnalyticsManager.TrackEvent("retention.consecutiveplay.rewardclaimed",
            new EventParameter("day", Day), new("reward_soft", GetReward(CurrencyType.Soft)), new("reward_hard", GetReward(CurrencyType.Hard)));
    }
}
