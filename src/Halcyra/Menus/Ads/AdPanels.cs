using Halcyra.Commerce;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>How a panel was closed: by a choice of the player, or by itself.</summary>
public readonly record struct AdPanelCloseArguments(AdPanelCloseArguments.AdUserChoiceRecord UserChoiceRecord)
{
    public readonly record struct AdUserChoiceRecord(bool HasUserChoice, bool ChoiceResult);

    public AdPanelCloseArguments(bool choice) : this(new AdUserChoiceRecord(true, choice)) { }
}

/// <summary>Shows an ad of some kind within a menu. It closes once.</summary>
[FindsParts]
public abstract class AdPanel : Component
{
    public event Action<AdPanelCloseArguments>? OnClose;

    public bool IsClosed { get; private set; }

    public abstract bool CanShowAdPlacement(AdPlacement placement);

    public void ShowAd(AdPlacement placement)
    {
        if (!ShowAdInternal(placement)) Close(default);
    }

    public void Close(AdPanelCloseArguments arguments)
    {
        if (IsClosed) return;
        IsClosed = true;
        OnClose.InvokeEach(arguments);
    }

    protected override void OnCreate() => Get<Rect>()!.FullStretch();

    /// <summary>False if there is nothing to see.</summary>
    protected abstract bool ShowAdInternal(AdPlacement placement);
}

/// <summary>One that the player accepts or rejects.</summary>
public abstract class ChoiceAdPanel : AdPanel
{
    public HcButton AcceptButton = null!, RejectButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        AcceptButton.OnClick.Add(_ => OnChoiceMade(true));
        RejectButton.OnClick.Add(_ => OnChoiceMade(false));
    }

    protected virtual void OnChoiceMade(bool accepted) { }
}

/// <summary>Offers a reward for an ad, and stays until that is watched.</summary>
public sealed class RewardedAdPanel : ChoiceAdPanel
{
    public AdRewardDisplay AdRewardDisplay = null!;
    public AdRewardReceiveHandler? RewardReceiveHandler;

    RewardedAdPlacement? placement;

    public override bool CanShowAdPlacement(AdPlacement shown) => shown is RewardedAdPlacement;

    protected override bool ShowAdInternal(AdPlacement shown)
    {
        placement = shown as RewardedAdPlacement;
        if (placement.Exists()) AdRewardDisplay.SetReward(placement.Reward);
        return placement.Exists();
    }

    protected override void OnChoiceMade(bool accepted)
    {
        if (!accepted || !Watch()) Close(new(accepted));
    }

    bool Watch()
    {
        var request = new AdShowParameters(placement, AdRestrictionMask.None);
        request.OnRewarded += _ =>
        {
            if (placement!.Reward.Exists()) RewardReceiveHandler.OrNull()?.ExtendReward(placement.Reward);
        };
        // Who leaves the ad early has earned nothing, and mustn't be left with a panel that waits.
        request.OnClosed += () => Close(new(true));
        return AdManager.Instance.ShowAd(request).WasSuccessful;
    }
}
