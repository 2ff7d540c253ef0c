using System.Text;
using Runtime.Ui;

namespace Halcyra.Menus;

/// <summary>Turns the colours of messages, like "^red^Wrecked!^^", into tags.</summary>
public sealed class RichTextBuilder
{
    readonly StringBuilder stringBuilder = new();

    public string Convert(string text)
    {
        if (!text.Contains('^')) return text;
        stringBuilder.Clear();
        bool isColoring = false;
        int at = 0;
        for (int start = text.IndexOf('^'); start >= 0; start = text.IndexOf('^', start + 1))
        {
            int end = text.IndexOf('^', start + 1);
            if (end >= 0 && !IsColor(text.AsSpan(start + 1, end - start - 1))) continue;
            stringBuilder.Append(text, at, start - at);
            if (isColoring) stringBuilder.Append("</color>");
            isColoring = end > start + 1;
            at = end < 0 ? start : end + 1; // One without a partner stays.
            if (end < 0) break;
            if (isColoring) stringBuilder.Append("<color=").Append(text, start + 1, end - start - 1).Append('>');
            start = end;
        }
        stringBuilder.Append(text, at, text.Length - at);
        if (isColoring) stringBuilder.Append("</color>");
        return stringBuilder.ToString();
    }

    /// <summary>Letters, digits and "#" only: with anything else a player could write other tags.</summary>
    static bool IsColor(ReadOnlySpan<char> name)
    {
        foreach (char letter in name)
            if (!char.IsAsciiLetterOrDigit(letter) && letter != '#') return false;
        return true;
    }
}

public static class TextTools
{
    static readonly RichTextBuilder richTextBuilder = new();

    public static string ToRichText(string text) => richTextBuilder.Convert(text);

    /// <summary>For names that others chose: they may have colours, but no marks that change what stands around them.</summary>
    public static string NameToRichText(string name) => ToRichText(RichText.Neutralise(name));
}
