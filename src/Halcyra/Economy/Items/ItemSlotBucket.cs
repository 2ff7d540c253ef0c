namespace Halcyra.Economy;

/// <summary>The slots of a container whose stacks have the same item id, in the order in which they got them.</summary>
public sealed class ItemSlotBucket(int itemId)
{
    static readonly List<ItemSlot> found = [];

    readonly List<ItemSlot> slots = [];

    /// <summary>The last slot has left.</summary>
    public event Action? OnDepleted;

    public int ItemId => itemId;
    public IReadOnlyList<ItemSlot> Slots => slots;

    /// <summary>All units together. Counted from the stacks, so that it can't be wrong.</summary>
    public int Count => CountOf(null);

    /// <summary>Only the very instance counts for such an item; for a definition every stack does.</summary>
    public static bool IsItemInstanceSensitive(Item item) => item.IsInstanced;

    public ItemSlot? GetFirstSlot(Item item)
    {
        foreach (var slot in slots)
            if (slot.Stack!.Holds(item)) return slot;
        return null;
    }

    /// <summary>The list is used again by the next call.</summary>
    public IReadOnlyList<ItemSlot> GetSlots(Item item)
    {
        found.Clear();
        foreach (var slot in slots)
            if (slot.Stack!.Holds(item)) found.Add(slot);
        return found;
    }

    public int GetItemAmount(Item item) => CountOf(item);

    internal void AddSlot(ItemSlot slot)
    {
        slots.Add(slot);
        slot.Bucket = this;
    }

    internal void RemoveSlot(ItemSlot slot)
    {
        slots.Remove(slot);
        slot.Bucket = null;
        if (slots.Count == 0) OnDepleted?.Invoke();
    }

    int CountOf(Item? wanted)
    {
        long amount = 0;
        foreach (var slot in slots)
            if (!wanted.Exists() || slot.Stack!.Holds(wanted)) amount += slot.Stack!.Size;
        return (int)Math.Min(amount, int.MaxValue);
    }
}
