using System.Globalization;
using Halcyra.Economy;

namespace Halcyra.Commerce;

/// <summary>
/// Fills an offer: it finds the product of the store that costs about as much, and spends the offer's value on what the
/// player wants most, and on money.
/// </summary>
public class OfferBuilder(MonetizationManager monetizationManager)
{
    /// <summary>Below that, everybody gets the same share.</summary>
    const float DesireWeightDeadzone = 0.001f;

    readonly List<Desire> eligibleDesires = [];

    /// <summary>The last one that was looked at.</summary>
    public Offer? Offer { get; private set; }

    static Currency Currency => ShopManager.Instance.GetCurrency(CurrencyType.Soft)!;

    /// <summary>The share of the value that goes into things rather than money.</summary>
    static float ProductRatio => Math.Clamp(OfferModule.ProductToCurrencyRatio.Value, 0, 1);

    public Offer? Build(float price) => Build(price, price * OfferModule.GetPriceValueRatio(price));

    public Offer? Build(float price, float value)
    {
        var offer = new Offer(price, value);
        return Validate(offer) ? offer : null;
    }

    /// <summary>Fills it, once. False for an offer that can't be made.</summary>
    public bool Validate(Offer offer)
    {
        if (offer.HasBeenValidated)
        {
            if (offer.IsValid) ReplaceStaleProducts(offer);
            return offer.IsValid;
        }
        offer.IsValid = ValidateInternal(offer);
        offer.HasBeenValidated = true;
        return offer.IsValid;
    }

    public bool ValidateInternal(Offer offer)
    {
        Offer = offer;
        if (!ValidateOffer(offer)) return false;
        BuildOfferContent(offer);
        return true;
    }

    // Price and value

    bool ValidateOffer(Offer offer)
    {
        if (offer.RawPrice <= 0) return Refuse("The price of the offer is not set.");
        if (!ValidateIapProduct(offer)) return false;
        float price = offer.IapProduct!.ReferencePrice;
        if (price <= 0) return Refuse("The IAP price of the offer is not set.");
        if (offer.Value <= 0 && !FindValue(offer, price)) return false;
        float factor = price / offer.RawPrice, value = offer.Value * factor;
        OfferModule.LogDebug(string.Create(CultureInfo.InvariantCulture, $"[Offer validation] Adjusted price from {offer.RawPrice} to {price} to match with an IAP product ")
            + string.Create(CultureInfo.InvariantCulture, $"(factor {factor}). Value was adjusted from {offer.Value} to {value} accordingly."));
        offer.Value = value;
        if (price > value) Warn(string.Create(CultureInfo.InvariantCulture, $"Offer has a value lower than its price. Value: {value}, price: {price}."));
        return true;
    }

    protected virtual bool ValidateIapProduct(Offer offer)
    {
        if (!offer.IapProduct.Exists()) offer.SetIapProduct(FindSuitableIapProduct(offer.RawPrice));
        return offer.IapProduct.Exists();
    }

    /// <summary>The one that costs about as much; of two that are as near, the later.</summary>
    Product? FindSuitableIapProduct(float price)
    {
        if (!monetizationManager.OfferIapDatabase.Exists())
        {
            Warn("Could not find a suitable IAP product because the IAP product database is null.");
            return null;
        }
        return monetizationManager.OfferIapDatabase.Products.Reverse().MinBy(product => MathF.Abs(product.ReferencePrice - price));
    }

    /// <summary>Whoever wrote the offer left its value open: it is that of what is in it, or the usual one.</summary>
    static bool FindValue(Offer offer, float price)
    {
        if (offer.Products.Count > 0 && offer.Products.All(product => product.IsValid))
        {
            offer.Value = Currency.ToRealCurrency(offer.Products.Sum(product => product.GetValue()));
            if (offer.Value > 0) return true;
            Warn("Encountered a negative offer value even though all products are reported to be valid.");
        }
        float ratio = OfferModule.GetPriceValueRatio(price);
        offer.Value = price * ratio;
        return offer.Value > 0 || Refuse(string.Create(CultureInfo.InvariantCulture, $"The offer's value is invalid after applying the price-value ratio. PVR: {ratio}"));
    }

    // Content. All budgets are dollars.

    void BuildOfferContent(Offer offer)
    {
        int productBudget = Math.Max(Currency.FromRealCurrency(ProductRatio * offer.Value), 0);
        int surplus = offer.Products.Count == 0 ? AddDesireProducts(offer, productBudget) : ValidateOfferProducts(offer, productBudget);
        AddCurrencyProducts(offer, surplus + Currency.FromRealCurrency((1 - ProductRatio) * offer.Value));
        // What found no place isn't worth anything to the player.
        offer.Value = Math.Min(offer.Value, Currency.ToRealCurrency(offer.Products.Sum(product => product.GetValue())));
    }

    float GetEligibleDesires()
    {
        eligibleDesires.Clear();
        foreach (var desire in monetizationManager.GetDesiresDescending())
            if (eligibleDesires.Count < OfferModule.MaxDesiresPerOffer.Value && desire.CanCreateOfferProducts) eligibleDesires.Add(desire);
        return eligibleDesires.Sum(desire => desire.Weight);
    }

    /// <summary>Returns what is left of the budget.</summary>
    int AddDesireProducts(Offer offer, int productBudget)
    {
        float totalWeight = GetEligibleDesires();
        if (eligibleDesires.Count == 0) return productBudget;
        int carry = 0;
        foreach (var desire in eligibleDesires)
        {
            int budget = carry + (int)MathF.Round(ShareOf(desire, totalWeight, eligibleDesires.Count) * productBudget);
            if (!desire.TryCreateOfferProducts(budget, out var products, out int usedValue))
            {
                carry = budget;
                continue;
            }
            if (usedValue == 0 || usedValue > budget)
            {
                Log.Warning(usedValue == 0 ? $"Desire \"{desire.Name}\" generated products with a value of zero. Ignoring the products."
                    : $"Desire \"{desire.Name}\" used more than the maximum allowed budget whilst generating offer products. Ignoring the resulting offer products.");
                return budget; // The player pays for it: it becomes money.
            }
            foreach (var product in products) offer.AddProduct(product);
            carry = budget - usedValue;
        }
        return carry;
    }

    static float ShareOf(Desire desire, float totalWeight, int count) => totalWeight < DesireWeightDeadzone ? 1f / count : desire.Weight / totalWeight;

    /// <summary>For offers that came with their products. Returns what is left of the budget.</summary>
    int ValidateOfferProducts(Offer offer, int budget)
    {
        monetizationManager.UpdateDesires(); // Or they would choose from what there was the last time.
        foreach (var product in offer.Products.ToArray())
        {
            if ((product.IsValid || RepairOfferProduct(product, budget)) && product.GetValue() <= budget)
            {
                budget -= product.GetValue();
                continue;
            }
            offer.RemoveProduct(product);
            if (OfferModule.EnableDebugging)
                Warn($"Removed offer product \"{product.Name}\" because it is too expensive. Product soft value: {product.GetValue()}.");
        }
        return budget;
    }

    bool RepairOfferProduct(OfferProduct product, int budget)
    {
        if (monetizationManager.TryGetDesire(product.Template, out var desire)) return desire.RepairProduct(product, budget);
        OfferModule.LogError($"[Offer validation] FAILED: could not fix invalid product \"{product}\" because no associated desire could be found.");
        return false;
    }

    /// <summary>An offer of a chain may have waited for days: what the player got meanwhile gives way to something as good, or to money.</summary>
    void ReplaceStaleProducts(Offer offer)
    {
        if (offer.Products.All(product => product.IsValid)) return;
        monetizationManager.UpdateDesires();
        foreach (var product in offer.Products.Where(product => !product.IsValid).ToArray())
        {
            int value = product.GetValue(), rest = RepairOfferProduct(product, value) ? value - product.GetValue() : value;
            if (!product.IsValid) offer.RemoveProduct(product);
            AddMoney(offer, rest);
        }
    }

    /// <summary>To the dollars that the offer holds, or as new ones.</summary>
    void AddMoney(Offer offer, int softAmount)
    {
        if (offer.Products.OfType<CurrencyOfferProduct>().FirstOrDefault() is { } money) money.AddAmount(new(CurrencyType.Soft, softAmount));
        else AddCurrencyProducts(offer, softAmount);
    }

    void AddCurrencyProducts(Offer offer, int currencyBudget)
    {
        var desires = monetizationManager.DesireDatabase.OrNull()?.CurrencyDesires ?? [];
        foreach (var desire in desires) desire.UpdateWeight();
        float totalWeight = desires.Sum(desire => desire.Weight);
        int remaining = 0;
        foreach (var desire in desires)
        {
            remaining += (int)MathF.Round(ShareOf(desire, totalWeight, desires.Length) * currencyBudget);
            if (!desire.ProductTemplate.Exists())
                OfferModule.LogError("[Offer building] Encountered an error whilst building an offer: failed to retrieve currency products from offer "
                    + $"because the provided currency desire \"{((DataAsset)desire).Name}\" has no product template.");
            else if (offer.Products.OfType<CurrencyOfferProduct>().FirstOrDefault(product => product.Template == desire.ProductTemplate) is { } present)
            {
                int added = desire == desires[^1] ? remaining : Math.Max(remaining - present.GetAmount(CurrencyType.Soft), 0);
                remaining -= added;
                present.AddAmount(new(CurrencyType.Soft, added));
            }
            else if (desire.TryCreateOfferProducts(remaining, out var products, out int usedValue))
            {
                foreach (var product in products) offer.AddProduct(product);
                remaining = Math.Max(remaining - usedValue, 0);
            }
        }
        if (remaining > 0) OfferModule.LogDebug($"[Offer validation] Discarded a total of {remaining} soft currency surplus.");
    }

    static void Warn(string message) => OfferModule.LogWarning($"[Offer validation] {message}");

    static bool Refuse(string message)
    {
        Warn(message);
        return false;
    }
}
