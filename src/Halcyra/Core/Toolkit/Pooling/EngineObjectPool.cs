namespace Halcyra.Core;

/// <summary>A poolable item that is an object in a scene, or stands for one.</summary>
public interface IPoolableEngineObject<TItem> : IPoolable<TItem> where TItem : class, IPoolableEngineObject<TItem>
{
    SceneObject Object { get; }
}

/// <summary>
/// Copies of a template. They are switched off while they are free. One that switches itself off is taken back within a
/// second, so that nobody has to look after an effect that was set off.
/// </summary>
public abstract class EngineObjectPool<TTemplate, TItem> : Pool<TItem>
    where TTemplate : Entity where TItem : class, IPoolableEngineObject<TItem>
{
    const float AutoDisposalInterval = 1;

    readonly Transform activeItemRoot, inactiveItemRoot;
    double lastAutoDisposalCheck;

    /// <summary>Without a parent for the items the pool makes a place of its own.</summary>
    protected EngineObjectPool(PoolingProfile profile, Transform? itemParent, TTemplate template) : base(template.Id, profile)
    {
        Template = template;
        if (profile.PersistThroughSceneChanges)
        {
            inactiveItemRoot = PoolingManager.Instance.PersistentPoolRoot.CreateChild(Name);
            KeepTemplate();
        }
        else inactiveItemRoot = itemParent.OrNull() ?? PoolingManager.Instance.TransientPoolRoot.CreateChild(Name);
        activeItemRoot = itemParent.OrNull() ?? inactiveItemRoot;
        Initialize();
    }

    public TTemplate Template { get; }
    public override string Name => Template.Name;

    /// <summary>Takes back what is no longer in use.</summary>
    public bool AutoDisposeComponents { get; set; } = true;

    /// <summary>A pool ends with its template.</summary>
    public override void Update()
    {
        if (!Template.Exists()) Dispose();
        else if (AutoDisposeComponents && Clock.UnscaledTime >= lastAutoDisposalCheck + AutoDisposalInterval)
        {
            lastAutoDisposalCheck = Clock.UnscaledTime;
            while (FindUnused() is { } handle) TakeBack(handle);
        }
    }

    protected abstract TItem CreateItem(Transform? parent);

    protected sealed override TItem CreateItem() => CreateItem(inactiveItemRoot.OrNull());

    /// <summary>Is an item that was handed out still in use?</summary>
    protected virtual bool IsEngineObjectActive(TItem item) => item.Object.IsActive;

    /// <summary>What lies in a tree that is being destroyed is lost too, though it may still be moved out.</summary>
    protected override bool IsItemAlive(TItem item)
    {
        if (!item.Object.Exists()) return false;
        for (var at = item.Object.Transform; at.Exists(); at = at.Parent)
            if (at.Object.IsLeaving) return false;
        return true;
    }

    protected override void OnItemActivated(TItem item)
    {
        MoveTo(activeItemRoot, item);
        item.Object.IsActive = true;
    }

    protected override void OnItemDisposed(TItem item)
    {
        item.Object.IsActive = false;
        MoveTo(inactiveItemRoot, item);
    }

    protected override void OnItemRemoved(TItem item) => item.Object.Destroy();

    /// <summary>What a pool copies when it is given nothing.</summary>
    protected static TComponent OrNew<TComponent>(TComponent? template) where TComponent : Component =>
        template.OrNull() ?? (TComponent)new SceneObject(typeof(TComponent).Name).Add(typeof(TComponent));

    static void MoveTo(Transform root, TItem item)
    {
        if (item.Object.Transform.Parent != root) item.Object.Transform.SetParent(root.OrNull());
    }

    PoolHandle<TItem>? FindUnused()
    {
        foreach (var handle in ActiveHandles)
            if (!IsItemAlive(handle.Item) || !IsEngineObjectActive(handle.Item)) return handle;
        return null;
    }

    void TakeBack(PoolHandle<TItem> handle)
    {
        if (IsItemAlive(handle.Item)) handle.Dispose();
        else
        {
            Log.Warning($"Removing destroyed pool item from pool \"{Name}\". Please dispose pooled items instead of destroying them.");
            RemoveItem(handle);
        }
    }

    void KeepTemplate()
    {
        var template = (Entity)Template is Component component ? component.Object : (SceneObject)(Entity)Template;
        if (template.IsTemplate) return;
        Log.Warning($"Pool \"{Name}\" persists through scene changes, but its template exists in the current scene only. It is "
            + "moved to a persistent root; make an asset of it.", template);
        template.Transform.SetParent(inactiveItemRoot);
    }
}
