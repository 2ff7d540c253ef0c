/*
 * Turns pointer movement into a swipe velocity. Positions come from drag events in Hierarchical
 * mode, or from polling touch and mouse in Tick in Viewport mode. Either way Begin empties the
 * history, RegisterInput fills it, and End averages the latest part and raises OnSwiped if the
 * stroke was fast enough. isDragging keeps Begin and End paired, so repeated calls do nothing.
 */
using System.Numerics;
using Runtime.Devices;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Hears a quick stroke over its rectangle.</summary>
public sealed class SwipeListener : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Only what the pointer meets on its own object, or the pointer over its place, whatever lies there.</summary>
    public enum SwipeHitDetectionMethod { Hierarchical, Viewport }

    readonly record struct InputRecord(double Time, Vector2 ViewportPosition);

    const float LookBackDuration = 0.25f;
    const int BufferSize = 20;

    /// <summary>In screens a second.</summary>
    public float MinSwipeVelocity = 0.5f;
    public SwipeHitDetectionMethod HitDetectionMethod;

    readonly Queue<InputRecord> history = new(BufferSize);
    bool isDragging;

    /// <summary>Gets the velocity in screens a second.</summary>
    public event Action<Vector2>? OnSwiped;

    bool IsHierarchical => HitDetectionMethod == SwipeHitDetectionMethod.Hierarchical;

    public void OnPotentialDrag(PointerEvent? pointer)
    {
        // Lets the drag start without a minimum distance, so that short strokes are recorded from
        // their beginning.
        if (pointer is not null) pointer.HasDragThreshold = false;
    }

    public void OnBeginDrag(PointerEvent? pointer)
    {
        if (IsHierarchical) Begin();
    }

    public void OnDrag(PointerEvent? pointer)
    {
        if (IsHierarchical && isDragging && pointer is not null) RegisterInput(ToViewport(pointer.Position));
    }

    public void OnEndDrag(PointerEvent? pointer)
    {
        if (IsHierarchical) End();
    }

    protected override void Tick()
    {
        if (IsHierarchical || !EventSystem.Current.Exists()) return;
        // The first finger goes before the mouse, and further fingers are ignored.
        var (position, isDown, isHeld) = Input.Touches.Fingers.Count > 0
            ? (Input.Touches.Fingers[0].Position, Input.Touches.Fingers[0].IsDown, !Input.Touches.Fingers[0].IsUp)
            : (Input.Mouse.Position, Input.Mouse.Buttons.IsDown(0), Input.Mouse.Buttons.IsHeld(0));
        // Only the start has to lie in the rectangle; the stroke may then leave it.
        if (isDown && Get<Rect>()!.FromScreen(position, out var point) && Get<Rect>()!.Area.Contains(point)) Begin();
        if (isDragging && isHeld) RegisterInput(ToViewport(position));
        else End();
    }

    /// <summary>
    /// Drops the stroke without raising OnSwiped.
    /// </summary>
    protected override void OnDeactivated() => isDragging = false;

    void Begin()
    {
        if (isDragging) return;
        isDragging = true;
        history.Clear();
    }

    void End()
    {
        if (!isDragging) return;
        isDragging = false;
        var velocity = GetAverageVelocity(LookBackDuration);
        if (velocity.Length() >= MinSwipeVelocity) OnSwiped.InvokeEach(velocity);
    }

    /// <summary>At most once a frame.</summary>
    public void RegisterInput(Vector2 viewportPosition)
    {
        // Two records with the same time would make GetAverageVelocity divide by zero.
        if (history.Count > 0 && history.Last().Time == Clock.UnscaledTime) return;
        // The oldest record makes room. At 60 frames a second, 20 records reach back about a third
        // of a second, more than LookBackDuration.
        if (history.Count == BufferSize) history.Dequeue();
        history.Enqueue(new(Clock.UnscaledTime, viewportPosition));
    }

    /// <summary>Of the last seconds.</summary>
    public Vector2 GetAverageVelocity(float timeFrame)
    {
        var recent = history.Where(record => record.Time >= Clock.UnscaledTime - timeFrame).ToList();
        // The plain mean of the velocities between neighbours: x at 0.1, 0.2 and 0.4, each 0.1
        // seconds apart, gives 1 and 2, so 1.5. Fewer than two records give zero.
        return recent.Count < 2 ? default
            : recent.Zip(recent.Skip(1), (from, to) => (to.ViewportPosition - from.ViewportPosition) / (float)(to.Time - from.Time)).Aggregate(Vector2.Add) / (recent.Count - 1);
    }

    static Vector2 ToViewport(Vector2 position) => position / new Vector2(Screen.Width, Screen.Height);
}
