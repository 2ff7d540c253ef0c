/*
 * Treats a list of containers as one store: adding, removing and counting go through them in turn,
 * while the stacking is left to each container. A container that joins gets a link back to this
 * inventory and its item events are passed on from here; leaving undoes both. A new profile begins
 * with the default container, which Load replaces by the saved ones. Instance is set only once the
 * main profile has been loaded.
 */
using Halcyra.Storage;

namespace Halcyra.Economy;

/// <summary>What the player owns: containers of items, saved with the profile.</summary>
public class Inventory : ProfileModule
{
    const string ContainersNodeName = "CONTAINERS";
    const int DefaultCapacity = 50;

    /// <summary>A forged file could fill the memory with empty slots.</summary>
    const int MostContainers = 32;

    /// <summary>
    /// Shared by all inventories, so a call on one also overwrites the result another has handed
    /// out.
    /// </summary>
    static readonly List<ItemStack> foundStacks = [];

    readonly List<ItemContainer> containers = [];

    public Inventory(PlayerProfile profile) : base(profile, "INVENTORY")
    {
        (Containers, ItemDatabase) = (containers.AsReadOnly(), ItemManager.Instance.OrNull()?.ItemDatabase);
        // A virtual call during construction: an override runs before the constructor body of its
        // own class, so it can't rely on what is set there.
        AddDefaultContainers();
    }

    /// <summary>That of the player's profile, once it is loaded.</summary>
    public static Inventory? Instance { get; private set; }

    /// <summary>Where saved items are looked up.</summary>
    public ItemDatabase? ItemDatabase { get; }

    public IReadOnlyList<ItemContainer> Containers { get; }

    public event Action<ItemContainer>? OnContainerAdded, OnContainerRemoved;

    // What happens in any of the containers; amounts are those within it.

    public event Action<Item, int>? OnItemAdded, OnItemRemoved;
    /// <summary>
    /// Item, new amount, previous amount. If 5 are added to a container with 10 while another holds
    /// 20, this tells 15 and 10, not 35 and 30.
    /// </summary>
    public event Action<Item, int, int>? OnItemAmountChanged;
    public event Action<Item, ItemUsageResult>? OnItemUsed;

    /// <summary>Fills the containers in order; returns how many found room.</summary>
    public int AddItem(Item item, int amount)
    {
        int left = amount;
        for (int i = 0; i < containers.Count && left > 0; i++) left -= containers[i].AddItem(item, left);
        // Both are held at zero so that a negative amount, which skips the loop, returns 0.
        return Math.Max(0, amount) - Math.Max(0, left);
    }

    /// <summary>Takes from the last container first; returns how many there were.</summary>
    public int RemoveItem(Item item, int amount)
    {
        int left = amount;
        // With 5 in the first container and 3 in the last, removing 6 takes 3 from the last and 3
        // from the first.
        for (int i = containers.Count - 1; i >= 0 && left > 0; i--) left -= containers[i].RemoveItem(item, left);
        return Math.Max(0, amount) - Math.Max(0, left);
    }

    /// <summary>
    /// Containers stay, with empty slots. They don't raise their item events for this, so
    /// OnItemRemoved and OnItemAmountChanged stay silent here too.
    /// </summary>
    public void RemoveItems()
    {
        foreach (var container in containers) container.RemoveItems();
    }

    public int GetItemAmount(Item item) => containers.Sum(container => container.GetItemAmount(item));

    /// <summary>The list is used again by the next call.</summary>
    public IReadOnlyList<ItemStack> GetItemStacks(Item item)
    {
        foundStacks.Clear();
        // Containers hand out a shared list of their own; AddRange copies it before the next
        // container clears it.
        foreach (var container in containers) foundStacks.AddRange(container.GetItemStacks(item));
        return foundStacks;
    }

    public ItemContainer? GetContainer(int index) => index >= 0 && index < containers.Count ? containers[index] : null;

    public bool AddContainer(ItemContainer container)
    {
        // A second entry of the same container would count its items twice and bind its events
        // twice.
        if (containers.Count == MostContainers || containers.Contains(container)) return false;
        containers.Add(container);
        // Set before anyone is told, as the container finds its ItemDatabase through this.
        container.Inventory = this;
        BindContainerEvents(container);
        OnContainerAddedInternal(container);
        return true;
    }

    public bool RemoveContainer(int index) => GetContainer(index) is { } container && RemoveContainer(container);

    /// <summary>The container keeps its items.</summary>
    public bool RemoveContainer(ItemContainer container)
    {
        if (!containers.Remove(container)) return false;
        container.Inventory = null;
        UnbindContainerEvents(container);
        OnContainerRemovedInternal(container);
        return true;
    }

    /// <summary>What a new profile begins with.</summary>
    protected virtual void AddDefaultContainers() => AddContainer(new(DefaultCapacity));

    /// <summary>
    /// Each handler bound here needs its counterpart in UnbindContainerEvents, or a removed
    /// container would go on reporting to this inventory.
    /// </summary>
    protected virtual void BindContainerEvents(ItemContainer container)
    {
        container.OnItemAdded += TellItemAdded;
        container.OnItemRemoved += TellItemRemoved;
        container.OnItemAmountChanged += TellItemAmountChanged;
        container.OnItemUsed += TellItemUsed;
    }

    protected virtual void UnbindContainerEvents(ItemContainer container)
    {
        container.OnItemAdded -= TellItemAdded;
        container.OnItemRemoved -= TellItemRemoved;
        container.OnItemAmountChanged -= TellItemAmountChanged;
        container.OnItemUsed -= TellItemUsed;
    }

    /// <summary>Also called for each container of a saved inventory, before it gets its name and its items.</summary>
    protected virtual void OnContainerAddedInternal(ItemContainer container) => OnContainerAdded.InvokeEach(container);

    /// <summary>
    /// By now the container is out of the list, has no Inventory and is no longer listened to.
    /// </summary>
    protected virtual void OnContainerRemovedInternal(ItemContainer container) => OnContainerRemoved.InvokeEach(container);

    protected override void OnLoadedInternal()
    {
        if (Profile == PlayerProfile.Main) Instance = this;
    }

    protected override void Save(Node moduleNode)
    {
        var containersNode = moduleNode.CreateNode(ContainersNodeName);
        // The nodes are named by position, "0", "1" and so on; Load goes by their order and
        // doesn't read the names.
        for (int i = 0; i < containers.Count; i++) containers[i].Save(containersNode.CreateNode(i.ToString()));
    }

    protected override void Load(Node moduleNode)
    {
        // Without saved containers the default ones stay.
        if (moduleNode.FindChildNode(ContainersNodeName) is not { } containersNode) return;
        // Checked before anything is removed, so a refused file leaves the present containers
        // alone. Exactly 32 are still accepted.
        if (containersNode.ChildNodes.Count > MostContainers) throw new InvalidDataException("The inventory has more containers than it can.");
        while (containers.Count > 0) RemoveContainer(containers[^1]);
        foreach (var node in containersNode.ChildNodes)
        {
            var container = new ItemContainer(0);
            // Must come before Load: the container looks up its items in the ItemDatabase of its
            // Inventory. It starts without slots and gets the saved capacity in Load.
            AddContainer(container);
            container.Load(node);
        }
    }

    void TellItemAdded(Item item, int amount) => OnItemAdded.InvokeEach(item, amount);
    void TellItemRemoved(Item item, int amount) => OnItemRemoved.InvokeEach(item, amount);
    void TellItemAmountChanged(Item item, int amount, int previous) => OnItemAmountChanged.InvokeEach(item, amount, previous);
    void TellItemUsed(Item item, ItemUsageResult result) => OnItemUsed.InvokeEach(item, result);
}
