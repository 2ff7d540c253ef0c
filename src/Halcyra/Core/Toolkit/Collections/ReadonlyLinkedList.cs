/*
 * Passes reads on to the source list without copying it, so its owner's changes show at once; a
 * change during a foreach makes the enumerator throw.
 */
using System.Collections;

namespace Halcyra.Core;

/// <summary>Shows somebody else's linked list without letting it be changed.</summary>
public sealed class ReadonlyLinkedList<TItem>(LinkedList<TItem> sourceList) : IReadOnlyList<TItem>
{
    public int Count => sourceList.Count;

    /// <summary>Walks there from the first item: for occasional use.</summary>
    public TItem this[int index] => sourceList.ElementAt(index);

    /// <summary>
    /// Gives the first match, counted from 0: with 5, 7, 7 in the list, 7 gives 1 and 9 gives -1.
    /// </summary>
    public int IndexOf(TItem item)
    {
        int index = 0;
        foreach (var candidate in sourceList)
        {
            if (EqualityComparer<TItem>.Default.Equals(candidate, item)) return index;
            index++;
        }
        return -1;
    }

    public bool Contains(TItem item) => sourceList.Contains(item);

    public void CopyTo(TItem[] array, int arrayIndex) => sourceList.CopyTo(array, arrayIndex);

    /// <summary>
    /// A struct, so foreach on this class allocates nothing; through the interfaces below it is
    /// boxed.
    /// </summary>
    public LinkedList<TItem>.Enumerator GetEnumerator() => sourceList.GetEnumerator();

    IEnumerator<TItem> IEnumerable<TItem>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
