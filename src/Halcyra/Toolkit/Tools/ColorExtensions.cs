/*
 * Scales, compares, converts and steps colours whose channels normally run from 0 to 1. The
 * methods hold no state and return new values, so the caller must keep the result.
 */
namespace Halcyra.Toolkit;

public static class ColorExtensions
{
    const float SameChannel = 0.001f;

    /// <summary>May go beyond 1; the alpha stays.</summary>
    public static Color Brighten(this Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor, color.A);

    /// <summary>"#rrggbbaa", as rich text wants it.</summary>
    public static string ToHex(this Color color)
    {
        return $"#{Byte(color.R):x2}{Byte(color.G):x2}{Byte(color.B):x2}{Byte(color.A):x2}";

        // Clamps first, so a brightened channel above 1 ends at ff; the cast cuts fractions off,
        // so 0.5 gives 127.5 and then 7f.
        static byte Byte(float channel) => (byte)Math.Clamp(channel * 255, 0, 255);
    }

    /// <summary>Whole degrees on the colour wheel; greys have 0.</summary>
    public static int GetHue(this Color color)
    {
        var (r, g, b, _) = color;
        float max = Math.Max(r, Math.Max(g, b)), delta = max - Math.Min(r, Math.Min(g, b));
        if (delta < SameChannel) return 0;
        // The strongest channel sets the start at 0, 2 or 4 sixths of the wheel. (1, 0, 0.5) gives
        // -0.5 sixths, so -30 degrees, which the next line turns into 330.
        float sixths = max - r < SameChannel ? (g - b) / delta : max - g < SameChannel ? (b - r) / delta + 2 : (r - g) / delta + 4;
        return (int)MathF.Round(sixths < 0 ? sixths * 60 + 360 : sixths * 60);
    }

    /// <summary>
    /// The comparison is strict: a deadzone of 0 matches nothing, not even equal colours.
    /// </summary>
    public static bool Approximately(this Color color, Color target, bool includeAlpha = true, float deadzone = SameChannel) =>
        Math.Abs(color.R - target.R) < deadzone && Math.Abs(color.G - target.G) < deadzone && Math.Abs(color.B - target.B) < deadzone
        && (!includeAlpha || Math.Abs(color.A - target.A) < deadzone);
}

public static class ColorTools
{
    /// <summary>Each channel by at most the step.</summary>
    public static Color MoveTowards(Color from, Color to, float step) => new(
        Maths.MoveTowards(from.R, to.R, step), Maths.MoveTowards(from.G, to.G, step),
        Maths.MoveTowards(from.B, to.B, step), Maths.MoveTowards(from.A, to.A, step));
}
