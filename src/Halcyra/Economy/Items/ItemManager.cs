using System.Diagnostics.CodeAnalysis;
using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>Knows all items and qualities, and gives every profile its inventory.</summary>
[InitialisedAtStart]
public class ItemManager : Manager<ItemManager>
{
    static readonly LogCategory logCategory = new("inventory", "Inventory");

    public ItemDatabase? ItemDatabase;
    public QualityDatabase? QualityDatabase;

    /// <summary>The one layer of items that lie in the world.</summary>
    public LayerMask ItemLayerMask;

    /// <summary>Shows the player's inventory while it exists; without a template nothing opens.</summary>
    public SceneObject? InventoryWindow;

    SceneObject? openWindow;

    public Layer ItemLayer { get; private set; }

    public Item? GetItem(int id) => TryGetItem(id, out var item) ? item : null;

    public bool TryGetItem(int id, [NotNullWhen(true)] out Item? item)
    {
        item = null;
        return ItemDatabase.Exists() && ItemDatabase.TryGetItem(id, out item);
    }

    /// <summary>Does nothing when it is open, or as long as there is no player.</summary>
    public void OpenInventory()
    {
        if (!openWindow.Exists() && InventoryWindow.Exists() && PlayerProfile.Main is not null) openWindow = SceneObject.Instantiate(InventoryWindow);
    }

    public void CloseInventory()
    {
        openWindow.OrNull()?.Destroy();
        openWindow = null;
    }

    public void ToggleInventory()
    {
        if (openWindow.Exists()) CloseInventory();
        else OpenInventory();
    }

    /// <summary>The game may have an inventory of its own.</summary>
    public virtual Inventory CreateInventory(PlayerProfile profile) => new(profile);

    protected override void AwakeManager()
    {
        if (BitwiseTools.TryGetBitIndex(ItemLayerMask.Bits, out int layer)) ItemLayer = layer;
        else HcDebug.LogWarning(logCategory, Verbosity.Detailed, "No item layer is specified.");
        QualityDatabase.OrNull()?.Load();
        ItemDatabase.OrNull()?.Load();
        PlayerProfileManager.OnProfileCreated += AddInventory;
    }

    protected override void OnRemoved()
    {
        PlayerProfileManager.OnProfileCreated -= AddInventory;
        base.OnRemoved();
    }

    /// <summary>Before the profile is read, so that what is saved finds its module.</summary>
    void AddInventory(PlayerProfile profile) => profile.AddModule(CreateInventory(profile));
}
