using System.Numerics;

namespace Runtime.Ui;

/// <summary>Keeps a canvas as wide or as high as stated, however many pixels the screen has.</summary>
public sealed class CanvasScaler : Component
{
    [Setting] Vector2 referenceSize = new(1920, 1080);
    [Setting] float match = 1;

    public Vector2 ReferenceSize
    {
        get => referenceSize;
        set { referenceSize = value; Transform.Moved(); }
    }

    /// <summary>0 keeps the reference width, 1 the height; between them is a compromise.</summary>
    public float Match
    {
        get => match;
        set { match = value; Transform.Moved(); }
    }

    internal float ScaleOn(Vector2 screen) =>
        MathF.Pow(screen.X / referenceSize.X, 1 - match) * MathF.Pow(screen.Y / referenceSize.Y, match);
}
