using System.Numerics;
using Runtime.Devices;

namespace Runtime.Ui;

/// <summary>Where a pointer is, and what happened to it since the frame before. Down and up may come together.</summary>
/// <param name="Turn">How far the picture has moved below one that stays in its middle.</param>
public readonly record struct PointerState(int Id, Vector2 Position, bool WentDown, bool WentUp, Vector2 Wheel = default, Vector2 Turn = default);

/// <summary>The left mouse button and every finger, each with a press and a drag of its own.</summary>
public class PointerModule : InputModule
{
    readonly List<PointerState> states = [];
    readonly List<PointerEvent> pointers = [];

    /// <summary>The mouse first, then fingers by their number. A finger that isn't there any more is left out.</summary>
    protected virtual void Read(List<PointerState> found)
    {
        var mouse = Input.Mouse;
        found.Add(new(-1, mouse.Position, mouse.Buttons.IsDown(0), mouse.Buttons.IsUp(0), mouse.Wheel));
        for (int i = 0; i < Input.Touches.Fingers.Count; i++)
            if (Input.Touches.Fingers[i] is var finger) found.Add(new(finger.Id, finger.Position, finger.IsDown, finger.IsUp));
    }

    public override void Process()
    {
        states.Clear();
        Read(states);
        foreach (var state in states)
            if (IsInCharge) Process(state);
        for (int i = pointers.Count - 1; i >= 0; i--)
            if (i < pointers.Count && !IsThere(pointers[i].PointerId)) Remove(pointers[i]);
    }

    bool IsThere(int id)
    {
        foreach (var state in states)
            if (state.Id == id) return true;
        return false;
    }

    /// <summary>The one known by that number, or a new one.</summary>
    PointerEvent PointerOf(PointerState state)
    {
        foreach (var known in pointers)
            if (known.PointerId == state.Id) return known;
        pointers.Add(new() { PointerId = state.Id, Position = state.Position });
        return pointers[^1];
    }

    void Process(PointerState state)
    {
        var pointer = PointerOf(state);
        (pointer.Delta, pointer.Position, pointer.ScrollDelta) = (state.Position - pointer.Position + state.Turn, state.Position, state.Wheel);
        pointer.PressPosition -= state.Turn;
        if (pointer.Delta != default || state.WentDown) Position = state.Position;
        pointer.Hit = Events.FindHit(pointer);
        MoveInto(pointer, pointer.Hit.Object);
        if (state.WentDown && IsInCharge) Press(pointer);
        if (IsInCharge) Move(pointer);
        if (state.WentUp && IsInCharge)
        {
            if (App.HasFocus) Release(pointer);
            else Cancel(pointer); // Who turns to another window hasn't clicked.
        }
        if (state.Wheel != default && IsInCharge) UiEvents.SendUp(pointer.Hit.Object, UiEventKind.Scroll, pointer);
    }

    void Remove(PointerEvent pointer)
    {
        pointers.Remove(pointer);
        Cancel(pointer);
        MoveInto(pointer, null);
    }

    public override void Leave()
    {
        while (pointers.Count > 0) Remove(pointers[^1]);
    }
}
