/*
 * Shows a bowling result and plays rewarded ads against it, to see which of them change the
 * player's money. Watch takes an ad from loading to its end and is given the way to open it:
 * directly through AdManager, or by the menu's own button.
 */
using Brakka.Menus;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;

namespace Tests.Menus;

public class BowlingResultTests : RuntimeTest
{
    static int Dollars => BrakkaPlayerProfile.Instance!.GetCurrencyAmount(CurrencyType.Soft);

    [Fact]
    public void Its_own_ad_doubles_the_pay_once_and_no_other_does()
    {
        HalcyraCore.KickStart();
        Pass(0.5);
        (PrivacyManager.Instance.Get<IConsentForm>() as Component).OrNull()?.Destroy(); // Nobody is there to be asked.
        Pass(0.1);
        var menu = MenuManager.ActivateMenu<BowlingArcadeScoreboardMenu>()!;
        menu.ShowSample();
        // Taken after the sample is shown, so the difference below holds just what the ads add.
        int before = Dollars;
        Watch(Assets.Find<RewardedAdPlacement>("Ads/Placements/MatchReward")!, placement => AdManager.Instance.ShowAd(new AdShowParameters(placement, AdRestrictionMask.None)));
        Assert.Equal(before, Dollars);
        // The second viewing must not pay. The shown 78 doubles to 156, so the balance rises by 78
        // once, not by 156.
        for (int i = 0; i < 2; i++) Watch(menu.RewardedAdBox.AdPlacement!, _ => menu.RewardedAdBox.Button.Press());
        Assert.Equal((before + 78, "156 earned!"), (Dollars, menu.TotalEarningsText.Text));
    }

    /// <summary>To its end. The network answers from another thread.</summary>
    static void Watch(RewardedAdPlacement placement, Action<RewardedAdPlacement> show)
    {
        var provider = placement.AdProviders[0].Provider!;
        if (!provider.HasInitialized) provider.InitializeSdk();
        // Waits for the ad to load, but gives up after 500 steps so that a silent provider fails
        // the next check instead of hanging the test.
        for (int i = 0; i < 500 && !provider.IsAdCached(placement); i++) PassSlowly();
        Assert.True(provider.IsAdCached(placement));
        show(placement);
        for (int i = 0; i < 100; i++) PassSlowly();
        Pass(20);
        for (int i = 0; i < 50; i++) PassSlowly();
    }

    /// <summary>
    /// Game time alone passes without waiting for other threads. The short sleep gives the
    /// network's thread real time to answer between the steps.
    /// </summary>
    static void PassSlowly()
    {
        Pass(0.02);
        Thread.Sleep(2);
    }
}
