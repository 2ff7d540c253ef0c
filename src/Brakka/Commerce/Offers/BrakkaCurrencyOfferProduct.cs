/*
 * Turns currency from an offer into an inventory item: the template creates it, GiveToPlayer sets
 * its amount, and InventoryGift.Put adds it or throws if there is no room.
 */
using Brakka.Economy;
using Halcyra.Commerce;
using Runtime.Ui;

namespace Brakka.Commerce;

public sealed class BrakkaCurrencyOfferProductTemplate : CurrencyOfferProductTemplate
{
    public CurrencyItem? Item;

    public CurrencyItem CreateInventoryItem() => (CurrencyItem)Item!.CreateInstance();

    protected override CurrencyOfferProduct CreateProductInternal() => new BrakkaCurrencyOfferProduct(this);
}

/// <summary>Money that lies in the inventory until the player takes it.</summary>
public sealed class BrakkaCurrencyOfferProduct(BrakkaCurrencyOfferProductTemplate template) : CurrencyOfferProduct(template)
{
    public override Sprite? GetSprite() => BrakkaShopManager.Instance.GetCurrencySprite(CurrencyAmount);

    public override void GiveToPlayer()
    {
        var item = template.CreateInventoryItem();
        // Set before Put, so that the inventory receives the item with the offer's amount.
        item.Amount = CurrencyAmount;
        InventoryGift.Put(item);
    }
}
