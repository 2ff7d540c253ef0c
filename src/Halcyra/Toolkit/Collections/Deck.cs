namespace Halcyra.Toolkit;

/// <summary>Deals in random order: nothing comes again before everything else was dealt.</summary>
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
            cards.Shuffle();
            dealt = 0;
        }
        return cards[dealt++];
    }
}
