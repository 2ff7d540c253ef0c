using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>The last offers that the player has answered, the oldest first: what the next one costs follows from them.</summary>
public sealed class OfferHistory(OfferModule offerModule, int maxSize) : StandardFileModule("OFFER_HISTORY")
{
    readonly List<Offer> offers = [];

    public int MaxSize { get; set; } = maxSize;
    public int Count => offers.Count;
    public Offer? Latest => offers.LastOrDefault();
    public IReadOnlyList<Offer> Offers => offers;

    /// <summary>Always has room for the newest one.</summary>
    public void AddOfferRecord(Offer offer)
    {
        offers.RemoveRange(0, Math.Max(0, Count - Math.Max(MaxSize, 1) + 1));
        offers.Add(offer);
    }

    public Offer? GetOfferRecord(int index) => index >= 0 && index < Count ? offers[index] : null;

    public void RemoveOfferRecord(int index)
    {
        if (index >= 0 && index < Count) offers.RemoveAt(index);
    }

    public void Clear() => offers.Clear();

    /// <summary>Those that were declined count as nothing.</summary>
    public float GetAcceptedPricesAverage() => Count == 0 ? 0 : offers.Where(offer => offer.WasAccepted).Sum(offer => offer.RawPrice) / Count;

    protected override void Save(Node moduleNode)
    {
        for (int i = 0; i < Count; i++) offers[i].Save(moduleNode.CreateNode($"{i}"));
    }

    protected override void Load(Node moduleNode)
    {
        offers.Clear();
        foreach (var node in moduleNode.ChildNodes)
        {
            var offer = new Offer();
            offer.Load(node, offerModule);
            AddOfferRecord(offer);
        }
    }
}
