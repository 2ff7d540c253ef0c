namespace Halcyra.Core;

/// <summary>What the manager sees of a pool.</summary>
public interface IPool
{
    /// <summary>The id of what it pools; an isolated one has a number that nothing else has.</summary>
    int Id { get; }
    string Name { get; }
    PoolingProfile Profile { get; }

    /// <summary>The one it was made in.</summary>
    Scene Scene { get; }

    /// <summary>How many items are out.</summary>
    int Count { get; }

    /// <summary>How many items there are.</summary>
    int Capacity { get; }

    /// <summary>When an item was last asked for, in unscaled time.</summary>
    double LastUse { get; }

    bool IsDisposed { get; }

    /// <summary>Once a frame.</summary>
    void Update();

    /// <summary>Takes back every item.</summary>
    void DisposeItems();

    /// <summary>Drops items that somebody else destroyed.</summary>
    void Clean();

    /// <summary>Takes back every item and removes it; the pool is no longer found.</summary>
    void Dispose();
}

/// <summary>
/// Lends items that would be costly to make each time. It owns them: a borrower gives one back through its handle. With
/// none free it grows, or else takes the one that has been out longest.
/// </summary>
public abstract class Pool<TItem> : IPool where TItem : class, IPoolable<TItem>
{
    static int lastIsolatedId;

    // Oldest first: the item given back longest ago goes out next.
    readonly ConservativeLinkedList<PoolHandle<TItem>> activeHandles = NewList(), inactiveHandles = NewList();

    protected Pool(int id, PoolingProfile profile)
    {
        Id = profile.SharingMethod == PoolSharingMethod.Isolated ? --lastIsolatedId : id;
        Profile = profile;
        LastUse = Clock.UnscaledTime;
        ActiveHandles = new(activeHandles);
    }

    public int Id { get; }
    public abstract string Name { get; }
    public PoolingProfile Profile { get; }
    public Scene Scene { get; } = Scenes.Active;
    public ReadonlyConservativeLinkedList<PoolHandle<TItem>> ActiveHandles { get; }
    public int Count => activeHandles.Count;
    public int Capacity => activeHandles.Count + inactiveHandles.Count;
    public double LastUse { get; private set; }
    public bool IsDisposed { get; private set; }

    PoolCapacitySettings Limits => Profile.CapacitySettings;

    /// <summary>Never leaves a caller without: a pool that may hold no item at all makes one.</summary>
    public PoolHandle<TItem> GetNext()
    {
        LastUse = Clock.UnscaledTime;
        while (inactiveHandles.First is { } free && !IsItemAlive(free.Value.Item)) RemoveItem(free.Value);
        if (inactiveHandles.Count == 0 && !(Limits.AutoExpand && Expand()) && activeHandles.First is { } oldest) DisposeItem(oldest.Value);
        if (inactiveHandles.Count == 0) AddItem();

        var handle = inactiveHandles.First!.Value;
        Move(handle, inactiveHandles, activeHandles);
        handle.Item.OnEnablePooled();
        OnItemActivated(handle.Item);
        return handle;
    }

    public void DisposeItem(PoolHandle<TItem> handle)
    {
        if (handle.IsDisposed)
        {
            Log.Warning("Trying to dispose of an object that is already disposed. Ignoring.");
            return;
        }
        Move(handle, activeHandles, inactiveHandles);
        if (IsItemAlive(handle.Item)) PutAway(handle.Item);
        handle.TellDisposed(); // Last, since a listener may ask for the next item and get this one.
    }

    public void DisposeItems()
    {
        foreach (var handle in activeHandles.ToArray()) handle.Dispose();
    }

    /// <summary>Grows by the profile's share, at least by 2.</summary>
    public bool Expand() => Expand(Math.Max(2, (int)MathF.Ceiling(Limits.ExpandPercentage * Capacity)));

    /// <summary>Grows as far as the profile allows; false when that is not at all.</summary>
    public bool Expand(int items)
    {
        int before = Capacity;
        for (int i = 0; i < items && (!Limits.LimitCapacity || Capacity < Limits.MaxCapacity); i++) AddItem();
        return Capacity > before;
    }

    /// <summary>Removes an item for good.</summary>
    public void RemoveItem(PoolHandle<TItem> handle)
    {
        if (handle.Node is null)
        {
            Log.Warning("Tried to remove a pool handle that has already been removed.");
            return;
        }
        handle.Dispose();
        inactiveHandles.Remove(handle);
        if (IsItemAlive(handle.Item)) OnItemRemoved(handle.Item);
    }

    public void Clean()
    {
        foreach (var handle in activeHandles.ToArray())
            if (!IsItemAlive(handle.Item)) RemoveItem(handle);
    }

    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        DisposeItems();
        while (inactiveHandles.First is { } free) RemoveItem(free.Value);
    }

    public virtual void Update() { }

    /// <summary>To be called once everything is set that making an item needs.</summary>
    protected void Initialize()
    {
        Expand(Limits.StartingCapacity);
        PoolingManager.Instance.AddPool(this);
    }

    protected abstract TItem CreateItem();

    /// <summary>False when somebody else destroyed it.</summary>
    protected virtual bool IsItemAlive(TItem item) => true;

    protected virtual void OnItemActivated(TItem item) { }
    protected virtual void OnItemDisposed(TItem item) { }
    protected virtual void OnItemRemoved(TItem item) { }

    void AddItem()
    {
        var item = CreateItem();
        var handle = new PoolHandle<TItem>(this, item);
        item.PoolHandle = handle;
        inactiveHandles.Add(handle);
        PutAway(item);
    }

    void PutAway(TItem item)
    {
        try { item.OnDisablePooled(); }
        catch (Exception exception) { Log.Error($"Encountered an exception whilst disposing a handle in pool \"{Name}\": {exception}"); }
        OnItemDisposed(item);
    }

    static void Move(PoolHandle<TItem> handle, ConservativeLinkedList<PoolHandle<TItem>> from, ConservativeLinkedList<PoolHandle<TItem>> to)
    {
        from.Remove(handle);
        to.Add(handle);
        handle.IsDisposed = !handle.IsDisposed;
    }

    static ConservativeLinkedList<PoolHandle<TItem>> NewList() => new((handle, node) => handle.Node = node, handle => handle.Node);
}

/// <summary>For plain objects.</summary>
public sealed class GenericPool<TItem> : Pool<TItem> where TItem : class, IPoolable<TItem>, new()
{
    public GenericPool(int id, PoolingProfile profile) : base(id, profile) => Initialize();

    public override string Name => typeof(TItem).Name;

    protected override TItem CreateItem() => new();
}
