/*
 * Opens a full-screen promotion, at start or on request, and holds its close button back for a
 * time. Show refuses during the cool-down or without a ready promotion, with an event for either;
 * otherwise it reveals the canvas and starts OpenWayOut, which unlocks the button. Close hides the
 * canvas, restarts the cool-down and grants the reward.
 */
using Halcyra.Commerce;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>A promotion over the whole screen. It can be closed after a while; a rewarded one after a longer one.</summary>
[FindsParts]
public sealed class CrossPromoInterstitialUi : Component
{
    const float SecondsUntilClose = 3, SecondsUntilReward = 12, Rotation = 9.2f;

    /// <summary>
    /// Static, so the cool-down counts from the last close of any instance. Negative infinity lets
    /// the first one through.
    /// </summary>
    static double lastClose = double.NegativeInfinity;

    public bool ShowAtStart = true, Rewarded;

    /// <summary>Seconds until the next one may come.</summary>
    public float CoolDown;

    public SceneObject RootCanvas = null!;
    public CrossPromoUi CrossPromoUi = null!;
    public Image WaitProgress = null!;
    public HcButton ButtonClick = null!, ButtonClose = null!;

    public event Action? OnShow, OnClose, OnReward, OnSkipShowCooldown, OnSkipShowNoAd;

    public bool IsShowing => RootCanvas.IsActive;

    static bool IsReady => PlumcrestManager.Service.OrNull()?.IsPromoReady == true;
    /// <summary>
    /// With a CoolDown of 60 and a close at 100, the next may come from 160 on.
    /// </summary>
    bool IsCool => CoolDown <= 0 || Clock.UnscaledTime - lastClose >= CoolDown;

    public bool IsAdAvailable(bool ignoreCooldown) => IsReady && (ignoreCooldown || IsCool);

    public void ShowAsInterstitial(bool ignoreCooldown) => Show(isRewarded: false, ignoreCooldown);
    public void ShowAsRewarded(bool ignoreCooldown) => Show(isRewarded: true, ignoreCooldown);

    protected override void OnCreate()
    {
        RootCanvas.IsActive = false;
        CrossPromoUi.ActivateEmbeddedMode(Rotation);
        ButtonClick.OnClick.Add(_ => CrossPromoUi.OnClick());
        ButtonClose.OnClick.Add(_ => Close());
    }

    protected override void OnStart()
    {
        if (ShowAtStart) Show(Rewarded, ignoreCooldown: false);
    }

    void Show(bool isRewarded, bool ignoreCooldown)
    {
        // Set before the routine starts, which takes its duration from it; Close reads it again
        // for the reward.
        Rewarded = isRewarded;
        if (!ignoreCooldown && !IsCool) OnSkipShowCooldown.InvokeEach();
        else if (!IsReady) OnSkipShowNoAd.InvokeEach();
        else
        {
            RootCanvas.IsActive = true;
            ButtonClose.Interactable = false;
            StartRoutine(OpenWayOut());
            OnShow.InvokeEach();
        }
    }

    IEnumerator<Wait> OpenWayOut()
    {
        float duration = Rewarded ? SecondsUntilReward : SecondsUntilClose;
        // Unscaled time keeps the wait running while the game's time is stopped.
        for (float time = 0; time < duration; time += Clock.UnscaledDelta)
        {
            WaitProgress.FillAmount = time / duration;
            yield return Wait.Frame;
        }
        WaitProgress.FillAmount = 0;
        ButtonClose.Interactable = true;
    }

    void Close()
    {
        RootCanvas.IsActive = false;
        lastClose = Clock.UnscaledTime;
        OnClose.InvokeEach();
        // Only ButtonClose leads here, and it is locked during the wait, so the time isn't checked
        // again.
        if (Rewarded) OnReward.InvokeEach();
    }
}
