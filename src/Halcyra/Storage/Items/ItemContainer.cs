using Halcyra.Core;

namespace Halcyra.Storage;

/// <summary>A bag of numbered slots. Amounts are always counted from the stacks, so that they can't be wrong.</summary>
public sealed class ItemContainer
{
    /// <summary>Neither a damaged file nor a bag without limits gets more slots than this.</summary>
    const int HighestCapacity = 10_000;

    const int NameKey = 0, CapacityKey = 1, HasUnlimitedCapacityKey = 2;
    const string SlotsNodeName = "SLOTS";

    readonly List<ItemSlot> slots = [];
    readonly List<ItemStack> stacks = [];

    public ItemContainer(int capacity)
    {
        Slots = slots.AsReadOnly();
        Stacks = stacks.AsReadOnly();
        Capacity = capacity;
    }

    public event Action<ItemSlot>? OnSlotAdded, OnSlotRemoved;

    /// <summary>Stacks also come and go when they are moved, loaded or sorted.</summary>
    public event Action<ItemSlot, ItemStack>? OnStackAdded, OnStackRemoved;

    /// <summary>Raised with the new and the previous amount in this container.</summary>
    public event Action<Item, int, int>? OnItemAmountChanged;

    /// <summary>Raised with how many there were.</summary>
    public event Action<Item, int>? OnItemAdded, OnItemRemoved;

    /// <summary>Raised before anything is consumed.</summary>
    public event Action<Item, ItemUsageResult>? OnItemUsed;

    public string Name { get; set; } = "Bag";

    /// <summary>Gets new slots when all are taken.</summary>
    public bool HasUnlimitedCapacity { get; set; }

    public IReadOnlyList<ItemSlot> Slots { get; }

    /// <summary>In the order in which they came to their slots.</summary>
    public IReadOnlyList<ItemStack> Stacks { get; }

    /// <summary>The number of slots. A last slot whose stack finds no other place stays.</summary>
    public int Capacity
    {
        get => slots.Count;
        set
        {
            while (slots.Count < Math.Min(value, HighestCapacity)) AddSlot();
            while (slots.Count > value && RemoveSlot()) { }
        }
    }

    public ItemSlot AddSlot()
    {
        var slot = new ItemSlot(this, slots.Count);
        slots.Add(slot);
        OnSlotAdded.SafeInvoke(slot);
        return slot;
    }

    /// <summary>Removes the last slot after moving its stack; false when there is no other place for that.</summary>
    public bool RemoveSlot()
    {
        if (slots.Count == 0 || (slots[^1].Stack is { } stack && !TransferStack(stack))) return false;
        var slot = slots[^1];
        slots.RemoveAt(slots.Count - 1);
        OnSlotRemoved.SafeInvoke(slot);
        return true;
    }

    /// <summary>The first free slot, or a new one if the container may grow.</summary>
    public ItemSlot? GetEmptySlot() =>
        slots.Find(slot => slot.Stack is null) ?? (HasUnlimitedCapacity && Capacity < HighestCapacity ? AddSlot() : null);

    public int GetItemAmount(Item item)
    {
        long amount = 0;
        foreach (var stack in stacks)
            if (stack.Holds(item)) amount += stack.Size;
        return (int)Math.Min(amount, int.MaxValue);
    }

    public IEnumerable<ItemStack> GetItemStacks(Item item) => stacks.Where(stack => stack.Holds(item));

    /// <summary>Fills the item's stacks, oldest first, then makes new ones; returns how many found room.</summary>
    public int AddItem(Item item, int amount)
    {
        int left = amount;
        for (int i = 0; i < stacks.Count && left > 0; i++)
            if (stacks[i].Holds(item)) left -= stacks[i].AddAmount(left);
        while (left > 0 && GetEmptySlot() is { } slot)
        {
            var stack = new ItemStack(item.RequiresInstancing ? item.CreateInstance() : item, left);
            left -= stack.Size;
            slot.Stack = stack;
        }
        if (left >= amount) return 0;
        TellAmountChanged(item, amount - left);
        OnItemAdded.SafeInvoke(item, amount - left);
        return amount - left;
    }

    /// <summary>Takes from the newest stacks first; returns how many there were.</summary>
    public int RemoveItem(Item item, int amount)
    {
        int left = amount;
        // Stacks leave the list as they are emptied, and listeners may take out more.
        for (int i = stacks.Count - 1; i >= 0 && left > 0; i = Math.Min(i, stacks.Count) - 1)
            if (stacks[i].Holds(item)) left -= stacks[i].RemoveAmount(left);
        if (left >= amount) return 0;
        TellAmountChanged(item, left - amount);
        OnItemRemoved.SafeInvoke(item, amount - left);
        return amount - left;
    }

    /// <summary>Empties all slots. Only the stacks are told.</summary>
    public void RemoveItems()
    {
        for (int i = 0; i < slots.Count; i++) slots[i].Stack = null;
    }

    /// <summary>Moves the stacks to the lowest slots, in the order in which they came.</summary>
    public void SortItems()
    {
        var sorted = stacks.ToArray();
        RemoveItems();
        foreach (var stack in sorted) GetEmptySlot()!.Stack = stack;
    }

    internal void OnStackEntered(ItemSlot slot, ItemStack stack)
    {
        stacks.Add(stack);
        OnStackAdded.SafeInvoke(slot, stack);
    }

    internal void OnStackLeaving(ItemSlot slot, ItemStack stack)
    {
        stacks.Remove(stack);
        OnStackRemoved.SafeInvoke(slot, stack);
    }

    internal void TellItemUsed(Item item, ItemUsageResult result) => OnItemUsed.SafeInvoke(item, result);

    void TellAmountChanged(Item item, int difference)
    {
        if (OnItemAmountChanged is null) return;
        int amount = GetItemAmount(item);
        OnItemAmountChanged.SafeInvoke(item, amount, amount - difference);
    }

    /// <summary>Moves a stack to a free slot, or spreads it over the others of its item if they have room for all of it.</summary>
    bool TransferStack(ItemStack stack)
    {
        if (slots.Find(slot => slot.Stack is null) is { } free)
        {
            free.Stack = stack;
            return true;
        }
        var others = stacks.Where(other => other != stack && other.Holds(stack.Item)).ToArray();
        if (others.Sum(other => (long)other.RemainingSpace) < stack.Size) return false;
        foreach (var other in others) stack.RemoveAmount(other.AddAmount(stack.Size));
        return true;
    }

    internal void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        attributes.SetString(NameKey, Name);
        attributes.SetPackedUInt32(CapacityKey, (uint)Capacity);
        attributes.SetBool(HasUnlimitedCapacityKey, HasUnlimitedCapacity);
        var slotsNode = node.CreateNode(SlotsNodeName);
        foreach (var slot in slots)
        {
            var slotNode = new Node(slot.Index.ToString());
            if (slot.Stack is not null && slot.Save(slotNode)) slotsNode.AddNode(slotNode);
        }
    }

    internal void Load(Node node, ItemDatabase? items)
    {
        var attributes = node.GetIntAttributes();
        Name = attributes.GetString(NameKey, "");
        Capacity = (int)Math.Min(attributes.GetPackedUInt32(CapacityKey, 0), HighestCapacity);
        HasUnlimitedCapacity = attributes.GetBool(HasUnlimitedCapacityKey, false);
        foreach (var slotNode in node.FindNodes(SlotsNodeName))
            if (ItemSlot.IndexOf(slotNode) is var index && index < Capacity) slots[(int)index].Load(slotNode, items);
            else Log.Warning($"Failed to load inventory slot {index} of container \"{Name}\" because it exceeds the maximum capacity of {Capacity}.");
    }
}
