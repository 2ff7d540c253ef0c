using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit;

/// <summary>Something with a number that save files and network messages use in its place.</summary>
public interface IDatabaseRecord
{
    /// <summary>Zero or less: it has none yet.</summary>
    int NumId { get; set; }
}

/// <summary>A catalogue of numbered records, in the order in which they were added.</summary>
public class Database<TRecord> where TRecord : class, IDatabaseRecord
{
    readonly Dictionary<int, TRecord> recordsById = [];
    readonly List<TRecord> records = [];
    readonly BufferCache bufferCache = new();

    public Database() => Records = records.AsReadOnly();

    /// <summary>A live view: it follows later changes.</summary>
    public IReadOnlyList<TRecord> Records { get; }

    public int Count => records.Count;

    /// <summary>Removing a record doesn't lower it, so that no number is handed out twice.</summary>
    public int HighestId { get; set; }

    /// <summary>Gives the record a number if it has none. A number that is taken refuses the record.</summary>
    public bool Add(TRecord record)
    {
        if (record.NumId <= 0) record.NumId = GenerateId();
        if (!recordsById.TryAdd(record.NumId, record)) return false;
        records.Add(record);
        HighestId = Math.Max(record.NumId, HighestId);
        OnRecordAddedInternal(record);
        return true;
    }

    public void AddRange(IEnumerable<TRecord> added)
    {
        foreach (var record in added) Add(record);
    }

    public bool AddTemplate<T>(T template) where T : Entity, TRecord
    {
        bool hadId = template.NumId > 0;
        if (!Add(template)) return false;
        if (!hadId)
            Log.Warning($"{template.Name} was added to the database without a registered id. Register one in its file: "
                + "this one depends on the order of loading.");
        return true;
    }

    /// <summary>Those with a number come first, so that none of the others can take it.</summary>
    public void AddTemplateRange<T>(IEnumerable<T> templates) where T : Entity, TRecord
    {
        var (numbered, others) = (templates.Where(template => template.NumId > 0).ToArray(), templates.Where(template => template.NumId <= 0).ToArray());
        foreach (var template in numbered) AddTemplate(template);
        foreach (var template in others) AddTemplate(template);
    }

    public bool Remove(TRecord record)
    {
        if (Get(record.NumId) != record) return false;
        recordsById.Remove(record.NumId);
        records.Remove(record);
        OnRecordRemovedInternal(record);
        return true;
    }

    public void Clear()
    {
        recordsById.Clear();
        records.Clear();
        HighestId = 0;
        OnClearedInternal();
    }

    public TRecord? Get(int id) => recordsById.GetValueOrDefault(id);

    public bool TryGet(int id, [NotNullWhen(true)] out TRecord? record) => recordsById.TryGetValue(id, out record);

    /// <summary>Is the number of this record taken, by itself or by another?</summary>
    public bool Contains(TRecord record) => Contains(record.NumId);

    public bool Contains(int id) => recordsById.ContainsKey(id);

    public T[] FindByType<T>() where T : TRecord
    {
        var found = bufferCache.GetBuffer<T>();
        foreach (var record in records)
            if (record is T match) found.Add(match);
        return [.. found];
    }

    protected virtual int GenerateId() => checked(HighestId + 1);

    protected virtual void OnRecordAddedInternal(TRecord record) { }
    protected virtual void OnRecordRemovedInternal(TRecord record) { }
    protected virtual void OnClearedInternal() { }
}
