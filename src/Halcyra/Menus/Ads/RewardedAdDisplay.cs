/*
 * Keeps an offer hidden until its placement can show an ad, then lets the player accept or reject
 * it. While hidden, Tick looks again at intervals; either choice hides the offer and restarts that
 * wait. Accepting asks AdManager for the ad, and its reward callback leads through Claim to the
 * receive handler and marks the profile for saving.
 */
using Halcyra.Commerce;
using Halcyra.Storage;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Offers a reward for an ad wherever it stands, as long as there is one to watch.</summary>
public class RewardedAdDisplay : Component
{
    /// <summary>Seconds between two looks whether an ad is there.</summary>
    const double RefreshInterval = 5;

    public AdRewardDisplay? AdRewardDisplay;
    public LayoutElement? LayoutElement;
    public SlidePanel? SlidePanel;

    /// <summary>Switched on and off where nothing slides.</summary>
    public SceneObject? ToggleRoot;

    public HcButton? AcceptButton, RejectButton;
    public bool CanShow = true;
    public RewardedAdPlacement? AdPlacement;
    public AdRewardReceiveHandler? RewardReceiveHandler;

    /// <summary>
    /// Negative infinity makes any elapsed time long enough, so the next Tick that finds the offer
    /// hidden looks at once.
    /// </summary>
    double lastCheck = double.NegativeInfinity;
    bool isShowing;

    /// <summary>Whether the player wants the ad.</summary>
    public event Action<bool>? OnChoiceMade;

    /// <summary>Only the one that asked for an ad is paid for it, however many others offer the same.</summary>
    public bool ShowAd()
    {
        if (!AdPlacement.Exists()) return false;
        var request = new AdShowParameters(AdPlacement, AdRestrictionMask.None);
        request.OnRewarded += _ => Claim();
        return AdManager.Instance.ShowAd(request).WasSuccessful;
    }

    public void ExtendReward()
    {
        // Names the first thing that is missing, and is null only if all three are there; the next
        // line relies on that.
        string? missing = !AdPlacement.Exists() ? "ad placement" : !AdPlacement.Reward.Exists() ? "reward" : !RewardReceiveHandler.Exists() ? "receive handler" : null;
        if (missing is null) RewardReceiveHandler!.ExtendReward(AdPlacement!.Reward!);
        else HcDebug.LogError(AdManager.Lc, $"Could not extend ad reward because no {missing} is specified.", this);
    }

    public bool ShouldShow() => CanShow && AdPlacement.Exists() && AdPlacement.CanShow();

    public void SetShow(bool show, bool force)
    {
        // Set even when nothing changes, so each call restarts the wait: after a choice at second
        // 100, Tick looks again at 105 at the earliest.
        lastCheck = Clock.UnscaledTime;
        if (isShowing == show && !force) return;
        isShowing = show;
        if (SlidePanel.Exists()) SlidePanel.Show = show;
        else if (ToggleRoot.Exists()) ToggleRoot.IsActive = show;
        // A hidden offer takes no room in the layout around it.
        if (LayoutElement.Exists()) LayoutElement.IgnoresLayout = !show;
    }

    protected override void OnCreate()
    {
        AcceptButton.OrNull()?.OnClick.Add(_ => OnAcceptedInternal());
        RejectButton.OrNull()?.OnClick.Add(_ => OnRejectedInternal());
    }

    protected override void OnActivated() => lastCheck = double.NegativeInfinity;

    protected override void OnStart()
    {
        if (AdPlacement.Exists()) AdRewardDisplay.OrNull()?.SetReward(AdPlacement.Reward);
        // Forced, because isShowing starts as false: an offer that has to start hidden would
        // otherwise return early and leave the panel as the scene has it.
        SetShow(ShouldShow(), force: true);
    }

    protected override void Tick()
    {
        // Looks only while hidden, so an offer that is showing isn't withdrawn here when its ad is
        // gone.
        if (!isShowing && Clock.UnscaledTime - lastCheck >= RefreshInterval) SetShow(ShouldShow(), force: false);
    }

    protected virtual void OnAcceptedInternal()
    {
        // Hides the offer and tells the listeners before the ad is asked for.
        Choose(true);
        ShowAd();
        Track("ad.rewarded.accepted");
    }

    protected virtual void OnRejectedInternal()
    {
        Choose(false);
        Track("ad.rewarded.rejected");
    }

    void Choose(bool isAccepted)
    {
        SetShow(false, force: false);
        OnChoiceMade.InvokeEach(isAccepted);
    }

    void Claim()
    {
        ExtendReward();
        Track("ad.rewarded.claimed");
        PlayerProfileManager.IsSavePending = true;
    }

    void Track(string name) => AnalyticsManager.TrackEvent(name, new EventParameter("placement_id", AdPlacement.OrNull()?.Id ?? ""));
}
