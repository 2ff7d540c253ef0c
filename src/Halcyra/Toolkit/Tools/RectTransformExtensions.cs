using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Toolkit;

public static class RectTransformExtensions
{
    /// <summary>Lets it cover its parent, unscaled.</summary>
    public static void FullStretch(this Rect rect) => rect.Fill();

    /// <summary>Gives another rectangle the same place within its own parent.</summary>
    public static void CopyTo(this Rect rect, Rect other)
    {
        other.Transform.LocalScale = rect.Transform.LocalScale;
        other.Pivot = rect.Pivot;
        (other.AnchorMin, other.AnchorMax) = (rect.AnchorMin, rect.AnchorMax);
        (other.OffsetMin, other.OffsetMax) = (rect.OffsetMin, rect.OffsetMax);
    }

    /// <summary>Anchors it elsewhere and turns it about another point, but leaves it where it is now.</summary>
    public static void SetAnchors(this Rect rect, Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot)
    {
        var (center, size) = (CenterOf(rect), rect.Size);
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (anchorMin, anchorMax, pivot);
        rect.Size = size;
        rect.Transform.Position += center - CenterOf(rect);
    }

    /// <summary>How far it reaches from its pivot, or another one, at the most.</summary>
    public static Vector2 GetMaxExtents(this Rect rect, Vector2? pivot = null)
    {
        var from = Vector2.Clamp(pivot ?? rect.Pivot, Vector2.Zero, Vector2.One);
        return rect.Size * Vector2.Max(from, Vector2.One - from);
    }

    static Vector3 CenterOf(Rect rect) => rect.Transform.ToWorld(new(rect.Area.Middle, 0));
}

public static class ScrollRectExtensions
{
    /// <summary>
    /// The scroll position that brings a point of the content's own space to a place in the viewport, 0 to 1 and normally
    /// its middle, as far as the content allows.
    /// </summary>
    public static Vector2 GetNormalizedScrollPosition(this ScrollView view, Vector2 point, Vector2? viewportAnchor = null)
    {
        if (!view.Content.Exists() || !view.Viewport.Exists()) return Vector2.Zero;
        var hidden = view.Content.Size - view.Viewport.Size;
        var before = point - view.Content.Area.Min - (viewportAnchor ?? new(0.5f)) * view.Viewport.Size;
        return new(Share(before.X, hidden.X), Share(before.Y, hidden.Y));

        static float Share(float before, float hidden) => hidden <= 0 ? 0 : Math.Clamp(before / hidden, 0, 1);
    }

    /// <summary>Scrolls there along the axes that can scroll.</summary>
    public static void ScrollTo(this ScrollView view, Vector2 point, Vector2? viewportAnchor = null)
    {
        var wanted = view.GetNormalizedScrollPosition(point, viewportAnchor);
        if (view.IsHorizontal) view.HorizontalPosition = wanted.X;
        if (view.IsVertical) view.VerticalPosition = wanted.Y;
    }
}
