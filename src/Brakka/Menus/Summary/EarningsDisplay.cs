using Brakka.Commerce;
using Brakka.Storage;
using Halcyra.Devices;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Sound;

namespace Brakka.Menus;

/// <summary>
/// Counts the money of the cards that have been shown, and what the player owns with it. After the last card it offers more
/// for an ad, if it can; then the way on opens.
/// </summary>
[FindsParts]
public sealed class EarningsDisplay : Component
{
    public CurrencyDisplay CurrentEarningsDisplay = null!, BalanceDisplay = null!;
    public RewardedAdDisplay RewardedAdDisplay = null!;
    public HcButton ContinueButton = null!;
    public SoundClip? MoneySound;

    /// <summary>What an ad would add, by currency.</summary>
    readonly int[] additionalEarnings = new int[Enum.GetValues<CurrencyType>().Length];

    public event Action? OnContinueClicked;

    /// <summary>All cards have been shown.</summary>
    public bool IsDone => ContinueButton.Object.IsActive;

    /// <summary>Its cards are paid already: the balance begins without them.</summary>
    public void Follow(RewardDisplay cards)
    {
        var amounts = cards.Panels.SelectMany(card => card.Item!.CurrencyAmounts).ToLookup(amount => amount.CurrencyType, amount => amount.Amount);
        foreach (var type in Enum.GetValues<CurrencyType>())
        {
            CurrentEarningsDisplay.SetAmountImmediate(new(type, 0));
            BalanceDisplay.SetAmountImmediate(new(type, (BrakkaPlayerProfile.Instance?.GetCurrencyAmount(type) ?? 0) - amounts[type].Sum()));
        }
        cards.OnPanelCentered += card => AddAmounts(card.Item!.CurrencyAmounts);
        cards.OnAnimationEnded += OnCardsShown;
    }

    /// <summary>The player goes back: past the offer, or on.</summary>
    public void GoBack()
    {
        if (RewardedAdDisplay.Show) RewardedAdDisplay.Decline();
        else if (IsDone) OnContinueClicked.InvokeEach();
    }

    protected override void OnCreate()
    {
        ContinueButton.Object.IsActive = false;
        ContinueButton.OnClick.Add(_ => OnContinueClicked.InvokeEach());
        RewardedAdDisplay.OnAnswered += OpenWayOn;
        RewardedAdDisplay.OnRewardClaimed += Show;
    }

    void OnCardsShown()
    {
        if (RewardedAdDisplay.CanShow && Array.Exists(additionalEarnings, amount => amount > 0))
        {
            BalanceDisplay.Object.IsActive = false;
            RewardedAdDisplay.Offer([.. additionalEarnings.Select((amount, type) => new CurrencyAmount((CurrencyType)type, amount))]);
        }
        else OpenWayOn();
    }

    void OpenWayOn() => BalanceDisplay.Object.IsActive = ContinueButton.Object.IsActive = true;

    void AddAmounts(IReadOnlyList<CurrencyAmount> amounts)
    {
        if (amounts.Count == 0) return;
        // To the even neighbour, and for each amount by itself.
        foreach (var amount in amounts) additionalEarnings[(int)amount.CurrencyType] += (int)MathF.Round((BrakkaManager.RewardedAdEarningsMultiplier - 1) * amount.Amount);
        Show(amounts);
    }

    void Show(IReadOnlyList<CurrencyAmount> amounts)
    {
        CurrentEarningsDisplay.AddAmounts(amounts);
        BalanceDisplay.AddAmounts(amounts);
        AudioManager.PlayClip2D(MoneySound);
    }
}
