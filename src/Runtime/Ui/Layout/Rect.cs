using System.Numerics;
using Runtime.Drawing;

namespace Runtime.Ui;

/// <summary>
/// The rectangle of a UI object, which follows its parent's. Files state its sides and sizes; code can also use
/// anchors, pivot and offsets. Whatever changes, here or in the object's transform, all the others are right at once.
/// </summary>
public sealed class Rect : Component, IPlacer
{
    // The distances from the parent's sides and the sizes, as stated.
    [Setting] float? left, top, right, bottom, width, height;
    [Setting] Vector2 pivot = new(0.5f);
    [Setting] bool grows;

    // Where code or a layout group has put it since. This goes before the stated sides.
    [Setting] Span? horizontal, vertical;

    Vector2 size;
    int place;

    internal static List<Rect> Shown { get; } = [];
    internal int SeenVersion = -1;

    /// <summary>The nearest one above, which is painted anew with it; none before it is first shown.</summary>
    internal Canvas? Canvas;
    internal Vector2 SeenSize = new(float.NaN);

    Span Horizontal => horizontal ?? Span.Of(left, right, width, pivot.X);
    Span Vertical => vertical ?? Span.Of(bottom, top, height, pivot.Y);

    /// <summary>The rectangle of the object above, if it has one.</summary>
    public Rect? Parent => Transform.Parent.OrNull()?.Placer as Rect;

    /// <summary>Set, it keeps the side or the middle that it is anchored to in place.</summary>
    public Vector2 Size
    {
        get { Transform.Settle(); return size; }
        set
        {
            var growth = value - Size;
            Put(Horizontal.Grown(growth.X, pivot.X), Vertical.Grown(growth.Y, pivot.Y));
            if (growth.X != 0) width = value.X;
            if (growth.Y != 0) height = value.Y;
        }
    }

    public float Width { get => Size.X; set => Size = new(value, Size.Y); }
    public float Height { get => Size.Y; set => Size = new(Size.X, value); }

    /// <summary>In a line or column it takes the room that the others leave.</summary>
    public bool Grows
    {
        get => grows;
        set
        {
            if (grows == value) return;
            grows = value;
            UiLayout.Invalidate(Transform);
        }
    }

    /// <summary>In its own space, whose origin is the pivot.</summary>
    public Area Area => new(-pivot * Size, Size);

    /// <summary>The distance of its left side from the parent's; the other side stays.</summary>
    public float Left { get => OffsetMin.X + Horizontal.AnchorMin * ParentSize.X; set => OffsetMin += new Vector2(value - Left, 0); }
    public float Right { get => (1 - Horizontal.AnchorMax) * ParentSize.X - OffsetMax.X; set => OffsetMax -= new Vector2(value - Right, 0); }
    public float Bottom { get => OffsetMin.Y + Vertical.AnchorMin * ParentSize.Y; set => OffsetMin += new Vector2(0, value - Bottom); }
    public float Top { get => (1 - Vertical.AnchorMax) * ParentSize.Y - OffsetMax.Y; set => OffsetMax -= new Vector2(0, value - Top); }

    /// <summary>Its turning point within itself, 0 to 1; its other values stay, so that the rectangle moves.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            var (x, y) = (Horizontal, Vertical);
            pivot = value;
            Put(x, y);
        }
    }

    /// <summary>The places in the parent, 0 to 1, that its lower left corner follows.</summary>
    public Vector2 AnchorMin
    {
        get => new(Horizontal.AnchorMin, Vertical.AnchorMin);
        set => Put(Horizontal with { AnchorMin = value.X }, Vertical with { AnchorMin = value.Y });
    }

    public Vector2 AnchorMax
    {
        get => new(Horizontal.AnchorMax, Vertical.AnchorMax);
        set => Put(Horizontal with { AnchorMax = value.X }, Vertical with { AnchorMax = value.Y });
    }

    /// <summary>From the anchors' pivot to its own.</summary>
    public Vector2 AnchoredPosition
    {
        get => new(Horizontal.Position, Vertical.Position);
        set => Put(Horizontal with { Position = value.X }, Vertical with { Position = value.Y });
    }

    /// <summary>How much larger it is than the piece between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => new(Horizontal.Excess, Vertical.Excess);
        set => Put(Horizontal with { Excess = value.X }, Vertical with { Excess = value.Y });
    }

    /// <summary>From the lower anchors to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => new(Horizontal.OffsetMin(pivot.X), Vertical.OffsetMin(pivot.Y));
        set => SetOffsets(value, OffsetMax);
    }

    public Vector2 OffsetMax
    {
        get => new(Horizontal.OffsetMax(pivot.X), Vertical.OffsetMax(pivot.Y));
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Where a point of the screen lies in it, also outside its sides. False when it can't be seen from there.</summary>
    public bool FromScreen(Vector2 screenPoint, out Vector2 local)
    {
        local = default;
        if (Canvas.RootOf(this).OrNull() is not { } canvas || !canvas.FromScreen(screenPoint, out var point, out _)) return false;
        local = Transform.ToLocal(point).AsVector2();
        return true;
    }

    /// <summary>The same through a camera, such as the one that showed what a pointer was pressed on.</summary>
    public bool FromScreen(Vector2 screenPoint, Camera? camera, out Vector2 local)
    {
        if (!camera.Exists() || Canvas.RootOf(this).OrNull()?.Camera == camera) return FromScreen(screenPoint, out local);
        var (plane, ray) = (new Plane(Transform.Forward, -Vector3.Dot(Transform.Forward, Transform.Position)), camera.ScreenToRay(screenPoint));
        float? distance = ray.To(plane);
        local = distance is { } length ? Transform.ToLocal(ray.At(length)).AsVector2() : default;
        return distance is not null;
    }

    /// <summary>Where a point of its own space is seen on the screen, in pixels from the bottom left corner.</summary>
    public Vector2 ToScreen(Vector2 local) => Canvas.RootOf(this).OrNull()?.ToScreen(Transform.ToWorld(new(local, 0))) ?? default;

    /// <summary>Lets it cover its parent, unscaled.</summary>
    public void Fill()
    {
        pivot = new(0.5f);
        Transform.LocalScale = Vector3.One;
        Put(new(0, 1, 0, 0), new(0, 1, 0, 0));
    }

    /// <summary>Goes back to the place that its sides state.</summary>
    internal void Restate()
    {
        (horizontal, vertical) = (null, null);
        Transform.Moved();
        UiLayout.Invalidate(Transform);
    }

    /// <summary>Gives one axis to a layout group: the size stated before stays known.</summary>
    internal void Drive(int axis, float near, float length)
    {
        // Groups fill from the top, and the y axis points up.
        var span = axis == 0 ? Span.Between(0, 0, near, near + length, pivot.X) : Span.Between(1, 1, -near - length, -near, pivot.Y);
        if (span == (axis == 0 ? horizontal : vertical)) return;
        if (axis == 0) horizontal = span;
        else vertical = span;
        Transform.Moved();
    }

    /// <summary>Gives it the size of its content. One that stretched keeps its left or upper side.</summary>
    internal void Fit(int axis, float length)
    {
        if ((axis == 0 ? Width : Height) == length) return;
        var span = axis == 0 ? Horizontal : Vertical;
        if (span.AnchorMin != span.AnchorMax) Drive(axis, axis == 0 ? Left : Top, length);
        else if (axis == 0) Width = length;
        else Height = length;
    }

    /// <summary>Its file says where it stands, not only how large it is.</summary>
    internal bool StatesSide => (left ?? top ?? right ?? bottom) is not null;

    /// <summary>The size that a file or code gave it along an axis, whatever a layout group has made of it.</summary>
    internal float? StatedSize(int axis) => axis == 0 ? width : height;

    Vector2 ParentSize => Parent.OrNull()?.Size ?? Vector2.Zero;

    void SetOffsets(Vector2 min, Vector2 max) => Put(
        Span.Between(Horizontal.AnchorMin, Horizontal.AnchorMax, min.X, max.X, pivot.X),
        Span.Between(Vertical.AnchorMin, Vertical.AnchorMax, min.Y, max.Y, pivot.Y));

    void Put(Span x, Span y)
    {
        if (x.Excess != Horizontal.Excess) width = x.AnchorMin == x.AnchorMax ? x.Excess : null;
        if (y.Excess != Vertical.Excess) height = y.AnchorMin == y.AnchorMax ? y.Excess : null;
        (horizontal, vertical) = (x, y);
        Transform.Moved();
    }

    void IPlacer.Place(ref Vector3 position, ref Quaternion rotation, ref Vector3 scale)
    {
        if (!Parent.Exists() && Object.Get<Canvas>().OrNull() is { IsInWorld: false } canvas)
        {
            size = canvas.PlaceOnScreen(pivot, ref position, ref rotation, ref scale);
            return;
        }
        var parent = ParentSize;
        size = new(Horizontal.Length(parent.X), Vertical.Length(parent.Y));
        var place = Origin() + AnchoredPosition;
        position = new(place.X, place.Y, position.Z);
    }

    void IPlacer.Moved(Vector3 position)
    {
        var offset = new Vector2(position.X, position.Y) - Origin();
        (horizontal, vertical) = (Horizontal with { Position = offset.X }, Vertical with { Position = offset.Y });
    }

    /// <summary>The point in the parent's space that the anchored position starts from.</summary>
    Vector2 Origin()
    {
        if (Parent.OrNull() is not { } parent) return Vector2.Zero;
        var area = parent.Area;
        return area.Min + new Vector2(Horizontal.Origin(area.Size.X, pivot.X), Vertical.Origin(area.Size.Y, pivot.Y));
    }

    protected internal override void OnActivated()
    {
        (place, SeenVersion) = (Shown.Count, -1);
        Shown.Add(this);
    }

    protected internal override void OnDeactivated()
    {
        Shown[place] = Shown[^1];
        Shown[place].place = place;
        Shown.RemoveAt(Shown.Count - 1);
    }
}
