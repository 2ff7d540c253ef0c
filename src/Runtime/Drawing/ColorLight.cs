using System.Numerics;

namespace Runtime.Drawing;

static class ColorLight
{
    /// <summary>As an amount of light, which can be added and multiplied.</summary>
    public static Vector3 Linear(this Color color) => new(MathF.Pow(color.R, 2.2f), MathF.Pow(color.G, 2.2f), MathF.Pow(color.B, 2.2f));

    /// <summary>How much light of a scene looks like this colour on the screen. The same as "toLight" of screen.glsl.</summary>
    public static Vector3 InScene(this Color color)
    {
        var y = color.Linear();
        y = Vector3.Min(Vector3.Lerp(new(Vector3.Dot(y, new(0.2126f, 0.7152f, 0.0722f))), y, 1 / 1.2f), new(0.99f));
        Vector3 a = new Vector3(2.51f) - 2.43f * y, b = new Vector3(0.03f) - 0.59f * y;
        return (Vector3.SquareRoot(b * b + 0.56f * a * y) - b) / (2 * a) / 0.62f;
    }
}
