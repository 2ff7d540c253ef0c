/*
 * Passes reads on to the source list and keeps no copy, so whatever the list's owner adds or
 * removes shows here at once.
 */
using System.Collections;

namespace Halcyra.Core;

/// <summary>Shows somebody else's list without letting it be changed.</summary>
public sealed class ReadonlyConservativeLinkedList<T>(ConservativeLinkedList<T> source) : IReadOnlyList<T> where T : class
{
    public int Count => source.Count;

    public T this[int index] => source[index];

    public ConservativeLinkedList<T>.Enumerator GetEnumerator() => source.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
