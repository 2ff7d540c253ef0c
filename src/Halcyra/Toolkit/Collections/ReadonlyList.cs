using System.Collections;

namespace Halcyra.Toolkit;

/// <summary>A list to look at: whatever would change it throws.</summary>
public abstract class ReadonlyList<T> : IList<T>, IReadOnlyList<T>
{
    public abstract int Count { get; }
    public bool IsReadOnly => true;

    public abstract T this[int index] { get; }

    T IList<T>.this[int index] { get => this[index]; set => throw new NotSupportedException(); }

    public int IndexOf(T item)
    {
        int index = 0;
        foreach (var candidate in this)
        {
            if (EqualityComparer<T>.Default.Equals(candidate, item)) return index;
            index++;
        }
        return -1;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex)
    {
        foreach (var item in this) array[arrayIndex++] = item;
    }

    /// <summary>For those who know only the interface; a list has an enumerator of its own that makes no garbage.</summary>
    protected abstract IEnumerator<T> Enumerate();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => Enumerate();

    IEnumerator IEnumerable.GetEnumerator() => Enumerate();

    void ICollection<T>.Add(T item) => throw new NotSupportedException();
    void IList<T>.Insert(int index, T item) => throw new NotSupportedException();
    bool ICollection<T>.Remove(T item) => throw new NotSupportedException();
    void IList<T>.RemoveAt(int index) => throw new NotSupportedException();
    void ICollection<T>.Clear() => throw new NotSupportedException();
}
