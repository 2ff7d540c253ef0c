/*
 * Holds watches in a tree of groups and refreshes them from the top down. The Parent setter is
 * where the links between groups change: the constructor, AddChild and RemoveChild all go through
 * it, so the child lists and events stay in step. A watch belongs to one group at a time and must
 * be removed before another group accepts it.
 */
namespace Halcyra.Toolkit;

/// <summary>Watches that belong together, and groups of them.</summary>
public sealed class WatchGroup
{
    readonly List<WatchGroup> children = [];
    readonly List<Watch> watches = [];

    /// <summary>
    /// Name is assigned first, since setting Parent already raises OnChildAdded on the parent.
    /// </summary>
    public WatchGroup(string name, WatchGroup? parent = null) => (Name, Parent) = (name, parent);

    public string Name { get; }
    public IReadOnlyList<WatchGroup> Children => children;
    public IReadOnlyList<Watch> Watches => watches;

    /// <summary>Its style counts for all its watches.</summary>
    public bool OverrideUiStyle { get; set; }
    public WatchUiStyle WatchUiStyle { get; } = new();

    public event Action<Watch>? OnWatchAdded, OnWatchRemoved;
    public event Action<WatchGroup>? OnChildAdded, OnChildRemoved;

    /// <summary>None while nobody can see it.</summary>
    public WatchGroup? Parent
    {
        get;
        set
        {
            if (field == value) return;
            var former = field;
            // Changed before the lists and events, so listeners to OnChildRemoved already see the
            // new parent.
            field = value;
            if (former is not null && former.children.Remove(this)) former.OnChildRemoved.InvokeEach(this);
            if (value is null) return;
            value.children.Add(this);
            value.OnChildAdded.InvokeEach(this);
        }
    }

    public bool AddChild(WatchGroup group)
    {
        if (group.Parent == this) return false;
        group.Parent = this;
        return true;
    }

    public WatchGroup AddChild(string name) => new(name, this);

    public void RemoveChild(WatchGroup group)
    {
        if (group.Parent == this) group.Parent = null;
    }

    /// <summary>False when it belongs to a group already.</summary>
    public bool AddWatch(Watch watch)
    {
        if (watch.Group is not null) return false;
        watch.Group = this;
        watches.Add(watch);
        OnWatchAdded.InvokeEach(watch);
        return true;
    }

    public void RemoveWatch(Watch watch)
    {
        // A watch of another group isn't in this list and keeps its group.
        if (!watches.Remove(watch)) return;
        watch.Group = null;
        OnWatchRemoved.InvokeEach(watch);
    }

    public void Update()
    {
        // Callbacks must not add or remove groups or watches here meanwhile, as that breaks the
        // enumeration. Each watch has its own try, so one that throws is logged and the rest still
        // update.
        foreach (var child in children) child.Update();
        foreach (var watch in watches)
            try { watch.Update(); }
            catch (Exception exception) { HcDebug.LogException(exception); }
    }
}
