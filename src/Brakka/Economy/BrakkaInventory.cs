using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Economy;

/// <summary>One bag, with room for everything.</summary>
public sealed class BrakkaInventory(PlayerProfile profile) : Inventory(profile)
{
    const int FirstSlots = 6;

    public static new BrakkaInventory? Instance => Inventory.Instance as BrakkaInventory;

    /// <summary>Stacks that the player hasn't looked at.</summary>
    public int GetNewItemAmount() => Containers.Sum(container => container.Stacks.Count(stack => stack.Item is BrakkaItem { IsNew: true }));

    protected override void AddDefaultContainers() => AddContainer(new(FirstSlots));

    protected override void OnContainerAddedInternal(ItemContainer container)
    {
        base.OnContainerAddedInternal(container);
        container.HasUnlimitedCapacity = true;
    }
}

public sealed class BrakkaItemManager : ItemManager
{
    public override Inventory CreateInventory(PlayerProfile profile) => new BrakkaInventory(profile);
}
