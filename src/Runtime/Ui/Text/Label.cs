using System.Numerics;

namespace Runtime.Ui;

/// <summary>A text. Measured from the font alone, so that layout is the same without a screen.</summary>
public sealed class Label : Graphic, ISized
{
    [Setting] string text = "";
    [Setting] Font? font;
    [Setting] TextSize size = 28;
    [Setting] Alignment align = Alignment.Left;
    [Setting] bool isBold, wraps, isUpper, hasEvenDigits;
    [Setting] bool isRich = true;
    [Setting] bool endsInDots;
    [Setting] float lineSpacing = 1, shrinksTo = 1;
    [Setting] float outline;
    [Setting] Color outlineColor = Color.Black;
    [Setting] Vector2 shadow;
    [Setting] Color shadowColor = Color.Black.WithAlpha(0.5f);

    /// <summary>Two lines on a button stand closer together than those of a sentence, and nothing gets smaller than can be read.</summary>
    const float TightLines = 0.8f, SmallestScale = 0.5f;

    readonly TextLayout layout = new();
    static readonly TextLayout measure = new();
    bool isStale = true;
    Vector2 laidFor;
    Vector2? preferred;

    public Label() => TakesHits = false;

    public string Text { get => text; set => Change(ref text, value ?? ""); }
    public Font Font { get => font.OrNull() ?? (isBold ? Font.Bold : Font.Text); set => Change(ref font, value); }

    /// <summary>Without a font of its own, it is written in the bold one for names.</summary>
    public bool IsBold { get => isBold; set => Change(ref isBold, value); }

    public TextSize Size { get => size; set => Change(ref size, value); }
    public Alignment Align { get => align; set => Set(ref align, value); }

    /// <summary>Breaks lines that are wider than its rectangle.</summary>
    public bool Wraps { get => wraps; set => Change(ref wraps, value); }

    /// <summary>Shows everything in capitals.</summary>
    public bool IsUpper { get => isUpper; set => Change(ref isUpper, value); }

    /// <summary>Gives all digits the same width, for clocks and counters, which tremble otherwise.</summary>
    public bool HasEvenDigits { get => hasEvenDigits; set => Change(ref hasEvenDigits, value); }

    /// <summary>Reads the marks of <see cref="RichText"/>.</summary>
    public bool IsRich { get => isRich; set => Change(ref isRich, value); }

    public float LineSpacing { get => lineSpacing; set => Change(ref lineSpacing, value); }

    /// <summary>Below 1, a text without room takes a second line if there is one, and then gets smaller: names down to this part of their size.</summary>
    public float ShrinksTo { get => shrinksTo; set => Change(ref shrinksTo, value); }

    /// <summary>For names, which keep to their line: what still doesn't fit ends in three dots.</summary>
    public bool EndsInDots { get => endsInDots; set => Change(ref endsInDots, value); }

    /// <summary>There is no room for all of it.</summary>
    public bool IsCut => text != "" && !IsSpacious(Layout, Rect.Size) && !endsInDots;

    public float Outline { get => outline; set => Set(ref outline, value); }
    public Color OutlineColor { get => outlineColor; set => Set(ref outlineColor, value); }

    /// <summary>How far its shadow lies to the right and above; below 0, down.</summary>
    public Vector2 Shadow { get => shadow; set => Set(ref shadow, value); }
    public Color ShadowColor { get => shadowColor; set => Set(ref shadowColor, value); }

    public float PreferredWidth => Preferred.X;

    /// <summary>At the width that its rectangle has, if it wraps.</summary>
    public float PreferredHeight => wraps && Rect.Width < Preferred.X ? Measure(Rect.Width + 0.01f).Y : Preferred.Y;

    Vector2 Preferred => preferred ??= Measure(float.PositiveInfinity);

    /// <summary>How large it is when it doesn't shrink.</summary>
    Vector2 Measure(float limit)
    {
        measure.Lay(text, Style(size), limit);
        return new(measure.Width, measure.Height);
    }

    (float Least, float Preferred) ISized.SizeAlong(int axis) =>
        axis == 0 ? (wraps || shrinksTo < 1 ? 0 : Preferred.X, Preferred.X) : (PreferredHeight, PreferredHeight);

    /// <summary>Its letters in their places, up to date.</summary>
    internal TextLayout Layout { get { Settle(); return layout; } }

    /// <summary>The upper left corner of the text, in its own space.</summary>
    internal Vector2 Corner
    {
        get
        {
            var area = Rect.Area;
            return new(area.Min.X, area.Max.Y - (area.Size.Y - Layout.Height) * align.Shares().Y);
        }
    }

    /// <summary>Where a line begins, from the corner.</summary>
    internal float Indent(in TextLine line) => (Rect.Width - line.Width) * align.Shares().X;

    /// <summary>How far from the left side the letter at some place of the text begins: Hebrew and Arabic ones at their right.</summary>
    internal float OffsetOf(int index)
    {
        var letters = Layout.Letters;
        int at = letters.FindIndex(letter => letter.Index >= index);
        bool isAtEnd = at < 0;
        if (isAtEnd) at = letters.Count - 1;
        if (at < 0) return 0;
        while (at > 0 && letters[at - 1].Index == letters[at].Index) at--;
        int last = letters.FindLastIndex(letter => letter.Index == letters[at].Index);
        return letters[at].RunsToTheLeft == isAtEnd ? letters[at].X : letters[last].X + letters[last].Advance;
    }

    /// <summary>The place in the text that is nearest to a point in its own space.</summary>
    internal int IndexAt(float x)
    {
        x -= Rect.Area.Min.X;
        return Layout.Letters.Select(letter => letter.Index).Append(text.Length).MinBy(index => MathF.Abs(OffsetOf(index) - x));
    }

    void Settle()
    {
        var space = Rect.Size;
        if (!isStale && (space == laidFor || !wraps && !endsInDots && shrinksTo >= 1)) return;
        (isStale, laidFor) = (false, space);
        float scale = 1, least = endsInDots ? shrinksTo : Math.Min(shrinksTo, SmallestScale);
        while (!FitsAt(scale, space) && shrinksTo < 1 && scale > least) scale = Math.Max(scale - 0.04f, least);
        if (endsInDots && layout.Width > space.X + 0.5f) layout.Shorten(space.X);
        layout.Arrange(text);
    }

    bool FitsAt(float scale, Vector2 space)
    {
        var style = Style(scale == 1 ? size : MathF.Floor(size * scale * 2) / 2);
        layout.Lay(text, style, wraps ? space.X + 0.01f : float.PositiveInfinity);
        if (wraps || endsInDots || shrinksTo >= 1 || layout.Width <= space.X + 0.5f || !text.Contains(' ')) return IsSpacious(layout, space);
        layout.Lay(text, style with { LineSpacing = lineSpacing * TightLines }, space.X + 0.01f);
        return layout.Lines.Count == 2 && layout.Height <= space.Y + 0.5f && IsSpacious(layout, space);
    }

    /// <summary>A single line may be higher than its rectangle: its letters aren't.</summary>
    static bool IsSpacious(TextLayout layout, Vector2 space) =>
        layout.Width <= space.X + 0.5f && !layout.HasBrokenWord && (layout.Lines.Count == 1 || layout.Height <= space.Y + 0.5f);

    TextStyle Style(float at) => new(Font, at, lineSpacing, isUpper, isRich, hasEvenDigits);

    void Change<T>(ref T field, T value)
    {
        if (!Set(ref field, value)) return;
        (isStale, preferred) = (true, null);
        UiLayout.Invalidate(Transform);
    }

    internal override void Draw(Painter painter)
    {
        if (text == "") return;
        if (shadow != Vector2.Zero) painter.Text(this, shadow, 0, shadowColor, true);
        if (outline > 0) painter.Text(this, Vector2.Zero, outline, outlineColor, true);
        painter.Text(this, Vector2.Zero, 0, ShownColor, false);
    }
}
