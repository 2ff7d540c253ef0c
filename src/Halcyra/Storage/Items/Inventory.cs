/*
 * Spreads items over an ordered list of containers and passes on the containers' item events as
 * its own. Containers enter and leave the list only through AddContainer and RemoveContainer,
 * which also subscribe and unsubscribe, so each listed container is heard exactly once. Load goes
 * through the same two methods, so listeners see a loaded inventory as ordinary removals and
 * additions of containers.
 */
using Halcyra.Core;

namespace Halcyra.Storage;

/// <summary>What the player owns: containers of items, saved with the profile.</summary>
public class Inventory : ProfileModule
{
    const string ContainersNodeName = "CONTAINERS";
    const int DefaultCapacity = 50;

    readonly List<ItemContainer> containers = [];

    public Inventory(PlayerProfile profile) : base(profile, "INVENTORY")
    {
        Containers = containers.AsReadOnly();
        // Runs an override before the derived constructor's body, so the override can't use what
        // that body sets up.
        AddDefaultContainers();
    }

    /// <summary>That of the player's profile, once it is loaded.</summary>
    public static Inventory? Instance { get; private set; }

    public IReadOnlyList<ItemContainer> Containers { get; }

    public event Action<ItemContainer>? OnContainerAdded, OnContainerRemoved;

    // What happens in any of the containers; amounts are those within it.

    public event Action<Item, int>? OnItemAdded, OnItemRemoved;
    /// <summary>
    /// Raised with the new and the previous amount: a container that goes from 5 to 8 gives 8 and
    /// 5, whatever the others hold.
    /// </summary>
    public event Action<Item, int, int>? OnItemAmountChanged;
    public event Action<Item, ItemUsageResult>? OnItemUsed;

    /// <summary>Fills the containers in order; returns how many found room.</summary>
    public int AddItem(Item item, int amount)
    {
        int left = amount;
        for (int i = 0; i < containers.Count && left > 0; i++) left -= containers[i].AddItem(item, left);
        // With room for 30 and 50, adding 100 leaves 70, then 20, and returns 80. The clamps make
        // a negative amount return 0.
        return Math.Max(0, amount) - Math.Max(0, left);
    }

    /// <summary>Takes from the last container first; returns how many there were.</summary>
    public int RemoveItem(Item item, int amount)
    {
        int left = amount;
        for (int i = containers.Count - 1; i >= 0 && left > 0; i--) left -= containers[i].RemoveItem(item, left);
        return Math.Max(0, amount) - Math.Max(0, left);
    }

    public void RemoveItems()
    {
        // Raises no OnItemRemoved or OnItemAmountChanged here, because the containers tell only of
        // their stacks.
        foreach (var container in containers) container.RemoveItems();
    }

    public int GetItemAmount(Item item) => containers.Sum(container => container.GetItemAmount(item));

    /// <summary>
    /// Evaluated lazily over a list that all containers share and clear at each lookup. Copy the
    /// result before looking up stacks again, even in another container.
    /// </summary>
    public IEnumerable<ItemStack> GetItemStacks(Item item) => containers.SelectMany(container => container.GetItemStacks(item));

    public ItemContainer? GetContainer(int index) => index >= 0 && index < containers.Count ? containers[index] : null;

    public bool AddContainer(ItemContainer container)
    {
        if (containers.Contains(container)) return false;
        containers.Add(container);
        container.OnItemAdded += TellItemAdded;
        container.OnItemRemoved += TellItemRemoved;
        container.OnItemAmountChanged += TellItemAmountChanged;
        container.OnItemUsed += TellItemUsed;
        // Comes after the subscriptions, so that items a listener puts in at once are passed on
        // too. Items already inside raise no item events.
        OnContainerAddedInternal(container);
        return true;
    }

    /// <summary>The container keeps its items.</summary>
    public bool RemoveContainer(ItemContainer container)
    {
        if (!containers.Remove(container)) return false;
        container.OnItemAdded -= TellItemAdded;
        container.OnItemRemoved -= TellItemRemoved;
        container.OnItemAmountChanged -= TellItemAmountChanged;
        container.OnItemUsed -= TellItemUsed;
        OnContainerRemoved.SafeInvoke(container);
        return true;
    }

    /// <summary>What a new profile begins with.</summary>
    protected virtual void AddDefaultContainers() => AddContainer(new(DefaultCapacity));

    /// <summary>Also called for each container of a saved inventory, with everything in it.</summary>
    protected virtual void OnContainerAddedInternal(ItemContainer container) => OnContainerAdded.SafeInvoke(container);

    protected override void OnLoadedInternal()
    {
        // Inventories of other profiles leave Instance as it is.
        if (Profile == PlayerProfile.Main) Instance = this;
    }

    protected override void Save(Node moduleNode)
    {
        // Made even when there are no containers, so that Load can tell an empty inventory from a
        // save without one, which keeps the default containers.
        var containersNode = moduleNode.CreateNode(ContainersNodeName);
        for (int i = 0; i < containers.Count; i++) containers[i].Save(containersNode.CreateNode(i.ToString()));
    }

    protected override void Load(Node moduleNode)
    {
        if (moduleNode.FindChildNode(ContainersNodeName) is not { } containersNode) return;
        while (containers.Count > 0) RemoveContainer(containers[^1]);
        foreach (var node in containersNode.ChildNodes)
        {
            var container = new ItemContainer(0);
            container.Load(node, ItemManager.Instance.ItemDatabase);
            // Added only once it is filled, so loading raises no item events here. The order of
            // the nodes, not their names, becomes the order of the containers.
            AddContainer(container);
        }
    }

    /// <summary>
    /// Named methods, because RemoveContainer can only unsubscribe the same delegates that
    /// AddContainer subscribed.
    /// </summary>
    void TellItemAdded(Item item, int amount) => OnItemAdded.SafeInvoke(item, amount);
    void TellItemRemoved(Item item, int amount) => OnItemRemoved.SafeInvoke(item, amount);
    void TellItemAmountChanged(Item item, int amount, int previous) => OnItemAmountChanged.SafeInvoke(item, amount, previous);
    void TellItemUsed(Item item, ItemUsageResult result) => OnItemUsed.SafeInvoke(item, result);
}
