using System.Numerics;

namespace Runtime.Drawing;

static class ColorLight
{
    /// <summary>As an amount of light, which can be added and multiplied.</summary>
    public static Vector3 Linear(this Color color) => new(MathF.Pow(color.R, 2.2f), MathF.Pow(color.G, 2.2f), MathF.Pow(color.B, 2.2f));
}
