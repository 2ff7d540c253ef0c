using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>A place for one stack.</summary>
public class ItemSlot(ItemContainer container, int index)
{
    const int IndexKey = 0, ItemKey = 1, StackSizeKey = 2;
    const string ItemAttributesNodeName = "A";

    ItemStack? stack;

    /// <summary>When a stack leaves, it still lies here.</summary>
    public event Action<ItemSlot, ItemStack>? OnStackAdded, OnStackRemoved;

    /// <summary>Raised with the new and the previous size.</summary>
    public event Action<ItemSlot, ItemStack, int, int>? OnStackSizeChanged;

    public event Action<Item, ItemUsageResult>? OnItemUsed;

    public ItemContainer Container => container;
    public int Index => index;
    public ItemStack? Stack { get => stack; set => SetStack(value); }

    /// <summary>Where its container finds it by the item that it holds; none while it is empty.</summary>
    public ItemSlotBucket? Bucket { get; internal set; }

    /// <summary>A stack that still lies elsewhere is taken from there.</summary>
    public void SetStack(ItemStack? newStack)
    {
        if (stack is { } old)
        {
            UnbindStackEvents(old);
            OnStackRemoved.InvokeEach(this, old);
            (old.Slot, stack) = (null, null);
        }
        newStack?.Slot?.SetStack(null);
        stack = newStack;
        if (newStack is null) return;
        newStack.Slot = this;
        BindStackEvents(newStack);
        OnStackAdded.InvokeEach(this, newStack);
    }

    public ItemUsageResult Use() => Use(ItemUsageArguments.None);

    public ItemUsageResult Use(ItemUsageArguments arguments) => stack?.Use(arguments with { Slot = this }) ?? ItemUsageResult.Empty;

    /// <summary>Takes some units without telling that items were removed; returns how many there were.</summary>
    public int ConsumeItem(int amount) => stack?.RemoveAmount(amount) ?? 0;

    protected virtual void BindStackEvents(ItemStack bound)
    {
        bound.OnDepleted += Clear;
        bound.OnSizeChanged += TellSizeChanged;
        bound.OnItemUsed += TellItemUsed;
    }

    protected virtual void UnbindStackEvents(ItemStack bound)
    {
        bound.OnDepleted -= Clear;
        bound.OnSizeChanged -= TellSizeChanged;
        bound.OnItemUsed -= TellItemUsed;
    }

    void Clear() => SetStack(null);
    void TellSizeChanged(ItemStack changed, int size, int previous) => OnStackSizeChanged?.Invoke(this, changed, size, previous);
    void TellItemUsed(ItemUsageResult result) => OnItemUsed.InvokeEach(stack!.Item, result);

    /// <summary>False, after a warning, when there is nothing to save or the item can't be saved.</summary>
    public bool Save(Node slotNode)
    {
        if (stack is null) return Fail("save", "the slot has no stack.");
        var attributes = slotNode.GetIntAttributes();
        attributes.SetPackedUInt32(IndexKey, (uint)index);
        attributes.SetPackedUInt32(ItemKey, (uint)stack.Item.NumId);
        attributes.SetPackedUInt32(StackSizeKey, (uint)stack.Size);
        if (!stack.Item.IsInstanced) return true;
        try { stack.Item.Save(slotNode.CreateNode(ItemAttributesNodeName)); }
        catch (Exception exception) { return Fail("save", $"encountered an exception whilst serializing: {exception}"); }
        return true;
    }

    /// <summary>The number of the slot that a node was saved from.</summary>
    internal static uint IndexOf(Node slotNode) => slotNode.GetIntAttributes().GetPackedUInt32(IndexKey, 0);

    /// <summary>False, after a warning, when the stack can't be restored.</summary>
    public bool Load(Node slotNode, IntKeyValueFile attributes, ItemDatabase? itemDatabase)
    {
        uint id = attributes.GetPackedUInt32(ItemKey, 0), size = attributes.GetPackedUInt32(StackSizeKey, 0);
        if (!itemDatabase.Exists() || !itemDatabase.TryGetItem((int)id, out var item)) return Fail("load", $"unknown item with ID {id}.");
        if (size is 0 or > int.MaxValue) return Fail("load", "the stack is empty.");
        if (item.RequiresInstancing)
            return slotNode.FindChildNode(ItemAttributesNodeName) is { } data ? LoadInstance(item.CreateInstance(), data, (int)size)
                : Fail("load", "couldn't find item instance attributes.");
        SetStack(new(item, (int)size));
        return true;
    }

    bool LoadInstance(Item instance, Node data, int size)
    {
        try
        {
            instance.Load(data);
            SetStack(new(instance, size));
            return true;
        }
        catch (Exception exception)
        {
            instance.Destroy();
            return Fail("load", $"encountered an unexpected exception whilst loading item instance data: {exception}");
        }
    }

    bool Fail(string attempt, string reason)
    {
        Log.Warning($"Failed to {attempt} item slot {index} of container {container.Name}: {reason}");
        return false;
    }
}
