using System.Diagnostics.CodeAnalysis;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>Makes offers, and remembers them.</summary>
public class OfferModule() : StandardFileModule("OFFER")
{
    public static OfferModule? Instance { get; protected set; }

    /// <summary>It is too early for another one.</summary>
    public bool AreOffersOnCooldown() => true;

    public bool TryCreateOffer([NotNullWhen(true)] out Offer? offer) => TryCreateOffer(skipCooldown: false, out offer);

    public virtual bool TryCreateOffer(bool skipCooldown, [NotNullWhen(true)] out Offer? offer)
    {
        offer = null;
        return false;
    }

    protected override void Save(Node moduleNode) { }
    protected override void Load(Node moduleNode) { }
}
