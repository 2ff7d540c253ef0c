namespace Halcyra.Core;

/// <summary>
/// Splits a console line into words. Blanks separate them; double quotes hold blanks together; in @"…" a quote ends
/// the word only before a blank or at the end of the line; between &lt;![ and ]!&gt; every character counts as itself.
/// </summary>
public sealed class CommandInvocationParser
{
    const string LiteralStart = "<![", LiteralEnd = "]!>";

    readonly List<string> words = [];
    string text = "";
    int at, start;
    bool isLiteral, isQuoted, isEscaped;

    /// <summary>The words, valid until the next call.</summary>
    public List<string> Parse(string line)
    {
        words.Clear();
        text = line.TrimEnd('\r', '\n');
        start = 0;
        isLiteral = isQuoted = isEscaped = false;
        for (at = 0; at < text.Length; at++)
        {
            SkipMarkers();
            if (!isLiteral && at < text.Length) ReadCharacter();
        }
        if (text.Length - start > 1) words.Add(text[start..]); // What was opened and never closed.
        return words;
    }

    /// <summary>An opening quote or marker drops the part of a word before it, a closing one ends the word.</summary>
    void SkipMarkers()
    {
        if (!isLiteral && Follows(LiteralStart))
        {
            isLiteral = true;
            start = at += LiteralStart.Length;
        }
        if (!isLiteral || !Follows(LiteralEnd)) return;
        isLiteral = false;
        AddWord(at);
        start = at += LiteralEnd.Length;
    }

    void ReadCharacter()
    {
        if (!isEscaped && text[at] == '@' && at + 1 < text.Length && text[at + 1] == '"')
        {
            isEscaped = true;
            at++;
        }
        bool isLast = at == text.Length - 1;
        if (!isQuoted && (isLast || text[at] == ' '))
        {
            AddWord(text[at] == ' ' ? at : at + 1);
            start = at + 1;
        }
        else if (text[at] == '"' && !(isQuoted && isEscaped && !isLast && text[at + 1] != ' ')) OpenOrCloseQuote();
    }

    void OpenOrCloseQuote()
    {
        if (isQuoted)
        {
            AddWord(at);
            isEscaped = false;
        }
        isQuoted = !isQuoted;
        start = at + 1;
    }

    void AddWord(int end)
    {
        if (end > start) words.Add(text[start..end]);
    }

    bool Follows(string marker) => string.CompareOrdinal(text, at, marker, 0, marker.Length) == 0;
}
