namespace Halcyra.Toolkit;

/// <summary>A ring of the latest samples, oldest first. It never allocates once made.</summary>
public sealed class CircularBuffer<T>(int capacity, bool allowOverflow)
{
    readonly T[] slots = new T[capacity];
    int tail;

    public int Capacity => slots.Length;
    public int Count { get; private set; }

    /// <summary>When it is full, a new item drops the oldest instead of being refused.</summary>
    public bool AllowOverflow { get; set; } = allowOverflow;

    public T this[int offset]
    {
        get => slots[GetIndex(offset)];
        set => slots[GetIndex(offset)] = value;
    }

    /// <summary>Counted from the oldest item, as with the indexer.</summary>
    public T Get(int offset) => this[offset];

    public void Set(int offset, T item) => this[offset] = item;

    public T GetTail() => this[0];

    public T GetHead() => this[Count - 1];

    public bool Add(T item)
    {
        if (Capacity == 0 || (Count == Capacity && !AllowOverflow)) return false;
        if (Count == Capacity) RemoveFromTail();
        Count++;
        this[Count - 1] = item;
        return true;
    }

    /// <summary>Takes out the oldest item; an empty buffer gives the default.</summary>
    public T? RemoveFromTail()
    {
        if (Count == 0) return default;
        var oldest = slots[tail];
        slots[tail] = default!;
        tail = (tail + 1) % Capacity;
        Count--;
        return oldest;
    }

    public void Clear()
    {
        Array.Clear(slots);
        tail = Count = 0;
    }

    int GetIndex(int offset)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(offset, Count);
        return (tail + offset) % Capacity;
    }
}
