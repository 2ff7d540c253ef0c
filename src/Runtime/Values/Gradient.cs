namespace Runtime;

/// <summary>Colours along a line from 0 to 1, evenly blended between the keys.</summary>
public sealed class Gradient(params Gradient.Key[] keys)
{
    public readonly record struct Key(float Time, Color Color);

    public IReadOnlyList<Key> Keys => keys;

    public Color this[float time]
    {
        get
        {
            int next = 0;
            while (next < keys.Length && keys[next].Time <= time) next++;
            if (next == 0) return keys.Length == 0 ? Color.White : keys[0].Color;
            if (next == keys.Length) return keys[^1].Color;
            var (a, b) = (keys[next - 1], keys[next]);
            return Color.Lerp(a.Color, b.Color, (time - a.Time) / (b.Time - a.Time));
        }
    }

    /// <summary>Keys like "0:FFB31A 0.5:F2800D80 1:F2800D00".</summary>
    public static Gradient Parse(string text) => new([.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ParseKey).OrderBy(key => key.Time)]);

    static Key ParseKey(string text) => text.Split(':') is [var time, var color]
        ? new(TextValues.Number<float>(time), (Color)TextValues.Read(typeof(Color), color))
        : throw new FormatException();
}
