using System.Globalization;
using System.Xml;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>
/// Offers that were written by hand, and come one after another. Each chain has a higher id than the one before, so that
/// it is seen once.
/// </summary>
public sealed class OfferChain(int id = -1)
{
    const int IdKey = 0, ReplaceExistingKey = 1;
    const string OffersNodeName = "OFFERS";

    /// <summary>Of a chain's text, which comes from outside.</summary>
    const int LongestText = 64 * 1024;

    readonly List<Offer> offers = [];

    public int Id { get; private set; } = id;

    /// <summary>It doesn't wait for the end of the one before.</summary>
    public bool ReplaceExisting { get; set; }

    public IReadOnlyList<Offer> Offers => offers;

    public void AddOffer(Offer offer)
    {
        if (offer.Chain is not null)
        {
            Log.Warning($"Can't add offer to chain {Id} because it has already been assigned.");
            return;
        }
        offers.Add(offer);
        offer.Chain = this;
    }

    public void RemoveOffer(Offer offer)
    {
        if (offer.Chain != this) return;
        offers.Remove(offer);
        offer.Chain = null;
    }

    /// <exception cref="FormatException">It asks for something that isn't there, or can't be meant.</exception>
    /// <exception cref="XmlException">The text is no well-formed XML.</exception>
    public static OfferChain Parse(string xml, OfferModule offerModule)
    {
        if (xml.Length > LongestText) throw new FormatException($"It is longer than {LongestText} letters.");
        var root = SafeXml.Parse(xml);
        var chain = new OfferChain(root.Attribute("id") is not { } id ? -1 : int.TryParse(id.Value, CultureInfo.InvariantCulture, out int number) ? number : 0)
        {
            ReplaceExisting = bool.TryParse(root.Attribute("replace-existing")?.Value, out bool replaces) && replaces,
        };
        foreach (var element in root.Element("offers")?.Elements() ?? [])
        {
            var offer = new Offer();
            offer.Parse(element, offerModule);
            chain.AddOffer(offer);
        }
        return chain;
    }

    public void Save(Node node)
    {
        node.GetIntAttributes().SetPackedUInt32(IdKey, (uint)Id);
        node.GetIntAttributes().SetBool(ReplaceExistingKey, ReplaceExisting);
        var offersNode = node.CreateNode(OffersNodeName);
        for (int i = 0; i < offers.Count; i++) offers[i].Save(offersNode.CreateNode($"{i}"));
    }

    public static OfferChain Load(Node node, OfferModule offerModule)
    {
        var attributes = node.GetIntAttributes();
        var chain = new OfferChain((int)attributes.GetPackedUInt32(IdKey, 0)) { ReplaceExisting = attributes.GetBool(ReplaceExistingKey, false) };
        foreach (var offerNode in node.FindNodes(OffersNodeName))
        {
            var offer = new Offer();
            offer.Load(offerNode, offerModule);
            chain.AddOffer(offer);
        }
        return chain;
    }

    public override string ToString() => $"ID: {Id}, replace existing: {ReplaceExisting}, offers:\n{string.Concat(offers.Select(offer => $"- {offer}"))}";
}
