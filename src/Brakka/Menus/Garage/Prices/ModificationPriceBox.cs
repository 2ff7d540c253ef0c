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
        bool isForSale = menu.ModGroup.OrNull() is { } group && !group.HasDisplayOption(DisplayOptions.Upgrade) && menu.SelectedModification.Exists()
            && menu.CarSlot is { } slot && !slot.HasModification(menu.SelectedModification) && !slot.IsModificationLockedByStage(menu.SelectedModification);
        if (SlidePanel.Exists()) SlidePanel.Show = isForSale;
        if (!isForSale) return;
        if (BrakkaShopManager.Instance.HasActivePaywall(menu.SelectedModification, menu.CarSlot!)) SetPaywallCompletionProduct(menu.SelectedModification!);
        else SetProduct(menu.SelectedModification);
    }

    public void SetPaywallCompletionProduct(Modification modification)
    {
        SetProduct(modification);
        SetPurchaseMode(PurchaseMode.PaywallSkip);
        foreach (var box in CurrencyBoxes.OfType<GaragePriceBox>())
        {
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
