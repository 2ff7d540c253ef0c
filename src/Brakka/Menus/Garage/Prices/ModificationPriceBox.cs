/*
 * Offers the modification selected in the customization menu, either to buy it or to end the wait
 * for it. Selecting, deselecting and changing the group all lead to UpdateUi, which slides the
 * panel in or out and picks one of the two offers. The base class handles the presses and calls
 * Purchase with the mode that was set here.
 */
using Brakka.Economy;
using Brakka.Garage;
using Halcyra.Economy;

namespace Brakka.Menus;

/// <summary>The prices of the chosen modification; once it is bought, what it costs to have it at once.</summary>
public class ModificationPriceBox : GarageMultiPriceBox
{
    CustomizationMenu menu = null!;

    protected override void BindEvents()
    {
        menu = Object.GetInParents<CustomizationMenu>()!;
        menu.OnModificationSelected += _ => UpdateUi();
        menu.OnModificationDeselected += _ => UpdateUi();
        menu.OnModificationGroupChanged += _ => UpdateUi();
    }

    public override void UpdateUi()
    {
        var (modification, slot) = (menu.SelectedModification, menu.CarSlot);
        bool isForSale = modification.Exists() && slot is not null && IsForSale(modification, slot);
        if (SlidePanel.Exists()) SlidePanel.Show = isForSale;
        if (!isForSale) return;
        // The slot can't be null here, as isForSale has already asked for both.
        if (BrakkaShopManager.Instance.HasActivePaywall(modification, slot!)) SetPaywallCompletionProduct(modification!);
        else SetProduct(modification);
    }

    /// <summary>Upgrades have a price of their own beside them.</summary>
    bool IsForSale(Modification modification, CarSlot slot) =>
        menu.ModGroup.OrNull() is { } group && !group.HasDisplayOption(DisplayOptions.Upgrade)
        && !slot.HasModification(modification) && !slot.IsModificationLockedByStage(modification);

    public void SetPaywallCompletionProduct(Modification modification)
    {
        SetProduct(modification);
        // SetProduct puts the mode back to Default or BlackMarket, so this has to come after it.
        SetPurchaseMode(PurchaseMode.PaywallSkip);
        foreach (var box in CurrencyBoxes.OfType<GaragePriceBox>())
        {
            // For a modification above the player's level, SetProduct has just turned on the black
            // market look and set the amounts to 0. Both are undone here. A completion price of 0
            // hides its box.
            box.IsBlackMarketModeEnabled = false;
            box.SetAmount(modification.PaywallSettings.GetCompletionPrice(box.CurrencyType));
        }
    }

    protected override void Purchase(IProduct product, PurchaseMode purchaseMode, CurrencyType currencyType)
    {
        if (purchaseMode == PurchaseMode.PaywallSkip) menu.CompletePaywall(currencyType);
        else menu.PurchaseModification(currencyType);
    }
}
