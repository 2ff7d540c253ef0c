namespace Halcyra.Commerce;

/// <summary>The ad of one placement: it is loaded, shown, and loaded anew.</summary>
public interface IAdMobAd
{
    AdPlacement AdPlacement { get; }
    bool IsLoaded { get; }
    bool IsOnScreen { get; }
    void Load();
    void Show(string placementValue);

    /// <summary>Takes it off the screen, or sees to it that it doesn't come any more.</summary>
    void Abandon();

    void BlockComingSession() => HcDebug.LogWarning(AdManager.Lc, $"Can't block the ad \"{AdPlacement.Id}\" coming session because it is method not implemented");
    void UnblockComingSession() => HcDebug.LogWarning(AdManager.Lc, $"Can't unblock the ad \"{AdPlacement.Id}\" coming session because it is method not implemented");
}

/// <summary>An ad that fills the screen on request. Whatever the network tells is heard on the main thread, in its order.</summary>
public abstract class AdMobFullScreenAd(AdPlacement placement, string unitId, AdMobAdProvider provider) : IAdMobAd
{
    /// <summary>A network that doesn't answer is asked again after so many seconds.</summary>
    const double Patience = 30;

    INetworkAd? ad;
    double loadingSince = double.NegativeInfinity;

    public event Action<AdMobFullScreenAd, string>? OnLoadFailed, OnOpening;
    public event Action<AdMobFullScreenAd>? OnLoaded, OnClosed;
    public event Action<AdMobFullScreenAd, AdValue>? OnPaid;
    public event Action<AdMobFullScreenAd, AdRewardDescriptor>? OnRewarded;

    public AdPlacement AdPlacement => placement;
    public bool IsLoaded => ad is { CanShow: true };
    public bool IsOnScreen => ad is { IsOnScreen: true };

    protected IAdNetwork Network => provider.Network;
    protected string PlacementValue { get; private set; } = "";

    /// <summary>In development the units are those that networks keep for tests.</summary>
    string UnitId => provider.IsTestModeEnabled ? TestUnitId : unitId;

    protected abstract string TestUnitId { get; }
    protected abstract string Kind { get; }

    /// <summary>One request at a time.</summary>
    public void Load()
    {
        if (Clock.UnscaledTime - loadingSince < Patience) return;
        ad?.Destroy();
        ad = null;
        loadingSince = Clock.UnscaledTime;
        Log($"Loading the {Kind} ad.");
        try { Request(UnitId, provider.CreateRequest(), (loaded, error) => provider.Reports.Enqueue(() => Keep(loaded, error))); }
        catch (Exception exception) { HcDebug.LogException(exception, placement); }
    }

    public void Show(string placementValue)
    {
        if (ad is not { CanShow: true })
        {
            OnNotReady();
            return;
        }
        Log($"Showing {Kind} ad.");
        PlacementValue = placementValue;
        // A reward counts even when the ad that earned it is gone.
        ad.Show(reward => provider.Reports.Enqueue(() => OnRewarded.InvokeEach(this, reward)));
    }

    public void Abandon()
    {
        ad?.Destroy();
        ad = null;
        Load();
    }

    protected abstract void Request(string unit, AdRequest request, AdLoadHandler onLoaded);

    protected virtual void OnNotReady() => HcDebug.LogError(AdManager.Lc, $"The {Kind} ad is not ready yet.");

    protected static void Log(string message) => HcDebug.Log(AdManager.Lc, Verbosity.Full, () => message);

    void Keep(INetworkAd? loaded, string? error)
    {
        loadingSince = double.NegativeInfinity;
        if (loaded is null || error is not null)
        {
            HcDebug.LogWarning(AdManager.Lc, $"The {Kind} ad failed to load: {error}");
            loadingSince = Clock.UnscaledTime; // Or every look at the placement would ask again.
            return;
        }
        Log($"The {Kind} ad loaded with response: {loaded.ResponseInfo}");
        ad = loaded;
        Listen(loaded);
        OnLoaded.InvokeEach(this);
    }

    /// <summary>What an ad tells after another one has taken its place comes too late.</summary>
    void Listen(INetworkAd from)
    {
        from.OnOpened += () => Hear(from, () => OnOpening.InvokeEach(this, PlacementValue));
        from.OnPaid += value => provider.Reports.Enqueue(() => OnPaid.InvokeEach(this, value));
        from.OnImpression += () => Log($"The {Kind} ad recorded an impression.");
        from.OnClicked += () => Log($"The {Kind} ad was clicked.");
        from.OnClosed += () => Hear(from, () =>
        {
            Load();
            OnClosed.InvokeEach(this);
        });
        from.OnFailedToShow += error => Hear(from, () =>
        {
            Load();
            OnLoadFailed.InvokeEach(this, error);
            OnClosed.InvokeEach(this);
        });
    }

    void Hear(INetworkAd from, Action report) => provider.Reports.Enqueue(() =>
    {
        if (ad == from) report();
    });
}

public sealed class AdMobInterstitial(AdPlacement placement, string unitId, AdMobAdProvider provider) : AdMobFullScreenAd(placement, unitId, provider)
{
    protected override string TestUnitId => "ca-app-pub-3940256099942544/1033173712";
    protected override string Kind => "interstitial";
    protected override void Request(string unit, AdRequest request, AdLoadHandler onLoaded) => Network.LoadInterstitial(unit, request, onLoaded);
}

public sealed class AdMobRewardedAd(AdPlacement placement, string unitId, AdMobAdProvider provider) : AdMobFullScreenAd(placement, unitId, provider)
{
    protected override string TestUnitId => "ca-app-pub-3940256099942544/5224354917";
    protected override string Kind => "rewarded";
    protected override void Request(string unit, AdRequest request, AdLoadHandler onLoaded) => Network.LoadRewarded(unit, request, onLoaded);

    protected override void OnNotReady()
    {
        HcDebug.LogWarning(AdManager.Lc, $"Can't show admob rewarded ad \"{AdPlacement.Id}\" because it is not loaded. Loading rewarded ad impromptu...");
        Load();
    }
}
