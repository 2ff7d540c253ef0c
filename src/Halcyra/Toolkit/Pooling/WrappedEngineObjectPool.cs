/*
 * Pools engine objects by way of wrappers, which stand in as the pooled items. CreateItemInternal
 * copies the template's object, wraps the copy and enters it in a dictionary by instance id, and
 * RemoveItemInternal strikes it out again. Through that dictionary a borrower who holds just the
 * engine object can find its wrapper or give it back. Derived pools supply how a bare template is
 * made and how an original is copied, and the particle pool also narrows when an item counts as
 * active.
 */
using System.Diagnostics.CodeAnalysis;
using Runtime.Drawing;

namespace Halcyra.Toolkit;

/// <summary>A pool of things whose classes know nothing of pools.</summary>
public abstract class WrappedEngineObjectPool<TObject, TWrapper>(int id, PoolingProfile profile, Transform? itemParent, TObject? template)
    : EngineObjectPool<TWrapper>(id, profile, itemParent, template.Exists() ? Wrap(template) : null)
    where TObject : Entity where TWrapper : EngineObjectWrapper<TObject, TWrapper>, new()
{
    /// <summary>
    /// Holds copies only. Templates are wrapped without being entered here, so a lookup by the
    /// template finds nothing and DisposeItem ignores it.
    /// </summary>
    readonly Dictionary<int, TWrapper> wrappersByObjectInstanceId = [];

    public TWrapper GetNextWrapper() => GetNext().Item;

    public TWrapper? GetWrapper(TObject engineObject) => wrappersByObjectInstanceId.GetValueOrDefault(engineObject.Id);

    public bool TryGetWrapper(TObject engineObject, [NotNullWhen(true)] out TWrapper? wrapper) =>
        wrappersByObjectInstanceId.TryGetValue(engineObject.Id, out wrapper);

    /// <summary>Ignores what isn't from this pool.</summary>
    public void DisposeItem(TObject engineObject)
    {
        if (TryGetWrapper(engineObject, out var wrapper)) wrapper.Dispose();
    }

    protected abstract TObject MakeTemplate();

    protected abstract TObject Copy(TObject original, Transform? parent);

    /// <summary>
    /// Starts from a bare object. A template that exists when the pool is constructed is wrapped
    /// there and passed to the base instead.
    /// </summary>
    protected override TWrapper CreateTemplate() => Wrap(MakeTemplate());

    protected override TWrapper CreateItemInternal(TWrapper template, Transform? parent)
    {
        var wrapper = Wrap(Copy(template.EngineObject, parent));
        // The assignment yields the wrapper too, so an item can be found by its object before the
        // caller receives it.
        return wrappersByObjectInstanceId[wrapper.EngineObjectInstanceId] = wrapper;
    }

    protected override void RemoveItemInternal(PoolHandle<TWrapper> handle)
    {
        base.RemoveItemInternal(handle);
        // Takes the id from the wrapper, as CreateItemInternal did when storing it, so the keys
        // match. An entry left behind would keep the wrapper in memory and still be found.
        wrappersByObjectInstanceId.Remove(handle.Item.EngineObjectInstanceId);
    }

    static TWrapper Wrap(TObject engineObject)
    {
        var wrapper = new TWrapper();
        // The new() constraint allows no constructor arguments, so the object is handed over in
        // this second step, before anybody else sees the wrapper.
        wrapper.SetEngineObject(engineObject);
        return wrapper;
    }
}

public abstract class WrappedComponentPoolBase<TComponent, TWrapper>(int id, PoolingProfile profile, Transform? itemParent, TComponent? template)
    : WrappedEngineObjectPool<TComponent, TWrapper>(id, profile, itemParent, template)
    where TComponent : Component where TWrapper : ComponentWrapperBase<TComponent, TWrapper>, new()
{
    /// <summary>
    /// The caller gets no handle, but can return the component through DisposeItem, which finds the
    /// wrapper by its id.
    /// </summary>
    public TComponent GetNextComponent() => GetNext().Item.Component;

    protected override TComponent MakeTemplate() => MakeTemplate<TComponent>();

    protected override TComponent Copy(TComponent original, Transform? parent) => SceneObject.Instantiate(original, parent);
}

/// <summary>For any component.</summary>
public sealed class WrappedComponentPool<TComponent>(int id, PoolingProfile profile, Transform? itemParent, TComponent? template = null)
    : WrappedComponentPoolBase<TComponent, ComponentWrapper<TComponent>>(id, profile, itemParent, template)
    where TComponent : Component
{
    public WrappedComponentPool(PoolingProfile profile, Transform? itemParent, TComponent? template = null)
        : this(InvalidId, profile, itemParent, template) { }
}

/// <summary>An effect is free again once its last particle is gone.</summary>
public sealed class ParticleEffectPool(int id, PoolingProfile profile, Transform? itemParent, ParticleEffect? template = null)
    : WrappedComponentPoolBase<ParticleEffect, ComponentWrapper<ParticleEffect>>(id, profile, itemParent, template)
{
    public ParticleEffectPool(PoolingProfile profile, Transform? itemParent, ParticleEffect? template = null)
        : this(InvalidId, profile, itemParent, template) { }

    /// <summary>
    /// Both must hold: an effect that the base still calls active counts as inactive once IsPlaying
    /// is false.
    /// </summary>
    protected override bool IsEngineObjectActive(ComponentWrapper<ParticleEffect> item) => base.IsEngineObjectActive(item) && item.Component.IsPlaying;
}

/// <summary>For whole objects, whatever they carry.</summary>
public sealed class SceneObjectPool(int id, PoolingProfile profile, Transform? itemParent, SceneObject? template = null)
    : WrappedEngineObjectPool<SceneObject, SceneObjectWrapper>(id, profile, itemParent, template)
{
    /// <summary>
    /// PooledSceneObjectPlaceHolder makes its pool this way when the manager finds no live one for
    /// its template.
    /// </summary>
    public SceneObjectPool(PoolingProfile profile, Transform? itemParent, SceneObject? template = null)
        : this(InvalidId, profile, itemParent, template) { }

    protected override SceneObject MakeTemplate() => new();

    protected override SceneObject Copy(SceneObject original, Transform? parent) => SceneObject.Instantiate(original, parent);
}
