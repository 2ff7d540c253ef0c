namespace Runtime.Ui;

/// <summary>Sends events to objects: the event system does it, and any code may.</summary>
public static class UiEvents
{
    /// <summary>Those who are to get the events under way; an inner event uses the part behind its outer one.</summary>
    static readonly List<Component> handlers = [];

    /// <summary>Every enabled component of the object that handles the event gets it; an exception stops only its own. False when there is none.</summary>
    public static bool Send(SceneObject? target, UiEventKind kind, UiEvent? data = null)
    {
        if (!IsThere(target)) return false;
        int start = handlers.Count;
        foreach (var component in target!.Components)
            if (component.IsRunning && Handles(component, kind)) handlers.Add(component);
        int end = handlers.Count;
        for (int i = start; i < end; i++)
        {
            if (!handlers[i].IsRunning) continue; // One before it may have changed that.
            try { Deliver(handlers[i], kind, data); }
            catch (Exception exception) { Log.Exception(exception, handlers[i]); }
        }
        handlers.RemoveRange(start, end - start);
        return end > start;
    }

    /// <summary>Sends it to the nearest handler, on the object or above; returns that one.</summary>
    public static SceneObject? SendUp(SceneObject? from, UiEventKind kind, UiEvent? data = null)
    {
        var target = FindHandler(from, kind);
        Send(target, kind, data);
        return target;
    }

    /// <summary>The nearest object that handles the event, from this one upwards.</summary>
    public static SceneObject? FindHandler(SceneObject? from, UiEventKind kind)
    {
        if (!IsThere(from)) return null;
        for (var at = from!.Transform; at.Exists(); at = at.Parent)
            foreach (var component in at.Object.Components)
                if (component.IsRunning && Handles(component, kind)) return at.Object;
        return null;
    }

    /// <summary>Neither hidden nor dying.</summary>
    internal static bool IsThere(SceneObject? target) => target.Exists() && !target.IsLeaving && target.IsActiveInTree;

    static bool Handles(Component component, UiEventKind kind) => kind switch
    {
        _ when component is EventTrigger trigger => trigger.Has(kind),
        UiEventKind.PointerEnter => component is IPointerEnter,
        UiEventKind.PointerExit => component is IPointerExit,
        UiEventKind.PointerDown => component is IPointerDown,
        UiEventKind.PointerUp => component is IPointerUp,
        UiEventKind.PointerClick => component is IPointerClick,
        UiEventKind.PotentialDrag => component is IPotentialDrag,
        UiEventKind.BeginDrag => component is IBeginDrag,
        UiEventKind.Drag => component is IDrag,
        UiEventKind.EndDrag => component is IEndDrag,
        UiEventKind.Drop => component is IDrop,
        UiEventKind.Scroll => component is IScroll,
        UiEventKind.Select => component is ISelect,
        UiEventKind.Deselect => component is IDeselect,
        UiEventKind.UpdateSelected => component is IUpdateSelected,
        _ => component is ISubmit,
    };

    static void Deliver(Component component, UiEventKind kind, UiEvent? data)
    {
        if (component is EventTrigger trigger)
        {
            trigger.Raise(kind, data);
            return;
        }
        var pointer = data as PointerEvent;
        switch (kind)
        {
            case UiEventKind.PointerEnter: ((IPointerEnter)component).OnPointerEnter(pointer); break;
            case UiEventKind.PointerExit: ((IPointerExit)component).OnPointerExit(pointer); break;
            case UiEventKind.PointerDown: ((IPointerDown)component).OnPointerDown(pointer); break;
            case UiEventKind.PointerUp: ((IPointerUp)component).OnPointerUp(pointer); break;
            case UiEventKind.PointerClick: ((IPointerClick)component).OnPointerClick(pointer); break;
            case UiEventKind.PotentialDrag: ((IPotentialDrag)component).OnPotentialDrag(pointer); break;
            case UiEventKind.BeginDrag: ((IBeginDrag)component).OnBeginDrag(pointer); break;
            case UiEventKind.Drag: ((IDrag)component).OnDrag(pointer); break;
            case UiEventKind.EndDrag: ((IEndDrag)component).OnEndDrag(pointer); break;
            case UiEventKind.Drop: ((IDrop)component).OnDrop(pointer); break;
            case UiEventKind.Scroll: ((IScroll)component).OnScroll(pointer); break;
            case UiEventKind.Select: ((ISelect)component).OnSelect(data); break;
            case UiEventKind.Deselect: ((IDeselect)component).OnDeselect(data); break;
            case UiEventKind.UpdateSelected: ((IUpdateSelected)component).OnUpdateSelected(data); break;
            case UiEventKind.Submit: ((ISubmit)component).OnSubmit(data); break;
        }
    }
}
