using Brakka.World;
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

    /// <summary>Where one of this kind lies.</summary>
    public ItemSlot? Find<T>(Func<T, bool> isMeant) where T : Item =>
        Containers.SelectMany(container => container.Slots).FirstOrDefault(slot => slot.Stack?.Item is T item && isMeant(item));

    /// <summary>The box of a car that isn't in the garage yet.</summary>
    public ItemSlot? FindBox(BrakkaCar car) => Find<CarItem>(item => item.Car == car);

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
