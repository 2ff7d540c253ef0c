/*
 * Keeps the state of one banner: its poster and whether it shows. Load picks the poster on the
 * caller's thread, while the network reports loading, opening and closing from another thread,
 * after its set delay. Set raises OnChanged on the caller's thread, so its listeners hear of a
 * change without that delay.
 */
using Halcyra.Commerce;

namespace Brakka.Commerce;

/// <summary>A poster as a strip at the edge of the screen.</summary>
public sealed class HouseBanner(HouseAdNetwork network, AdBannerSize size, AdBannerPosition position) : INetworkBanner
{
    public event Action? OnLoaded, OnOpened, OnClosed;
    public event Action<string>? OnLoadFailed;

    /// <summary>For those who can show one.</summary>
    public static event Action<HouseBanner>? OnChanged;

    public AdBannerSize Size => size;
    public AdBannerPosition Position => position;
    public Poster? Poster { get; private set; }
    public bool IsShowing { get; private set; }

    public void Load(AdRequest request) => network.Serve(() =>
    {
        Poster = network.Choose(request.IsPersonalized);
        network.Report(() => OnLoaded?.Invoke());
    }, reason => OnLoadFailed?.Invoke(reason));

    public void Show()
    {
        Set(isShowing: true);
        network.Report(() => OnOpened?.Invoke());
    }

    public void Hide() => Set(isShowing: false);
    public void Destroy() => Set(isShowing: false);

    /// <summary>The player closes it.</summary>
    public void Close()
    {
        Set(isShowing: false);
        network.Report(() => OnClosed?.Invoke());
    }

    /// <summary>
    /// Showing twice, or hiding what is hidden, raises no OnChanged; Show itself still reports
    /// OnOpened again.
    /// </summary>
    void Set(bool isShowing)
    {
        if (IsShowing == isShowing) return;
        IsShowing = isShowing;
        OnChanged?.Invoke(this);
    }
}
