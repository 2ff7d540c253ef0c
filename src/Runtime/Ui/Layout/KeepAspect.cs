using System.Numerics;

namespace Runtime.Ui;

public enum AspectMode { WidthFollows, HeightFollows, FitsParent, CoversParent }

/// <summary>Keeps its rectangle in shape: width divided by height.</summary>
public sealed class KeepAspect : Component, ILayout
{
    [Setting] AspectMode mode;
    [Setting] float ratio = 1;

    public AspectMode Mode { get => mode; set { mode = value; UiLayout.Invalidate(Transform); } }
    public float Ratio { get => ratio; set { ratio = value; UiLayout.Invalidate(Transform); } }

    void ILayout.Arrange(int axis)
    {
        if (axis == 0 || ratio <= 0 || Transform.Placer is not Rect rect) return;
        var size = mode switch
        {
            AspectMode.WidthFollows => new(rect.Height * ratio, rect.Height),
            AspectMode.HeightFollows => new(rect.Width, rect.Width / ratio),
            _ => WithinParent(rect),
        };
        if (Vector2.DistanceSquared(size, rect.Size) > 1e-4f) rect.Size = size;
    }

    Vector2 WithinParent(Rect rect)
    {
        var space = rect.Parent.OrNull()?.Size ?? rect.Size;
        bool isWide = space.X > space.Y * ratio;
        return isWide == (mode == AspectMode.FitsParent) ? new(space.Y * ratio, space.Y) : new(space.X, space.X / ratio);
    }

    protected internal override void OnActivated() => UiLayout.Invalidate(Transform);
}
