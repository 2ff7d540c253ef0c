namespace Halcyra.Toolkit;

/// <summary>What the manager sees of a pool.</summary>
public interface IPool
{
    /// <summary>By which a shared pool is found: the id of what it pools.</summary>
    int Id { get; }
    string Name { get; }
    PoolingProfile Profile { get; }

    /// <summary>Set by the manager, as long as it knows the pool.</summary>
    PoolRecord? Record { get; set; }

    /// <summary>Asks for <see cref="Update"/> in each frame.</summary>
    bool RequiresUpdates { get; }

    bool IsDisposed { get; }

    /// <summary>How many items are out.</summary>
    int Count { get; }

    /// <summary>How many items there are.</summary>
    int Capacity { get; }

    event Action<IPool>? OnDisposed;

    void Update();

    /// <summary>Removes all items and retires the pool.</summary>
    void Dispose();

    /// <summary>Takes back every item.</summary>
    void DisposeItems();

    /// <summary>Drops items that somebody else destroyed.</summary>
    void Clean();
}

/// <summary>What the manager notes of a pool.</summary>
public sealed class PoolRecord(IPool pool)
{
    public IPool Pool => pool;

    /// <summary>When the pool ends, in unscaled time, if its lifetime is limited and nobody asks for an item until then.</summary>
    public double ExpirationTime { get; private set; } = FindExpirationTime(pool);

    /// <summary>The one that the pool was made in.</summary>
    internal Scene Scene { get; } = Scenes.Active;

    /// <summary>How many items are out, and how many there are.</summary>
    internal Watch DebugWatch { get; } = new TargetWatch<IPool, int>(
        $"(<color={(pool.Profile.PersistThroughSceneChanges ? "orange>P" : "grey>T")}</color>) {pool.Name}", pool, shown => shown.Count, (shown, count) => $"{count}/{shown.Capacity}");

    internal bool HasExpired => pool.Profile.LifetimeSettings.LimitLifetime && Clock.UnscaledTime >= ExpirationTime;

    /// <summary>An item was handed out.</summary>
    public void NotifyItemRelease() => ExpirationTime = FindExpirationTime(pool);

    static double FindExpirationTime(IPool pool) => Clock.UnscaledTime + pool.Profile.LifetimeSettings.MaxLifetime;
}
