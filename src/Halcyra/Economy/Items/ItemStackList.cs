namespace Halcyra.Economy;

/// <summary>The stacks of a container, in the order in which they came to their slots.</summary>
public sealed class ItemStackList(IReadOnlyList<ItemSlot> occupiedSlots) : ReadonlyList<ItemStack>
{
    public override int Count => occupiedSlots.Count;

    /// <inheritdoc cref="GetStack"/>
    public override ItemStack this[int index] => GetStack(index)!;

    /// <summary>None outside the list.</summary>
    public ItemStack? GetStack(int index) => index >= 0 && index < Count ? occupiedSlots[index].Stack : null;

    protected override IEnumerator<ItemStack> Enumerate() => occupiedSlots.Select(slot => slot.Stack!).GetEnumerator();
}
