using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;
using Runtime.Ui;

namespace Halcyra.Toolkit;

/// <summary>Shows developers the box colliders of an object and of all below it.</summary>
public sealed class BoxColliderVisualizer : Component
{
    public bool Show = true;
    public Color Color = new(0, 0, 1, 0.2f);

    readonly List<BoxCollider> colliders = [];

    protected override void LateTick()
    {
        if (!Show || !HalcyraCore.IsDeveloperModeEnabled) return;
        colliders.Clear();
        Object.GetAll(colliders);
        foreach (var collider in colliders) Visualizer.Show(collider.Transform, collider.Center, collider.Size, Color);
    }
}

/// <summary>Shows developers the rectangle of a menu element that stands in the world, and those below it if wanted.</summary>
public sealed class RectTransformVisualizer : Component
{
    public bool DrawChildren;
    public Color Color = new(0, 1, 0, 0.5f);

    readonly List<Rect> rects = [];

    protected override void LateTick()
    {
        if (!HalcyraCore.IsDeveloperModeEnabled) return;
        rects.Clear();
        if (DrawChildren) Object.GetAll(rects);
        else Object.GetOwn(rects);
        foreach (var rect in rects) Visualizer.Show(rect.Transform, new(rect.Area.Middle, 0), new(rect.Size, 0), Color);
    }
}

static class Visualizer
{
    /// <summary>A box in the own space of something.</summary>
    public static void Show(Transform space, Vector3 center, Vector3 size, Color color) =>
        DebugBoxes.Show(Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(center) * space.Matrix, color);
}
