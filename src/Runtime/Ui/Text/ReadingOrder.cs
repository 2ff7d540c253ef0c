using System.Text;

namespace Runtime.Ui;

/// <summary>
/// Puts the letters of a line where readers of Hebrew and Arabic expect them. A line with other letters, too, runs from left
/// to right, so that a name can't turn the words around it.
/// </summary>
static class ReadingOrder
{
    enum Kind { Neutral, LeftToRight, RightToLeft, Digit }

    /// <summary>What stays together: a letter with its marks. Pieces of a higher level turn within those of a lower one.</summary>
    record struct Piece(int First, int Count, float Left, float Width, Kind Kind, int Level);

    const string Brackets = "()[]{}<>«»‹›";

    static readonly List<Piece> pieces = [];

    public static void Arrange(string text, Span<PlacedLetter> letters)
    {
        while (letters.Length > 0 && KindAt(text, letters[^1].Index) == Kind.Neutral && char.IsWhiteSpace(text, letters[^1].Index)) letters = letters[..^1];
        if (letters.Length == 0) return;
        Collect(text, letters);
        SetLevels(pieces.Exists(piece => piece.Kind == Kind.LeftToRight) ? 0 : 1);
        for (int level = 2; level > 0; level--) Turn(level);
        float pen = letters[0].X;
        foreach (var piece in pieces)
        {
            if (piece is { Level: 1, Kind: Kind.Neutral }) Mirror(text, ref letters[piece.First]);
            foreach (ref var letter in letters.Slice(piece.First, piece.Count)) (letter.X, letter.RunsToTheLeft) = (letter.X + pen - piece.Left, piece.Level == 1);
            pen += piece.Width;
        }
    }

    /// <summary>A bracket opens towards what comes next.</summary>
    static void Mirror(string text, ref PlacedLetter letter)
    {
        if (letter.Index < text.Length && Brackets.IndexOf(text[letter.Index]) is >= 0 and var at) letter.Letter = letter.Letter.Font.Find(Brackets[at ^ 1]);
    }

    static void Collect(string text, Span<PlacedLetter> letters)
    {
        pieces.Clear();
        for (int i = 0; i < letters.Length;)
        {
            int next = i + 1;
            while (next < letters.Length && letters[next].Index == letters[i].Index) next++;
            float end = next < letters.Length ? letters[next].X : letters[^1].X + letters[^1].Advance;
            pieces.Add(new(i, next - i, letters[i].X, end - letters[i].X, KindAt(text, letters[i].Index), 0));
            i = next;
        }
    }

    static Kind KindAt(string text, int index)
    {
        if (index >= text.Length || !Rune.TryGetRuneAt(text, index, out var rune)) return Kind.Neutral;
        return Scripts.IsDigit(rune.Value) ? Kind.Digit : Scripts.IsRightToLeft(rune.Value) ? Kind.RightToLeft
            : Rune.IsLetter(rune) ? Kind.LeftToRight : Kind.Neutral;
    }

    /// <summary>Numbers among letters that run to the left still run to the right; signs go with the letters on both sides.</summary>
    static void SetLevels(int whole)
    {
        var before = whole == 0 ? Kind.LeftToRight : Kind.RightToLeft;
        for (int i = 0; i < pieces.Count; i++)
        {
            var piece = pieces[i];
            if (piece.Kind is Kind.LeftToRight or Kind.RightToLeft) before = piece.Kind;
            int level = piece.Kind switch
            {
                Kind.RightToLeft => 1,
                Kind.Digit => before == Kind.RightToLeft ? 2 : whole,
                Kind.Neutral when before == Kind.RightToLeft => LevelOfSign(i, whole),
                _ => whole,
            };
            pieces[i] = piece with { Level = level };
        }
    }

    static int LevelOfSign(int at, int whole)
    {
        if (at > 0 && at + 1 < pieces.Count && pieces[at - 1].Kind == Kind.Digit && pieces[at + 1].Kind == Kind.Digit) return 2; // 3.5
        int next = pieces.FindIndex(at, piece => piece.Kind != Kind.Neutral);
        return next >= 0 && pieces[next].Kind != Kind.LeftToRight ? 1 : whole;
    }

    static void Turn(int level)
    {
        for (int i = 0; i < pieces.Count; i++)
        {
            int end = i;
            while (end < pieces.Count && pieces[end].Level >= level) end++;
            if (end == i) continue;
            pieces.Reverse(i, end - i);
            i = end;
        }
    }
}
