using Halcyra.Core;

namespace Halcyra.Storage;

/// <summary>Some units of one item. An empty stack leaves its slot.</summary>
public sealed class ItemStack(Item item, int size)
{
    /// <summary>Raised with the new and the previous size.</summary>
    public event Action<ItemStack, int, int>? OnSizeChanged;

    public Item Item => item;

    /// <summary>Where it lies; none while it is moved.</summary>
    public ItemSlot? Slot { get; internal set; }

    /// <summary>Setting it below zero does nothing, above the maximum fills the stack.</summary>
    public int Size
    {
        get;
        set
        {
            if (value < 0 || value == field) return;
            int previous = field;
            field = Math.Min(value, MaxSize);
            OnSizeChanged.SafeInvoke(this, field, previous);
            if (field == 0) Slot?.Clear(this);
        }
    } = Math.Clamp(size, 0, item.StackSettings.MaxStackSize);

    public int MaxSize => item.StackSettings.MaxStackSize;
    public bool IsEmpty => Size <= 0;
    public bool IsFull => Size >= MaxSize;
    public int RemainingSpace => MaxSize - Size;

    /// <summary>As many as there is room for; returns how many that were.</summary>
    public int AddAmount(int amount)
    {
        int added = Math.Clamp(amount, 0, RemainingSpace);
        Size += added;
        return added;
    }

    /// <summary>As many as there are; returns how many that were.</summary>
    public int RemoveAmount(int amount)
    {
        int removed = Math.Clamp(amount, 0, Size);
        Size -= removed;
        return removed;
    }

    /// <summary>An instance is only held by the stacks that hold itself; a definition also by those of its instances.</summary>
    public bool Holds(Item wanted) => wanted.IsInstanced ? wanted.InstanceEquals(item) : wanted.NumId == item.NumId;

    /// <summary>Uses the item. Listeners hear of it before anything is consumed.</summary>
    public ItemUsageResult Use(ItemUsageArguments arguments = default)
    {
        if (IsEmpty || !item.UsageSettings.IsUsable) return default;
        var result = item.Use(arguments with { Stack = this });
        Slot?.Container.TellItemUsed(item, result);
        bool isConsumed = result.WasSuccessful && item.UsageSettings.IsConsumable;
        return result with { AmountConsumed = isConsumed ? RemoveAmount(1) : 0 };
    }

    public override string ToString() => $"{item.Metadata.Name} x{Size}";
}
