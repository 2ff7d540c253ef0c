using System.Diagnostics.CodeAnalysis;
using Halcyra.Storage;
using Runtime.Physics;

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

    /// <summary>Those who collect them: nobody stumbles over an item, or gets it thrown at his head.</summary>
    public LayerMask CollectorLayerMask;

    /// <summary>The player wants to see his inventory, or not any more. Who shows it listens.</summary>
    public static event Action<bool>? OnInventoryToggled;

    public bool IsInventoryOpen { get; private set; }

    public Layer ItemLayer { get; private set; }

    public Item? GetItem(int id) => TryGetItem(id, out var item) ? item : null;

    public bool TryGetItem(int id, [NotNullWhen(true)] out Item? item)
    {
        item = null;
        return ItemDatabase.Exists() && ItemDatabase.TryGetItem(id, out item);
    }

    /// <summary>Not as long as there is no player.</summary>
    public void OpenInventory() => SetInventoryOpen(PlayerProfile.Main is not null);
    public void CloseInventory() => SetInventoryOpen(false);
    public void ToggleInventory() => SetInventoryOpen(!IsInventoryOpen && PlayerProfile.Main is not null);

    void SetInventoryOpen(bool isOpen)
    {
        if (isOpen == IsInventoryOpen) return;
        IsInventoryOpen = isOpen;
        OnInventoryToggled.InvokeEach(isOpen);
    }

    /// <summary>The game may have an inventory of its own.</summary>
    public virtual Inventory CreateInventory(PlayerProfile profile) => new(profile);

    protected override void AwakeManager()
    {
        if (BitwiseTools.TryGetBitIndex(ItemLayerMask.Bits, out int layer)) ItemLayer = layer;
        else HcDebug.LogWarning(logCategory, Verbosity.Detailed, "No item layer is specified.");
        for (int i = 0; i < 32; i++)
            if (CollectorLayerMask.Has(i)) PhysicsWorld.Meetings[ItemLayer, i] = false;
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
