namespace Halcyra.Economy;

/// <summary>An item that lies in the world, or as many of it as its template stands for. A kind says what picking it up does.</summary>
public abstract class WorldItem : Component, IPoolableComponent<WorldItem>
{
    public Item? Item;
    public int Amount = 1;

    /// <summary>None: that of the item.</summary>
    public Quality? CustomQuality;

    /// <summary>Taken, it waits to be thrown again.</summary>
    public PoolingProfile? PoolingProfile;

    SceneObject? highlight;

    public Quality? Quality => CustomQuality.OrNull() ?? Item.OrNull()?.Metadata.Quality;

    public PoolHandle<WorldItem>? PoolHandle { get; set; }

    /// <summary>A copy of this template.</summary>
    public WorldItem CreateInstance(Transform place)
    {
        var made = PoolingProfile is not null ? GetPool().GetNextComponent() : SceneObject.Instantiate(this);
        made.Transform.SetPose(place.Position, place.Rotation);
        return made;
    }

    /// <summary>What shows from afar how good it is. None takes it away.</summary>
    public void CreateHighlight(SceneObject? template)
    {
        highlight.OrNull()?.Destroy();
        highlight = template.Exists() ? SceneObject.Instantiate(template, Transform) : null;
    }

    public void SetHighlightEnabled(bool isEnabled)
    {
        if (highlight.Exists()) highlight.IsActive = isEnabled;
    }

    /// <summary>False if nobody had room for it: then it stays.</summary>
    public bool PickUp(ItemContainer? container = null)
    {
        if (!PickUpInternal(container)) return false;
        if (PoolHandle is { } handle) handle.Dispose();
        else Object.Destroy();
        return true;
    }

    public virtual void OnEnablePooled() => Object.IsActive = true;
    public virtual void OnDisablePooled() => Object.IsActive = false;

    protected abstract bool PickUpInternal(ItemContainer? container);

    ComponentPool<WorldItem> GetPool() =>
        PoolingManager.Instance.TryGetPool(this, out ComponentPool<WorldItem>? pool) ? pool : new(PoolingProfile!, itemParent: null, this);
}

/// <summary>Goes into a container, or into the player's inventory. What finds no room stays.</summary>
public sealed class InventoryWorldItem : WorldItem
{
    protected override bool PickUpInternal(ItemContainer? container)
    {
        if (!Item.Exists()) return false;
        Amount -= container?.AddItem(Item, Amount) ?? Inventory.Instance?.AddItem(Item, Amount) ?? 0;
        return Amount <= 0;
    }
}
