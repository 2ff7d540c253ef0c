/*
 * Opens a match summary whose ads come from a TestingAdProvider and checks that the offered bonus
 * is paid once or not at all. OpenSummary prepares ads, profile and menu; the tests then press a
 * button or ask the placements what they can show.
 */
using Brakka.Commerce;
using Brakka.Menus;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Tests.Commerce;

/// <summary>A quarter more for the match, for an ad that is over at once here.</summary>
public class MatchBonusTests : RuntimeTest
{
    static int Dollars => PlayerProfile.Main!.GetCurrencyAmount(CurrencyType.Soft);

    [Theory]
    [InlineData("watch", true)]
    [InlineData("watch and go on", true)]
    [InlineData("decline", false)]
    public void Who_watches_is_paid_once_also_when_the_summary_is_closed(string answer, bool isPaid)
    {
        var summary = OpenSummary();
        var offer = summary.EarningsDisplay.RewardedAdDisplay;
        Assert.True(offer.Show);
        int before = Dollars, bonus = offer.AdditionalEarningsDisplay.SoftCounter.TargetValue;
        // With a bonus of 0 the paid cases would pass without any payment.
        Assert.NotEqual(0, bonus);
        (answer == "decline" ? offer.DeclineButton : offer.ClaimButton).OnClick.Raise();
        // Closes the summary right after the click, while the reward may still be on its way: it
        // must be neither lost nor paid twice.
        if (answer == "watch and go on") MenuManager.DeactivateMenus();
        Pass(2);
        Assert.Equal(before + (isPaid ? bonus : 0), Dollars);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Who_paid_for_no_ads_is_still_offered_a_bonus()
    {
        OpenSummary();
        // Buying off the ads stops the Main placement, but not the one that rewards the player.
        BrakkaAdManager.AreAdsRemoved = true;
        var placements = BrakkaAdManager.Instance.DefaultAdPlacements;
        Assert.Equal((true, false), (placements.MatchReward!.CanShow(), placements.Main!.CanShow()));
    }

    static MatchSummaryMenu OpenSummary()
    {
        PlayWithAds();
        var network = SceneObject.Create("Ads over at once").Add<TestingAdProvider>();
        network.Object.KeepForever();
        // The first provider of each placement is replaced; a missing placement or an empty list
        // throws here.
        foreach (string name in new[] { "Main", "MatchReward" }) Assets.Find<AdPlacement>("Ads/Placements/" + name)!.AdProviders[0].AdProvider = network;
        HalcyraCore.KickStart();
        BrakkaAdManager.Instance.PrivacySettings.RequirePersonalizationChoice = false;
        if (!PlayerProfileManager.IsProfileLoaded) PlayerProfileManager.Instance.LoadMainProfile();
        Pass(0.1);
        var summary = MenuManager.ActivateMenu<MatchSummaryMenu>()!;
        summary.ShowSample();
        // The offer is looked at right after this, so the wait has to cover what the summary shows
        // before it.
        Pass(40);
        return summary;
    }
}
