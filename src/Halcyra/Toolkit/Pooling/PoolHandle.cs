namespace Halcyra.Toolkit;

/// <summary>What a borrower holds of an item. There is one for each item, and it stays the same.</summary>
public sealed class PoolHandle<TItem> where TItem : class, IPoolable<TItem>
{
    internal PoolHandle(Pool<TItem> pool, TItem item)
    {
        (Pool, Item) = (pool, item);
        (RegistryNode, SortingNode) = (new(this), new(this));
    }

    /// <summary>Raised whenever the item goes back, also when the pool takes it for somebody else.</summary>
    public event Action<PoolHandle<TItem>>? OnDisposed;

    public TItem Item { get; }
    public Pool<TItem> Pool { get; }

    /// <summary>True while the item is in the pool.</summary>
    public bool IsDisposed { get; private set; } = true;

    /// <summary>Its place among all items; in no list once the item has left the pool for good.</summary>
    internal LinkedListNode<PoolHandle<TItem>> RegistryNode { get; }

    /// <summary>Its place among the free items or among those handed out.</summary>
    internal LinkedListNode<PoolHandle<TItem>> SortingNode { get; }

    /// <summary>Gives the item back, unless it is back already.</summary>
    public void Dispose()
    {
        if (!IsDisposed) Pool.DisposeItem(this);
    }

    internal void Activate()
    {
        IsDisposed = false;
        Item.OnEnablePooled();
    }

    /// <param name="skipItemDeactivation">For an item that somebody destroyed.</param>
    internal void Deactivate(bool skipItemDeactivation)
    {
        IsDisposed = true;
        if (!skipItemDeactivation) Item.OnDisablePooled();
    }

    internal void TellDisposed() => OnDisposed.InvokeEach(this);
}
