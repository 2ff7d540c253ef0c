using System.Globalization;

namespace Runtime.Ui;

/// <summary>A line of text being edited: its caret, and what is selected between the caret and where the selection began.</summary>
sealed class TextEditor
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }
    public int Anchor { get; private set; }

    /// <summary>The most characters it takes; 0 for any number.</summary>
    public int Limit { get; set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Text[Start..End];

    public void SetText(string text)
    {
        Text = Fitting(text, Limit > 0 ? Limit : int.MaxValue);
        MoveTo(Math.Min(Caret, Text.Length), false);
    }

    public void MoveTo(int place, bool selects)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!selects) Anchor = Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    /// <summary>Writes over the selection. Line breaks and the like become blanks.</summary>
    public void Insert(string text)
    {
        int room = Limit > 0 ? Limit - Text.Length + (End - Start) : int.MaxValue;
        text = Fitting(text, room);
        int start = Start;
        Text = Text[..start] + text + Text[End..];
        MoveTo(start + text.Length, false);
    }

    /// <summary>Removes the selection, or else what lies between the caret and a place.</summary>
    public void Delete(int to)
    {
        if (Start == End) MoveTo(to, true);
        Insert("");
    }

    /// <summary>The place one letter further, or one word; letters with accents count as one.</summary>
    public int Next(int direction, bool byWord)
    {
        if (!byWord) return direction > 0 ? Caret + Length(Caret) : Before(Caret);
        int at = Caret;
        if (direction > 0)
        {
            while (at < Text.Length && !char.IsWhiteSpace(Text[at])) at++;
            while (at < Text.Length && char.IsWhiteSpace(Text[at])) at++;
        }
        else
        {
            while (at > 0 && char.IsWhiteSpace(Text[at - 1])) at--;
            while (at > 0 && !char.IsWhiteSpace(Text[at - 1])) at--;
        }
        return at;
    }

    int Length(int at) => at >= Text.Length ? 0 : StringInfo.GetNextTextElementLength(Text, at);

    int Before(int place)
    {
        int at = 0;
        while (at + Length(at) < place) at += Length(at);
        return at;
    }

    static string Fitting(string text, int room)
    {
        text = string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter));
        if (text.Length <= room) return text;
        int end = 0;
        while (end + StringInfo.GetNextTextElementLength(text, end) is var next && next <= room) end = next;
        return text[..end];
    }
}
