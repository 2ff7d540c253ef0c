using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>What the player was given and hasn't used.</summary>
public sealed class BrakkaInventoryMenu : InventoryMenu
{
    /// <summary>The next one that opens says that there are no more ads.</summary>
    public static bool HasPendingAdsRemovedMessage { get; set; }
}
