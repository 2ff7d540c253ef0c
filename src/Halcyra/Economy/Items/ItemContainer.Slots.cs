using System.Diagnostics.CodeAnalysis;
using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>The slots: how many there are, what becomes of their stacks, and how they are saved.</summary>
public partial class ItemContainer
{
    /// <summary>Neither a damaged file nor a bag without limits gets more slots than this.</summary>
    const int HighestCapacity = 10_000;

    const int NameKey = 0, CapacityKey = 1, HasUnlimitedCapacityKey = 2;
    const string SlotsNodeName = "SLOTS";

    /// <summary>What this version of the game doesn't know is written back as it was read.</summary>
    readonly List<Node> unknownStacks = [];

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

    protected virtual void OnItemSlotAddedInternal(ItemSlot slot) => OnSlotAdded.InvokeEach(slot);

    protected virtual void OnItemSlotRemovedInternal(ItemSlot slot) => OnSlotRemoved.InvokeEach(slot);

    void OnStackAddedInternal(ItemSlot slot, ItemStack stack)
    {
        if (!buckets.TryGetValue(stack.Item.NumId, out var bucket)) buckets[stack.Item.NumId] = bucket = new(stack.Item.NumId);
        bucket.AddSlot(slot);
        occupiedSlots.Add(slot);
        OnStackAdded.InvokeEach(slot, stack);
    }

    void OnStackRemovedInternal(ItemSlot slot, ItemStack stack)
    {
        slot.Bucket?.RemoveSlot(slot);
        occupiedSlots.Remove(slot);
        OnStackRemoved.InvokeEach(slot, stack);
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
        foreach (var unknown in unknownStacks) slotsNode.AddNode(unknown);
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
            if (FindSlotFor(slotNode) is not { } slot)
                Log.Warning($"Failed to load inventory slot {ItemSlot.IndexOf(slotNode)} of container \"{Name}\" because it exceeds the maximum capacity of {Capacity}.");
            else if (!slot.Load(slotNode, slotNode.GetIntAttributes(), ItemDatabase) && slotNode.TryKeepAsItIs()) unknownStacks.Add(slotNode);
    }

    /// <summary>The one in which it lay. Another stack may have come there while nobody knew this one.</summary>
    ItemSlot? FindSlotFor(Node slotNode)
    {
        uint index = ItemSlot.IndexOf(slotNode);
        if (index >= Capacity) return null;
        return slots[(int)index].Stack is null || !TryGetEmptySlot(out var free) ? slots[(int)index] : free;
    }
}
