using System.Globalization;

namespace Runtime.Ui;

/// <summary>
/// The marks that a text may hold: color=, size=, b and i in angle brackets, nested as one likes. An unknown mark, or
/// one that is never closed, is shown as it stands.
/// </summary>
public static class RichText
{
    /// <summary>Invisible; behind a bracket it keeps the rest from being a mark.</summary>
    internal const char Guard = '\u2060';

    internal enum Mark { Color, Size, Bold, Italic }

    /// <summary>One opening or closing mark, with its place in the text.</summary>
    internal record struct Tag(int Start, int End, Mark Mark, bool IsClosing, Color Color, float Size, bool IsPaired);

    static readonly List<int> open = [];

    /// <summary>Shows the text as it stands: for names and chat of others.</summary>
    public static string Neutralise(string text) => text.Replace("<", "<" + Guard);

    /// <summary>Finds the marks that count, in order.</summary>
    internal static void Read(string text, List<Tag> tags)
    {
        tags.Clear();
        for (int at = text.IndexOf('<'); at >= 0; at = text.IndexOf('<', at + 1))
            if (TryRead(text, at, out var tag)) Pair(tags, tag);
        open.Clear();
        tags.RemoveAll(static tag => !tag.IsPaired);
    }

    static void Pair(List<Tag> tags, Tag tag)
    {
        if (tag.IsClosing)
        {
            int partner = open.Count - 1;
            while (partner >= 0 && tags[open[partner]].Mark != tag.Mark) partner--;
            if (partner < 0) return;
            tags[open[partner]] = tags[open[partner]] with { IsPaired = true };
            open.RemoveRange(partner, open.Count - partner); // What was opened in between is never closed.
            tag.IsPaired = true;
        }
        else open.Add(tags.Count);
        tags.Add(tag);
    }

    static bool TryRead(string text, int start, out Tag tag)
    {
        tag = default;
        int end = text.IndexOf('>', start);
        if (end < 0) return false;
        var inside = text.AsSpan(start + 1, end - start - 1);
        bool isClosing = inside.StartsWith("/");
        if (isClosing) inside = inside[1..];
        int equals = inside.IndexOf('=');
        var value = equals < 0 ? default : inside[(equals + 1)..];
        var color = default(Color);
        float size = 0;
        Mark? mark = (equals < 0 ? inside : inside[..equals]) switch
        {
            "color" when isClosing || Palette.TryRead(value, out color) => Mark.Color,
            "size" when isClosing || float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out size) && size is > 0 and < 1000 => Mark.Size,
            "b" when equals < 0 => Mark.Bold,
            "i" when equals < 0 => Mark.Italic,
            _ => null,
        };
        if (mark is null || isClosing && equals >= 0) return false;
        tag = new(start, end + 1, mark.Value, isClosing, color, size, IsPaired: false);
        return true;
    }
}
