/*
 * Pools components directly, leaving the switching, parenting and reclaiming to EngineObjectPool
 * and supplying only how a template and its copies are made.
 */
namespace Halcyra.Toolkit;

/// <summary>For components that know of pools.</summary>
public sealed class ComponentPool<TComponent>(int id, PoolingProfile profile, Transform? itemParent, TComponent? template = null)
    : EngineObjectPool<TComponent>(id, profile, itemParent, template)
    where TComponent : Component, IPoolableEngineObject<TComponent>
{
    /// <summary>
    /// InvalidId makes the base constructor take the template's instance id before the pool is
    /// registered.
    /// </summary>
    public ComponentPool(PoolingProfile profile, Transform? itemParent, TComponent? template = null)
        : this(InvalidId, profile, itemParent, template) { }

    public TComponent GetNextComponent() => GetNext().Item;

    protected override TComponent CreateTemplate() => MakeTemplate<TComponent>();

    protected override TComponent CreateItemInternal(TComponent template, Transform? parent) => SceneObject.Instantiate(template, parent);
}
