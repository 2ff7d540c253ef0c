namespace Runtime.Ui;

/// <summary>Lets code listen to single kinds of events of an object, without a component of its own.</summary>
public sealed class EventTrigger : Component
{
    /// <summary>A listener to one kind.</summary>
    public sealed record Entry(UiEventKind Kind, Action<UiEvent?> Callback);

    readonly List<Entry> entries = [];
    readonly List<Entry> called = [];

    public Entry Add(UiEventKind kind, Action<UiEvent?> callback)
    {
        entries.Add(new(kind, callback));
        return entries[^1];
    }

    public void Remove(Entry entry) => entries.RemoveAll(other => ReferenceEquals(other, entry));

    /// <summary>Removes the first listener to this kind.</summary>
    public void Remove(UiEventKind kind)
    {
        if (entries.FindIndex(entry => entry.Kind == kind) is >= 0 and var at) entries.RemoveAt(at);
    }

    internal bool Has(UiEventKind kind)
    {
        foreach (var entry in entries)
            if (entry.Kind == kind) return true;
        return false;
    }

    internal void Raise(UiEventKind kind, UiEvent? data)
    {
        int start = called.Count;
        foreach (var entry in entries)
            if (entry.Kind == kind) called.Add(entry);
        int end = called.Count;
        for (int i = start; i < end; i++)
            try { called[i].Callback(data); }
            catch (Exception exception) { Log.Exception(exception, this); }
        called.RemoveRange(start, end - start);
    }
}
