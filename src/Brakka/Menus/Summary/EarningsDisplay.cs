using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Devices;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Sound;

namespace Brakka.Menus;

/// <summary>Counts the money of the cards that have been shown, and what the player owns with it. The way on opens after the last card.</summary>
[FindsParts]
public sealed class EarningsDisplay : Component
{
    public CurrencyDisplay CurrentEarningsDisplay = null!, BalanceDisplay = null!;
    public HcButton ContinueButton = null!;
    public SoundClip? MoneySound;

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
        cards.OnAnimationEnded += () => ContinueButton.Object.IsActive = true;
    }

    protected override void OnCreate()
    {
        ContinueButton.Object.IsActive = false;
        ContinueButton.OnClick.Add(_ => OnContinueClicked.InvokeEach());
    }

    void AddAmounts(IReadOnlyList<CurrencyAmount> amounts)
    {
        if (amounts.Count == 0) return;
        CurrentEarningsDisplay.AddAmounts(amounts);
        BalanceDisplay.AddAmounts(amounts);
        AudioManager.PlayClip2D(MoneySound);
    }
}
