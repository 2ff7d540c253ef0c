/*
 * Joins the IAdNetwork on the same object to the AdProvider scheme, with one IAdMobAd for each
 * placement that can be set up from the settings. InitializeInternal reads the general settings,
 * InitializeSdkInternal starts the network, and after a success OnInitializedInternal makes the
 * ads, enters them in adsByPlacement and loads them. Caching, showing and the state queries then
 * look the placement up there. The outcome of the start passes through Reports, and what
 * full-screen ads tell goes on to the base class and to analytics.
 */
namespace Halcyra.Commerce;

/// <summary>
/// Serves full-screen, rewarded, banner and app-open ads of the network beside it. The settings name the unit of each
/// placement.
/// </summary>
public sealed class AdMobAdProvider : AdProvider
{
    /// <summary>
    /// UnitIdKey serves alone for the default unit and, with an underscore and the placement's ID,
    /// for a single placement: for "shop" that is admob_unitid_shop.
    /// </summary>
    const string UnitIdKey = "admob_unitid", BannersKey = "admob_banners", BannerSizeKey = "admob_banner_size_", BannerPositionKey = "admob_banner_position_";

    readonly Dictionary<AdPlacement, IAdMobAd> adsByPlacement = [];
    readonly HashSet<string> bannerPlacements = [];
    string defaultUnitId = "";

    public bool IsTestModeEnabled { get; private set; }

    internal IAdNetwork Network => Get<IAdNetwork>()!;

    /// <summary>Keeps the order of what the network tells.</summary>
    internal MainThreadQueue Reports { get; } = new();

    public override bool IsSdkAvailable() => Get<IAdNetwork>() is not null;

    /// <summary>
    /// Consent is read anew for each request. Without a PrivacyManager the comparison with true
    /// gives false, so the request counts as one without consent.
    /// </summary>
    internal AdRequest CreateRequest() => new(PrivacyManager.Instance.OrNull()?.HasConsentedTo(PrivacyOption.OptionType.Personalization) == true);

    protected override void InitializeInternal()
    {
        IsTestModeEnabled = HalcyraCore.IsDevelopmentBuild;
        if (IsTestModeEnabled) HcDebug.Log(Lc, Verbosity.Detailed, "AdMob test mode enabled.");
        var settings = SettingsManager.Settings;
        defaultUnitId = settings.GetSetting(UnitIdKey);
        // "a, b,,c" gives a, b and c.
        bannerPlacements.UnionWith(settings.GetSetting(BannersKey).Replace(" ", "").Split(',', StringSplitOptions.RemoveEmptyEntries));
    }

    protected override void InitializeSdkInternal(Action<InitializationResult> callback)
    {
        // Only a plain false stops the start; with no PrivacyManager it goes on. The failure takes
        // the same queue as a success, so the callback gets both in the same way.
        if (PrivacyManager.Instance.OrNull()?.CanRequestAds == false)
        {
            Reports.Enqueue(() => callback(InitializationResult.Failed));
            return;
        }
        Network.Start(new(IsSameAppKeyEnabled: true), adapters => Reports.Enqueue(() =>
        {
            foreach (var (name, state) in adapters)
                if (state == AdapterState.Ready) HcDebug.Log(Lc, Verbosity.Detailed, $"Adapter: {name} is initialized.");
                else HcDebug.LogWarning(Lc, $"Adapter: {name} not ready.");
            // An adapter that isn't ready is only logged; the start counts as successful all the
            // same.
            callback(InitializationResult.Successful);
        }));
    }

    protected override void OnInitializedInternal(InitializationResult result)
    {
        if (!result.WasSuccessful) return;
        // Each placement has its own try, so one that throws doesn't cost the others their ads.
        foreach (var placement in AdPlacements)
            try { LoadAdPlacement(placement); }
            catch (Exception exception) { HcDebug.LogException(exception, placement); }
    }

    protected override bool CanShowAdInternal(AdPlacement placement) => placement.Type is AdType.Interstitial or AdType.Banner or AdType.Native;
    protected override bool IsAdCachedInternal(AdPlacement placement) => adsByPlacement.TryGetValue(placement, out var ad) && ad.IsLoaded;
    protected override bool IsAdOnScreenInternal(AdPlacement placement) => adsByPlacement.TryGetValue(placement, out var ad) && ad.IsOnScreen;
    protected override void CacheAdInternal(AdPlacement placement) => adsByPlacement.GetValueOrDefault(placement)?.Load();
    protected override void AbandonAdInternal(AdPlacement placement) => adsByPlacement.GetValueOrDefault(placement)?.Abandon();
    protected override void BlockComingSessionInternal(AdPlacement placement) => adsByPlacement[placement].BlockComingSession();
    protected override void UnblockComingSessionInternal(AdPlacement placement) => adsByPlacement[placement].UnblockComingSession();
    /// <summary>
    /// A banner that isn't loaded is held back as null.
    /// </summary>
    protected override BannerAd? GetBannerAdInternal(AdPlacement placement) => adsByPlacement.GetValueOrDefault(placement) as AdMobBannerAd is { IsLoaded: true } banner ? banner : null;

    protected override void ShowAdInternal(AdShowCommand command)
    {
        // Only a full-screen ad can be shown by command; a placement with another ad or none ends
        // in the exception.
        if (adsByPlacement.GetValueOrDefault(command.AdPlacement!) is AdMobFullScreenAd ad) ad.Show((string)command.AdShowParameters!.Parameters["placement_value"]!);
        else throw new InvalidOperationException($"Could not find interstitial for ad placement \"{command.AdPlacement!.Id}\".");
    }

    void LoadAdPlacement(AdPlacement placement)
    {
        string unitId = SettingsManager.Settings.GetSetting($"{UnitIdKey}_{placement.Id}", defaultUnitId);
        if (unitId == "") HcDebug.LogWarning(Lc, $"Unable to load ad \"{placement.Id}\": could not find a suitable unit ID.");
        else if (Create(placement, unitId) is { } ad)
        {
            // Entered before loading, so that if Load throws, CacheAdInternal can still find the
            // ad and try again.
            adsByPlacement[placement] = ad;
            ad.Load();
        }
    }

    IAdMobAd? Create(AdPlacement placement, string unitId)
    {
        // The list in the settings goes before the placement's own type, so it is asked first. A
        // listed banner whose size or position is missing or unreadable gets no ad at all, not a
        // full-screen one.
        if (bannerPlacements.Contains(placement.Id)) return CreateBanner(placement, unitId);
        if (placement.Type == AdType.AppOpenAd) return new AdMobAppOpenAd(placement, unitId, this);
        AdMobFullScreenAd ad = placement.IsRewarded ? new AdMobRewardedAd(placement, unitId, this) : new AdMobInterstitial(placement, unitId, this);
        ad.OnOpening += TrackImpression;
        ad.OnClosed += from => OnAdClosedInternal(from.AdPlacement);
        ad.OnRewarded += (from, reward) => OnAdRewardedInternal(from.AdPlacement, reward);
        // Micros are millionths: 1,500,000 is tracked as 1.5.
        ad.OnPaid += (_, value) => AnalyticsManager.TrackEvent("ad_value", new EventParameter("value", value.Micros / 1e6), new EventParameter("currency", value.CurrencyCode));
        ad.OnLoadFailed += (from, error) => HcDebug.LogWarning(Lc, $"Failed to show admob ad \"{from.AdPlacement.Id}\": {error}");
        return ad;
    }

    AdMobBannerAd? CreateBanner(AdPlacement placement, string unitId)
    {
        var settings = SettingsManager.Settings;
        string size = settings.GetSetting(BannerSizeKey + placement.Id), position = settings.GetSetting(BannerPositionKey + placement.Id);
        if (size == "" || position == "")
            HcDebug.LogWarning(Lc, $"Could not find size and/or position for AdMob banner \"{placement.Id}\". Ignoring ad load.");
        else if (!AdMobBannerAd.TryParse(size, position, out var parsedSize, out var parsedPosition))
            HcDebug.LogWarning(Lc, $"There was a problem parsing the size & position of AdMob banner \"{placement.Id}\".");
        else
        {
            // The placement itself is changed, so that CanShowAdInternal and whoever else reads
            // its type take it for a banner.
            placement.Type = AdType.Banner;
            return new(placement, unitId, parsedSize, parsedPosition, this);
        }
        return null;
    }

    void TrackImpression(AdMobFullScreenAd ad, string placementValue)
    {
        // Without a placement value only the analytics event is left out; the ad isn't stopped.
        if (placementValue == "") HcDebug.LogWarning(Lc, $"ad {ad.AdPlacement.Type} placement value is null or empty: Cant track event via analytics");
        else AnalyticsManager.TrackEvent("sx_ad_impression", new EventParameter("ad_type", ad.AdPlacement.Type.ToString()), new EventParameter("placement", placementValue));
    }
}
