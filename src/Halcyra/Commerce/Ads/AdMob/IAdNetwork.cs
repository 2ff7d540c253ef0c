namespace Halcyra.Commerce;

/// <summary>
/// What the game asks of an ad network: a vendor's is one more class with these calls, on the object of its
/// <see cref="AdMobAdProvider"/>. Calls come from the main thread; answers may come from any, late or never.
/// </summary>
public interface IAdNetwork
{
    /// <summary>The program comes to the foreground, or leaves it.</summary>
    event Action<bool>? OnAppStateChanged;

    /// <summary>Answers with the state of each part of the network.</summary>
    void Start(AdNetworkConfiguration configuration, Action<IReadOnlyDictionary<string, AdapterState>> onDone);

    void LoadInterstitial(string unitId, AdRequest request, AdLoadHandler onLoaded);
    void LoadRewarded(string unitId, AdRequest request, AdLoadHandler onLoaded);
    void LoadAppOpen(string unitId, AdOrientation orientation, AdRequest request, AdLoadHandler onLoaded);
    INetworkBanner CreateBanner(string unitId, AdBannerSize size, AdBannerPosition position);
}

/// <summary>With an ad, or why there is none.</summary>
public delegate void AdLoadHandler(INetworkAd? ad, string? error);

/// <summary>A loaded ad that fills the screen once.</summary>
public interface INetworkAd
{
    event Action? OnOpened, OnClosed, OnImpression, OnClicked;

    /// <summary>With the reason. It doesn't open any more.</summary>
    event Action<string>? OnFailedToShow;

    event Action<AdValue>? OnPaid;

    string ResponseInfo { get; }

    /// <summary>Not shown yet.</summary>
    bool CanShow { get; }

    /// <summary>The player sees it now, whether the network has said so or not.</summary>
    bool IsOnScreen { get; }

    /// <summary>A rewarded ad that is watched to its end says what it brings, maybe long after it has closed.</summary>
    void Show(Action<AdRewardDescriptor>? onRewarded = null);

    /// <summary>Takes it off the screen; if it isn't there yet, it won't come.</summary>
    void Destroy();
}

/// <summary>A strip that the network draws itself.</summary>
public interface INetworkBanner
{
    event Action? OnLoaded, OnOpened, OnClosed;
    event Action<string>? OnLoadFailed;

    void Load(AdRequest request);
    void Show();
    void Hide();
    void Destroy();
}

public enum AdapterState { NotReady, Ready }

public enum AdOrientation { Upright, LandscapeLeft }

public enum AdBannerPosition { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center }

public readonly record struct AdBannerSize(int Width, int Height);

/// <summary>What an ad has brought, in millionths of a currency.</summary>
public readonly record struct AdValue(long Micros, string CurrencyCode);

public sealed record AdNetworkConfiguration(bool IsSameAppKeyEnabled);

/// <param name="IsPersonalized">Off, the network may not look at how this player plays.</param>
public sealed record AdRequest(bool IsPersonalized)
{
    public static AdRequest Plain { get; } = new(true);

    /// <summary>As networks want it written.</summary>
    public IReadOnlyDictionary<string, string> Extras { get; } = IsPersonalized ? new Dictionary<string, string>() : new Dictionary<string, string> { ["npa"] = "1" };
}
