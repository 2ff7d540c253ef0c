namespace Halcyra.Toolkit;

/// <summary>
/// Copies of a template. They are switched off while they are free. One that switches itself off is taken back within a
/// second, so that nobody has to look after an effect that was set off.
/// </summary>
public abstract class EngineObjectPool<TObject> : Pool<TObject> where TObject : class, IPoolableEngineObject<TObject>
{
    /// <summary>Stands for the id of the template.</summary>
    public const int InvalidId = int.MinValue;

    double lastAutoDisposalCheck;

    /// <param name="itemParent">Without it the pool makes a place of its own for the items.</param>
    /// <param name="template">Without it the pool makes one.</param>
    protected EngineObjectPool(int id, PoolingProfile profile, Transform? itemParent, TObject? template)
        : base(id, profile, skipInitialization: true)
    {
        Template = template.Exists() ? template : CreateTemplate();
        if (profile.PersistThroughSceneChanges)
        {
            var root = PoolingManager.Instance.CreatePoolTransform(Name);
            InactiveItemRoot = root.CreateChild("Inactive");
            ActiveItemRoot = itemParent.OrNull() ?? root.CreateChild("Active");
            KeepTemplate();
        }
        else ActiveItemRoot = InactiveItemRoot = itemParent.OrNull() ?? PoolingManager.Instance.TransientPoolRoot.CreateChild(Name);
        if (id == InvalidId) SetId(Template.GetInstanceId());
        Initialize();
    }

    public TObject Template { get; }

    /// <summary>Below it lie the objects that are handed out.</summary>
    public Transform ActiveItemRoot { get; }

    /// <summary>Below it lie the free ones.</summary>
    public Transform InactiveItemRoot { get; }

    public override string Name => Template.Name;
    public override bool RequiresUpdates => true;

    /// <summary>Takes back what is no longer in use.</summary>
    public bool AutoDisposeComponents { get; set; } = true;

    /// <summary>Seconds between two looks for that.</summary>
    public float AutoDisposalInterval { get; set; } = 1;

    public TObject GetNextEngineObject() => GetNext().Item;

    /// <summary>A pool ends with its template.</summary>
    public override void Update()
    {
        if (!Template.Exists()) Dispose();
        else if (AutoDisposeComponents && Clock.UnscaledTime >= lastAutoDisposalCheck + AutoDisposalInterval)
        {
            lastAutoDisposalCheck = Clock.UnscaledTime;
            // Each one once: who loses an item may ask for the next and not use that at once.
            for (int left = Count; left > 0 && FindUnused() is { } handle; left--) Reclaim(handle);
        }
    }

    /// <summary>What is copied when no template is given.</summary>
    protected abstract TObject CreateTemplate();

    protected abstract TObject CreateItemInternal(TObject template, Transform? parent);

    /// <summary>Is an item that was handed out still in use?</summary>
    protected virtual bool IsEngineObjectActive(TObject item) => item.Object.IsActive;

    protected override TObject CreateItem()
    {
        var item = CreateItemInternal(Template, IsStaying(InactiveItemRoot) ? InactiveItemRoot : null);
        item.Object.IsActive = false;
        return item;
    }

    /// <summary>What lies in a tree that is being destroyed is lost too, though it may still be moved out.</summary>
    protected override bool IsItemAlive(TObject item) => item.Exists() && IsStaying(item.Transform);

    protected override void OnItemActivatedInternal(PoolHandle<TObject> handle)
    {
        base.OnItemActivatedInternal(handle);
        MoveTo(ActiveItemRoot, handle.Item);
        handle.Item.Object.IsActive = true;
    }

    protected override void OnItemDisposedInternal(PoolHandle<TObject> handle)
    {
        base.OnItemDisposedInternal(handle);
        if (!IsItemAlive(handle.Item)) return;
        handle.Item.Object.IsActive = false;
        MoveTo(InactiveItemRoot, handle.Item);
    }

    protected override void RemoveItemInternal(PoolHandle<TObject> handle)
    {
        if (IsItemAlive(handle.Item)) handle.Item.Object.Destroy();
    }

    protected static TComponent MakeTemplate<TComponent>() where TComponent : Component =>
        (TComponent)new SceneObject(typeof(TComponent).Name).Add(typeof(TComponent));

    static void MoveTo(Transform root, TObject item)
    {
        if (item.Transform.Parent != root) item.Transform.SetParent(IsStaying(root) ? root : null);
    }

    static bool IsStaying(Transform place)
    {
        for (var at = place; at.Exists(); at = at.Parent)
            if (at.Object.IsLeaving) return false;
        return place.Exists();
    }

    PoolHandle<TObject>? FindUnused()
    {
        foreach (var handle in ActiveHandles)
            if (!IsItemAlive(handle.Item) || !IsEngineObjectActive(handle.Item)) return handle;
        return null;
    }

    void Reclaim(PoolHandle<TObject> handle)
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
        if (Template.Object.IsTemplate) return;
        Log.Warning($"Pool \"{Name}\" persists through scene changes, but its template exists in the current scene only. It is "
            + "moved to a persistent root; make an asset of it.", Template.Object);
        Template.Transform.SetParent(InactiveItemRoot);
    }
}
