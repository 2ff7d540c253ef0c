/*
 * Shows a reward and pays it into the profile when the player claims it. SetReward has to come
 * before the claim, because Claim pays whatever RewardAmount holds, and that is 0 at first. Until
 * the claim, neither the back button nor the background leads out.
 */
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Hands out dollars for an ad. The way out opens when they are claimed.</summary>
public sealed class AdRewardMenu : Menu
{
    public Label ClaimedText = null!, CurrencyAmountText = null!;
    public HcButton ClaimButton = null!, BackgroundButton = null!;

    public int RewardAmount { get; private set; }

    public void SetReward(int amount)
    {
        RewardAmount = amount;
        CurrencyAmountText.Text = $"{amount:N0}";
    }

    public override void ShowSample() => SetReward(250);

    protected override void OnCreate()
    {
        base.OnCreate();
        SetClaimed(false);
        ClaimButton.OnClick.Add(_ => Claim());
        BackgroundButton.OnClick.Add(_ => Close());
    }

    void SetClaimed(bool isClaimed)
    {
        // One flag sets all three, and SupportsBackButton doubles as the mark that the reward has
        // been claimed.
        SupportsBackButton = ClaimedText.Object.IsActive = BackgroundButton.Object.IsActive = isClaimed;
        ClaimButton.Object.IsActive = !isClaimed;
    }

    void Claim()
    {
        // A second press pays nothing.
        if (SupportsBackButton) return;
        SetClaimed(true);
        UiEffects.Pulsate(ClaimedText, 0.3f, 1, new(1.5f));
        BrakkaPlayerProfile.Instance?.AdjustCurrencyAmount(new(CurrencyType.Soft, RewardAmount));
        PlayFabManager.ResetUploadLimiter();
        // Set after the amount has changed, so that the save includes it.
        PlayerProfileManager.IsSavePending = true;
        AnalyticsManager.TrackEvent("ads.rewarded.claimed", new EventParameter("unit", "match_end"), new EventParameter("currency", "Soft"), new EventParameter("amount", RewardAmount));
    }
}
