using Halcyra.Economy;

namespace Halcyra.Menus;

/// <summary>All containers of an inventory.</summary>
public class InventoryMenu : Menu
{
    Inventory? inventory;

    /// <summary>The one opened last.</summary>
    public static InventoryMenu? Instance { get; private set; }

    public Inventory? Inventory { get => inventory; set => SetInventory(value); }

    public void SetInventory(Inventory? shown)
    {
        if (inventory is not null) UnbindInventoryEvents(inventory);
        inventory = shown;
        if (shown is not null) BindInventoryEvents(shown);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected virtual void BindInventoryEvents(Inventory bound) { }
    protected virtual void UnbindInventoryEvents(Inventory bound) { }
}
