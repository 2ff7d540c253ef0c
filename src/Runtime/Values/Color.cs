using System.Globalization;
using System.Numerics;

namespace Runtime;

/// <summary>Four channels, 0 to 1 unless something glows; as on a screen, not linear.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Clear => new(0, 0, 0, 0);

    /// <summary>RRGGBB or RRGGBBAA.</summary>
    public static Color Parse(string hex)
    {
        if (hex.Length is not (6 or 8)) throw new FormatException();
        uint all = uint.Parse(hex.PadRight(8, 'F'), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new((all >> 24) / 255f, (all >> 16 & 255) / 255f, (all >> 8 & 255) / 255f, (all & 255) / 255f);
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color Lerp(Color a, Color b, float t) => (Color)Vector4.Lerp(a, b, Math.Clamp(t, 0, 1));

    public static implicit operator Vector4(Color color) => new(color.R, color.G, color.B, color.A);
    public static explicit operator Color(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
}
