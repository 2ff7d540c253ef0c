/*
 * Adapts a component or scene object to IPoolableEngineObject, so that a pool can hold it through
 * a wrapper. SetEngineObject must come first, since the name, the transform and the switching on
 * and off all go through the wrapped object. The derived classes settle which SceneObject that is:
 * the component's own, or the wrapped object itself.
 */
namespace Halcyra.Toolkit;

/// <summary>Lets a pool hold something whose class knows nothing of pools.</summary>
public abstract class EngineObjectWrapper<TObject, TWrapper> : IPoolableEngineObject<TWrapper>
    where TObject : Entity where TWrapper : EngineObjectWrapper<TObject, TWrapper>
{
    public event Action<TWrapper>? OnActivated, OnDeactivated;

    public TObject EngineObject { get; private set; } = null!;

    /// <summary>Stays known when the object has gone.</summary>
    public int EngineObjectInstanceId { get; private set; }

    /// <summary>The first one stays.</summary>
    public PoolHandle<TWrapper>? PoolHandle
    {
        get;
        set
        {
            // Once a handle is held, later assignments are ignored and OnPoolHandleSet isn't
            // called again.
            if (field is not null) return;
            field = value;
            OnPoolHandleSet();
        }
    }

    public abstract SceneObject Object { get; }
    public Transform Transform => Object.Transform;
    public string Name => EngineObject.Name;
    /// <summary>
    /// The wrapper can outlive its object, so it reports the object's state as its own.
    /// </summary>
    bool IEntity.IsDestroyed => !EngineObject.Exists();

    public int GetInstanceId() => EngineObjectInstanceId;

    public void SetEngineObject(TObject engineObject)
    {
        (EngineObject, EngineObjectInstanceId) = (engineObject, engineObject.Id);
        OnEngineObjectSet();
    }

    /// <summary>Gives it back to its pool.</summary>
    public void Dispose() => PoolHandle?.Dispose();

    public void OnEnablePooled()
    {
        // Switched on first, so that listeners find the object already set active.
        Object.IsActive = true;
        // The cast holds only if a subclass names itself as TWrapper, as SceneObjectWrapper does.
        OnActivated?.Invoke((TWrapper)this);
    }

    public void OnDisablePooled()
    {
        Object.IsActive = false;
        OnDeactivated?.Invoke((TWrapper)this);
    }

    protected virtual void OnPoolHandleSet() { }
    protected virtual void OnEngineObjectSet() { }
}

public abstract class ComponentWrapperBase<TComponent, TWrapper> : EngineObjectWrapper<TComponent, TWrapper>
    where TComponent : Component where TWrapper : ComponentWrapperBase<TComponent, TWrapper>
{
    public TComponent Component => EngineObject;
    public override SceneObject Object => EngineObject.Object;
}

public sealed class ComponentWrapper<TComponent> : ComponentWrapperBase<TComponent, ComponentWrapper<TComponent>> where TComponent : Component;

public sealed class SceneObjectWrapper : EngineObjectWrapper<SceneObject, SceneObjectWrapper>
{
    public override SceneObject Object => EngineObject;
}
