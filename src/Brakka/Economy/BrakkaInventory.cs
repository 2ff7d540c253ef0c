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

    /// <summary>One of this kind lies somewhere in it.</summary>
    public bool Holds<T>(Func<T, bool> isMeant) where T : Item =>
        Containers.Any(container => container.Stacks.Any(stack => stack.Item is T item && isMeant(item)));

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
