/*
 * Turns one message element of a tutorial file into an immutable record of text and placement.
 * Tutorial calls Read for each element that has an id. Bad or missing attributes never stop the
 * loading: they fall back to defaults.
 */
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Brakka.Progression;

/// <summary>What the guide says in a step, and where on the screen.</summary>
public sealed record TutorialMessage(string Id, string Text)
{
    const float NoWidth = -1;

    static readonly Vector2 middle = new(0.5f);

    public Vector2 Anchor { get; init; }
    public Vector2 Pivot { get; init; }
    public Vector2 Position { get; init; }

    /// <summary>Below 0: as wide as most.</summary>
    public float MaxWidth { get; init; } = NoWidth;

    internal static TutorialMessage Read(string id, XElement element)
    {
        // Read first because the anchor defaults to it: pivot "1,0" alone puts both at (1, 0).
        var pivot = ReadVector(element, id, "pivot", middle);
        return new(id, element.Value.TrimStart(' '))
        {
            Pivot = pivot,
            Anchor = ReadVector(element, id, "anchor", pivot),
            Position = ReadVector(element, id, "position", default),
            MaxWidth = ReadNumber(element.Attribute("maxWidth")?.Value, NoWidth),
        };
    }

    static Vector2 ReadVector(XElement element, string id, string attribute, Vector2 fallback)
    {
        if (element.Attribute(attribute)?.Value is not { } text) return fallback;
        // Needs exactly two parts. "0.5,x" still counts and gives (0.5, 0), while "1,2,3" is
        // logged and gives the fallback.
        if (text.Split(',') is [var x, var y]) return new(ReadNumber(x, 0), ReadNumber(y, 0));
        Log.Warning($"Invalid {attribute} for message \"{id}\".");
        return fallback;
    }

    /// <summary>
    /// Spaces are removed and the decimal sign is a dot in every locale; NaN and infinity count as
    /// unreadable.
    /// </summary>
    static float ReadNumber(string? text, float fallback) =>
        float.TryParse(text?.Replace(" ", ""), NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number) ? number : fallback;
}
