namespace Halcyra.Core;

/// <summary>An item that a pool can hold.</summary>
public interface IPoolable<TItem> where TItem : class, IPoolable<TItem>
{
    /// <summary>Set by the pool.</summary>
    PoolHandle<TItem>? PoolHandle { get; set; }

    /// <summary>It is handed out.</summary>
    void OnEnablePooled();

    /// <summary>It is back in the pool.</summary>
    void OnDisablePooled();
}

/// <summary>What a borrower holds of an item. There is one for each item, and it stays the same.</summary>
public sealed class PoolHandle<TItem> where TItem : class, IPoolable<TItem>
{
    internal PoolHandle(Pool<TItem> pool, TItem item) => (Pool, Item) = (pool, item);

    /// <summary>Raised whenever the item goes back, also when the pool takes it for somebody else.</summary>
    public event Action<PoolHandle<TItem>>? OnDisposed;

    public TItem Item { get; }
    public Pool<TItem> Pool { get; }

    /// <summary>True while the item is in the pool.</summary>
    public bool IsDisposed { get; internal set; } = true;

    /// <summary>Its place among the free items or among those handed out; none once it has left the pool for good.</summary>
    internal ConservativeLinkedListNode<PoolHandle<TItem>>? Node { get; set; }

    /// <summary>Gives the item back, unless it is back already.</summary>
    public void Dispose()
    {
        if (!IsDisposed) Pool.DisposeItem(this);
    }

    internal void TellDisposed() => OnDisposed.SafeInvoke(this);
}
