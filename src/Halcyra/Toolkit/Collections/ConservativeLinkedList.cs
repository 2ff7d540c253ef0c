/*
 * Keeps items in a ring of nodes, where First marks the start and the node before it is the last,
 * so both ends are reached without walking. Adding goes through Insert, which takes a node from
 * nodePool if one waits there, links it and binds it to the item; removing undoes this and pushes
 * the node back. Bind and Unbind keep the map or the item's own reference in step with the links,
 * and Find relies on that. Adding and removing raise version, which stops enumerators that began
 * earlier.
 */
using System.Collections;

namespace Halcyra.Toolkit;

/// <summary>How a list finds the node of an item: by walking, in the item itself, or in a map.</summary>
public enum OptimizationMethod { None, NodeDelegates, Hashing }

/// <summary>
/// A linked list for what changes every frame: it uses its nodes again and so makes no garbage. An item's node is found
/// by walking, or at once through a map or through the item itself; an item can then be in the list only once.
/// </summary>
public sealed class ConservativeLinkedList<T> : ICollection<T>, IReadOnlyCollection<T> where T : class
{
    public delegate void SetNodeHandler(T item, ConservativeLinkedListNode<T>? newNode);

    public delegate ConservativeLinkedListNode<T>? GetNodeHandler(T item);

    readonly Stack<ConservativeLinkedListNode<T>> nodePool = [];
    readonly Dictionary<T, ConservativeLinkedListNode<T>>? nodesByItem;
    SetNodeHandler? setNode;
    GetNodeHandler? getNode;
    int version;

    public ConservativeLinkedList(bool useNodeHashing = false) => nodesByItem = useNodeHashing ? [] : null;

    /// <inheritdoc cref="SetNodeDelegates"/>
    public ConservativeLinkedList(SetNodeHandler setNode, GetNodeHandler getNode) => SetNodeDelegates(setNode, getNode);

    public int Count { get; private set; }
    public ConservativeLinkedListNode<T>? First { get; private set; }
    public ConservativeLinkedListNode<T>? Last => First?.previous;
    bool ICollection<T>.IsReadOnly => false;

    public OptimizationMethod OptimizationMethod =>
        getNode is not null ? OptimizationMethod.NodeDelegates : nodesByItem is not null ? OptimizationMethod.Hashing : OptimizationMethod.None;

    public T this[int index]
    {
        get
        {
            ArgumentOutOfRangeException.ThrowIfNegative(index);
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, Count);
            var node = First!;
            for (; index > 0; index--) node = node.next!;
            return node.item!;
        }
    }

    /// <summary>Keeps each node in its item, from the first item on.</summary>
    public void SetNodeDelegates(SetNodeHandler set, GetNodeHandler get) => (setNode, getNode) = (set, get);

    public void Add(T item) => AddLast(item);

    public void AddLast(T item) => Insert(item);

    /// <summary>
    /// Insert puts the node between the last and the old first one, and moving First onto it makes
    /// it the front. With A, B, adding C gives the ring A, B, C, which then reads C, A, B.
    /// </summary>
    public void AddFirst(T item) => First = Insert(item);

    public void AddRangeLast(IEnumerable<T> items)
    {
        foreach (var item in items) AddLast(item);
    }

    public bool Contains(T item) => Find(item) is not null;

    public bool Remove(T item)
    {
        if (Find(item) is not { } node) return false;
        Remove(node);
        return true;
    }

    public void Remove(ConservativeLinkedListNode<T> node)
    {
        ArgumentNullException.ThrowIfNull(node);
        CheckOwner(node);
        // Must come before the links and List are cleared, because Next reads both. For the only
        // node Next is null, since it points to itself, and so the list becomes empty.
        if (node == First) First = node.Next;
        node.previous!.next = node.next;
        node.next!.previous = node.previous;
        Unbind(node);
        // Without an owner the node fails CheckOwner, so removing it again while it waits in the
        // pool throws instead of pooling it twice.
        node.List = null;
        node.previous = node.next = null;
        nodePool.Push(node);
        Count--;
        version++;
    }

    public void Clear()
    {
        while (First is not null) Remove(First);
    }

    public void CopyTo(T[] array, int arrayIndex)
    {
        foreach (var item in this) array[arrayIndex++] = item;
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Gives a node another item, in the same place.</summary>
    internal void Replace(ConservativeLinkedListNode<T> node, T item)
    {
        // Setting the same item must end here: with a map CheckNew would find it in the list and
        // throw. A replacement leaves version as it is, so it doesn't stop an enumeration.
        if (node.item == item) return;
        CheckNew(item);
        Unbind(node);
        Bind(node, item);
    }

    /// <summary>Before the first node, which in a ring is also behind the last one.</summary>
    ConservativeLinkedListNode<T> Insert(T item)
    {
        // Checked before a node is taken or linked, so a refused item leaves the list as it was.
        CheckNew(item);
        if (!nodePool.TryPop(out var node)) node = new();
        node.List = this;
        // In an empty list the node becomes First and points to itself, so the lines below hold
        // for it too and leave a ring of one.
        First ??= node.previous = node.next = node;
        node.next = First;
        node.previous = First.previous;
        First.previous = node.previous!.next = node;
        Bind(node, item);
        Count++;
        version++;
        return node;
    }

    ConservativeLinkedListNode<T>? Find(T item)
    {
        ArgumentNullException.ThrowIfNull(item);
        if (First is null) return null;
        if (getNode is null) return nodesByItem is null ? Search(item) : nodesByItem.GetValueOrDefault(item);
        var node = getNode(item);
        if (node is not null) CheckOwner(node);
        return node;
    }

    /// <summary>
    /// Compares with Equals from the front, so of several equal items the first is found. Next
    /// gives null behind the last node, which ends the walk despite the ring.
    /// </summary>
    ConservativeLinkedListNode<T>? Search(T item)
    {
        var node = First;
        while (node is not null && !item.Equals(node.item)) node = node.Next;
        return node;
    }

    void CheckNew(T item)
    {
        ArgumentNullException.ThrowIfNull(item);
        // Without a map or delegates the same item may be added repeatedly.
        if (OptimizationMethod != OptimizationMethod.None && Contains(item)) throw new InvalidOperationException("The item already belongs to a list.");
    }

    void CheckOwner(ConservativeLinkedListNode<T> node)
    {
        if (node.List != this) throw new InvalidOperationException("The node belongs to another linked list.");
    }

    void Bind(ConservativeLinkedListNode<T> node, T item)
    {
        node.item = item;
        nodesByItem?.Add(item, node);
        setNode?.Invoke(item, node);
    }

    void Unbind(ConservativeLinkedListNode<T> node)
    {
        nodesByItem?.Remove(node.item!);
        setNode?.Invoke(node.item!, null);
        node.item = null;
    }

    public struct Enumerator(ConservativeLinkedList<T> list) : IEnumerator<T>
    {
        readonly int version = list.version;
        ConservativeLinkedListNode<T>? node = list.First;

        public T Current { get; private set; } = null!;
        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            CheckVersion();
            if (node is null) return false;
            Current = node.item!;
            node = node.Next;
            return true;
        }

        public void Reset()
        {
            CheckVersion();
            node = list.First;
            Current = null!;
        }

        public readonly void Dispose() { }

        /// <summary>
        /// Reset calls this too, so an enumerator made before a change can't be used again; a new
        /// one is needed.
        /// </summary>
        readonly void CheckVersion()
        {
            if (version != list.version) throw new InvalidOperationException("The collection was changed during enumeration.");
        }
    }
}
