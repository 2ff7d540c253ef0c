/*
 * Maps a price to a value on a line between two points, and reads such a line from four
 * comma-separated numbers in the invariant culture.
 */
using System.Globalization;

namespace Halcyra.Commerce;

/// <summary>A straight line between two points. Beyond them it keeps their values.</summary>
public readonly record struct PriceCurve(float From, float To, float Start, float End)
{
    /// <summary>
    /// From may be larger than To: with "20, 1, 1.25, 2" a price of 10.5 lies halfway and gives
    /// 1.625, and 30 is clamped to 1.25. Equal ends would divide by zero, so they give Start.
    /// </summary>
    public float Evaluate(float price) => From == To ? Start : Maths.Lerp(Start, End, Math.Clamp((price - From) / (To - From), 0, 1));

    /// <summary>Written like "20, 1, 1.25, 2".</summary>
    public static bool TryParse(string text, out PriceCurve curve)
    {
        // Stays at the default unless exactly four finite numbers are found; NaN and infinity are
        // refused.
        curve = default;
        if (text.Split(',') is not [var from, var to, var start, var end]) return false;
        if (!Read(from, out float a) || !Read(to, out float b) || !Read(start, out float c) || !Read(end, out float d)) return false;
        curve = new(a, b, c, d);
        return true;

        static bool Read(string part, out float number) =>
            float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"({From},{To} | {Start},{End})");
}
