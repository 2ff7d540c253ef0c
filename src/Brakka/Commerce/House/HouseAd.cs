using Halcyra.Commerce;

namespace Brakka.Commerce;

/// <summary>A poster that fills the screen. Whoever shows it says when it begins and ends.</summary>
public sealed class HouseAd(HouseAdNetwork network, Poster poster, bool isRewarded) : INetworkAd
{
    /// <summary>After so many seconds the player may leave.</summary>
    public const float TimeUntilClose = 3;

    Action<AdRewardDescriptor>? onRewarded;

    public event Action? OnOpened, OnClosed, OnImpression, OnClicked;
    public event Action<string>? OnFailedToShow;
    public event Action<AdValue>? OnPaid;

    /// <summary>The network's user doesn't want it any more.</summary>
    public event Action? OnDestroyed;

    public Poster Poster => poster;
    public bool IsRewarded => isRewarded;
    public float Length => isRewarded ? 12 : 8;
    public string ResponseInfo => poster.Name;
    public bool CanShow { get; private set; } = true;
    public bool IsOnScreen { get; private set; }

    public void Show(Action<AdRewardDescriptor>? rewarded = null)
    {
        (CanShow, onRewarded) = (false, rewarded);
        network.Serve(() => network.Present(this), reason => OnFailedToShow?.Invoke(reason));
    }

    public void Begin()
    {
        IsOnScreen = true;
        network.Report(() =>
        {
            OnOpened?.Invoke();
            OnImpression?.Invoke();
            OnPaid?.Invoke(new(0, "USD")); // Posters of the house bring nothing.
        });
    }

    /// <param name="wasWatched">To its end: only then a reward is earned.</param>
    public void End(bool wasWatched)
    {
        if (!IsOnScreen) return;
        IsOnScreen = false;
        network.Report(() =>
        {
            if (wasWatched && isRewarded) onRewarded?.Invoke(new("bonus", 1));
            OnClosed?.Invoke();
        });
    }

    public void Click() => OnClicked?.Invoke();

    public void Destroy()
    {
        CanShow = IsOnScreen = false;
        OnDestroyed.InvokeEach();
    }
}
