namespace Runtime;

/// <summary>One of 32 groups of objects, 0 to 31: cameras and physics pick by them.</summary>
public readonly record struct Layer(int Number)
{
    public static implicit operator Layer(int number) => new(number);

    /// <summary>By number, or by a name from the list of layers.</summary>
    public static Layer Parse(string text) => int.TryParse(text, out int number) && number is >= 0 and < 32 ? number : Layers.Find(text);

    public override string ToString() => Layers.NameOf(Number);
}

/// <summary>Any set of layers.</summary>
public readonly record struct LayerMask(uint Bits)
{
    public static LayerMask All => new(uint.MaxValue);
    public static LayerMask None => default;

    public bool Has(Layer layer) => (Bits >> layer.Number & 1) != 0;

    public static LayerMask operator |(LayerMask a, LayerMask b) => new(a.Bits | b.Bits);
    public static LayerMask operator ~(LayerMask a) => new(~a.Bits);
    public static implicit operator LayerMask(Layer layer) => new(1u << layer.Number);

    /// <summary>Names with blanks between them, or "All"; a leading minus takes one away.</summary>
    public static LayerMask Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var mask = words.Length > 0 && words[0][0] == '-' ? All : None;
        foreach (string word in words)
            if (word == "All") mask = All;
            else if (word[0] == '-') mask = new(mask.Bits & ~((LayerMask)Layer.Parse(word[1..])).Bits);
            else mask |= Layer.Parse(word);
        return mask;
    }
}

/// <summary>The names of the layers, as the resource "Layers" lists them.</summary>
public static class Layers
{
    static readonly string[] names = [.. Enumerable.Repeat("", 32)];

    /// <summary>Lines like "6 Vehicles".</summary>
    internal static void Read(string list)
    {
        foreach (string line in list.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            if (line.Split(' ', 2) is [var number, var name] && int.TryParse(number, out int place) && place is >= 0 and < 32) names[place] = name;
            else Log.Error($"Layers: '{line}' is no line like \"6 Vehicles\"");
    }

    internal static IEnumerable<string> Names => names;

    public static string NameOf(int number) => names[number];

    /// <exception cref="FormatException">There is no such layer.</exception>
    public static Layer Find(string name) =>
        name != "" && Array.IndexOf(names, name) is >= 0 and var number ? number : throw new FormatException($"no layer is called {name}");
}
