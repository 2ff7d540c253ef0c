/*
 * Keeps the layout of a rectangle as a value, which doesn't follow the rectangle it was read from.
 * The constructor reads one from a Rect, Lerp blends two into a third, and Apply writes one back,
 * whole or in part. Lerp turns the angles into quaternions and back, so that a rotation takes the
 * short way round.
 */
using System.Numerics;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>
/// Each field is one bit and All is their sum, 1 + 2 + 4 + 8 + 16 + 32 = 63. A new field would be
/// 64, and All then 127.
/// </summary>
[Flags]
public enum RectTransformFields { Anchors = 1, Pivot = 2, Size = 4, Position = 8, Rotation = 16, Scale = 32, All = 63 }

/// <summary>The place of a rectangle, to give it to another one or to blend it with another place.</summary>
public record struct RectTransformSettings(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 AnchoredPosition, Vector2 SizeDelta, Vector2 Pivot, Vector3 Rotation, Vector3 Scale)
{
    static readonly Vector2 half = new(0.5f);

    public static RectTransformSettings Default { get; } = new(half, half, default, new(100), half, default, Vector3.One);
    public static RectTransformSettings FullStretch { get; } = new(Vector2.Zero, Vector2.One, default, default, half, default, Vector3.One);

    public RectTransformSettings(Rect rect)
        : this(rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition, rect.SizeDelta, rect.Pivot, rect.Transform.Angles, rect.Transform.LocalScale) { }

    /// <summary>
    /// Fields outside the mask stay as the rectangle has them: Size | Position is 12 and leaves
    /// anchors, pivot, rotation and scale alone.
    /// </summary>
    public readonly void Apply(Rect rect, RectTransformFields mask = RectTransformFields.All)
    {
        // Pivot and anchors go first, because size and position are measured against them.
        if (mask.HasFlag(RectTransformFields.Pivot)) rect.Pivot = Pivot;
        if (mask.HasFlag(RectTransformFields.Anchors)) (rect.AnchorMin, rect.AnchorMax) = (AnchorMin, AnchorMax);
        if (mask.HasFlag(RectTransformFields.Size)) rect.SizeDelta = SizeDelta;
        if (mask.HasFlag(RectTransformFields.Position)) rect.AnchoredPosition = AnchoredPosition;
        if (mask.HasFlag(RectTransformFields.Rotation)) rect.Transform.Angles = Rotation;
        if (mask.HasFlag(RectTransformFields.Scale)) rect.Transform.LocalScale = Scale;
    }

    /// <summary>Goes beyond both where t does.</summary>
    public static RectTransformSettings Lerp(RectTransformSettings from, RectTransformSettings to, float t) => new(
        Vector2.Lerp(from.AnchorMin, to.AnchorMin, t), Vector2.Lerp(from.AnchorMax, to.AnchorMax, t),
        Vector2.Lerp(from.AnchoredPosition, to.AnchoredPosition, t), Vector2.Lerp(from.SizeDelta, to.SizeDelta, t),
        Vector2.Lerp(from.Pivot, to.Pivot, t), Maths.Angles(Quaternion.Slerp(Maths.Rotation(from.Rotation), Maths.Rotation(to.Rotation), t)),
        Vector3.Lerp(from.Scale, to.Scale, t));
}
