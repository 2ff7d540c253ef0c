/*
 * Runs one banner view through loading, showing, hiding and replacement. Load creates a hidden
 * view and requests its content, Show works only once that has arrived, and Close merely hides it.
 * When the network reports it closed, Renew marks it unloaded and may load a fresh one.
 */
using System.Globalization;

namespace Halcyra.Commerce;

/// <summary>A banner: hidden until somebody shows it, and loaded anew when the player has closed it.</summary>
public sealed class AdMobBannerAd(AdPlacement placement, string unitId, AdBannerSize size, AdBannerPosition position, AdMobAdProvider provider) : BannerAd(placement), IAdMobAd
{
    INetworkBanner? view;
    bool isLoading;

    public event Action<AdMobBannerAd>? OnLoaded, OnOpening, OnClosed;
    public event Action<AdMobBannerAd, string>? OnLoadFailed;

    public string UnitId => unitId;
    public AdBannerSize Size => size;
    public AdBannerPosition Position => position;
    public bool AutoRecache { get; set; } = true;
    public bool IsLoaded { get; private set; }
    public bool IsOnScreen { get; private set; }

    /// <summary>A size like "320,50" and the name of a position.</summary>
    public static bool TryParse(string sizeText, string positionText, out AdBannerSize size, out AdBannerPosition position)
    {
        size = default;
        // Enum.TryParse also accepts numbers, so "99" gets through it and only IsDefined turns it
        // down.
        bool isPosition = Enum.TryParse(positionText, out position) && Enum.IsDefined(position);
        // Exactly two parts are needed: "320" and "320,50,1" both fail.
        if (!isPosition || sizeText.Split(',') is not [var width, var height]) return false;
        if (!int.TryParse(width, CultureInfo.InvariantCulture, out int wide) || !int.TryParse(height, CultureInfo.InvariantCulture, out int high)) return false;
        size = new(wide, high);
        return true;
    }

    public override void Load()
    {
        if (IsLoaded || isLoading) return;
        isLoading = true;
        view?.Destroy();
        // The handlers capture this local, since the field will point to another view after the
        // next load.
        var made = view = provider.Network.CreateBanner(unitId, size, position);
        made.OnLoaded += () => Hear(made, () => (IsLoaded, isLoading) = (true, false), OnLoaded);
        made.OnLoadFailed += error => provider.Reports.Enqueue(() =>
        {
            (IsLoaded, isLoading) = (false, false);
            OnLoadFailed.InvokeEach(this, error);
        });
        made.OnOpened += () => Hear(made, () => { }, OnOpening);
        made.OnClosed += () => Hear(made, Renew, OnClosed);
        made.Hide();
        made.Load(provider.CreateRequest());
    }

    public override void Show(string placementValue)
    {
        // A call that comes too early is dropped, not remembered for when the banner arrives.
        if (!IsLoaded) return;
        IsOnScreen = true;
        view?.Show();
    }

    public override void Close()
    {
        // IsLoaded stays true, so Show can bring the same view back without a request.
        IsOnScreen = false;
        view?.Hide();
    }

    public void Abandon() => Close();

    void Hear(INetworkBanner from, Action change, Action<AdMobBannerAd>? listeners) => provider.Reports.Enqueue(() =>
    {
        // Reports from a replaced view stop here; otherwise the state changes first, so listeners
        // see the new values.
        if (view != from) return;
        change();
        listeners.InvokeEach(this);
    });

    void Renew()
    {
        // Must come before Load, which returns at once while IsLoaded is true.
        IsLoaded = IsOnScreen = false;
        if (AutoRecache) Load();
    }
}
