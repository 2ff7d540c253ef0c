namespace Halcyra.Economy;

/// <summary>Some units of one item. An empty stack leaves its slot.</summary>
public sealed class ItemStack
{
    int size;

    public ItemStack(Item item, int quantity)
    {
        Item = item;
        SetSize(quantity, ignoreDepletion: true);
    }

    /// <summary>Raised with the new and the previous size.</summary>
    public event Action<ItemStack, int, int>? OnSizeChanged;

    public event Action? OnDepleted;

    /// <summary>Raised before anything is consumed.</summary>
    public event Action<ItemUsageResult>? OnItemUsed;

    public Item Item { get; }

    /// <summary>Where it lies; none while it is moved.</summary>
    internal ItemSlot? Slot { get; set; }

    public int Size { get => size; set => SetSize(value); }
    public int MaxSize => Item.StackSettings.MaxStackSize;
    public bool IsEmpty => Size <= 0;
    public bool IsFull => Size >= MaxSize;
    public int RemainingSpace => MaxSize - Size;

    /// <summary>A size below zero does nothing, one above the maximum fills the stack.</summary>
    /// <param name="ignoreDepletion">Lets an empty stack stay in its slot.</param>
    public void SetSize(int newSize, bool ignoreDepletion = false)
    {
        if (newSize < 0 || newSize == size) return;
        int previous = size;
        size = Math.Min(newSize, MaxSize);
        OnSizeChanged.InvokeEach(this, size, previous);
        if (size == 0 && !ignoreDepletion) OnDepleted.InvokeEach();
    }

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
    public bool Holds(Item wanted) => ItemSlotBucket.IsItemInstanceSensitive(wanted) ? wanted.InstanceEquals(Item) : wanted.NumId == Item.NumId;

    public void Use() => Use(new(this));

    public ItemUsageResult Use(ItemUsageArguments arguments)
    {
        if (IsEmpty || !Item.UsageSettings.IsUsable) return ItemUsageResult.Empty;
        var result = Item.Use(arguments with { Stack = this });
        OnItemUsed.InvokeEach(result);
        bool isConsumed = result.WasSuccessful && Item.UsageSettings.IsConsumable;
        return result with { AmountConsumed = isConsumed ? RemoveAmount(1) : 0 };
    }

    public override string ToString() => $"{Item.Metadata.Name} x{Size}";
}
