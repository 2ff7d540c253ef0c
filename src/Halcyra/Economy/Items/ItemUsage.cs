namespace Halcyra.Economy;

/// <summary>Where an item is used from, and what the caller wants of it.</summary>
public record struct ItemUsageArguments
{
    public static readonly ItemUsageArguments None;

    ItemSlot? slot;

    public ItemUsageArguments(ItemSlot slot) => SetSlot(slot);

    public ItemUsageArguments(ItemStack stack) => Stack = stack;

    /// <summary>Setting it also sets the stack to the one that lies there.</summary>
    public ItemSlot? Slot { readonly get => slot; set => SetSlot(value); }

    public ItemStack? Stack { get; set; }
    public bool ForceConsume { get; set; }

    /// <summary>Whatever the caller wants to tell the item.</summary>
    public object? Payload { get; set; }

    public void SetSlot(ItemSlot? newSlot) => (slot, Stack) = (newSlot, newSlot?.Stack);
}

public readonly record struct ItemUsageResult(ItemUsageArguments Arguments, bool WasSuccessful = false, int AmountConsumed = 0)
{
    public static readonly ItemUsageResult Empty;
}
