using System.Globalization;
using System.Numerics;

namespace Runtime.Animation;

/// <summary>Values at times, as up to four numbers each, and what lies between them.</summary>
sealed class KeyLine(float[] times, Vector4[] values, Ease ease)
{
    readonly Vector4[] slopes = [.. times.Select((_, i) => ease == Ease.Smooth ? SlopeAt(times, values, i) : default)];

    /// <summary>None if the key isn't like "0.2:1.1".</summary>
    public static float? TimeOf(string key) =>
        float.TryParse(key.AsSpan(0, Math.Max(0, key.IndexOf(':'))), CultureInfo.InvariantCulture, out float time) ? time : null;

    /// <exception cref="FormatException">A key has no time, or a value that isn't of the type.</exception>
    public static KeyLine Parse(string[] keys, Type type, Ease ease)
    {
        if (keys.Length == 0 || Array.Exists(keys, key => TimeOf(key) is null)) throw new FormatException("keys are like '0.2:1.1'");
        return new([.. keys.Select(key => TimeOf(key)!.Value)], [.. keys.Select(key => Channel.Pack(TextValues.Read(type, key[(key.IndexOf(':') + 1)..])))],
            type == typeof(bool) ? Ease.Steps : ease);
    }

    public Vector4 At(float time)
    {
        int next = 0;
        while (next < times.Length && times[next] <= time) next++;
        if (next == 0) return values[0];
        if (next == times.Length || ease == Ease.Steps) return values[next - 1];
        var (a, b) = (values[next - 1], values[next]);
        float span = times[next] - times[next - 1], t = (time - times[next - 1]) / span, s = 1 - t;
        if (ease == Ease.Linear) return a + (b - a) * t;
        return s * s * ((1 + 2 * t) * a + t * span * slopes[next - 1]) + t * t * ((3 - 2 * t) * b - s * span * slopes[next]);
    }

    /// <summary>Level at the ends and where the line turns back, so that it never goes beyond its keys.</summary>
    static Vector4 SlopeAt(float[] times, Vector4[] values, int i)
    {
        if (i == 0 || i == times.Length - 1) return default;
        var before = (values[i] - values[i - 1]) / (times[i] - times[i - 1]);
        var after = (values[i + 1] - values[i]) / (times[i + 1] - times[i]);
        var slope = new Vector4();
        for (int k = 0; k < 4; k++)
            if (before[k] * after[k] > 0) slope[k] = 2 / (1 / before[k] + 1 / after[k]); // Also next to a jump, which is infinitely steep.
        return slope;
    }
}
