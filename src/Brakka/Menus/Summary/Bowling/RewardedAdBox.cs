using System.Globalization;
using Brakka.Storage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Animation;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Offers more of what was just earned, for an ad that is watched to its end. It pays once, and for no other ad.</summary>
[FindsParts]
public sealed class RewardedAdBox : Component
{
    public HcButton Button = null!;
    public Label NewEarningsText = null!;
    public string ShowAnimatorParameterName = "Show";
    public RewardedAdPlacement? AdPlacement;
    public float EarningsMultiplier = 2;

    /// <summary>Its text has places for a colour and the new amount.</summary>
    public DialogMessage RewardReceivedDialogMessage = new("Thank you!", "That makes <color={0}>{1} dollars</color> for this round.");

    int currentEarnings, newEarnings;
    bool hasBeenClicked, hasPaid;

    /// <summary>All that was earned now.</summary>
    public event Action<int>? OnRewardReceived;

    public void SetEarnings(int amount)
    {
        (currentEarnings, newEarnings) = (amount, (int)MathF.Round(EarningsMultiplier * amount));
        NewEarningsText.Text = string.Create(CultureInfo.InvariantCulture, $"{newEarnings:N0}!");
    }

    public void Show() => SetShow(true);
    public void Hide() => SetShow(false);

    protected override void OnCreate()
    {
        if (!AdPlacement.Exists()) Log.Warning("No ad placement has been assigned for the rewarded ad box.");
        Button.OnClick.Add(_ => ShowAd());
        Hide();
    }

    /// <summary>Only the first click counts.</summary>
    void ShowAd()
    {
        if (hasBeenClicked || !AdPlacement.Exists()) return;
        hasBeenClicked = true;
        var request = new AdShowParameters(AdPlacement, AdRestrictionMask.None);
        request.OnRewarded += _ => Pay();
        request.OnClosed += Hide;
        if (!AdManager.Instance.ShowAd(request).WasSuccessful) Hide();
    }

    void Pay()
    {
        if (hasPaid) return;
        hasPaid = true;
        BrakkaPlayerProfile.Instance?.AdjustCurrencyAmount(new(CurrencyType.Soft, newEarnings - currentEarnings));
        string color = new CurrencyAmount(CurrencyType.Soft, 0).Currency!.TextColor.ToHex();
        MessageBox.Show(RewardReceivedDialogMessage.FormatBody(color, newEarnings), MessageBox.MessageBoxOptions.Ok);
        OnRewardReceived.InvokeEach(newEarnings);
    }

    void SetShow(bool isShown)
    {
        if (!this.Exists()) return; // An ad may close after the menu.
        Get<Animator>()!.SetBool(ShowAnimatorParameterName, isShown);
        Button.Interactable = isShown;
    }
}
