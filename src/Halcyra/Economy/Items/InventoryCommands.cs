/*
 * Registers console commands as static fields and carries them out on Inventory.Instance or, for
 * opening and closing, on the ItemManager. The two item commands share ReadItem, which checks the
 * arguments and reports what is wrong with them. As long as no inventory is loaded, commands that
 * need one do nothing.
 */
namespace Halcyra.Economy;

/// <summary>The console's way into the player's inventory.</summary>
[InitialisedAtStart]
static class InventoryCommands
{
    const string ItemSyntax = "<id> [<amount>]";

    static readonly ConCommand addItem = new("inv_item_add", AddItem, ItemSyntax, "Adds the provided item to the inventory", ConFlags.Development);
    static readonly ConCommand removeItem = new("inv_item_remove", RemoveItem, ItemSyntax, "Removes an item from the inventory.", ConFlags.Development);
    static readonly ConCommand removeItems = new("inv_item_removeall", RemoveItems, "Removes all items from the inventory");
    static readonly ConCommand clear = new("inv_clear", RemoveItems, "Alias for inv_item_removeall.");
    static readonly DynamicConCommand addBag = new("inv_bag_add", AddBag, "Adds a bag to the player's inventory.", ConFlags.Development);
    static readonly DynamicConCommand removeBag = new("inv_bag_remove", RemoveBag, "Removes a bag from the player's inventory.", ConFlags.Development);
    /// <summary>
    /// The manager is looked up when the command runs, not when it is registered.
    /// </summary>
    static readonly ConCommand open = new("inv_open", () => ItemManager.Instance.OpenInventory(), "Opens the inventory.");
    static readonly ConCommand close = new("inv_close", () => ItemManager.Instance.CloseInventory(), "Closes the inventory.");
    static readonly ConCommand toggle = new("inv_toggle", () => ItemManager.Instance.ToggleInventory(), "Toggles the inventory.");

    static void AddItem(string[] arguments)
    {
        // The pattern fails on null, so nothing is added after a failed read. The amount logged is
        // what found room, which may be less than was asked for.
        if (ReadItem(addItem, arguments) is var (inventory, item, amount))
            Log.Info($"Added {item.Metadata.Name} x{inventory.AddItem(item, amount)}.");
    }

    static void RemoveItem(string[] arguments)
    {
        if (ReadItem(removeItem, arguments) is var (inventory, item, amount))
            Log.Info($"Removed {item.Metadata.Name} x{inventory.RemoveItem(item, amount)}.");
    }

    /// <summary>
    /// Null means there is nothing to do; bad arguments have been reported by then, a missing
    /// inventory is not. An amount that is absent or no number counts as 1, so "7 x" means one of
    /// item 7.
    /// </summary>
    static (Inventory Inventory, Item Item, int Amount)? ReadItem(ConCommand command, string[] arguments)
    {
        if (arguments.Length == 0) command.PrintSyntaxError();
        else if (!int.TryParse(arguments[0], out int id)) Log.Warning($"Invalid item ID \"{arguments[0]}\".");
        else if (!ItemManager.Instance.TryGetItem(id, out var item)) Log.Warning($"Failed to find item with ID {id}.");
        else if (Inventory.Instance is { } inventory)
            return (inventory, item, arguments.Length > 1 && int.TryParse(arguments[1], out int amount) ? amount : 1);
        return null;
    }

    static void RemoveItems() => Inventory.Instance?.RemoveItems();

    static void AddBag(int capacity)
    {
        // There is an upper limit too, kept by the container: 20000 gives a bag of 10,000 slots.
        if (capacity <= 0) Log.Warning($"Invalid capacity {capacity}.");
        else Inventory.Instance?.AddContainer(new(capacity));
    }

    static void RemoveBag(int index)
    {
        if (Inventory.Instance is not { } inventory) return;
        // The bag goes with its items, and those behind it move down: after removing 0, the former
        // 1 is 0.
        if (inventory.GetContainer(index) is { } bag) inventory.RemoveContainer(bag);
        else Log.Warning($"Could not find an item container at index {index}.");
    }
}
