using System.Collections;

namespace Halcyra.Toolkit;

/// <summary>
/// An array that grows when it is written beyond its end, for things that are looked up by a small number.
/// Elements never move: removing one only empties its slot.
/// </summary>
public sealed class FlexibleArray<T>(int capacity = 0) : IEnumerable<T>
{
    T[] items = capacity == 0 ? [] : new T[capacity];

    /// <summary>One past the highest slot in use.</summary>
    public int Length { get; private set; }

    public int Capacity
    {
        get => items.Length;
        set
        {
            Array.Resize(ref items, value);
            Length = Math.Min(Length, value);
        }
    }

    /// <summary>Slots never written hold the default. A negative index is ignored when writing: it is the number of nothing.</summary>
    public T this[int index]
    {
        get => items[index];
        set
        {
            if (index < 0) return;
            if (index >= items.Length) Expand(index - Length + 1);
            items[index] = value;
            Length = Math.Max(index + 1, Length);
        }
    }

    public void Add(T item) => this[Length] = item;

    public void AddRange(ICollection<T> added)
    {
        if (items.Length < Length + added.Count) Expand(added.Count);
        added.CopyTo(items, Length);
        Length += added.Count;
    }

    public bool Remove(T item) => item is not null && RemoveAt(Array.IndexOf(items, item, 0, Length));

    public bool RemoveAt(int index)
    {
        if (index < 0 || index >= Length) return false;
        items[index] = default!;
        return true;
    }

    public int IndexOf(T item) => Array.IndexOf(items, item);

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void Clear()
    {
        Array.Clear(items, 0, Length);
        Length = 0;
    }

    public void TrimExcess() => Capacity = Length;

    public T[] ToArray() => items[..Length];

    public void Sort(IComparer<T> comparer) => Array.Sort(items, 0, Length, comparer);

    public void Sort(Func<T, T, int> comparer) => items.AsSpan(0, Length).Sort(new FunctionalComparer<T>(comparer));

    public FlexibleArrayEnumerator<T> GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void Expand(int added)
    {
        int needed = (int)MathF.Round((Length + added) * 1.5f);
        Array.Resize(ref items, Math.Max(4, Math.Max(needed, items.Length * 2)));
    }
}

/// <summary>Visits every slot up to the highest one in use, empty ones too. It doesn't mind changes.</summary>
public struct FlexibleArrayEnumerator<T>(FlexibleArray<T> array) : IEnumerator<T>
{
    int index = -1;

    public readonly T Current => array[index];
    readonly object? IEnumerator.Current => Current;

    public bool MoveNext() => ++index < array.Length;

    public void Reset() => index = -1;

    public readonly void Dispose() { }
}

/// <summary>Lets a function compare for a sort.</summary>
public readonly struct FunctionalComparer<T>(Func<T, T, int> comparer) : IComparer<T>
{
    public int Compare(T? x, T? y) => comparer(x!, y!);
}
