namespace Halcyra.Toolkit;

/// <summary>Shows somebody else's linked list without letting it be changed.</summary>
public sealed class ReadonlyLinkedList<TItem>(LinkedList<TItem> sourceList) : ReadonlyList<TItem>
{
    public override int Count => sourceList.Count;

    /// <summary>Walks there from the first item: for occasional use.</summary>
    public override TItem this[int index] => sourceList.ElementAt(index);

    public LinkedList<TItem>.Enumerator GetEnumerator() => sourceList.GetEnumerator();

    protected override IEnumerator<TItem> Enumerate() => GetEnumerator();
}
