/*
 * Shows the containers of one inventory and follows it while containers come and go. SetInventory
 * moves the event handlers from the former inventory to the new one and rebuilds the list; later
 * changes reach the display one container at a time.
 */
using Halcyra.Economy;

namespace Halcyra.Menus;

/// <summary>All containers of an inventory, one below the other. The player moves stacks between them.</summary>
public class InventoryMenu : Menu
{
    public ItemContainerDisplay ContainerDisplay = null!;

    Inventory? inventory;

    /// <summary>The one opened last.</summary>
    public static InventoryMenu? Instance { get; private set; }

    public Inventory? Inventory { get => inventory; set => SetInventory(value); }

    public void SetInventory(Inventory? shown)
    {
        // Unbinding first also keeps the handlers single when the same inventory is set again.
        if (inventory is not null) UnbindInventoryEvents(inventory);
        inventory = shown;
        if (shown is not null) BindInventoryEvents(shown);
        Rebuild();
    }

    public void Rebuild() => ContainerDisplay.SetItems(inventory?.Containers ?? []);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnRemoved()
    {
        if (inventory is not null) UnbindInventoryEvents(inventory);
        // A menu created later may have taken the place already, and must keep it.
        if (Instance == this) Instance = null;
    }

    /// <summary>
    /// What an override attaches here has to be detached in UnbindInventoryEvents, which runs on
    /// each change and on removal.
    /// </summary>
    protected virtual void BindInventoryEvents(Inventory bound)
    {
        bound.OnContainerAdded += AddContainer;
        bound.OnContainerRemoved += RemoveContainer;
    }

    protected virtual void UnbindInventoryEvents(Inventory bound)
    {
        bound.OnContainerAdded -= AddContainer;
        bound.OnContainerRemoved -= RemoveContainer;
    }

    void AddContainer(ItemContainer container) => ContainerDisplay.AddItem(container);
    void RemoveContainer(ItemContainer container) => ContainerDisplay.RemoveItem(container);
}
