namespace Halcyra.Commerce;

/// <summary>
/// An ad network. The public calls do nothing before it has started, and log what it throws: a network that fails never
/// breaks the game. One that derives from this implements the calls that end in "Internal".
/// </summary>
public abstract class AdProvider : Component
{
    readonly List<AdPlacement> placements = [];

    public event Action<AdProvider, InitializationResult>? OnInitialized;
    public event Action<AdPlacement, AdProvider>? OnAdOpened, OnAdClosed;
    public event Action<AdPlacement, AdRewardDescriptor>? OnAdRewarded;

    protected static LogCategory Lc => AdManager.Lc;

    /// <summary>Those that name this provider.</summary>
    public IReadOnlyList<AdPlacement> AdPlacements => placements;

    public InitializationResult InitializationResult { get; private set; }
    public bool HasInitialized => InitializationResult.Type != InitializationResultType.None;

    public void Initialize() => Guard(InitializeInternal);

    /// <summary>Starts the network, which answers when it likes.</summary>
    public void InitializeSdk() => Guard(() => InitializeSdkInternal(FireInitialized));

    /// <summary>Whether it can be used in this build.</summary>
    public abstract bool IsSdkAvailable();

    /// <summary>Whether the network knows ads of this kind at all.</summary>
    public bool CanShowAd(AdPlacement placement)
    {
        try { return InitializationResult.WasSuccessful && CanShowAdInternal(placement); }
        catch (Exception exception) { return Report(exception); }
    }

    /// <summary>An ad is loaded and ready.</summary>
    public bool IsAdCached(AdPlacement placement)
    {
        try { return InitializationResult.WasSuccessful && IsAdCachedInternal(placement); }
        catch (Exception exception) { return Report(exception); }
    }

    /// <summary>The player sees it now.</summary>
    public bool IsAdOnScreen(AdPlacement placement)
    {
        try { return IsAdOnScreenInternal(placement); }
        catch (Exception exception) { return Report(exception); }
    }

    /// <summary>Loads an ad, unless one is ready. Often asked, so it leaves no garbage.</summary>
    public void CacheAd(AdPlacement placement)
    {
        if (!InitializationResult.WasSuccessful || IsAdCached(placement)) return;
        try { CacheAdInternal(placement); }
        catch (Exception exception) { Report(exception); }
    }

    /// <summary>None unless the placement is for banners, and one is loaded.</summary>
    public BannerAd? GetBannerAd(AdPlacement placement) => placement.Type == AdType.Banner && CanShowAd(placement) ? GetBannerAdInternal(placement) : null;

    /// <summary>None unless the placement is for native ads, and the network has one.</summary>
    public NativeAd? GetNativeAd(AdPlacement placement) => placement.Type == AdType.Native && CanShowAd(placement) ? GetNativeAdInternal(placement) : null;

    /// <summary>False if it has no ad or the network throws. "Opened" comes before the network is asked.</summary>
    public bool ShowAd(AdShowCommand command)
    {
        if (!InitializationResult.WasSuccessful || command.AdPlacement.OrNull() is not { } placement) return false;
        if (!IsAdCached(placement))
        {
            HcDebug.LogError(Lc, $"Can't show ad \"{placement.Id}\": Ad not cached", placement);
            return false;
        }
        placement.Restrictions.ProcessAdShown();
        placement.GetAdProviderRestrictions(this)?.ProcessAdShown();
        OnAdOpened.InvokeEach(placement, this);
        if (Guard(() => ShowAdInternal(command))) return true;
        OnAdClosedInternal(placement);
        return false;
    }

    /// <summary>Takes an ad away, or sees to it that one which never came doesn't come any more.</summary>
    public void AbandonAd(AdPlacement placement) => Guard(() => AbandonAdInternal(placement));

    /// <summary>Shows no ad when the player comes back to the program the next time.</summary>
    public void BlockCommingSession(AdPlacement placement)
    {
        if (!InitializationResult.WasSuccessful) return;
        HcDebug.Log(Lc, $"The \"{placement.Id}\" ad coming session blocked");
        Guard(() => BlockComingSessionInternal(placement));
    }

    public void UnblockCommingSession(AdPlacement placement)
    {
        if (!InitializationResult.WasSuccessful) return;
        HcDebug.Log(Lc, $"The \"{placement.Id}\" ad coming session unblocked");
        Guard(() => UnblockComingSessionInternal(placement));
    }

    public void AddAdPlacement(AdPlacement placement)
    {
        placements.Add(placement);
        OnAdPlacementAdded(placement);
    }

    /// <summary>As if nobody had ever used it.</summary>
    public void Clear()
    {
        placements.Clear();
        (OnInitialized, OnAdOpened, OnAdClosed, OnAdRewarded) = (null, null, null, null);
        InitializationResult = InitializationResult.None;
    }

    protected abstract void InitializeInternal();

    /// <summary>Calls back on the main thread, and again if the network changes its mind.</summary>
    protected abstract void InitializeSdkInternal(Action<InitializationResult> callback);

    protected abstract void BlockComingSessionInternal(AdPlacement placement);
    protected abstract void UnblockComingSessionInternal(AdPlacement placement);
    protected abstract bool CanShowAdInternal(AdPlacement placement);
    protected abstract void ShowAdInternal(AdShowCommand command);
    protected abstract void CacheAdInternal(AdPlacement placement);
    protected abstract bool IsAdCachedInternal(AdPlacement placement);
    protected virtual bool IsAdOnScreenInternal(AdPlacement placement) => false;
    protected virtual void AbandonAdInternal(AdPlacement placement) { }
    protected virtual BannerAd? GetBannerAdInternal(AdPlacement placement) => null;
    protected virtual NativeAd? GetNativeAdInternal(AdPlacement placement) => null;
    protected virtual void OnInitializedInternal(InitializationResult result) { }
    protected virtual void OnAdPlacementAdded(AdPlacement placement) { }

    protected void FireInitialized(InitializationResult result)
    {
        InitializationResult = result;
        Guard(() => OnInitializedInternal(result));
        OnInitialized.InvokeEach(this, result);
    }

    /// <summary>Callable from any thread, like the one below.</summary>
    protected void OnAdClosedInternal(AdPlacement placement) => OnAdClosed?.Invoke(placement, this);

    protected void OnAdRewardedInternal(AdPlacement placement, AdRewardDescriptor descriptor) => OnAdRewarded?.Invoke(placement, descriptor);

    /// <summary>False if the call threw.</summary>
    bool Guard(Action call)
    {
        try
        {
            call();
            return true;
        }
        catch (Exception exception) { return Report(exception); }
    }

    bool Report(Exception exception)
    {
        HcDebug.LogException(exception, this);
        return false;
    }
}
