using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Economy;

/// <summary>A bag of numbered slots. It spreads the units of an item over stacks and tells of every change.</summary>
public partial class ItemContainer
{
    static readonly List<ItemStack> foundStacks = [];

    readonly List<ItemSlot> slots = [], occupiedSlots = [];

    /// <summary>One for every item that has ever been here; they stay when they are empty.</summary>
    readonly Dictionary<int, ItemSlotBucket> buckets = [];

    public ItemContainer(int capacity)
    {
        (Slots, OccupiedSlots) = (slots.AsReadOnly(), occupiedSlots.AsReadOnly());
        Stacks = new(occupiedSlots);
        SetSlotCapacity(capacity);
    }

    public event Action<ItemSlot>? OnSlotAdded, OnSlotRemoved;

    /// <summary>Stacks also come and go when they are moved, loaded or sorted.</summary>
    public event Action<ItemSlot, ItemStack>? OnStackAdded, OnStackRemoved;

    /// <summary>Raised with the new and the previous size.</summary>
    public event Action<ItemSlot, ItemStack, int, int>? OnStackSizeChanged;

    /// <summary>Raised with the new and the previous amount in this container.</summary>
    public event Action<Item, int, int>? OnItemAmountChanged;

    /// <summary>Raised with how many there were.</summary>
    public event Action<Item, int>? OnItemAdded, OnItemRemoved;

    /// <summary>Raised before anything is consumed.</summary>
    public event Action<Item, ItemUsageResult>? OnItemUsed;

    /// <summary>The one it belongs to, if any.</summary>
    public Inventory? Inventory { get; internal set; }

    public ItemDatabase? ItemDatabase => Inventory?.ItemDatabase;

    public string Name { get; set; } = "Bag";

    /// <summary>Gets new slots when all are taken.</summary>
    public bool HasUnlimitedCapacity { get; set; }

    public IReadOnlyList<ItemSlot> Slots { get; }

    /// <summary>Those with a stack, in the order in which they got it.</summary>
    public IReadOnlyList<ItemSlot> OccupiedSlots { get; }

    public ItemStackList Stacks { get; }

    /// <summary>The number of slots.</summary>
    public int Capacity { get => slots.Count; set => SetSlotCapacity(value); }

    /// <summary>None when there is no unit of the item.</summary>
    public ItemSlotBucket? GetSlotBucket(Item item) => buckets.GetValueOrDefault(item.NumId) is { Slots.Count: > 0 } bucket ? bucket : null;

    /// <summary>The first slot with the item.</summary>
    public ItemSlot? GetSlot(Item item) => GetSlotBucket(item)?.GetFirstSlot(item);

    /// <inheritdoc cref="ItemSlotBucket.GetSlots"/>
    public IReadOnlyList<ItemSlot>? GetSlots(Item item) => GetSlotBucket(item)?.GetSlots(item);

    public int GetItemAmount(Item item) => GetSlotBucket(item)?.GetItemAmount(item) ?? 0;

    /// <inheritdoc cref="ItemSlotBucket.GetSlots"/>
    public IReadOnlyList<ItemStack> GetItemStacks(Item item)
    {
        foundStacks.Clear();
        var found = GetSlots(item);
        for (int i = 0; i < found?.Count; i++) foundStacks.Add(found[i].Stack!);
        return foundStacks;
    }

    /// <summary>Makes an empty stack of the item, to be filled by the caller; an item that needs it gets an instance of its own.</summary>
    public bool TryAddStack(Item item, [NotNullWhen(true)] out ItemStack? stack)
    {
        stack = null;
        if (!TryGetEmptySlot(out var slot)) return false;
        slot.SetStack(stack = new(item.RequiresInstancing ? item.CreateInstance() : item, 0));
        return true;
    }

    /// <summary>Fills the item's stacks, oldest first, then makes new ones; returns how many found room.</summary>
    public int AddItem(Item item, int amount)
    {
        int left = amount;
        if (GetSlotBucket(item) is { } bucket)
            for (int i = 0; i < bucket.Slots.Count && left > 0; i++)
                if (bucket.Slots[i].Stack!.Holds(item)) left -= bucket.Slots[i].Stack!.AddAmount(left);
        while (left > 0 && TryAddStack(item, out var stack)) left -= stack.AddAmount(left);
        if (left >= amount) return 0;
        OnItemAddedInternal(item, amount - left);
        return amount - left;
    }

    /// <summary>Takes from the newest stacks first; returns how many there were.</summary>
    public int RemoveItem(Item item, int amount)
    {
        int left = amount;
        // Slots leave the bucket as they are emptied, and listeners may take out more.
        if (GetSlotBucket(item) is { } bucket)
            for (int i = bucket.Slots.Count - 1; i >= 0 && left > 0; i = Math.Min(i, bucket.Slots.Count) - 1)
                if (bucket.Slots[i].Stack!.Holds(item)) left -= bucket.Slots[i].Stack!.RemoveAmount(left);
        if (left >= amount) return 0;
        OnItemRemovedInternal(item, amount - left);
        return amount - left;
    }

    /// <summary>Empties all slots. Only the stacks are told.</summary>
    public void RemoveItems()
    {
        foreach (var slot in occupiedSlots.ToArray()) slot.SetStack(null);
    }

    /// <summary>Moves the stacks to the lowest slots, in the order in which they came.</summary>
    public void SortItems()
    {
        var sorted = Stacks.ToArray();
        RemoveItems();
        for (int i = 0; i < sorted.Length; i++) slots[i].SetStack(sorted[i]);
    }

    protected virtual void OnItemUsedInternal(Item item, ItemUsageResult result) => OnItemUsed.InvokeEach(item, result);

    protected virtual void OnItemAddedInternal(Item item, int amount)
    {
        OnItemAmountChangedInternal(item, amount);
        OnItemAdded.InvokeEach(item, amount);
    }

    protected virtual void OnItemRemovedInternal(Item item, int amount)
    {
        OnItemAmountChangedInternal(item, -amount);
        OnItemRemoved.InvokeEach(item, amount);
    }

    protected virtual void OnItemAmountChangedInternal(Item item, int difference)
    {
        if (OnItemAmountChanged is null) return;
        int amount = GetItemAmount(item);
        OnItemAmountChanged.InvokeEach(item, amount, amount - difference);
    }
}
