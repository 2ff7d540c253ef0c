using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Storage;

namespace Brakka.Commerce;

/// <summary>The game's rules for ads: who paid for none gets none in his way, and some time passes between two.</summary>
[InitialisedAtStart]
public sealed class BrakkaAdManager : AdManager
{
    /// <summary>Seconds between two ads until the remote setting says otherwise.</summary>
    const float DefaultInterval = 60;

    static readonly ConCommand removed = new("ad_removed", SetRemoved, "", "", ConFlags.Development);

    public BrakkaDefaultAdPlacements DefaultAdPlacements = new();

    /// <summary>With the new state.</summary>
    public static event Action<bool>? OnAdsRemovedChanged;

    public static new BrakkaAdManager Instance => (BrakkaAdManager)AdManager.Instance;

    /// <summary>The player paid for no ads. It is part of his profile; whoever sets it sees to the save.</summary>
    public static bool AreAdsRemoved
    {
        get => BrakkaPlayerProfile.Instance?.HasRemovedAds == true;
        set
        {
            if (BrakkaPlayerProfile.Instance is not { } profile || profile.HasRemovedAds == value) return;
            profile.HasRemovedAds = value;
            OnAdsRemovedChanged.InvokeEach(value);
        }
    }

    /// <summary>Where nothing is sold nobody could buy them away, so there are none.</summary>
    public override bool AreAdsEnabled => !AreAdsRemoved && BillingManager.IsBillingEnabled;

    /// <summary>Gets the ad ready that the summary offers. The networks that may look at how one plays hear of it.</summary>
    public void PrepareForMatch(string scene, string mode)
    {
        ForEachProvider(DefaultAdPlacements.MatchReward, provider => provider.CacheAd(DefaultAdPlacements.MatchReward!));
        if (PrivacyManager.Instance.OrNull()?.HasConsentedTo(PrivacyOption.OptionType.Personalization) == true) HouseAdNetwork.NoteTried(scene, mode);
    }

    protected override void AwakeManager()
    {
        base.AwakeManager();
        var interval = AdShowModule.GlobalRestrictions.IntervalSettings;
        (interval.HasInterval, interval.Interval) = (true, DefaultInterval);
        RemoteSettingsManager.Instance.BindFloat("ad_interval_global", seconds =>
        {
            interval.Interval = seconds;
            HcDebug.Log(Lc, Verbosity.Detailed, $"Global ad interval is {seconds} seconds.");
        });
        OnAdOpened += TrackOpening;
        OnAdClosed += TrackClosing;
    }

    protected override void OnRemoved()
    {
        OnAdOpened -= TrackOpening;
        OnAdClosed -= TrackClosing;
        base.OnRemoved();
    }

    protected override void OnAdProviderInitialized(AdProvider provider, InitializationResult result)
    {
        base.OnAdProviderInitialized(provider, result);
        if (!result.WasSuccessful)
            AnalyticsManager.TrackEvent("ads.init.failed", new EventParameter("adprovider", provider.Name), new EventParameter("reason", result.HasMessage ? result.Message : "N/A"));
    }

    static void TrackOpening(AdPlacement placement, AdProvider provider) => Track("ads.show.open", placement, provider);
    static void TrackClosing(AdPlacement placement, AdProvider provider) => Track("ads.show.close", placement, provider);

    static void Track(string name, AdPlacement placement, AdProvider provider) =>
        AnalyticsManager.TrackEvent(name, new EventParameter("unit", placement.Id), new EventParameter("provider", provider.Name));

    static void SetRemoved(string[] arguments)
    {
        if (arguments.Length == 0) HcDebug.Log(AreAdsRemoved.ToString());
        else if (arguments.Length <= 2 && int.TryParse(arguments[0], out int value))
        {
            AreAdsRemoved = value > 0;
            PlayerProfileManager.IsSavePending = true;
        }
        else removed.PrintSyntaxError();
    }
}

/// <summary>What the game shows where. Each may be missing.</summary>
public sealed class BrakkaDefaultAdPlacements
{
    public InterstitialAdPlacement? Main, MoreGames, AppOpen, Adverty;
    public RewardedAdPlacement? MatchReward;
}
