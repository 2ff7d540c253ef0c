using Halcyra.Commerce;
using Halcyra.Economy;

namespace Brakka.Commerce;

/// <summary>Something that comes as an item: the player uses it when he likes.</summary>
public abstract class BrakkaOfferProductTemplate<TItem> : OfferProductTemplate where TItem : Item
{
    public TItem? Item;

    public TItem CreateInventoryItem() => (TItem)Item!.CreateInstance();
}

public abstract class BrakkaOfferProduct<TTemplate>(TTemplate template) : OfferProductImplementation<TTemplate>(template) where TTemplate : OfferProductTemplate
{
    public abstract Item CreateInventoryItem();

    public override void GiveToPlayer() => InventoryGift.Put(CreateInventoryItem());
}

static class InventoryGift
{
    /// <exception cref="InvalidOperationException">There is no room for it: the player mustn't lose what he paid for.</exception>
    public static void Put(Item item)
    {
        if (Inventory.Instance?.AddItem(item, 1) is not 1) throw new InvalidOperationException($"There is no room for {item.Metadata.Name}.");
    }
}
