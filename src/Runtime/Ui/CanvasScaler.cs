using System.Numerics;

namespace Runtime.Ui;

/// <summary>Keeps a canvas at least as wide and as high as stated, however many pixels the screen has: one of the two exactly.</summary>
public sealed class CanvasScaler : Component
{
    [Setting] Vector2 referenceSize = new(1920, 1080);

    public Vector2 ReferenceSize
    {
        get => referenceSize;
        set { referenceSize = value; Transform.Moved(); }
    }

    internal float ScaleOn(Vector2 screen) => MathF.Min(screen.X / referenceSize.X, screen.Y / referenceSize.Y);
}
