using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Runtime.Ui;

/// <summary>A letter in its line. Place and size are canvas units; the index is its place in the text. Marks lie off the pen by their shift.</summary>
record struct PlacedLetter(Letter Letter, int Index, float X, float Advance, float Size, Color? Color, bool IsItalic, Vector2 Shift = default,
    bool RunsToTheLeft = false);

/// <summary>A line of letters; its baseline lies below the top of the text.</summary>
readonly record struct TextLine(int First, int Count, float Width, float Height, float Baseline);

/// <summary>How a text is written, apart from its words.</summary>
readonly record struct TextStyle(Font Font, float Size, float LineSpacing, bool IsUpper, bool IsRich, bool HasEvenDigits);

/// <summary>Breaks a text into lines and places its letters, measured from the fonts alone: the same with and without a screen.</summary>
sealed class TextLayout
{
    /// <summary>For a size of 1. Columns begin at every tab stop.</summary>
    const float LineHeight = 1.25f, TabStop = 2;
    static readonly List<RichText.Tag> tags = [];
    static readonly List<RichText.Tag> open = [];

    public List<PlacedLetter> Letters { get; } = [];
    public List<TextLine> Lines { get; } = [];
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>A word was wider than the limit.</summary>
    public bool HasBrokenWord { get; private set; }

    TextStyle style;
    int lineStart, breakAt;
    float pen;
    bool runsToTheLeft;

    /// <summary>Lines are broken at blanks where they would be wider than the limit.</summary>
    public void Lay(string text, in TextStyle wanted, float limit)
    {
        style = wanted;
        Letters.Clear();
        Lines.Clear();
        (Width, Height, pen, lineStart, breakAt, HasBrokenWord, runsToTheLeft) = (0, 0, 0, 0, -1, false, false);
        tags.Clear();
        if (style.IsRich && text.Contains('<')) RichText.Read(text, tags);
        int nextTag = 0;
        for (int i = 0; i < text.Length;)
        {
            if (nextTag < tags.Count && tags[nextTag].Start == i)
            {
                Apply(tags[nextTag]);
                i = tags[nextTag++].End;
                continue;
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out int length);
            if (Scripts.JoiningFontOf(rune.Value).OrNull() is { } script)
            {
                int end = FindEnd(text, i, nextTag < tags.Count ? tags[nextTag].Start : text.Length, script);
                Add(script.Shaper.Shape(text, i, end - i), text, limit);
                runsToTheLeft |= Scripts.IsRightToLeft(rune.Value);
                i = end;
                continue;
            }
            if (rune.Value == '\n') EndLine(Letters.Count, Letters.Count);
            else if (rune.Value is not (RichText.Guard or '\r') && !Scripts.IsJoiner(rune.Value)) Add(rune, i, limit);
            i += length;
        }
        EndLine(Letters.Count, Letters.Count);
        open.Clear();
    }

    /// <summary>Puts letters that run to the left where they belong, after everything else.</summary>
    public void Arrange(string text)
    {
        if (!runsToTheLeft) return;
        foreach (var line in Lines) ReadingOrder.Arrange(text, CollectionsMarshal.AsSpan(Letters).Slice(line.First, line.Count));
    }

    /// <summary>Where the letters end that are drawn together.</summary>
    static int FindEnd(string text, int start, int limit, Font script)
    {
        int end = start;
        while (end < limit && Rune.DecodeFromUtf16(text.AsSpan(end), out var rune, out int length) == 0
            && (Scripts.IsJoiner(rune.Value) || Scripts.JoiningFontOf(rune.Value) == script)) end += length;
        return end;
    }

    /// <summary>Keeps only the first line, cut so that it ends in three dots within the limit.</summary>
    public void Shorten(float limit)
    {
        Letters.RemoveRange(Lines[0].Count, Letters.Count - Lines[0].Count);
        Lines.RemoveRange(1, Lines.Count - 1);
        var dots = style.Font.Find('…');
        float width = dots.Advance * style.Size;
        while (Letters.Count > 0 && Letters[^1].X + Letters[^1].Advance + width > limit) Letters.RemoveAt(Letters.Count - 1);
        float at = Letters.Count > 0 ? Letters[^1].X + Letters[^1].Advance : 0;
        Letters.Add(new(dots, Letters.Count > 0 ? Letters[^1].Index + 1 : 0, at, width, style.Size, null, false));
        (Width, Height) = (at + width, Lines[0].Height);
        Lines[0] = Lines[0] with { Count = Letters.Count, Width = Width };
    }

    static void Apply(RichText.Tag tag)
    {
        if (!tag.IsClosing)
        {
            open.Add(tag);
            return;
        }
        int partner = open.Count - 1;
        while (open[partner].Mark != tag.Mark) partner--;
        open.RemoveAt(partner);
    }

    void Add(List<ShapedGlyph> glyphs, string text, float limit)
    {
        var (_, size, color, isItalic) = ReadTags();
        for (int i = 0; i < glyphs.Count;)
        {
            var (index, width, end) = (glyphs[i].Index, 0f, i);
            for (; end < glyphs.Count && glyphs[end].Index == index; end++) width += glyphs[end].Letter.Advance * size;
            MakeRoom(text[index], width, limit);
            for (; i < end; i++)
            {
                float advance = glyphs[i].Letter.Advance * size;
                Letters.Add(new(glyphs[i].Letter, index, pen, advance, size, color, isItalic, glyphs[i].Shift * size));
                pen += advance;
            }
        }
    }

    void MakeRoom(int rune, float width, float limit)
    {
        if (Scripts.BreaksAnywhere(rune)) breakAt = Letters.Count;
        if (pen + width > limit && Letters.Count > lineStart) Wrap();
    }

    (Font Font, float Size, Color? Color, bool IsItalic) ReadTags()
    {
        var (font, size, color, isItalic) = (style.Font, style.Size, default(Color?), false);
        foreach (var tag in open)
            switch (tag.Mark)
            {
                case RichText.Mark.Color: color = tag.Color; break;
                case RichText.Mark.Size: size = tag.Size; break;
                case RichText.Mark.Bold: font = font == Font.Text ? Font.Bold : font; break;
                case RichText.Mark.Italic: isItalic = true; break;
            }
        return (font, size, color, isItalic);
    }

    void Add(Rune rune, int index, float limit)
    {
        var (font, size, color, isItalic) = ReadTags();
        var letter = font.Find((style.IsUpper ? Capital(rune) : rune).Value);
        bool isEven = style.HasEvenDigits && Rune.IsDigit(rune);
        float advance = (isEven ? font.Find('0').Advance : letter.Advance) * size;
        float inset = isEven ? (advance - letter.Advance * size) / 2 : Kerning(letter) * size;
        if (!isEven) advance += inset;
        if (rune.Value == '\t') advance = MathF.Ceiling((pen + advance) / (TabStop * size)) * TabStop * size - pen;

        bool isBlank = rune.Value is ' ' or '\t';
        if (!isBlank) MakeRoom(rune.Value, advance, limit);
        Letters.Add(new(letter, index, pen + inset, advance - (isEven ? 0 : inset), size, color, isItalic));
        pen += advance;
        if (isBlank || rune.Value is '-' or '/') breakAt = Letters.Count;
    }

    /// <summary>Greek capitals bear no accents.</summary>
    static Rune Capital(Rune rune)
    {
        var upper = Rune.ToUpperInvariant(rune);
        return "ΆΈΉΊΌΎΏ".IndexOf((char)upper.Value) is >= 0 and var at && upper.IsBmp ? new("ΑΕΗΙΟΥΩ"[at]) : upper;
    }

    float Kerning(Letter letter) =>
        Letters.Count > lineStart && Letters[^1].Letter is var last && last.Font == letter.Font && !(style.HasEvenDigits && pen == 0)
            ? letter.Font.Kerning(last.Glyph, letter.Glyph) : 0;

    /// <summary>Begins a new line at the last blank, or here if a single word is too long.</summary>
    void Wrap()
    {
        HasBrokenWord |= breakAt <= lineStart;
        int next = breakAt > lineStart ? breakAt : Letters.Count;
        float start = next < Letters.Count ? Letters[next].X : pen;
        float rest = pen - start;
        int visible = next;
        while (visible > lineStart + 1 && IsBlank(Letters[visible - 1])) visible--;
        EndLine(visible, next);
        for (int i = next; i < Letters.Count; i++) Letters[i] = Letters[i] with { X = Letters[i].X - start };
        pen = rest;
    }

    static bool IsBlank(PlacedLetter letter) => letter.Letter.Glyph == letter.Letter.Font.Find(' ').Glyph;

    void EndLine(int visibleEnd, int next)
    {
        float size = next == lineStart ? style.Size : 0;
        for (int i = lineStart; i < next; i++) size = Math.Max(size, Letters[i].Size);
        float width = visibleEnd > lineStart ? Letters[visibleEnd - 1].X + Letters[visibleEnd - 1].Advance : 0;
        float height = size * LineHeight * style.LineSpacing;
        // The capitals stand in the middle of the line.
        Lines.Add(new(lineStart, next - lineStart, width, height, Height + (height + size * style.Font.CapHeight) / 2));
        (Width, Height, pen, lineStart, breakAt) = (Math.Max(Width, width), Height + height, 0, next, -1);
    }
}
