/*
 * Lets a list be changed in place and still be replicated. The mutators work on the one list held
 * in Value and then call SetDirty themselves, because the setter of Value, which would do that,
 * isn't involved. Serialize writes a count and then the items; Deserialize refills the same list
 * and passes it to Receive, which raises the change events.
 */
using System.Collections;
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>A list that travels whole after each change. Only those who receive it hear of changes.</summary>
public sealed class ListSyncVar<T> : SyncVar<List<T>>, IReadOnlyList<T>
{
    /// <summary>
    /// Must write exactly what read takes back, since the items follow one another with nothing
    /// between them.
    /// </summary>
    readonly Action<T, MessageWriter> write;
    readonly Func<MessageReader, T> read;

    public ListSyncVar(string name, Action<T, MessageWriter> write, Func<MessageReader, T> read, int capacity = 4) : base(name, new(capacity))
    {
        (this.write, this.read) = (write, read);
        IgnoreDirtyCheck = true; // it is always the same list
    }

    public int Count => Value.Count;

    public T this[int index]
    {
        get => Value[index];
        set => Set(index, value);
    }

    public void Set(int index, T item)
    {
        if (EqualityComparer<T>.Default.Equals(Value[index], item)) return;
        Value[index] = item;
        SetDirty();
    }

    public void Add(T item)
    {
        Value.Add(item);
        SetDirty();
    }

    public void AddRange(IEnumerable<T> items)
    {
        Value.AddRange(items);
        SetDirty();
    }

    public void RemoveAt(int index)
    {
        Value.RemoveAt(index);
        SetDirty();
    }

    public bool Remove(T item)
    {
        bool wasThere = Value.Remove(item);
        if (wasThere) SetDirty();
        return wasThere;
    }

    public void Clear()
    {
        if (Count == 0) return;
        Value.Clear();
        SetDirty();
    }

    public bool Contains(T item) => Value.Contains(item);

    public override void Serialize(MessageWriter writer)
    {
        writer.WritePacked((uint)Count);
        foreach (T item in Value) write(item, writer);
    }

    public override void Deserialize(MessageReader reader)
    {
        Value.Clear();
        for (int left = reader.ReadCount(); left > 0; left--) Value.Add(read(reader));
        // Old and new value are one list here, so listeners get the new contents twice; without
        // IgnoreDirtyCheck, SetValue would see no difference and return early.
        Receive(Value);
    }

    public List<T>.Enumerator GetEnumerator() => Value.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => Value.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => Value.GetEnumerator();
}
