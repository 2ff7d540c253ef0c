namespace Halcyra.Toolkit;

/// <summary>An item that a pool can hold.</summary>
public interface IPoolable<TItem> where TItem : class, IPoolable<TItem>
{
    /// <summary>Set by the pool.</summary>
    PoolHandle<TItem>? PoolHandle { get; set; }

    /// <summary>It is handed out.</summary>
    void OnEnablePooled();

    /// <summary>It is back in the pool.</summary>
    void OnDisablePooled();
}

/// <summary>A poolable item that is an object in a scene, or stands for one.</summary>
public interface IPoolableEngineObject<TItem> : IPoolable<TItem>, IEntity where TItem : class, IPoolableEngineObject<TItem>
{
    SceneObject Object { get; }
    Transform Transform { get; }
    string Name { get; }

    int GetInstanceId();
}

/// <summary>For components that know of pools.</summary>
public interface IPoolableComponent<TItem> : IPoolableEngineObject<TItem> where TItem : Component, IPoolableComponent<TItem>
{
    int IPoolableEngineObject<TItem>.GetInstanceId() => ((TItem)this).Id;
}
