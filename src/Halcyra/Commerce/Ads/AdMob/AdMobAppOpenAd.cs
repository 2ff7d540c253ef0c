/*
 * Keeps one app open ad in stock and shows it when the program comes to the foreground. Load asks
 * the network, Keep stores the answer, ShowAdIfAvailable puts it up, and End drops it and loads
 * the next. Network answers that change state go through provider.Reports first, so these fields
 * change in queue order.
 */
namespace Halcyra.Commerce;

/// <summary>Greets the player when he comes back to the program. Nobody asks for it: it comes by itself.</summary>
public sealed class AdMobAppOpenAd : IAdMobAd
{
    /// <summary>An ad that waited longer isn't shown any more, in hours.</summary>
    const double LifeTime = 4;

    readonly string unitId;
    readonly AdMobAdProvider provider;
    INetworkAd? ad;
    DateTime loadTime;
    bool isLoading, isShowingAd, blockThisSession;

    public AdMobAppOpenAd(AdPlacement placement, string unitId, AdMobAdProvider provider)
    {
        (AdPlacement, this.unitId, this.provider) = (placement, unitId, provider);
        // The block is read when the queue runs this, not when the network raises the event.
        provider.Network.OnAppStateChanged += isInForeground => provider.Reports.Enqueue(() =>
        {
            if (isInForeground && !blockThisSession) ShowAdIfAvailable();
        });
    }

    public event Action<AdMobAppOpenAd, string>? OnLoadFailed;
    public event Action<AdMobAppOpenAd>? OnLoaded, OnOpening, OnClosed;

    public AdPlacement AdPlacement { get; }
    public bool IsLoaded => ad is not null;
    public bool IsOnScreen => ad is { IsOnScreen: true };
    /// <summary>
    /// Loaded at 10:00, it counts as available until just before 14:00; IsLoaded ignores age.
    /// </summary>
    public bool IsAdAvailable => ad is not null && (DateTime.UtcNow - loadTime).TotalHours < LifeTime;

    string UnitId => provider.IsTestModeEnabled ? "ca-app-pub-3940256099942544/3419835294" : unitId;

    public void Load()
    {
        // Stays set until Keep has run, so calls in between start no second request.
        if (isLoading) return;
        isLoading = true;
        provider.Network.LoadAppOpen(UnitId, AdOrientation.LandscapeLeft, AdRequest.Plain, (loaded, error) => provider.Reports.Enqueue(() => Keep(loaded, error)));
    }

    public void Show(string placementValue) => ShowAdIfAvailable();

    public void Abandon()
    {
        ad?.Destroy();
        (ad, isShowingAd) = (null, false);
        // If a request is still open this does nothing, and Keep takes that answer instead.
        Load();
    }

    public void BlockComingSession() => SetBlocked(true);
    public void UnblockComingSession() => SetBlocked(false);

    void SetBlocked(bool isBlocked)
    {
        // Blocking and unblocking both take effect only while an unexpired ad waits off screen;
        // otherwise the flag keeps its value.
        if (IsAdAvailable && !isShowingAd) blockThisSession = isBlocked;
    }

    void Keep(INetworkAd? loaded, string? error)
    {
        isLoading = false;
        // A failure isn't retried here: the next request needs another call to Load.
        if (loaded is null || error is not null)
        {
            Log($"Failed to load the openAd. (reason: {error})");
            OnLoadFailed.InvokeEach(this, error ?? "");
            return;
        }
        (ad, loadTime) = (loaded, DateTime.UtcNow);
        loaded.OnOpened += () => provider.Reports.Enqueue(() => OnOpening.InvokeEach(this));
        // Closing and failing to show end alike, so OnClosed can come without OnOpening.
        loaded.OnClosed += () => End(loaded, "Closed app open ad");
        loaded.OnFailedToShow += reason => End(loaded, $"Failed to present the Open ad (reason: {reason})");
        loaded.OnImpression += () => Log("Recorded app open ad impression");
        loaded.OnPaid += value => Log($"Received paid event. (currency: {value.CurrencyCode}, value: {value.Micros})");
        OnLoaded.InvokeEach(this);
    }

    /// <summary>Who paid for no ads isn't greeted with one, and none comes over another ad.</summary>
    void ShowAdIfAvailable()
    {
        if (!IsAdAvailable || isShowingAd || AdManager.Instance.OrNull() is not { AreAdsEnabled: true, IsShowingInterstitial: false }) return;
        // Set before the network is called, so a second foreground report can't show the same ad
        // twice.
        isShowingAd = true;
        Log("Displayed app open ad");
        ad!.Show();
    }

    void End(INetworkAd from, string message) => provider.Reports.Enqueue(() =>
    {
        // After Abandon or an earlier End the field no longer holds this ad, and its late report
        // is dropped.
        if (ad != from) return;
        Log(message);
        (ad, isShowingAd) = (null, false);
        OnClosed.InvokeEach(this);
        Load();
    });

    static void Log(string message) => HcDebug.Log(AdManager.Lc, $"[AdMob/AppOpenAd] {message}");
}
