using System.Numerics;

namespace Runtime.Ui;

/// <summary>Turns what the player does into events. It stands beside the event system, and the first one that wants to is in charge.</summary>
public abstract class InputModule : Component
{
    public virtual bool WantsControl => true;

    /// <summary>Where the player points, in pixels from the bottom left corner: with the finger or the mouse that moved last.</summary>
    public Vector2 Position { get; protected set; }

    protected static EventSystem Events => EventSystem.Current!;

    /// <summary>False from the moment a listener switches the event system off.</summary>
    protected bool IsInCharge => EventSystem.Current.OrNull()?.Module == this;

    /// <summary>Once a frame, while it is in charge.</summary>
    public abstract void Process();

    /// <summary>Ends what it has begun: presses without a click, drags without a drop.</summary>
    public abstract void Leave();

    /// <summary>Exit for what the pointer has left, innermost first; then enter for what is new, outermost first.</summary>
    protected static void MoveInto(PointerEvent pointer, SceneObject? target)
    {
        var entered = pointer.Entered;
        for (int i = entered.Count - 1; i >= 0; i--)
        {
            if (i >= entered.Count) continue; // A listener may have ended the whole pointer.
            var left = entered[i];
            if (UiEvents.IsThere(left) && IsInside(target, left)) continue;
            entered.RemoveAt(i);
            UiEvents.Send(left, UiEventKind.PointerExit, pointer);
        }
        if (UiEvents.IsThere(target)) Enter(pointer, target!.Transform);
    }

    static void Enter(PointerEvent pointer, Transform at)
    {
        if (at.Parent.Exists()) Enter(pointer, at.Parent);
        if (pointer.Entered.Contains(at.Object) || !UiEvents.IsThere(at.Object)) return;
        pointer.Entered.Add(at.Object);
        UiEvents.Send(at.Object, UiEventKind.PointerEnter, pointer);
    }

    static bool IsInside(SceneObject? target, SceneObject outer) =>
        UiEvents.IsThere(target) && (target == outer || target!.Transform.IsBelow(outer.Transform));

    protected static void Press(PointerEvent pointer)
    {
        var hit = pointer.Hit.Object;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.Hit;
        (pointer.MayClick, pointer.IsDragging, pointer.HasDragThreshold) = (true, false, true);
        Events.Select(UiEvents.FindHandler(hit, UiEventKind.Select), pointer);
        pointer.Pressed = UiEvents.SendUp(hit, UiEventKind.PointerDown, pointer).OrNull() ?? UiEvents.FindHandler(hit, UiEventKind.PointerClick);
        pointer.Dragged = UiEvents.FindHandler(hit, UiEventKind.Drag);
        UiEvents.Send(pointer.Dragged, UiEventKind.PotentialDrag, pointer);
    }

    protected static void Move(PointerEvent pointer)
    {
        if (!UiEvents.IsThere(pointer.Pressed)) (pointer.Pressed, pointer.MayClick) = (null, false);
        if (!UiEvents.IsThere(pointer.Dragged)) (pointer.Dragged, pointer.IsDragging) = (null, false);
        if (pointer.Dragged.OrNull() is not { } dragged || pointer.Delta == default) return;
        if (!pointer.IsDragging)
        {
            float distance = Vector2.Distance(pointer.Position, pointer.PressPosition);
            if (pointer.HasDragThreshold && distance <= Events.DragThreshold) return;
            pointer.IsDragging = true;
            UiEvents.Send(dragged, UiEventKind.BeginDrag, pointer);
            if (pointer.Pressed != dragged) TakeClick(pointer);
        }
        if (pointer.IsDragging) UiEvents.Send(pointer.Dragged, UiEventKind.Drag, pointer);
    }

    protected static void Release(PointerEvent pointer)
    {
        var hit = pointer.Hit.Object;
        UiEvents.Send(pointer.Pressed, UiEventKind.PointerUp, pointer);
        var clicked = UiEvents.FindHandler(hit, UiEventKind.PointerClick);
        if (pointer.MayClick && clicked.Exists() && clicked == pointer.Pressed) UiEvents.Send(clicked, UiEventKind.PointerClick, pointer);
        else if (pointer.IsDragging) UiEvents.SendUp(hit, UiEventKind.Drop, pointer);
        if (pointer.IsDragging) UiEvents.Send(pointer.Dragged, UiEventKind.EndDrag, pointer);
        Forget(pointer);
    }

    /// <summary>Up without a click, the end of a drag without a drop.</summary>
    protected static void Cancel(PointerEvent pointer)
    {
        TakeClick(pointer);
        if (pointer.IsDragging) UiEvents.Send(pointer.Dragged, UiEventKind.EndDrag, pointer);
        Forget(pointer);
    }

    static void TakeClick(PointerEvent pointer)
    {
        var pressed = pointer.Pressed;
        (pointer.Pressed, pointer.MayClick) = (null, false);
        UiEvents.Send(pressed, UiEventKind.PointerUp, pointer);
    }

    static void Forget(PointerEvent pointer) => (pointer.Pressed, pointer.Dragged, pointer.IsDragging, pointer.MayClick) = (null, null, false, false);
}
