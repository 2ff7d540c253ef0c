using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Core;

/// <summary>Knows every pool: finds shared ones by what they pool, and ends those that nobody uses or whose scene has gone.</summary>
public sealed class PoolingManager : Manager<PoolingManager>
{
    /// <summary>Seconds between two looks at the lifetimes.</summary>
    const float PoolDisposalCheckInterval = 5;

    const string RootName = "Pools";

    /// <summary>Takes back all items of lasting pools when the scene changes.</summary>
    public bool AutoDisposePersistentPoolItems = true;

    readonly List<IPool> pools = [];
    readonly Dictionary<int, IPool> poolsById = [];
    Transform? persistentPoolRoot, transientPoolRoot;
    double lastPoolDisposalCheck;

    /// <summary>Below it lie the objects of lasting pools.</summary>
    public Transform PersistentPoolRoot => persistentPoolRoot.Exists() ? persistentPoolRoot : persistentPoolRoot = Transform.CreateChild(RootName);

    /// <summary>Below it lie those of the scene's pools.</summary>
    public Transform TransientPoolRoot => transientPoolRoot.Exists() ? transientPoolRoot : transientPoolRoot = SceneObject.Create(RootName).Transform;

    /// <summary>Pools join by themselves.</summary>
    internal void AddPool(IPool pool)
    {
        pools.Add(pool);
        poolsById[pool.Id] = pool;
    }

    /// <summary>The shared pool of a template, if there is one of that kind.</summary>
    public bool TryGetPool<T>(Entity template, [NotNullWhen(true)] out T? pool) where T : class, IPool => TryGetPool(template.Id, out pool);

    public bool TryGetPool<T>(int id, [NotNullWhen(true)] out T? pool) where T : class, IPool
    {
        pool = poolsById.GetValueOrDefault(id) as T;
        if (pool is { IsDisposed: true }) pool = null;
        return pool is not null;
    }

    protected override void AwakeManager() => Scenes.Leaving += OnSceneLeaving;

    /// <summary>Ends the pools of the old scene, whose items went with it. The new one may have made some already.</summary>
    protected override void OnSceneChanged()
    {
        for (int i = 0; i < pools.Count; i++)
            if (pools[i].Profile.PersistThroughSceneChanges) pools[i].Clean();
            else if (pools[i].Scene != Scenes.Active) pools[i].Dispose();
    }

    protected override void Tick()
    {
        bool checksLifetimes = Clock.UnscaledTime >= lastPoolDisposalCheck + PoolDisposalCheckInterval;
        if (checksLifetimes) lastPoolDisposalCheck = Clock.UnscaledTime;
        for (int i = 0; i < pools.Count; i++)
        {
            var pool = pools[i];
            if (checksLifetimes && HasExpired(pool)) pool.Dispose();
            if (!pool.IsDisposed) pool.Update();
            if (pool.IsDisposed) RemovePoolAt(i--);
        }
    }

    protected override void OnRemoved()
    {
        Scenes.Leaving -= OnSceneLeaving;
        base.OnRemoved();
    }

    void OnSceneLeaving(Scene scene)
    {
        if (!AutoDisposePersistentPoolItems) return;
        for (int i = 0; i < pools.Count; i++)
            if (pools[i].Profile.PersistThroughSceneChanges) pools[i].DisposeItems();
    }

    /// <summary>Another pool may have taken its id meanwhile.</summary>
    void RemovePoolAt(int index)
    {
        var pool = pools[index];
        pools.RemoveAt(index);
        if (poolsById.GetValueOrDefault(pool.Id) == pool) poolsById.Remove(pool.Id);
    }

    static bool HasExpired(IPool pool) =>
        pool.Profile.LifetimeSettings is { LimitLifetime: true } limits && Clock.UnscaledTime >= pool.LastUse + limits.MaxLifetime;
}
