using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Commerce;

/// <summary>
/// Knows the placements and the networks that may fill them, and hands on what those report: muted while an ad is open,
/// and on the main thread.
/// </summary>
[InitialisedAtStart]
public partial class AdManager : Manager<AdManager>
{
    /// <summary>For tools and tests: no network starts, nobody is asked what ads may do, and nothing comes between two matches.</summary>
    public static bool AreAdsLeftOut => App.HasArgument("-no-ads");

    public static readonly LogCategory Lc = new("ads", "Ads", verbosity: Verbosity.Detailed);

    public AdPlacementDatabase? AdPlacementDatabase;
    public AdPrivacySettings PrivacySettings = new();

    readonly List<AdPlacement> placements = [];
    readonly List<AdProvider> providers = [];

    /// <summary>By what placements name, which are templates.</summary>
    readonly Dictionary<AdProvider, AdProvider> living = [];

    /// <summary>Networks answer from threads of their own.</summary>
    readonly MainThreadQueue reports = new();

    bool hasBegunProviders;

    public static event Action<AdPlacement, AdProvider>? OnAdOpened, OnAdClosed;
    public static event Action<AdPlacement, AdRewardDescriptor>? OnAdRewarded;

    public AdShowModule AdShowModule { get; private set; } = null!;
    public IReadOnlyList<AdPlacement> AdPlacements => placements;

    /// <summary>Those that live: one for each template that placements name.</summary>
    public IReadOnlyList<AdProvider> AdProviders => providers;

    /// <summary>Every network that can be used has answered, however that was.</summary>
    public bool HaveProvidersInitialized { get; private set; }

    public bool IsShowingInterstitial => AdShowModule.IsShowingInterstitial;

    /// <summary>Rewarded ads and boards don't ask.</summary>
    public virtual bool AreAdsEnabled => true;

    /// <summary>With everything that may hold an ad back.</summary>
    public AdShowResult ShowAd(InterstitialAdPlacement placement) => ShowAd(new AdShowParameters(placement, AdRestrictionMask.All));

    public AdShowResult ShowAd(AdShowParameters parameters) => AdShowModule.ShowAd(parameters);
    public AdShowResult ShowAd(AdShowCommand command) => AdShowModule.ShowAd(command);

    /// <summary>Tells whether an ad could be shown now, and why not.</summary>
    public AdShowCommand BuildShowCommand(AdShowParameters parameters) => AdShowModule.BuildShowCommand(parameters);

    public bool TryGetAdPlacement(string id, [NotNullWhen(true)] out AdPlacement? placement) =>
        (placement = placements.Find(known => known.Id == id)).Exists();

    /// <summary>Lets no ad greet the player when he comes back to the program, since he left it for a reason of ours.</summary>
    public void BlockComingSession(AdPlacement? placement) => ForEachProvider(placement, provider => provider.BlockCommingSession(placement!));

    public void UnblockComingSession(AdPlacement? placement) => ForEachProvider(placement, provider => provider.UnblockCommingSession(placement!));

    protected override void AwakeManager()
    {
        AdShowModule = new(this);
        HcDebug.Log(Lc, Verbosity.Detailed, $"Ads are {(AreAdsEnabled ? "enabled" : "disabled")}.");
        var known = AdPlacementDatabase.OrNull()?.Placements ?? [];
        foreach (var entry in known.SelectMany(placement => placement.AdProviders))
            if (entry.AdProvider.Exists()) entry.Provider = FindOrMake(entry.AdProvider);
        foreach (var placement in known) AddAdPlacement(placement);
        if (PrivacyManager.Instance.OrNull() is { } privacy) privacy.OnConsentChanged += OnConsentChanged;
    }

    protected override void StartManager() => TryInitializeProviders();

    /// <summary>An ad doesn't outlive the scene that it came over.</summary>
    protected override void OnSceneChanged() => AdShowModule.Abandon();

    protected override void Tick() => AdShowModule.Update();

    protected virtual void OnAdProviderInitialized(AdProvider provider, InitializationResult result) { }

    /// <summary>The end of an ad, whoever tells it. Only the first time counts.</summary>
    internal void Close(AdPlacement placement, AdProvider provider)
    {
        if (!AdShowModule.OnAdClosed(placement, provider)) return;
        Restraint.Sound.Release(this);
        OnAdClosed.InvokeEach(placement, provider);
    }

    AdProvider FindOrMake(AdProvider named)
    {
        if (living.TryGetValue(named, out var provider)) return provider;
        living[named] = provider = named.Object.IsTemplate ? SceneObject.Instantiate(named, Transform) : named;
        AddAdProvider(provider);
        return provider;
    }

    void AddAdProvider(AdProvider provider)
    {
        provider.Clear();
        providers.Add(provider);
        bool isAvailable = provider.IsSdkAvailable();
        if (isAvailable)
        {
            provider.OnInitialized += OnAdProviderInitializedInternal;
            provider.OnAdOpened += Open;
            provider.OnAdClosed += (placement, from) => reports.Enqueue(() => Close(placement, from));
            provider.OnAdRewarded += (placement, descriptor) => reports.Enqueue(() => Reward(placement, descriptor));
            provider.Initialize();
        }
        HcDebug.Log(Lc, Verbosity.Detailed, $"Added ad provider \"{provider.Name}\" ({(isAvailable ? "enabled" : "disabled")}).");
    }

    void AddAdPlacement(AdPlacement placement)
    {
        if (TryGetAdPlacement(placement.Id, out _))
        {
            HcDebug.LogWarning(Lc, $"Could not add ad placement \"{placement.Name}\" because an ad placement with ID \"{placement.Id}\" has already been added", placement);
            return;
        }
        placements.Add(placement);
        foreach (var entry in placement.AdProviders)
            if (entry.Provider.Exists()) entry.Provider.AddAdPlacement(placement);
            else HcDebug.LogWarning(Lc, $"Found a null ad provider on ad placement \"{placement.Name}\".", placement);
    }

    void OnConsentChanged(PrivacyOption option, bool hasConsent)
    {
        if (option.Type == PrivacyOption.OptionType.Personalization) TryInitializeProviders();
    }

    /// <summary>No network starts before the player was asked what it may do. Either answer will do.</summary>
    void TryInitializeProviders()
    {
        if (hasBegunProviders || AreAdsLeftOut) return;
        if (PrivacySettings.RequirePersonalizationChoice && PrivacyManager.Instance.OrNull()?.HasConsentRecord(PrivacyOption.OptionType.Personalization) == false) return;
        hasBegunProviders = true;
        HcDebug.Log(Lc, Verbosity.Detailed, "Initializing ad providers...");
        foreach (var provider in providers) provider.InitializeSdk();
    }

    void OnAdProviderInitializedInternal(AdProvider provider, InitializationResult result)
    {
        HaveProvidersInitialized = hasBegunProviders && providers.TrueForAll(known => !known.IsSdkAvailable() || known.HasInitialized);
        HcDebug.Log(Lc, Verbosity.Detailed, $"Caching {placements.Count} ad placement(s) for ad provider \"{provider.Name}\"...");
        foreach (var placement in provider.AdPlacements) provider.CacheAd(placement);
        OnAdProviderInitialized(provider, result);
    }

    void Open(AdPlacement placement, AdProvider provider)
    {
        AdShowModule.OnAdOpened(placement, provider);
        Restraint.Sound.Hold(this);
        OnAdOpened.InvokeEach(placement, provider);
    }

    void Reward(AdPlacement placement, AdRewardDescriptor descriptor)
    {
        AdShowModule.OnAdRewarded(placement, descriptor);
        OnAdRewarded.InvokeEach(placement, descriptor);
    }

    protected static void ForEachProvider(AdPlacement? placement, Action<AdProvider> call)
    {
        foreach (var entry in placement.OrNull()?.AdProviders ?? [])
            if (entry.Provider.Exists()) call(entry.Provider);
    }
}

public sealed class AdPrivacySettings
{
    public bool RequirePersonalizationChoice = true;
}
