/*
 * Keeps a container and its drag-and-drop panels in step, in both directions. Container events
 * change the panels within FromContainer, which sets ignoresPanels so that the panel callbacks
 * don't write back. The player's moves arrive in those callbacks and change the slots within
 * FromPlayer, which sets ignoresStacks so that the container's stack events aren't drawn again.
 * slotPanels leads from a slot to its panel.
 */
using Halcyra.Economy;

namespace Halcyra.Menus;

/// <summary>
/// The slots of a container and the stacks in them. What changes in the container is shown, and what the player moves
/// changes in the container: neither answers the other.
/// </summary>
public class ItemDisplay : DragAndDropDisplay<ItemStack, ItemStackPanel, ItemSlotPanel, ItemDisplay>
{
    /// <summary>
    /// Filled in AddItemSlot and emptied in OnSlotRemovedInternal, so that a slot leaves it
    /// whichever way its panel is removed.
    /// </summary>
    readonly Dictionary<ItemSlot, ItemSlotPanel> slotPanels = [];
    bool ignoresPanels, ignoresStacks;

    public ItemContainer? Container { get; private set; }

    public void SetContainer(ItemContainer? container)
    {
        // Returning here spares a rebuild and keeps the handlers from being attached twice.
        if (container == Container) return;
        Unbind();
        Container = container;
        if (container is not null)
        {
            container.OnSlotAdded += AddItemSlot;
            container.OnSlotRemoved += RemoveItemSlot;
            container.OnStackAdded += OnStackAdded;
            container.OnStackRemoved += OnStackRemoved;
        }
        FromContainer(() =>
        {
            SetUp();
            CreateSlots(); // Those of before go, and mustn't take their stacks along.
        });
    }

    void Unbind()
    {
        if (Container is not { } former) return;
        former.OnSlotAdded -= AddItemSlot;
        former.OnSlotRemoved -= RemoveItemSlot;
        former.OnStackAdded -= OnStackAdded;
        former.OnStackRemoved -= OnStackRemoved;
    }

    protected override void CreateSlotsInternal()
    {
        Capacity = Container?.Slots.Count ?? 0;
        foreach (var slot in Container?.Slots ?? []) AddItemSlot(slot);
    }

    public void AddItemSlot(ItemSlot slot)
    {
        if (slotPanels.ContainsKey(slot)) return;
        var panel = AddSlot();
        // Slot and dictionary entry come before AddStack, which ignores unknown slots;
        // FindEmptySlot too can only match a panel whose ItemSlot is set.
        panel.ItemSlot = slot;
        slotPanels.Add(slot, panel);
        AddStack(slot);
    }

    public void RemoveItemSlot(ItemSlot slot)
    {
        if (slotPanels.GetValueOrDefault(slot).OrNull() is { } panel) FromContainer(() => RemoveSlot(panel));
    }

    protected override void OnSlotRemovedInternal(ItemSlotPanel slot)
    {
        base.OnSlotRemovedInternal(slot);
        if (slot.ItemSlot is { } removed) slotPanels.Remove(removed);
    }

    public void AddStack(ItemSlot slot)
    {
        if (slot.Stack is { } stack && slotPanels.ContainsKey(slot)) FromContainer(() => AddItem(stack));
    }

    /// <summary>That of the container's slot in which it lies.</summary>
    protected override ItemSlotPanel? FindEmptySlot(ItemStack? stack)
    {
        // A stack lying in the fourth slot gets the fourth panel, even when the first three are
        // empty.
        foreach (var slot in Slots)
            if (stack is not null && slot.ItemSlot?.Stack == stack) return slot;
        return base.FindEmptySlot(stack);
    }

    void OnStackAdded(ItemSlot slot, ItemStack stack)
    {
        if (!ignoresStacks) AddStack(slot);
    }

    void OnStackRemoved(ItemSlot slot, ItemStack stack)
    {
        if (!ignoresStacks && slotPanels.GetValueOrDefault(slot).OrNull()?.Panel.OrNull() is { } panel) FromContainer(() => DisposePanel(panel));
    }

    protected override void OnPanelAddedToSlotInternal(ItemStackPanel panel, ItemSlotPanel slot)
    {
        base.OnPanelAddedToSlotInternal(panel, slot);
        // Dragging a stack from slot A to slot B sets B's stack here, and the removal callback
        // below clears A's.
        if (!ignoresPanels) FromPlayer(() => slot.ItemSlot!.SetStack(panel.Item));
    }

    /// <summary>A panel that only isn't shown any more leaves its stack where it is.</summary>
    protected override void OnPanelRemovedFromSlotInternal(ItemStackPanel panel, ItemSlotPanel slot)
    {
        base.OnPanelRemovedFromSlotInternal(panel, slot);
        if (!ignoresPanels && panel != RemovingPanel) FromPlayer(() => slot.ItemSlot!.SetStack(null));
    }

    void FromContainer(Action show) => Ignoring(ref ignoresPanels, show);
    void FromPlayer(Action change) => Ignoring(ref ignoresStacks, change);

    static void Ignoring(ref bool ignores, Action action)
    {
        // The earlier value is put back, not false, because calls nest: SetContainer runs
        // CreateSlots within FromContainer, and AddStack enters it again for each filled slot.
        // Resetting to false after the first stack would let the remaining ones be written back to
        // the container. The finally restores it even when the action throws.
        bool before = ignores;
        ignores = true;
        try { action(); }
        finally { ignores = before; }
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        // The container may live on, and would otherwise keep calling a removed display.
        Unbind();
    }
}

/// <summary>Stands for one slot of the container.</summary>
public class ItemSlotPanel : DraggablePanelSlot<ItemStack, ItemStackPanel, ItemSlotPanel, ItemDisplay>
{
    /// <summary>
    /// Null until AddItemSlot assigns it, right after the panel is made.
    /// </summary>
    public ItemSlot? ItemSlot { get; internal set; }
}
