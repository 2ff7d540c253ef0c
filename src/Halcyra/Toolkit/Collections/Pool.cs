using System.Collections;

namespace Halcyra.Toolkit.Collections;

/// <summary>An item that keeps its own place in the pool's list.</summary>
public interface IPoolable<T> where T : class, IPoolable<T>
{
    ConservativeLinkedListNode<T>? PoolNode { get; set; }

    /// <summary>Called when it is given back; it is used again later.</summary>
    void Dispose();
}

/// <summary>A small pool of plain objects; lists those handed out, oldest first.</summary>
public sealed class Pool<TItem> : IEnumerable<TItem> where TItem : class, IPoolable<TItem>, new()
{
    const int DefaultCapacity = 4;

    readonly Stack<TItem> inactiveItems = [];
    readonly ConservativeLinkedList<TItem> activeItems = new((item, node) => item.PoolNode = node, item => item.PoolNode);

    public Pool(int capacity = DefaultCapacity)
    {
        for (int i = 0; i < capacity; i++) inactiveItems.Push(new());
    }

    public TItem GetItem()
    {
        if (!inactiveItems.TryPop(out var item)) item = new();
        activeItems.AddLast(item);
        return item;
    }

    /// <summary>Ignores an item that is not handed out.</summary>
    public void DisposeItem(TItem item)
    {
        if (!activeItems.Remove(item)) return;
        item.Dispose();
        inactiveItems.Push(item);
    }

    public ConservativeLinkedList<TItem>.Enumerator GetEnumerator() => activeItems.GetEnumerator();

    IEnumerator<TItem> IEnumerable<TItem>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
