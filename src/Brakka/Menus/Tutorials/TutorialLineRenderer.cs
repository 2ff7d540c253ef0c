using System.Numerics;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The line from the guide's box to what it points at. It ends at the frame, so that nothing is crossed out.</summary>
public sealed class TutorialLineRenderer : Component
{
    public float Thickness = 20;

    /// <summary>Both in the space of the layer, from its lower left corner.</summary>
    internal void Draw(Vector2 from, Area target)
    {
        var way = target.Middle - from;
        float length = way.Length();
        if (length > 0) length = Math.Max(length * (1 - ShareWithin(way, target.Size)), 0);
        var rect = Get<Rect>()!;
        if (rect.AnchoredPosition == from && rect.Size == new Vector2(length, Thickness)) return;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (default, default, new(0, 0.5f));
        rect.Size = new(length, Thickness);
        rect.AnchoredPosition = from;
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
    }

    /// <summary>The part of the way to the middle that lies within the frame.</summary>
    static float ShareWithin(Vector2 way, Vector2 size) =>
        Math.Min(Math.Min(size.X / 2 / Math.Abs(way.X), size.Y / 2 / Math.Abs(way.Y)), 1);
}
