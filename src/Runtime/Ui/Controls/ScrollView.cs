using System.Numerics;

namespace Runtime.Ui;

/// <summary>A window onto a longer content, which is dragged, turned by the wheel or moved by its bars.</summary>
public class ScrollView : Component, IPointerDown, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    const float SlowDown = 4, SlowestGlide = 10, WheelStep = 120, KeyStep = 360, RevealMargin = 12;

    [Setting] Rect? content, viewport;
    [Setting] bool isHorizontal, isVertical = true, hasInertia = true;
    [Setting] ScrollBar? horizontalBar, verticalBar;

    internal static List<ScrollView> Active { get; } = [];

    Vector2 glide, dragStart, contentStart, seenPosition = new(float.NaN), seenContent, seenViewport;
    bool isDragging;

    /// <summary>Gets the new normalised position.</summary>
    public Listeners OnChanged = new();

    public Rect? Content { get => content; set => content = value; }

    /// <summary>What the content is seen through; its own rectangle unless stated.</summary>
    public Rect? Viewport => viewport.OrNull() ?? Get<Rect>();

    public bool IsHorizontal { get => isHorizontal; set => isHorizontal = value; }
    public bool IsVertical { get => isVertical; set => isVertical = value; }
    public ScrollBar? VerticalBar => verticalBar;

    /// <summary>0, 0 shows the lower left end of the content, 1, 1 the upper right one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            if (!IsReady) return Vector2.Zero;
            var hidden = Hidden;
            var before = -Corner; // What lies hidden left of and below the viewport.
            return new(hidden.X <= 0 ? 0 : Math.Clamp(before.X / hidden.X, 0, 1), hidden.Y <= 0 ? 0 : Math.Clamp(before.Y / hidden.Y, 0, 1));
        }
        set
        {
            glide = default;
            if (!IsReady) return;
            var hidden = Vector2.Max(Hidden, Vector2.Zero);
            MoveTo(-Vector2.Clamp(value, Vector2.Zero, Vector2.One) * hidden);
        }
    }

    public float HorizontalPosition { get => NormalizedPosition.X; set => NormalizedPosition = new(value, NormalizedPosition.Y); }
    public float VerticalPosition { get => NormalizedPosition.Y; set => NormalizedPosition = new(NormalizedPosition.X, value); }

    bool IsReady => content.Exists() && Viewport.Exists();

    /// <summary>How much longer the content is than the viewport.</summary>
    Vector2 Hidden => content!.Size - Viewport!.Size;

    /// <summary>The content's lower left corner, from that of the viewport.</summary>
    Vector2 Corner
    {
        get
        {
            var corner = Viewport!.Transform.ToLocal(content!.Transform.ToWorld(new(content.Area.Min, 0))).AsVector2();
            return corner - Viewport.Area.Min;
        }
    }

    /// <summary>Moves the content so that its corner comes there, as far as it has something to show.</summary>
    void MoveTo(Vector2 corner)
    {
        var hidden = Hidden;
        // What is shorter than the viewport stays at its left and upper side.
        corner.X = hidden.X <= 0 ? 0 : Math.Clamp(corner.X, -hidden.X, 0);
        corner.Y = hidden.Y <= 0 ? -hidden.Y : Math.Clamp(corner.Y, -hidden.Y, 0);
        var way = corner - Corner;
        if (!isHorizontal) way.X = 0;
        if (!isVertical) way.Y = 0;
        if (way.LengthSquared() > 1e-6f) content!.AnchoredPosition += way;
    }

    /// <summary>Scrolls as little as needed to show something in it whole.</summary>
    public void Reveal(Rect inside)
    {
        if (!IsReady) return;
        glide = default;
        UiLayout.Update();
        var low = ToViewport(inside.Area.Min) - new Vector2(RevealMargin);
        var high = ToViewport(inside.Area.Max) + new Vector2(RevealMargin);
        MoveTo(Corner + Vector2.Max(-low, default) + Vector2.Min(Viewport!.Size - high, default));

        Vector2 ToViewport(Vector2 point) => Viewport!.Transform.ToLocal(inside.Transform.ToWorld(new(point, 0))).AsVector2() - Viewport.Area.Min;
    }

    public void OnPointerDown(PointerEvent? pointer) => glide = default;
    public virtual void OnPotentialDrag(PointerEvent? pointer) => glide = default;

    public virtual void OnBeginDrag(PointerEvent? pointer)
    {
        if (pointer is null || !IsReady || !Viewport!.FromScreen(pointer.Position, out dragStart)) return;
        (isDragging, contentStart) = (true, Corner);
    }

    public virtual void OnDrag(PointerEvent? pointer)
    {
        if (!isDragging || pointer is null || !IsReady || !Viewport!.FromScreen(pointer.Position, out var point)) return;
        var before = Corner;
        MoveTo(contentStart + point - dragStart);
        var speed = Clock.UnscaledDelta > 0 ? (Corner - before) / Clock.UnscaledDelta : default;
        glide = Vector2.Lerp(glide, speed, 0.5f);
    }

    public virtual void OnEndDrag(PointerEvent? pointer)
    {
        isDragging = false;
        if (!hasInertia) glide = default;
    }

    public virtual void OnScroll(PointerEvent? pointer)
    {
        if (pointer is null || !IsReady) return;
        glide = default;
        var turn = isVertical ? new(pointer.ScrollDelta.X, -pointer.ScrollDelta.Y) : new Vector2(-pointer.ScrollDelta.Y, 0);
        MoveTo(Corner + turn * WheelStep);
    }

    /// <summary>Lets it glide a little that way. False when there is nothing more to see.</summary>
    internal bool Push(Direction direction)
    {
        int axis = direction is Direction.Left or Direction.Right ? 0 : 1;
        bool isForth = direction is Direction.Right or Direction.Up;
        if (!(axis == 0 ? isHorizontal : isVertical) || !IsReady || Hidden[axis] <= 0 || NormalizedPosition[axis] == (isForth ? 1 : 0)) return false;
        glide[axis] = (isForth ? -1 : 1) * KeyStep * SlowDown;
        return true;
    }

    /// <summary>Once a frame before layout: lets it glide on.</summary>
    internal void Advance(float seconds)
    {
        if (glide == default || !IsReady) return;
        if (isDragging)
        {
            glide *= MathF.Exp(-SlowDown * 3 * seconds); // Held still before it is let go, it doesn't glide.
            return;
        }
        MoveTo(Corner + glide * seconds);
        glide *= MathF.Exp(-SlowDown * seconds);
        if (glide.LengthSquared() < SlowestGlide * SlowestGlide) glide = default;
    }

    /// <summary>After layout: keeps the content in reach and the bars in line.</summary>
    internal void Settle()
    {
        if (!IsReady || content!.AnchoredPosition == seenPosition && content.Size == seenContent && Viewport!.Size == seenViewport) return;
        MoveTo(Corner);
        (seenPosition, seenContent, seenViewport) = (content.AnchoredPosition, content.Size, Viewport!.Size);
        var position = NormalizedPosition;
        Show(horizontalBar, position.X, isHorizontal, 0);
        Show(verticalBar, position.Y, isVertical, 1);
        OnChanged.Raise(position);
    }

    void Show(ScrollBar? bar, float position, bool isInUse, int axis)
    {
        if (!bar.Exists()) return;
        bar.Object.IsActive = isInUse && Hidden[axis] > 0.5f;
        bar.Show(position, Viewport!.Size[axis] / Math.Max(content!.Size[axis], 1));
    }

    protected internal override void OnCreate()
    {
        horizontalBar.OrNull()?.OnChanged.Add(value => HorizontalPosition = (float)value!);
        verticalBar.OrNull()?.OnChanged.Add(value => VerticalPosition = (float)value!);
    }

    protected internal override void OnActivated() => Active.Add(this);

    protected internal override void OnDeactivated()
    {
        Active.Remove(this);
        (isDragging, glide) = (false, default);
    }
}
