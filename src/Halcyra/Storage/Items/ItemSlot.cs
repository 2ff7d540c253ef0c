/*
 * Holds at most one stack at a fixed index of a container and keeps the stack's Slot and its own
 * Stack in agreement. Placing, moving, clearing and loading all go through the Stack setter, which
 * tells the container what leaves and what enters. Saving writes the number, item and size as a
 * record, and an instanced item adds its own data in a child node. Failures there are logged as
 * warnings and don't stop the other slots.
 */
using Halcyra.Core;

namespace Halcyra.Storage;

/// <summary>A place for one stack.</summary>
public sealed class ItemSlot(ItemContainer container, int index)
{
    /// <summary>
    /// These numbers are stored in saves, so changing one makes existing records unreadable.
    /// </summary>
    const int IndexKey = 0, ItemKey = 1, StackSizeKey = 2;
    const string ItemAttributesNodeName = "A";

    public ItemContainer Container => container;
    public int Index => index;

    /// <summary>A stack that still lies elsewhere is taken from there.</summary>
    public ItemStack? Stack
    {
        get;
        set
        {
            if (field is { } old)
            {
                // Told while the old stack is still linked to this slot; both links are cut right
                // after.
                container.OnStackLeaving(this, old);
                (old.Slot, field) = (null, null);
            }
            // Moving a stack from slot 3 to an occupied slot 7 first drops the stack in 7, then
            // empties 3, then fills 7. Setting the stack that is already here finds its Slot null
            // by now, so it just leaves and enters again.
            if (value is { Slot: { } elsewhere }) elsewhere.Stack = null;
            field = value;
            if (value is null) return;
            value.Slot = this;
            container.OnStackEntered(this, value);
        }
    }

    /// <summary>
    /// Replaces any slot the caller has set; an empty slot gives the default result.
    /// </summary>
    public ItemUsageResult Use(ItemUsageArguments arguments = default) => Stack?.Use(arguments with { Slot = this }) ?? default;

    /// <summary>Takes some units without telling that items were removed; returns how many there were.</summary>
    public int ConsumeItem(int amount) => Stack?.RemoveAmount(amount) ?? 0;

    internal void Clear(ItemStack stack)
    {
        // A stack that has already been replaced here must not take its successor with it.
        if (Stack == stack) Stack = null;
    }

    /// <summary>False, after a warning, when there is nothing to save or the item can't be saved.</summary>
    internal bool Save(Node node)
    {
        if (Stack is not { } stack) return Fail("save", "the slot has no stack.");
        var attributes = node.GetIntAttributes();
        attributes.SetPackedUInt32(IndexKey, (uint)index);
        attributes.SetPackedUInt32(ItemKey, (uint)stack.Item.NumId);
        attributes.SetPackedUInt32(StackSizeKey, (uint)stack.Size);
        if (!stack.Item.IsInstanced) return true;
        // The node may be half filled by now; the container adds it to the save only on true.
        try { stack.Item.Save(node.CreateNode(ItemAttributesNodeName)); }
        catch (Exception exception) { return Fail("save", $"encountered an exception whilst serializing: {exception}"); }
        return true;
    }

    /// <summary>The number of the slot that a node was saved from.</summary>
    internal static uint IndexOf(Node node) => node.GetIntAttributes().GetPackedUInt32(IndexKey, 0);

    internal void Load(Node node, ItemDatabase? items)
    {
        var attributes = node.GetIntAttributes();
        // Missing values read as 0, so a record without a size is refused below. So is one above
        // int.MaxValue, which the cast would turn negative.
        uint id = attributes.GetPackedUInt32(ItemKey, 0), size = attributes.GetPackedUInt32(StackSizeKey, 0);
        if (items.OrNull()?.GetItem((int)id).OrNull() is not { } item) Fail("load", $"unknown item with ID {id}.");
        else if (size is 0 or > int.MaxValue) Fail("load", "the stack is empty.");
        else if (!item.RequiresInstancing) Stack = new(item, (int)size);
        else if (node.FindChildNode(ItemAttributesNodeName) is { } data) LoadInstance(item.CreateInstance(), data, (int)size);
        else Fail("load", "couldn't find item instance attributes.");
    }

    void LoadInstance(Item instance, Node data, int size)
    {
        try
        {
            // Comes before the stack is placed, so that the container never hears of an item
            // without its data.
            instance.Load(data);
            Stack = new(instance, size);
        }
        catch (Exception exception)
        {
            Fail("load", $"encountered an unexpected exception whilst loading item instance data: {exception}");
            // An instance whose data couldn't be loaded belongs to no stack, so nothing else here
            // would destroy it.
            instance.Destroy();
        }
    }

    /// <summary>
    /// Returns false so that Save can log and give up in one statement; Load ignores the result.
    /// </summary>
    bool Fail(string attempt, string reason)
    {
        Log.Warning($"Failed to {attempt} item slot {index} of container {container.Name}: {reason}");
        return false;
    }
}
