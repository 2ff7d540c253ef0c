namespace Halcyra.Storage;

/// <summary>Where an item is used from, and what the caller wants of it. The default has nothing set.</summary>
public readonly record struct ItemUsageArguments(ItemSlot? Slot, ItemStack? Stack, bool ForceConsume = false, object? Payload = null);

public readonly record struct ItemUsageResult(ItemUsageArguments Arguments, bool WasSuccessful = false, int AmountConsumed = 0);
