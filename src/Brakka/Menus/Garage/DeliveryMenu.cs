/*
 * Lists the shop's receipts for modifications and keeps the list in step with the shop.
 * DeliveryMenu fills it once in OnCreate, and from then on the paywall events add or remove single
 * boxes. Each DeliveryBox reads its receipt in UpdateUi and counts the time down by itself in
 * Tick.
 */
using System.Globalization;
using Brakka.Garage;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What was bought and is still on its way.</summary>
public sealed class DeliveryMenu : Menu
{
    public DeliveryList Boxes = null!;
    public Label NoDeliveriesText = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        ShopManager.Instance.OnPaywallAdded += OnPaywallAdded;
        ShopManager.Instance.OnPaywallRemoved += OnPaywallRemoved;
        // Other kinds of receipts are left out here, and the two handlers test for the same type,
        // so the list holds nothing but modifications.
        Boxes.SetItems(ShopManager.Instance.GetReceipts().OfType<ModificationReceipt>());
        UpdateEmptyText();
    }

    protected override void OnRemoved()
    {
        if (HalcyraCore.IsShuttingDown) return;
        // The shop isn't this menu's own; without this its events would still reach the removed
        // list.
        ShopManager.Instance.OnPaywallAdded -= OnPaywallAdded;
        ShopManager.Instance.OnPaywallRemoved -= OnPaywallRemoved;
    }

    void OnPaywallAdded(Receipt receipt)
    {
        if (receipt is ModificationReceipt delivery) Boxes.AddItem(delivery);
        UpdateEmptyText();
    }

    void OnPaywallRemoved(Receipt receipt)
    {
        if (receipt is ModificationReceipt delivery) Boxes.RemoveItem(delivery);
        UpdateEmptyText();
    }

    void UpdateEmptyText() => NoDeliveriesText.Object.IsActive = Boxes.Panels.Count == 0;
}

public sealed class DeliveryList : ObjectDisplay<ModificationReceipt, DeliveryBox, DeliveryList>;

/// <summary>One thing on its way: what it is, for which car, and how long it takes.</summary>
public sealed class DeliveryBox : ObjectDisplayPanel<ModificationReceipt, DeliveryBox, DeliveryList>
{
    public Image ProductImage = null!;
    public Label ProductText = null!, CarNameText = null!, TimeLeftText = null!;

    /// <summary>
    /// The seconds last written, so that Tick doesn't build the same text again each frame.
    /// </summary>
    int previousTimeLeft;

    protected override void UpdateUi()
    {
        if (Item is not { } receipt) return;
        (ProductImage.Sprite, ProductImage.Color) = (receipt.Product.Icon, ((Modification)receipt.Product).IconColor);
        ProductText.Text = receipt.Product.Name;
        CarNameText.Text = receipt.GetCarSlot()?.Car.OrNull()?.Name ?? "";
        // Forgets the seconds of the receipt shown before, so that the text is written anew for
        // this one.
        previousTimeLeft = -1;
        UpdateTimeLeft();
    }

    protected override void Tick() => UpdateTimeLeft();

    void UpdateTimeLeft()
    {
        // Rounded up, so the clock doesn't show zero while some time is left: 59.2 seconds read
        // 00:01:00, and 0.3 still read 00:00:01. Without an item it is 0.
        int left = (int)MathF.Ceiling(Item?.GetTimeTillAvailable() ?? 0);
        if (left == previousTimeLeft) return;
        previousTimeLeft = left;
        TimeLeftText.Text = TimeSpan.FromSeconds(left).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
    }
}
