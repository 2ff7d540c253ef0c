/*
 * Takes the chosen modification from the purchase to the car. PurchaseModification rules out a
 * missing slot, a part already owned, a running paywall, a missing price and too little money, in
 * that order, and then hands the shop a receipt bound to the slot. If the receipt's paywall is
 * complete the part is fitted at once; otherwise CompletePaywall can end the wait later. The
 * handlers at the end are attached to the slot by SwapCarSlotEvents, so the menu also follows
 * changes to the car that it didn't start itself.
 */
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Storage;
using Halcyra.Devices;
using Halcyra.Economy;

namespace Brakka.Menus;

/// <summary>What has no waiting time is delivered before its purchase returns, and fitted right after.</summary>
public partial class CustomizationMenu
{
    /// <summary>Buys the chosen one.</summary>
    public void PurchaseModification(CurrencyType currencyType)
    {
        if (SelectedModification.Exists()) PurchaseModification(SelectedModification, currencyType);
        else Log.Warning("Can't purchase modification because no modification is selected.");
    }

    protected virtual void PurchaseModification(Modification modification, CurrencyType currencyType)
    {
        if (CarSlot is not { } slot) return;
        var shop = BrakkaShopManager.Instance;
        if (slot.HasModification(modification))
        {
            Log.Warning($"Can't purchase modification \"{modification.Id}\" because it has already been purchased for this car.");
            return;
        }
        if (shop.HasActivePaywall(modification, slot))
        {
            Log.Warning("Can't purchase modification because it already has an active paywall.");
            return;
        }
        var price = shop.GetPrice(modification, currencyType, out bool isBlackMarket);
        // An amount of zero or less means that the part isn't sold in this currency, so a price of
        // 0 is refused and doesn't become a free purchase.
        if (price.Amount <= 0)
        {
            Log.Warning($"Modification \"{modification.Id}\" isn't sold for {currencyType}.");
            return;
        }
        if (!shop.CanPlayerAfford(price))
        {
            BrakkaMenuManager.Instance.ShowInsufficientCurrency(price.CurrencyType);
            return;
        }
        var receipt = (ModificationReceipt)modification.CreateReceipt(isNewlyPurchased: true);
        // The receipt must know its car before Purchase runs, because a part without waiting time
        // is delivered inside that call.
        receipt.SetCarSlot(slot);
        if (!shop.Purchase(receipt, price))
        {
            Log.Warning($"Failed to purchase modification \"{modification}\".");
            return;
        }
        OnModificationPurchasedInternal(modification, price, isBlackMarket);
        // The part is passed along because the line above may have moved the selection to the next
        // stage, which the car doesn't have yet.
        if (receipt.HasCompletedPaywall) ActivateModification(modification);
        FocusContent();
    }

    protected virtual void OnModificationPurchasedInternal(Modification modification, CurrencyAmount price, bool isBlackMarket)
    {
        AnalyticsManager.TrackEvent("garage.modification.purchased",
            new("modification", modification.Id), new("currency", price.CurrencyType.ToString()), new("price", price.Amount), new("blackmarket", isBlackMarket));
        Popping.Show(PurchasedText.Object, stayTime: 0.75f, fadeTime: 0.2f, startScale: 5);
        OnModificationPurchased.InvokeEach(modification);
        // In an incremental group the choice moves on to the first stage that the car lacks.
        // Elsewhere the bought part is selected again, which swaps its template for the car's own
        // copy if that has arrived.
        if (category.OrNull() is { BuyOrder: BuyOrder.Incremental }) AutoSelectModification();
        else SelectModification(modification);
        SetSavePending(resetUploadTimer: true);
    }

    /// <summary>Ends the wait for the chosen one.</summary>
    public void CompletePaywall(CurrencyType currencyType)
    {
        if (SelectedModification.OrNull() is not { } modification || CarSlot is not { } slot) return;
        var shop = BrakkaShopManager.Instance;
        // Fails both without a receipt and with a paywall that is complete, so a second press
        // after the wait has ended doesn't reach the shop.
        if (shop.GetModificationReceipt(modification, slot) is not { HasCompletedPaywall: false } receipt) return;
        // The part must be on the car when CompletePaywall returns true: ActivateModification
        // looks it up there and just logs a warning if it finds none.
        if (!shop.CanPlayerAfford(receipt.Product.PaywallSettings.GetCompletionPrice(currencyType), currencyType)) BrakkaMenuManager.Instance.ShowInsufficientCurrency(currencyType);
        else if (shop.CompletePaywall(currencyType, receipt)) ActivateModification(modification);
        FocusContent();
    }

    // Fitting

    /// <summary>Fits the chosen one; without one, takes off what the group has on the car.</summary>
    public void ActivateModification()
    {
        if (SelectedModification.Exists()) ActivateModification(SelectedModification);
        else DeactivateModifications();
        FocusContent();
    }

    public void ActivateModification(Modification modification)
    {
        // The argument may be a template, so the car's own copy is looked up by Id and that one is
        // switched on.
        if (CarSlot?.GetModification(modification.Id).OrNull() is { } owned) CarSlot.SetModificationActive(owned, activate: true);
        else Log.Warning($"Tried to activate modification \"{modification.Id}\" but the modification has not been added to car slot {CarSlot?.Id}.");
    }

    public void DeactivateModifications()
    {
        // Copied with ToArray first, since switching a part off can change the active ones while
        // they are being walked through.
        if (category.Exists() && CarSlot is { } slot)
            foreach (var modification in slot.GetActiveModifications(category).ToArray()) slot.SetModificationActive(modification, activate: false);
        SetSavePending(resetUploadTimer: false);
        DeselectModification();
    }

    // What happens to the car, by this menu or by a delivery

    void OnAdded(Modification modification, CarSlot slot)
    {
        BrakkaPlayerProfile.Instance!.RetentionModule.ResetFreshness();
        OnModificationAdded.InvokeEach(modification);
        // Chosen again so that SelectedModification becomes the car's copy and the panels change
        // from buying to fitting.
        if (modification.Equals(SelectedModification)) SelectModification(modification);
        SetSavePending(resetUploadTimer: true);
    }

    void OnRemovedFromCar(Modification modification, CarSlot slot)
    {
        OnModificationRemoved.InvokeEach(modification);
        // The car's copy is gone, so the choice falls back to the template with the same Id, which
        // can still be tried on and bought.
        if (modification.Equals(SelectedModification)) SelectModification(GarageManager.Instance.GetModificationTemplate(modification.Id));
    }

    void OnActivatedOnCar(Modification modification, CarSlot slot, ModificationPreset preset)
    {
        if (modification.Category.OrNull()?.InstallationSound.OrNull() is { } sound) AudioManager.PlayClip2D(sound, volumeScale: 1);
        OnModificationActivated.InvokeEach(modification);
        // The current choice, not the activated part, is selected again. After buying stage 1 of
        // an incremental group, stage 2 is chosen while stage 1 is being fitted, and this puts the
        // preview of stage 2 back and refreshes the panels.
        SelectModification(SelectedModification);
        SetSavePending(resetUploadTimer: false);
    }

    protected virtual void OnModificationPresetChanged(CarSlot carSlot, ModificationPreset preset) => SetSavePending(resetUploadTimer: false);
}
