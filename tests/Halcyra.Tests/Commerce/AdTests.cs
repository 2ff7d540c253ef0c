/*
 * Requests ads from a pretended network and checks when the game is held up and when it is
 * released. The constructor wires three placements to one provider and installs a manager whose
 * ads can be switched off. A test asks through Show, plays the network's part on network.Last by
 * opening, closing or failing the ad, and lets time pass. The callbacks of each request write to
 * heard, which thus holds the endings and rewards in their order.
 */
using Halcyra.Commerce;

namespace Tests;

/// <summary>An ad may hold up the game only while it is on the screen, whatever its network does.</summary>
public class AdTests : RuntimeTest
{
    readonly InterstitialAdPlacement main = new() { Id = "main" };
    readonly RewardedAdPlacement bonus = new() { Id = "bonus" };
    readonly AppOpenAdPlacement greeting = new() { Id = "greeting", Type = AdType.AppOpenAd };
    readonly PretendedNetwork network;
    readonly List<string> heard = [];

    public AdTests()
    {
        PlayWithAds();
        HalcyraCore.Instance.RemoveManager(typeof(PrivacyManager)); // Without it there is nothing to ask the player.
        var house = SceneObject.Create("House").Add<PretendedNetwork>();
        var provider = house.Object.Add<AdMobAdProvider>();
        // The network has to outlive the scene, because some tests load another one and go on
        // using it.
        house.Object.KeepForever();
        network = house;
        foreach (var placement in new AdPlacement[] { main, bonus, greeting }) placement.AdProviders.Add(new() { AdProvider = provider });
        SettingsManager.Settings.AddSetting("admob_unitid", "any");
        var manager = SceneObject.Create("Ads").Add<RemovableAds>();
        manager.AdPlacementDatabase = new() { Placements = [main, bonus, greeting] };
        HalcyraCore.Instance.AddManager(manager);
        _ = AdManager.Instance;
        Pass(0.1);
    }

    [Fact]
    public void From_opened_to_closed_it_is_silent_and_no_other_ad_comes()
    {
        Assert.True(Show(main));
        // The sound is off from the request on, before the network has opened anything.
        Assert.Equal(0, Restraint.Sound.Value);
        Assert.False(bonus.CanShow());
        // Show lifts the restrictions of the placement, so this refusal comes from the ad already
        // under way.
        Assert.False(Show(bonus));
        network.Last.Open();
        // Far longer than the wait after which an ad that shows nothing is given up: once opened,
        // an ad isn't ended by time.
        Pass(20);
        Assert.True(AdManager.Instance.IsShowingInterstitial);
        network.Last.Close();
        AssertOver("main closed");
        Assert.True(Show(bonus));
    }

    public enum Trouble { Throws, FailsToShow, ShowsNothing, ClosesSilently, SceneEnds }

    [Theory]
    [InlineData(Trouble.Throws, 0.1)]
    [InlineData(Trouble.FailsToShow, 0.1)]
    [InlineData(Trouble.ShowsNothing, 5.1)]
    [InlineData(Trouble.ClosesSilently, 0.1)]
    [InlineData(Trouble.SceneEnds, 0.1)]
    public void Each_ad_ends_once_and_what_its_network_tells_later_changes_nothing(Trouble trouble, double patience)
    {
        network.Throws = trouble == Trouble.Throws;
        // A network that throws makes the request itself fail; in the other cases the trouble
        // starts after a successful one.
        Assert.Equal(trouble != Trouble.Throws, Show(main));
        network.Throws = false;
        var ad = network.Last;
        // These two troubles befall an ad that is already on the screen.
        if (trouble is Trouble.ClosesSilently or Trouble.SceneEnds) ad.Open();
        Pass(0.1);
        if (trouble == Trouble.FailsToShow) ad.Fail();
        if (trouble == Trouble.ClosesSilently) ad.IsOnScreen = false;
        if (trouble == Trouble.SceneEnds) Scenes.Load("Splash");
        // ShowsNothing gets no event at all, so only time can end it, hence its 5.1 seconds.
        Pass(patience);
        AssertOver("main closed");
        Assert.False(ad.IsOnScreen);
        heard.Clear();
        Assert.True(Show(bonus));
        // The old ad reports its close while bonus is under way. If that weren't tied to its own
        // request, bonus would end with it.
        ad.Close();
        Pass(0.1);
        Assert.Empty(heard);
        Assert.True(AdManager.Instance.IsShowingInterstitial);
    }

    [Fact]
    public void An_ad_that_comes_with_a_new_scene_stays()
    {
        // The request is made while the scene's loading is being announced, unlike SceneEnds,
        // where the ad was open before the load and ends with it.
        Scenes.Loaded += _ => Show(main);
        Scenes.Load("Splash");
        Pass(0.1);
        network.Last.Open();
        Pass(1);
        Assert.True(AdManager.Instance.IsShowingInterstitial);
    }

    [Fact]
    public void A_reward_reaches_who_asked_for_it_however_late_it_comes()
    {
        Show(bonus);
        var rewarded = network.Last;
        rewarded.Open();
        rewarded.Close();
        Pass(0.1);
        Show(main);
        // By now main is the current ad, so the reward must find its way by the request and not by
        // what is showing.
        rewarded.Earn();
        Pass(0.1);
        Assert.Equal(["bonus closed", "bonus rewarded"], heard);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("another ad is open", false)]
    [InlineData("no ads", false)]
    [InlineData("he left for the store", false)]
    public void An_ad_greets_who_comes_back_unless_something_speaks_against_it(string reason, bool isGreeted)
    {
        if (reason == "another ad is open") Show(main);
        if (reason == "no ads") ((RemovableAds)AdManager.Instance).AreRemoved = true;
        if (reason == "he left for the store") AdManager.Instance.BlockComingSession(greeting);
        // Taken after main may have been requested, so that only a greeting can make Last another
        // ad.
        var before = network.Last;
        network.BringPlayerBack();
        Pass(0.1);
        Assert.Equal(isGreeted, network.Last != before);
    }

    /// <summary>
    /// One ad has been shown before each check. With an interval of 10, a pause of 0 is too short
    /// and 11 is enough; a cap of 1 is used up by that ad. The mask picks the rules that count:
    /// Interval ignores the cap, None ignores both.
    /// </summary>
    [Theory]
    [InlineData(AdRestrictionMask.All, 3, 10, 0, AdErrorType.WaitingForInterval)]
    [InlineData(AdRestrictionMask.All, 3, 10, 11, AdErrorType.None)]
    [InlineData(AdRestrictionMask.All, 1, 10, 11, AdErrorType.CapReached)]
    [InlineData(AdRestrictionMask.Interval, 1, 10, 11, AdErrorType.None)]
    [InlineData(AdRestrictionMask.None, 1, 10, 0, AdErrorType.None)]
    public void An_ad_comes_only_as_often_as_its_placement_allows(AdRestrictionMask mask, int cap, float interval, double pause, AdErrorType expected)
    {
        main.Restrictions.CapSettings = new() { HasCap = true, Cap = cap };
        main.Restrictions.IntervalSettings = new() { HasInterval = true, Interval = interval };
        Show(main);
        network.Last.Open();
        network.Last.Close();
        Pass(0.1 + pause);
        Assert.Equal(expected, AdManager.Instance.BuildShowCommand(new(main, mask)).Error.Type);
    }

    [Fact]
    public void To_ask_whether_an_ad_can_be_shown_leaves_no_garbage()
    {
        // A first round takes the allocations that happen only once out of the measurement. After
        // it, 500 bytes for 100 calls leave no room for even one object per call, as 100 objects
        // of 24 bytes would take 2400.
        for (int i = 0; i < 100; i++) main.CanShow();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) Assert.True(main.CanShow());
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 500);
    }

    bool Show(InterstitialAdPlacement placement)
    {
        // Without restrictions the tests can show ads one after another; cap and interval are
        // checked through BuildShowCommand instead.
        var request = new AdShowParameters(placement, AdRestrictionMask.None);
        request.OnClosed += () => heard.Add($"{placement.Id} closed");
        request.OnRewarded += _ => heard.Add($"{placement.Id} rewarded");
        return AdManager.Instance.ShowAd(request).WasSuccessful;
    }

    void AssertOver(params string[] expected)
    {
        Pass(0.1);
        // The whole list is compared, so an ad that ended twice would show as a surplus entry.
        Assert.Equal(expected, heard);
        Assert.Equal(1, Restraint.Sound.Value);
        Assert.False(AdManager.Instance.IsShowingInterstitial);
    }
}

sealed class RemovableAds : AdManager
{
    public bool AreRemoved;

    /// <summary>
    /// Worked out at each read, so setting the field takes effect without a new manager.
    /// </summary>
    public override bool AreAdsEnabled => !AreRemoved;
}
