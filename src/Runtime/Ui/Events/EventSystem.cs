namespace Runtime.Ui;

/// <summary>Brings pointers and the selection to the UI. Switched off, nothing reaches it.</summary>
public sealed class EventSystem : Component
{
    [Setting] float dragThreshold = 25;

    static readonly List<Hit> hits = [];
    static readonly UiEvent plain = new();

    /// <summary>The one that is switched on.</summary>
    public static EventSystem? Current { get; private set; }

    /// <summary>How far a pointer must move before it drags, in pixels.</summary>
    public float DragThreshold { get => dragThreshold; set => dragThreshold = value; }

    /// <summary>The object that gets typed text, if any.</summary>
    public SceneObject? Selected { get; private set; }

    /// <summary>The one in charge: the first enabled one that wants to be.</summary>
    public InputModule? Module { get; private set; }

    /// <summary>Gives the selection to an object or to nobody: first the old one hears of it, then the new one.</summary>
    public void Select(SceneObject? target, UiEvent? data = null)
    {
        if (!UiEvents.IsThere(target)) target = null;
        if (target == Selected) return;
        var old = Selected;
        Selected = target;
        UiEvents.Send(old, UiEventKind.Deselect, data ?? plain);
        if (Selected == target) UiEvents.Send(target, UiEventKind.Select, data ?? plain);
    }

    /// <summary>The topmost object under a pointer, by depth of its camera, order of its canvas and place in the tree; nearest first in the scene.</summary>
    public Hit FindHit(PointerEvent pointer)
    {
        UiFrame.Gather();
        hits.Clear();
        for (int i = 0; i < Raycaster.Running.Count; i++) Raycaster.Running[i].Find(pointer, hits);
        var best = default(Hit);
        foreach (var hit in hits)
            if (!best.Object.Exists() || IsAbove(hit, best)) best = hit;
        return best;
    }

    static bool IsAbove(Hit a, Hit b)
    {
        float depth = DepthOf(a), other = DepthOf(b);
        if (depth != other) return depth > other;
        if (a.Order != b.Order) return a.Order > b.Order;
        return a.Distance != b.Distance ? a.Distance < b.Distance : a.Place > b.Place;
    }

    static float DepthOf(Hit hit) => hit.Raycaster.OrNull()?.Camera.OrNull()?.Depth ?? 0;

    internal void Process()
    {
        if (!UiEvents.IsThere(Selected)) Selected = null;
        UiEvents.Send(Selected, UiEventKind.UpdateSelected, plain);
        if (IsRunning) FocusKeys.Process(this);
        ChooseModule();
        if (IsRunning) Module.OrNull()?.Process();
    }

    void ChooseModule()
    {
        InputModule? wanted = null;
        foreach (var component in Object.Components)
            if (component is InputModule { IsRunning: true, WantsControl: true } module) { wanted = module; break; }
        if (wanted == Module) return;
        Module.OrNull()?.Leave();
        Module = wanted;
    }

    protected internal override void OnActivated()
    {
        if (!Current.Exists()) Current = this;
    }

    protected internal override void OnDeactivated()
    {
        Module.OrNull()?.Leave();
        Module = null;
        if (Current == this) Current = null;
    }
}
