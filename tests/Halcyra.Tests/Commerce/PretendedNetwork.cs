/*
 * Stands in for an ad network: starting and loading succeed within the call, and everything after
 * that waits for the test. Showing an ad makes it Last, and the test then plays the player and the
 * network through it, with Open, Earn, Close or Fail. BringPlayerBack reports that the app is in
 * front again.
 */
using Halcyra.Commerce;

namespace Tests;

/// <summary>An ad network that does what the test says, and nothing by itself.</summary>
public sealed class PretendedNetwork : Component, IAdNetwork
{
    public event Action<bool>? OnAppStateChanged;

    public bool Throws { get; set; }

    /// <summary>The one that was shown last.</summary>
    public PretendedAd Last { get; private set; } = null!;

    public void Start(AdNetworkConfiguration configuration, Action<IReadOnlyDictionary<string, AdapterState>> onDone) => onDone(new Dictionary<string, AdapterState>());
    public void LoadInterstitial(string unitId, AdRequest request, AdLoadHandler onLoaded) => onLoaded(new PretendedAd(this), null);
    public void LoadRewarded(string unitId, AdRequest request, AdLoadHandler onLoaded) => onLoaded(new PretendedAd(this), null);
    public void LoadAppOpen(string unitId, AdOrientation orientation, AdRequest request, AdLoadHandler onLoaded) => onLoaded(new PretendedAd(this), null);
    public void BringPlayerBack() => OnAppStateChanged?.Invoke(true);
    public INetworkBanner CreateBanner(string unitId, AdBannerSize size, AdBannerPosition position) => throw new NotSupportedException();

    public sealed class PretendedAd(PretendedNetwork network) : INetworkAd
    {
        Action<AdRewardDescriptor>? onRewarded;

        public event Action? OnOpened, OnClosed;
        /// <summary>
        /// The interface demands these events, but they are never raised here, so the empty
        /// accessors drop the handlers.
        /// </summary>
        public event Action? OnImpression { add { } remove { } }
        public event Action? OnClicked { add { } remove { } }
        public event Action<AdValue>? OnPaid { add { } remove { } }
        public event Action<string>? OnFailedToShow;

        public string ResponseInfo => "pretended";
        public bool CanShow { get; private set; } = true;
        public bool IsOnScreen { get; set; }

        /// <summary>
        /// An ad can be shown once. Showing doesn't put it on screen or raise OnOpened; that takes
        /// Open.
        /// </summary>
        public void Show(Action<AdRewardDescriptor>? rewarded = null)
        {
            (network.Last, CanShow, onRewarded) = (this, false, rewarded);
            // Thrown only after the state has changed, so an ad that failed this way is spent and
            // can still be reached as Last.
            if (network.Throws) throw new InvalidOperationException("The test wants it");
        }

        /// <summary>
        /// Unlike Close, this takes the ad away without raising OnClosed.
        /// </summary>
        public void Destroy() => IsOnScreen = false;

        public void Open()
        {
            IsOnScreen = true;
            OnOpened?.Invoke();
        }

        public void Close()
        {
            IsOnScreen = false;
            OnClosed?.Invoke();
        }

        public void Fail() => OnFailedToShow?.Invoke("The test wants it");
        /// <summary>
        /// Does nothing if the ad was shown without a reward callback.
        /// </summary>
        public void Earn() => onRewarded?.Invoke(AdRewardDescriptor.Empty);
    }
}
