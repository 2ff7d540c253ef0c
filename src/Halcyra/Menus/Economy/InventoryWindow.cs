using Halcyra.Economy;

namespace Halcyra.Menus;

/// <summary>Shows the inventory in a window of its own, over whatever is open, when the console asks for it.</summary>
[InitialisedAtStart]
static class InventoryWindow
{
    const string Id = "INVENTORY";

    static InventoryWindow()
    {
        ItemManager.OnInventoryToggled += Show;
        MenuManager.OnWindowDestroyed += window =>
        {
            if (window.Id == Id) ItemManager.Instance.OrNull()?.CloseInventory();
        };
    }

    static void Show(bool isOpen)
    {
        if (!isOpen) MenuManager.Instance.GetWindow(Id).OrNull()?.Close();
        else if (MenuManager.Instance.CreateWindow(Id, WindowFlags.Borderless, isPersistent: false).OrNull()?.ActivateMenuByTemplate(MenuManager.GetMenuTemplate<InventoryMenu>()).OrNull() is { } menu)
            menu.Inventory = Inventory.Instance;
    }
}
