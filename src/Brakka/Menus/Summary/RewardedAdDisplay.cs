/*
 * Offers a bonus for watching an ad and pays it into the profile. OnCreate decides whether an
 * offer is possible, Offer shows it, and either button ends it through Decline, which raises
 * OnAnswered. The payment comes later, from the callback of the ad, and may find the summary gone;
 * then the player is told by a message box instead of OnRewardClaimed.
 */
using Brakka.Commerce;
using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Offers more for the match to whoever watches an ad. What was earned so is paid even when the summary is long closed.</summary>
[FindsParts]
[NameInFiles("MatchRewardedAdDisplay")]
public sealed class RewardedAdDisplay : Component
{
    public CurrencyDisplay AdditionalEarningsDisplay = null!;
    public HcButton DeclineButton = null!, ClaimButton = null!;

    /// <summary>
    /// Read when the component is constructed. Without a manager it stays null, and IsAdReady then
    /// answers no.
    /// </summary>
    readonly RewardedAdPlacement? adPlacement = BrakkaAdManager.Instance.OrNull()?.DefaultAdPlacements.MatchReward;
    IReadOnlyList<CurrencyAmount> bonus = [];

    /// <summary>The player has answered.</summary>
    public event Action? OnAnswered;

    /// <summary>The bonus is paid.</summary>
    public event Action<IReadOnlyList<CurrencyAmount>>? OnRewardClaimed;

    /// <summary>Whether there is anything to offer: decided once for each summary.</summary>
    public bool CanShow { get; private set; }

    public bool Show { get => Object.IsActive; private set => Object.IsActive = value; }

    public void Offer(IReadOnlyList<CurrencyAmount> newBonus)
    {
        bonus = newBonus;
        Show = true;
        AdditionalEarningsDisplay.ShowOnly(bonus);
        Object.GetInParents<FocusArea>().OrNull()?.Focus(DeclineButton); // Whoever only presses on isn't held up.
    }

    public void Decline()
    {
        Show = false;
        OnAnswered.InvokeEach();
    }

    protected override void OnCreate()
    {
        // A missing client or server info counts as not private, so only a server known to be
        // private rules the offer out.
        CanShow = !TutorialManager.IsTutorialInProgress && GameState.Client.OrNull()?.ServerInfo is not { IsPrivate: true } && IsAdReady();
        DeclineButton.OnClick.Add(_ => Decline());
        ClaimButton.OnClick.Add(_ => Watch());
        Show = false;
    }

    bool IsAdReady()
    {
        if (!adPlacement.Exists()) return false;
        var command = AdManager.Instance.BuildShowCommand(new(adPlacement, AdRestrictionMask.None));
        if (!command.IsValid) HcDebug.Log($"Can not show rewarded ad placement: {command.Error}");
        return command.IsValid;
    }

    void Watch()
    {
        // The offer is closed before the ad starts, so the way on is already open while the ad
        // runs and doesn't depend on how it ends.
        Decline();
        var request = new AdShowParameters(adPlacement, AdRestrictionMask.None);
        // Belongs to this one request: should its reward be reported twice, only the first report
        // pays.
        bool isPaid = false;
        request.OnRewarded += _ =>
        {
            if (!isPaid) ExtendReward(bonus);
            isPaid = true;
        };
        AdManager.Instance.ShowAd(request);
    }

    void ExtendReward(IReadOnlyList<CurrencyAmount> amounts)
    {
        // Without a profile nothing is paid, and nobody is told of a bonus either.
        if (BrakkaPlayerProfile.Instance is not { } profile) return;
        foreach (var amount in amounts) profile.AdjustCurrencyAmount(amount);
        PlayFabManager.ResetUploadLimiter();
        PlayerProfileManager.IsSavePending = true;
        // The parent is asked, not this object: Decline has already hidden this one, so its own
        // state would say that the summary is closed even when it isn't. The other branch runs its
        // routine on the AdManager, because this component may be destroyed or inactive by then.
        if (this.Exists() && Transform.Parent!.Object.IsActiveInTree) OnRewardClaimed.InvokeEach(amounts);
        else AdManager.Instance.StartRoutine(TellLater(amounts));
    }

    /// <summary>As soon as the player is in a menu where he can read it.</summary>
    static IEnumerator<Wait> TellLater(IReadOnlyList<CurrencyAmount> amounts)
    {
        yield return Wait.Until(() => MenuManager.TopMenu.OrNull() is BrakkaMenu);
        // Kinds with nothing to add are left out: 120 soft and 0 hard read "120 dollars", 120 and
        // 3 read "120 dollars and 3 gears".
        string sum = string.Join(" and ", amounts.Where(amount => amount.Amount > 0).Select(amount => $"{amount.Amount:N0} {(amount.CurrencyType == CurrencyType.Hard ? "gears" : "dollars")}"));
        MessageBox.Show("Your bonus is here", $"{sum} for the ad that you watched after your match.", MessageBox.MessageBoxOptions.Ok);
    }
}
