/*
 * Builds the JSON text that goes with offer analytics events. ToJson nests Object and List: a
 * product list takes the offer's products of one type, and becomes [] if there are none. The offer
 * must have an IapProduct, which TrackOfferEvent checks beforehand.
 */
using System.Globalization;
using Halcyra.Commerce;

namespace Brakka.Commerce;

/// <summary>An offer as a line of JSON, for those who look at what players buy.</summary>
public static class AnalyticsOffer
{
    public static string ToJson(Offer offer) => Object(
        ("price", MathF.Round(offer.IapProduct!.ReferencePrice)),
        ("value", MathF.Round(offer.Value)),
        ("removesAds", offer.Products.Any(product => product is RemoveAdsOfferProduct) ? "true" : "false"),
        ("wasAccepted", offer.WasAccepted ? "true" : "false"),
        ("products", Object(
            ("customizations", List<ModificationOfferProduct>(offer, product => $"{product.Modification.OrNull()?.NumId}")),
            ("cars", List<CarOfferProduct>(offer, product => $"{product.Car.OrNull()?.NumId}")),
            ("drivers", List<DriverOfferProduct>(offer, product => Object(("level", product.Driver!.Stats.Level), ("expertise", product.Driver.Stats.Expertise)))),
            ("currencies", List<CurrencyOfferProduct>(offer, product => Object(("type", (int)product.CurrencyAmount.CurrencyType), ("amount", product.CurrencyAmount.Amount)))))));

    /// <summary>
    /// Values go in without quotes, so nested objects and "true" stay JSON rather than strings:
    /// ("level", 3) gives "level":3. The invariant culture keeps a decimal comma out of numbers.
    /// </summary>
    static string Object(params (string Name, object Value)[] members) =>
        $"{{{string.Join(',', members.Select(member => string.Create(CultureInfo.InvariantCulture, $"\"{member.Name}\":{member.Value}")))}}}";

    static string List<T>(Offer offer, Func<T, string> write) => $"[{string.Join(',', offer.Products.OfType<T>().Select(write))}]";
}
