using System.Diagnostics.CodeAnalysis;
using Halcyra.Core;

namespace Halcyra.Storage;

/// <summary>A bag of numbered slots. It spreads the units of an item over stacks and tells of every change.</summary>
public class ItemContainer
{
    /// <summary>Neither a damaged file nor a bag without limits gets more slots than this.</summary>
    const int HighestCapacity = 10_000;

    const int NameKey = 0, CapacityKey = 1, HasUnlimitedCapacityKey = 2;
    const string SlotsNodeName = "SLOTS";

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

    /// <summary>A last slot whose stack finds no other place stays.</summary>
    public void SetSlotCapacity(int capacity)
    {
        while (slots.Count < Math.Min(capacity, HighestCapacity)) AddSlot();
        while (slots.Count > capacity && RemoveSlot()) { }
    }

    public ItemSlot AddSlot()
    {
        var slot = new ItemSlot(this, slots.Count);
        slots.Add(slot);
        BindSlotEvents(slot);
        OnItemSlotAddedInternal(slot);
        return slot;
    }

    /// <summary>Removes the last slot after moving its stack; false when there is no other place for that.</summary>
    public bool RemoveSlot()
    {
        if (slots.Count == 0 || slots[^1].Stack is not null && !TransferStack(slots[^1])) return false;
        var slot = slots[^1];
        slots.RemoveAt(slots.Count - 1);
        UnbindSlotEvents(slot);
        OnItemSlotRemovedInternal(slot);
        return true;
    }

    public bool TryGetSlot(int index, [NotNullWhen(true)] out ItemSlot? slot)
    {
        slot = index >= 0 && index < slots.Count ? slots[index] : null;
        return slot is not null;
    }

    /// <summary>The first free slot, or a new one if the container may grow.</summary>
    public bool TryGetEmptySlot([NotNullWhen(true)] out ItemSlot? slot)
    {
        slot = slots.Find(candidate => candidate.Stack is null) ?? (HasUnlimitedCapacity && Capacity < HighestCapacity ? AddSlot() : null);
        return slot is not null;
    }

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

    /// <summary>Moves a stack to a free slot, or spreads it over the others of its item if they have room for all of it.</summary>
    public bool TransferStack(ItemSlot slot)
    {
        if (slot.Stack is not { } stack) return false;
        if (slots.Find(other => other.Stack is null) is { } free)
        {
            free.SetStack(stack);
            return true;
        }
        var others = GetItemStacks(stack.Item).Where(other => other != stack).ToArray();
        if (others.Sum(other => (long)other.RemainingSpace) < stack.Size) return false;
        foreach (var other in others) stack.RemoveAmount(other.AddAmount(stack.Size));
        return true;
    }

    /// <summary>Moves the stacks to the lowest slots, in the order in which they came.</summary>
    public void SortItems()
    {
        var sorted = Stacks.ToArray();
        RemoveItems();
        for (int i = 0; i < sorted.Length; i++) slots[i].SetStack(sorted[i]);
    }

    protected virtual void BindSlotEvents(ItemSlot slot)
    {
        slot.OnStackAdded += OnStackAddedInternal;
        slot.OnStackRemoved += OnStackRemovedInternal;
        slot.OnStackSizeChanged += OnStackSizeChangedInternal;
        slot.OnItemUsed += OnItemUsedInternal;
    }

    protected virtual void UnbindSlotEvents(ItemSlot slot)
    {
        slot.OnStackAdded -= OnStackAddedInternal;
        slot.OnStackRemoved -= OnStackRemovedInternal;
        slot.OnStackSizeChanged -= OnStackSizeChangedInternal;
        slot.OnItemUsed -= OnItemUsedInternal;
    }

    protected virtual void OnItemSlotAddedInternal(ItemSlot slot) => OnSlotAdded.SafeInvoke(slot);

    protected virtual void OnItemSlotRemovedInternal(ItemSlot slot) => OnSlotRemoved.SafeInvoke(slot);

    protected virtual void OnItemUsedInternal(Item item, ItemUsageResult result) => OnItemUsed.SafeInvoke(item, result);

    protected virtual void OnItemAddedInternal(Item item, int amount)
    {
        OnItemAmountChangedInternal(item, amount);
        OnItemAdded.SafeInvoke(item, amount);
    }

    protected virtual void OnItemRemovedInternal(Item item, int amount)
    {
        OnItemAmountChangedInternal(item, -amount);
        OnItemRemoved.SafeInvoke(item, amount);
    }

    protected virtual void OnItemAmountChangedInternal(Item item, int difference)
    {
        if (OnItemAmountChanged is null) return;
        int amount = GetItemAmount(item);
        OnItemAmountChanged.SafeInvoke(item, amount, amount - difference);
    }

    void OnStackAddedInternal(ItemSlot slot, ItemStack stack)
    {
        if (!buckets.TryGetValue(stack.Item.NumId, out var bucket)) buckets[stack.Item.NumId] = bucket = new(stack.Item.NumId);
        bucket.AddSlot(slot);
        occupiedSlots.Add(slot);
        OnStackAdded.SafeInvoke(slot, stack);
    }

    void OnStackRemovedInternal(ItemSlot slot, ItemStack stack)
    {
        slot.Bucket?.RemoveSlot(slot);
        occupiedSlots.Remove(slot);
        OnStackRemoved.SafeInvoke(slot, stack);
    }

    void OnStackSizeChangedInternal(ItemSlot slot, ItemStack stack, int size, int previous) =>
        OnStackSizeChanged?.Invoke(slot, stack, size, previous);

    public void Save(Node containerNode)
    {
        var attributes = containerNode.GetIntAttributes();
        attributes.SetString(NameKey, Name);
        attributes.SetPackedUInt32(CapacityKey, (uint)Capacity);
        attributes.SetBool(HasUnlimitedCapacityKey, HasUnlimitedCapacity);
        SaveSlots(containerNode);
    }

    void SaveSlots(Node containerNode)
    {
        var slotsNode = containerNode.CreateNode(SlotsNodeName);
        foreach (var slot in slots)
        {
            var slotNode = new Node(slot.Index.ToString());
            if (slot.Stack is not null && slot.Save(slotNode)) slotsNode.AddNode(slotNode);
        }
    }

    public void Load(Node containerNode)
    {
        var attributes = containerNode.GetIntAttributes();
        Name = attributes.GetString(NameKey, "");
        SetSlotCapacity((int)Math.Min(attributes.GetPackedUInt32(CapacityKey, 0), HighestCapacity));
        HasUnlimitedCapacity = attributes.GetBool(HasUnlimitedCapacityKey, false);
        LoadSlots(containerNode);
    }

    void LoadSlots(Node containerNode)
    {
        foreach (var slotNode in containerNode.FindNodes(SlotsNodeName))
            if (ItemSlot.IndexOf(slotNode) is var index && index < Capacity)
                slots[(int)index].Load(slotNode, slotNode.GetIntAttributes(), ItemDatabase);
            else Log.Warning($"Failed to load inventory slot {index} of container \"{Name}\" because it exceeds the maximum capacity of {Capacity}.");
    }
}
