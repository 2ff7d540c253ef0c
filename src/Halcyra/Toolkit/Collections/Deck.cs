namespace Halcyra.Toolkit;

/// <summary>Deals in random order: nothing comes again before everything else was dealt, and never twice in a row.</summary>
public sealed class Deck<T>
{
    readonly List<T> cards = [];
    int dealt;

    public void Fill(IEnumerable<T> all)
    {
        cards.Clear();
        cards.AddRange(all);
        dealt = cards.Count;
    }

    public T Deal()
    {
        if (dealt == cards.Count)
        {
            var last = cards[^1];
            cards.Shuffle();
            if (EqualityComparer<T>.Default.Equals(cards[0], last)) (cards[0], cards[^1]) = (cards[^1], cards[0]);
            dealt = 0;
        }
        return cards[dealt++];
    }
}
