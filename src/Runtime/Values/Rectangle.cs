using System.Numerics;

namespace Runtime;

/// <summary>A part of a picture or menu; x goes right and y goes up.</summary>
public readonly record struct Rectangle(float X, float Y, float Width, float Height)
{
    /// <summary>All of something, from 0 to 1.</summary>
    public static Rectangle Whole => new(0, 0, 1, 1);

    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public Vector2 Size => new(Width, Height);

    public static Rectangle Lerp(Rectangle a, Rectangle b, float t) =>
        new(Maths.Lerp(a.X, b.X, t), Maths.Lerp(a.Y, b.Y, t), Maths.Lerp(a.Width, b.Width, t), Maths.Lerp(a.Height, b.Height, t));

    public bool Contains(Rectangle other) => other.X >= X && other.Y >= Y && other.Right <= Right && other.Top <= Top;
    public bool Overlaps(Rectangle other) => other.X < Right && other.Right > X && other.Y < Top && other.Top > Y;
}
