/*
 * Pools of scene objects and components that differ in what they hold: ComponentPool the component
 * itself, the others an EngineObjectWrapper around a copy whose class needn't know of pools.
 * CreateItem only copies the template; switching copies on and off and moving them between parents
 * is left to EngineObjectPool.
 */
using Runtime.Sound;

namespace Halcyra.Core;

/// <summary>For components that know of pools.</summary>
public sealed class ComponentPool<TComponent>(PoolingProfile profile, Transform? itemParent, TComponent? template = null)
    : EngineObjectPool<TComponent, TComponent>(profile, itemParent, OrNew(template))
    where TComponent : Component, IPoolableEngineObject<TComponent>
{
    /// <summary>
    /// To give the component back, use the handle in its PoolHandle property.
    /// </summary>
    public TComponent GetNextComponent() => GetNext().Item;

    protected override TComponent CreateItem(Transform? parent) => SceneObject.Instantiate(Template, parent);
}

/// <summary>For any other component.</summary>
public class WrappedComponentPool<TComponent>(PoolingProfile profile, Transform? itemParent, TComponent? template = null)
    : EngineObjectPool<TComponent, EngineObjectWrapper<TComponent>>(profile, itemParent, OrNew(template))
    where TComponent : Component
{
    /// <summary>
    /// The handle stays behind in the wrapper. Call GetNext instead to give the item back by hand
    /// rather than by switching its object off.
    /// </summary>
    public TComponent GetNextComponent() => GetNext().Item.EngineObject;

    protected override EngineObjectWrapper<TComponent> CreateItem(Transform? parent)
    {
        var copy = SceneObject.Instantiate(Template, parent);
        return new(copy, copy.Object);
    }
}

/// <summary>A source is free again once its sound has ended.</summary>
public sealed class AudioSourcePool(PoolingProfile profile, Transform? itemParent, SoundSource? template = null)
    : WrappedComponentPool<SoundSource>(profile, itemParent, template)
{
    /// <summary>
    /// Looked at about once a second while AutoDisposeComponents is on, so a borrower should start
    /// the sound right after getting the source, or it may be taken back.
    /// </summary>
    protected override bool IsEngineObjectActive(EngineObjectWrapper<SoundSource> item) =>
        base.IsEngineObjectActive(item) && item.EngineObject.IsPlaying;
}

/// <summary>For whole objects, whatever they carry.</summary>
public sealed class SceneObjectPool(PoolingProfile profile, Transform? itemParent, SceneObject template)
    : EngineObjectPool<SceneObject, EngineObjectWrapper<SceneObject>>(profile, itemParent, template)
{
    protected override EngineObjectWrapper<SceneObject> CreateItem(Transform? parent)
    {
        var copy = SceneObject.Instantiate(Template, parent);
        // Here the object lent and the object that is switched on and off are the same.
        return new(copy, copy);
    }
}
