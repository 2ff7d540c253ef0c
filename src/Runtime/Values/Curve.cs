namespace Runtime;

/// <summary>A smooth line through keys, which keeps the end values beyond them. Between two keys it may overshoot.</summary>
public sealed class Curve(params Curve.Key[] keys)
{
    /// <summary>A point with the slopes at which the line comes in and goes on.</summary>
    public readonly record struct Key(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);

    public float this[float time]
    {
        get
        {
            int next = 0;
            while (next < keys.Length && keys[next].Time <= time) next++;
            if (next == 0) return keys.Length == 0 ? 0 : keys[0].Value;
            if (next == keys.Length) return keys[^1].Value;
            var (a, b) = (keys[next - 1], keys[next]);
            float span = b.Time - a.Time, t = (time - a.Time) / span, s = 1 - t;
            return s * s * ((1 + 2 * t) * a.Value + t * span * a.SlopeOut) + t * t * ((3 - 2 * t) * b.Value - s * span * b.SlopeIn);
        }
    }

    public static Curve Constant(float value) => new(new Key(0, value));

    public static Curve Linear(float fromTime, float fromValue, float toTime, float toValue)
    {
        float slope = toTime == fromTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
        return new(new Key(fromTime, fromValue, slope, slope), new Key(toTime, toValue, slope, slope));
    }

    public static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue) =>
        new(new Key(fromTime, fromValue), new Key(toTime, toValue));

    /// <summary>Keys like "time:value", "time:value:slope" or "time:value:in:out", flat where no slope is given.</summary>
    public static Curve Parse(string text) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ParseKey).OrderBy(key => key.Time)]);

    static Key ParseKey(string text)
    {
        var numbers = text.Split(':').Select(TextValues.Number<float>).ToArray();
        return numbers switch
        {
            [var time, var value] => new(time, value),
            [var time, var value, var slope] => new(time, value, slope, slope),
            [var time, var value, var slopeIn, var slopeOut] => new(time, value, slopeIn, slopeOut),
            _ => throw new FormatException(),
        };
    }
}
