using System.Globalization;

namespace Runtime.Ui;

/// <summary>The colours and letter sizes of the look, which files and texts call by name: the asset "UI/Palette".</summary>
public sealed class Palette : DataAsset
{
    public List<NamedColor> Colors = [];
    public List<NamedSize> Sizes = [];

    static readonly Dictionary<string, Color> plain = new() { ["white"] = Color.White, ["black"] = Color.Black, ["clear"] = Color.Clear };

    static Palette? found;
    static Palette? Own => found.Exists() ? found : found = Assets.Find<Palette>("UI/Palette");

    internal static IEnumerable<string> ColorNames => [.. Own.OrNull()?.Colors.Select(named => named.Name) ?? [], .. plain.Keys];

    /// <summary>A colour of the look by its name.</summary>
    public static Color Get(string name) => TryRead(name, out var color) ? color : throw new ArgumentException($"No colour is called {name}");

    /// <summary>
    /// A name or RRGGBB or RRGGBBAA, then at will how opaque it is, and how much lighter or darker: "Ink 78%", "Panel +3% 95%".
    /// Without a colour they change the one that they are laid over, as in the tints of a button: "+18%".
    /// </summary>
    internal static bool TryRead(ReadOnlySpan<char> text, out Color color)
    {
        color = Color.White;
        bool isFirst = true;
        foreach (var range in text.Split(' '))
        {
            var word = text[range];
            if (word.IsEmpty) continue;
            if (word[^1] != '%' ? !isFirst || !TryReadOne(word, out color) : !TryChange(word[..^1], isFirst, ref color)) return false;
            isFirst = false;
        }
        return !isFirst;
    }

    internal static float ReadSize(string text) =>
        Own.OrNull()?.Sizes.Find(size => size.Name == text) is { } named ? named.Size
        : float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float size) && size > 0 ? size
        : throw new FormatException();

    static bool TryChange(ReadOnlySpan<char> percent, bool isAlone, ref Color color)
    {
        if (!float.TryParse(percent, NumberStyles.Float, CultureInfo.InvariantCulture, out float change)) return false;
        if (percent[0] is not ('+' or '-')) color = color.WithAlpha(color.A * change / 100);
        else if (isAlone) color = new(1 + change / 100, 1 + change / 100, 1 + change / 100);
        else color = color.Lit(change / 100);
        return true;
    }

    static bool TryReadOne(ReadOnlySpan<char> word, out Color color)
    {
        color = default;
        if (word[0] == '#') return TryReadHex(word[1..], out color);
        foreach (var named in Own.OrNull()?.Colors ?? [])
            if (word.SequenceEqual(named.Name))
            {
                color = named.Color;
                return true;
            }
        return plain.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(word, out color) || TryReadHex(word, out color);
    }

    static bool TryReadHex(ReadOnlySpan<char> hex, out Color color)
    {
        color = default;
        if (hex.Length is not (6 or 8) || !uint.TryParse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out _)) return false;
        color = Color.Parse(hex.ToString());
        return true;
    }
}

/// <summary>A colour of the palette.</summary>
public sealed class NamedColor
{
    public string Name = "";
    public Color Color;
}

/// <summary>A letter size of the palette.</summary>
public sealed class NamedSize
{
    public string Name = "";
    public float Size;
}

/// <summary>The height of letters in canvas units; files may write a name of the palette.</summary>
public readonly record struct TextSize(float Units)
{
    public static implicit operator TextSize(float units) => new(units);
    public static implicit operator float(TextSize size) => size.Units;
}

static class ColorChanges
{
    /// <summary>Mixed with white, or below 0 with black.</summary>
    public static Color Lit(this Color color, float amount) =>
        Color.Lerp(color, (amount < 0 ? Color.Black : Color.White).WithAlpha(color.A), MathF.Abs(amount));

    /// <summary>Laid under a tint: one up to 1 darkens, one above it mixes in white.</summary>
    public static Color Tinted(this Color color, Color tint) =>
        new(Channel(color.R, tint.R), Channel(color.G, tint.G), Channel(color.B, tint.B), color.A * tint.A);

    static float Channel(float value, float tint) => tint <= 1 ? value * tint : value + (1 - value) * (tint - 1);
}
