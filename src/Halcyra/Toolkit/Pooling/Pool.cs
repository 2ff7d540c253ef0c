namespace Halcyra.Toolkit;

/// <summary>
/// Lends items that would be costly to make each time. It owns them: a borrower gives one back through its handle. With
/// none free it grows, or else takes the one that has been out longest.
/// </summary>
public abstract class Pool<TItem> : IPool where TItem : class, IPoolable<TItem>
{
    // Oldest first: the item given back longest ago goes out next.
    readonly LinkedList<PoolHandle<TItem>> handles = [], activeHandles = [], inactiveHandles = [];
    bool hasInitialized;

    /// <param name="poolId">0 draws a free id.</param>
    /// <param name="skipInitialization">For a pool that isn't ready to make items yet: it calls <see cref="Initialize"/> itself.</param>
    protected Pool(int poolId, PoolingProfile profile, bool skipInitialization = false)
    {
        Id = poolId == 0 ? PoolingManager.GetFreePoolId() : poolId;
        Profile = profile;
        (Handles, ActiveHandles) = (new(handles), new(activeHandles));
        if (!skipInitialization) Initialize();
    }

    public event Action<IPool>? OnDisposed;

    /// <summary>An item was made, or left the pool for good.</summary>
    public event Action<TItem>? OnItemAdded, OnItemRemoved;

    /// <summary>An item was handed out, or given back.</summary>
    public event Action<TItem>? OnItemActivated, OnItemDisposed;

    public int Id { get; private set; }
    public virtual string Name => typeof(TItem).Name;
    public PoolingProfile Profile { get; }
    public PoolRecord? Record { get; set; }
    public virtual bool RequiresUpdates => false;
    public bool IsDisposed { get; private set; }
    public int Count => activeHandles.Count;
    public int Capacity => handles.Count;

    public ReadonlyLinkedList<PoolHandle<TItem>> Handles { get; }

    /// <summary>Those whose items are out, the oldest first.</summary>
    public ReadonlyLinkedList<PoolHandle<TItem>> ActiveHandles { get; }

    PoolCapacitySettings Limits => Profile.CapacitySettings;

    public void SetId(int newId)
    {
        if (hasInitialized) throw new InvalidOperationException("Can't assign a pool ID after initialization.");
        Id = newId;
    }

    /// <summary>Fills the pool and registers it, once.</summary>
    public void Initialize()
    {
        if (hasInitialized) return;
        Expand(Limits.StartingCapacity - Capacity);
        if (Profile.SharingMethod == PoolSharingMethod.Isolated) Id = PoolingManager.GetFreePoolId();
        PoolingManager.Instance.AddPool(this);
        hasInitialized = true;
    }

    /// <summary>Never leaves a caller without: a pool that may hold no item at all makes one.</summary>
    public PoolHandle<TItem> GetNext()
    {
        var handle = FindFree();
        for (; !IsItemAlive(handle.Item); handle = FindFree()) RemoveItem(handle);
        Move(handle, activeHandles);
        handle.Activate();
        OnItemActivatedInternal(handle);
        return handle;
    }

    public void DisposeItem(TItem item) => DisposeItem(item.PoolHandle!);

    public void DisposeItem(PoolHandle<TItem> handle)
    {
        if (handle.IsDisposed)
        {
            Log.Warning("Trying to dispose of an object that is already disposed. Ignoring.");
            return;
        }
        TakeBack(handle);
        OnItemDisposedInternal(handle);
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
        if (handle.RegistryNode.List is null)
        {
            Log.Warning("Tried to remove a pool handle that has already been removed.");
            return;
        }
        bool wasOut = !handle.IsDisposed;
        if (wasOut)
        {
            TakeBack(handle);
            OnItemDisposedInternal(handle);
        }
        RemoveItemInternal(handle);
        handles.Remove(handle.RegistryNode);
        handle.SortingNode.List?.Remove(handle.SortingNode);
        OnItemRemovedInternal(handle.Item);
        if (wasOut) handle.TellDisposed();
    }

    public void RemoveItems()
    {
        foreach (var handle in handles.ToArray())
            if (handle.RegistryNode.List is not null) RemoveItem(handle);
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
        RemoveItems();
        OnDisposed?.Invoke(this);
    }

    public virtual void Update() { }

    protected abstract TItem CreateItem();

    /// <summary>The item leaves the pool for good.</summary>
    protected virtual void RemoveItemInternal(PoolHandle<TItem> handle) { }

    /// <summary>False when somebody else destroyed it.</summary>
    protected virtual bool IsItemAlive(TItem item) => true;

    protected virtual void OnItemAddedInternal(PoolHandle<TItem> handle) => OnItemAdded?.Invoke(handle.Item);

    protected virtual void OnItemRemovedInternal(TItem item) => OnItemRemoved?.Invoke(item);

    protected virtual void OnItemActivatedInternal(PoolHandle<TItem> handle)
    {
        Record?.NotifyItemRelease();
        OnItemActivated?.Invoke(handle.Item);
    }

    protected virtual void OnItemDisposedInternal(PoolHandle<TItem> handle) => OnItemDisposed?.Invoke(handle.Item);

    PoolHandle<TItem> FindFree()
    {
        if (inactiveHandles.Count == 0 && !(Limits.AutoExpand && Expand()) && activeHandles.First is { } oldest)
        {
            // It is in neither list while its borrower is told, who may ask for another at once and shall not get this one.
            activeHandles.Remove(oldest);
            Deactivate(oldest.Value);
            oldest.Value.TellDisposed();
            if (oldest.Value.RegistryNode.List is null) return FindFree(); // He removed it for good.
            inactiveHandles.AddFirst(oldest);
        }
        if (inactiveHandles.Count == 0) AddItem();
        return inactiveHandles.First!.Value;
    }

    void AddItem()
    {
        var item = CreateItem();
        var handle = new PoolHandle<TItem>(this, item);
        item.PoolHandle = handle;
        Deactivate(handle);
        handles.AddLast(handle.RegistryNode);
        inactiveHandles.AddLast(handle.SortingNode);
        OnItemAddedInternal(handle);
    }

    void TakeBack(PoolHandle<TItem> handle)
    {
        Move(handle, inactiveHandles);
        Deactivate(handle);
    }

    void Deactivate(PoolHandle<TItem> handle)
    {
        try { handle.Deactivate(skipItemDeactivation: !IsItemAlive(handle.Item)); }
        catch (Exception exception) { Log.Error($"Encountered an exception whilst disposing a handle in pool \"{Name}\": {exception}"); }
    }

    static void Move(PoolHandle<TItem> handle, LinkedList<PoolHandle<TItem>> to)
    {
        handle.SortingNode.List!.Remove(handle.SortingNode);
        to.AddLast(handle.SortingNode);
    }
}

/// <summary>For plain objects.</summary>
public sealed class GenericPool<TItem>(int id, PoolingProfile profile) : Pool<TItem>(id, profile) where TItem : class, IPoolable<TItem>, new()
{
    public GenericPool(PoolingProfile profile) : this(0, profile) { }

    protected override TItem CreateItem() => new();
}
