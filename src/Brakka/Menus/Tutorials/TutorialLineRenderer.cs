using System.Numerics;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The line from the guide's box to what it points at. It runs from edge to edge, so that nothing is crossed out.</summary>
public sealed class TutorialLineRenderer : Component
{
    public float Thickness = 20;

    /// <summary>Both in the space of the layer, from its lower left corner.</summary>
    internal void Draw(Area origin, Area target)
    {
        var way = target.Middle - origin.Middle;
        float begin = ShareWithin(way, origin.Size), length = Math.Max(1 - ShareWithin(way, target.Size) - begin, 0) * way.Length();
        var from = origin.Middle + begin * way;
        var rect = Get<Rect>()!;
        if (rect.AnchoredPosition == from && rect.Size == new Vector2(length, Thickness)) return;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (default, default, new(0, 0.5f));
        rect.Size = new(length, Thickness);
        rect.AnchoredPosition = from;
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
    }

    /// <summary>The part of the way between the middles that lies within one of them.</summary>
    static float ShareWithin(Vector2 way, Vector2 size) =>
        Math.Min(Math.Min(size.X / 2 / Math.Abs(way.X), size.Y / 2 / Math.Abs(way.Y)), 1);
}
