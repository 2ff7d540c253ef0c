using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit;

/// <summary>Knows every pool: finds shared ones by what they pool, and ends those that nobody uses or whose scene has gone.</summary>
[InitialisedAtStart]
public sealed class PoolingManager : Manager<PoolingManager>
{
    /// <summary>Seconds between two looks at the lifetimes.</summary>
    const float PoolDisposalCheckInterval = 5;

    const string RootName = "Pools";

    static readonly BoolConVar enableDebugging =
        new("pool_debug", false, "Toggles pooling debugging.", onChanged: (_, _) => Instance.OrNull()?.ShowWatches());
    static int lastFreeId;

    /// <summary>Takes back all items of lasting pools when the scene changes.</summary>
    public bool AutoDisposePersistentPoolItems = true;

    readonly LinkedList<PoolRecord> pools = [];
    readonly Dictionary<int, PoolRecord> hashedPools = [];
    readonly WatchGroup debugWatchGroup = new("Pooling");
    Transform? persistentPoolRoot, transientPoolRoot;
    double lastPoolDisposalCheck;

    public event Action<IPool>? OnPoolAdded, OnPoolRemoved;

    /// <summary>Below it lie the objects of lasting pools.</summary>
    public Transform PersistentPoolRoot =>
        persistentPoolRoot.Exists() ? persistentPoolRoot : persistentPoolRoot = HalcyraCore.Instance.PersistentRoot.CreateChild(RootName);

    /// <summary>Below it lie those of the scene's pools.</summary>
    public Transform TransientPoolRoot =>
        transientPoolRoot.Exists() ? transientPoolRoot : transientPoolRoot = HalcyraCore.Instance.TransientRoot.CreateChild(RootName);

    /// <summary>One that no template has: theirs count up from 1.</summary>
    public static int GetFreePoolId() => --lastFreeId;

    public static int GetTemplateId(Entity template) => template.Id;

    /// <summary>A place for the objects of a lasting pool.</summary>
    public Transform CreatePoolTransform(string name) => PersistentPoolRoot.CreateChild(name);

    /// <summary>Pools join by themselves.</summary>
    public void AddPool(IPool pool)
    {
        ArgumentNullException.ThrowIfNull(pool);
        if (pool.Record is not null)
        {
            Runtime.Log.Warning($"Tried to add pool \"{pool.Name}\" but this pool has already been added.");
            return;
        }
        pool.Record = hashedPools[pool.Id] = new(pool);
        pools.AddLast(pool.Record);
        debugWatchGroup.AddWatch(pool.Record.DebugWatch);
        pool.OnDisposed += RemovePool;
        OnPoolAdded.InvokeEach(pool);
    }

    /// <summary>Ends a pool, whose items all go with it.</summary>
    public void RemovePool(IPool pool)
    {
        if (!pool.IsDisposed) pool.Dispose(); // Which leads here again.
        else if (pool.Record is { } record) Forget(record);
    }

    public void RemovePool(int id)
    {
        if (TryGetPool(id, out IPool? pool)) RemovePool(pool);
    }

    public void RemovePool(PoolRecord record) => RemovePool(record.Pool);

    /// <summary>The shared pool of a template, if there is one of that kind.</summary>
    public bool TryGetPool<T>(Entity template, [NotNullWhen(true)] out T? pool) where T : class, IPool =>
        TryGetPool(GetTemplateId(template), out pool);

    /// <summary>A pool that was made with the hash of this text as its id.</summary>
    public bool TryGetPool<T>(string id, [NotNullWhen(true)] out T? pool) where T : class, IPool => TryGetPool(id.GetHashCode(), out pool);

    public bool TryGetPool<T>(int id, [NotNullWhen(true)] out T? pool) where T : class, IPool
    {
        pool = hashedPools.GetValueOrDefault(id)?.Pool as T;
        if (pool is { IsDisposed: true }) pool = null; // It is being emptied.
        return pool is not null;
    }

    protected override void AwakeManager()
    {
        Scenes.Leaving += OnScenePreActivation;
        ShowWatches();
    }

    void ShowWatches() => debugWatchGroup.Parent = enableDebugging ? WatchModule.Instance.RootGroup : null;

    /// <summary>Ends the pools of the old scene, whose items went with it. The new one may have made some already.</summary>
    protected override void OnSceneChanged()
    {
        foreach (var record in pools.ToArray())
            if (record.Pool.Profile.PersistThroughSceneChanges) record.Pool.Clean();
            else if (record.Scene != Scenes.Active) RemovePool(record);
    }

    protected override void Tick()
    {
        bool checksLifetimes = Clock.UnscaledTime >= lastPoolDisposalCheck + PoolDisposalCheckInterval;
        if (checksLifetimes) lastPoolDisposalCheck = Clock.UnscaledTime;
        for (var node = pools.First; node is not null;)
        {
            var (pool, next) = (node.Value.Pool, node.Next); // A pool may end in its update.
            if (checksLifetimes && node.Value.HasExpired) RemovePool(pool);
            else if (pool.RequiresUpdates && !pool.IsDisposed) pool.Update();
            node = next;
        }
    }

    protected override void OnRemoved()
    {
        Scenes.Leaving -= OnScenePreActivation;
        debugWatchGroup.Parent = null;
        base.OnRemoved();
    }

    void OnScenePreActivation(Scene scene)
    {
        if (!AutoDisposePersistentPoolItems) return;
        foreach (var record in pools.ToArray())
            if (record.Pool.Profile.PersistThroughSceneChanges) record.Pool.DisposeItems();
    }

    /// <summary>Another pool may have taken its id meanwhile.</summary>
    void Forget(PoolRecord record)
    {
        var pool = record.Pool;
        pool.Record = null;
        pool.OnDisposed -= RemovePool;
        pools.Remove(record);
        record.DebugWatch.Remove();
        if (hashedPools.GetValueOrDefault(pool.Id) == record) hashedPools.Remove(pool.Id);
        OnPoolRemoved.InvokeEach(pool);
    }
}
