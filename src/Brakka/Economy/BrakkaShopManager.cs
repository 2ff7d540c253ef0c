/*
 * Extends the shop with parts and boosts, level-dependent prices and pictures for sums of money.
 * GetPrice picks the regular or the black market price; Purchase charges it through the base class
 * and, for hard currency, can complete the delivery at once. CompletePaywall and
 * OnPaywallCompletedInternal report how the wait for a part ended. LoadProducts registers the
 * products, which has to happen before a profile is read.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Brakka.Garage;
using Brakka.Storage;
using Halcyra.Economy;
using Runtime.Ui;

namespace Brakka.Economy;

/// <summary>
/// Also sells what cars are fitted with. What the player's level doesn't allow yet has a price on the black market, in
/// gears; and who pays in gears doesn't wait for the delivery.
/// </summary>
[InitialisedAtStart]
public sealed class BrakkaShopManager : ShopManager
{
    static readonly ConCommand completeDeliveries = new("shop_deliveries_complete", CompleteDeliveries, "Completes all active deliveries.", ConFlags.Development);

    public bool SkipHardCurrencyPaywalls = true;
    /// <summary>
    /// The three rates fit together: 1000 soft are 20 hard, or 25 on the black market, and 20 hard
    /// times 1.25 are 25 too. Change one alone and the black market price depends on the currency
    /// it starts from.
    /// </summary>
    public float SoftToHardConversionRate = 0.02f;
    public float SoftToBlackHardConversionRate = 0.025f;
    public float HardToBlackHardConversionRate = 1.25f;

    /// <summary>From here on a picture shows all the money there is.</summary>
    public int SoftCurrencyUpperLimit = 100_000, HardCurrencyUpperLimit = 1000;

    /// <summary>Pictures of money, from little to much.</summary>
    public Sprite[] SoftCurrencySprites = [], HardCurrencySprites = [], MixedCurrencySprites = [];

    public static new BrakkaShopManager Instance => (BrakkaShopManager)ShopManager.Instance;

    public float HardToSoftConversionRate => 1 / SoftToHardConversionRate;

    /// <summary>The player wanted something that he can't pay.</summary>
    public static event Action<CurrencyType>? OnInsufficientCurrency;

    // Prices

    public CurrencyAmount GetPrice(IBrakkaProduct product, CurrencyType type) => GetPrice(product, type, out _);

    /// <summary>What the player pays at his level.</summary>
    public CurrencyAmount GetPrice(IBrakkaProduct product, CurrencyType type, out bool usedBlackMarket)
    {
        // Without a profile the comparison with null is false, so the regular price holds, as it
        // does when the level just meets the requirement.
        usedBlackMarket = BrakkaPlayerProfile.Instance?.Level < product.LevelRequirement;
        // The black market ignores the requested type and answers in hard currency, so callers
        // have to take the currency from the result.
        return usedBlackMarket ? new(CurrencyType.Hard, GetBlackMarketPrice(product)) : new(type, product.GetPrice(type));
    }

    /// <summary>In gears, from the first currency in which it has a price.</summary>
    public int GetBlackMarketPrice(IProduct product)
    {
        // The order of the database decides when a product has several prices; those of 0 are
        // passed over, and 0 comes back if there is no other.
        foreach (var currency in EconomyManager.Instance.CurrencyDatabase.Currencies)
            if (product.GetPrice(currency.CurrencyType) is not 0 and var price) return GetBlackMarketPrice(price, currency.CurrencyType);
        return 0;
    }

    /// <summary>
    /// MathF.Round takes halves to the even number: 2 hard become 2.5 and so 2, while 6 become 7.5
    /// and so 8. Other currencies give 0.
    /// </summary>
    public int GetBlackMarketPrice(int regularPrice, CurrencyType type) => type switch
    {
        CurrencyType.Hard => (int)MathF.Round(HardToBlackHardConversionRate * regularPrice),
        CurrencyType.Soft => (int)MathF.Round(SoftToBlackHardConversionRate * regularPrice),
        _ => 0,
    };

    public CurrencyAmount GetBlackMarketPrice(CurrencyAmount price) => new(CurrencyType.Hard, GetBlackMarketPrice(price.Amount, price.CurrencyType));

    // Buying

    public override bool Purchase(Receipt receipt, CurrencyType type, int price)
    {
        if (!base.Purchase(receipt, type, price)) return false;
        // Comes after the charge, so a refused purchase never completes a delivery; a receipt with
        // nothing left to wait for is left alone.
        if (type == CurrencyType.Hard && SkipHardCurrencyPaywalls && !receipt.HasCompletedPaywall) CompletePaywall(receipt);
        return true;
    }

    public override bool Purchase(CurrencyAmount price)
    {
        if (base.Purchase(price)) return true;
        // Every refusal by the base class is announced as a lack of this currency.
        OnInsufficientCurrency.InvokeEach(price.CurrencyType);
        return false;
    }

    // Deliveries

    public ModificationReceipt? GetModificationReceipt(Modification modification, CarSlot carSlot) =>
        GetReceipts(modification).OfType<ModificationReceipt>().FirstOrDefault(receipt => receipt.GetCarSlot() == carSlot);

    /// <summary>
    /// False both when there is no receipt for this car slot and when its wait is over; the same
    /// part may still be on its way to another car.
    /// </summary>
    public bool HasActivePaywall([NotNullWhen(true)] Modification? modification, CarSlot carSlot) =>
        modification.Exists() && GetModificationReceipt(modification, carSlot) is { HasCompletedPaywall: false };

    public override bool CompletePaywall(CurrencyType type, Receipt receipt)
    {
        // Read before the base call, so that the event reports the price as it stood before
        // completion.
        int price = receipt.Product.PaywallSettings.GetCompletionPrice(type);
        if (!base.CompletePaywall(type, receipt)) return false;
        if (receipt.Product is Modification modification)
            AnalyticsManager.TrackEvent("garage.modification.paywall.skipped",
                [new("modification", modification.Id), new("currency", type.ToString()), new("price", price), HoursOf(modification)]);
        return true;
    }

    protected override void OnPaywallCompletedInternal(Receipt receipt, bool expired)
    {
        base.OnPaywallCompletedInternal(receipt, expired);
        // Reports only waits that ran out; a skipped one is reported by CompletePaywall, with its
        // currency and price.
        if (expired && receipt.Product is Modification modification)
            AnalyticsManager.TrackEvent("garage.modification.paywall.expired", [new("modification", modification.Id), HoursOf(modification)]);
    }

    /// <summary>
    /// The invariant culture keeps the figures uniform: 90 minutes are sent as 1.5 in every
    /// language.
    /// </summary>
    static EventParameter HoursOf(Modification modification) =>
        new("duration_hrs", modification.PaywallSettings.ToTimeSpan().TotalHours.ToString(CultureInfo.InvariantCulture));

    static void CompleteDeliveries()
    {
        // Walks a copy, since completing a receipt may change the collection it comes from.
        foreach (var receipt in Instance.GetReceipts().ToArray()) Instance.CompletePaywall(receipt);
    }

    /// <summary>Before any profile is read, or the shop would throw away purchases that wait.</summary>
    protected override void LoadProducts()
    {
        base.LoadProducts();
        foreach (var modification in GarageManager.Instance.Modifications) AddProduct(modification);
        foreach (var boost in GarageManager.Instance.Boosts) AddProduct(boost);
    }

    // Pictures

    public Sprite? GetCurrencySprite(CurrencyAmount amount) => amount.CurrencyType switch
    {
        CurrencyType.Hard => GetCurrencySprite(amount.Amount, HardCurrencyUpperLimit, HardCurrencySprites),
        CurrencyType.Soft => GetCurrencySprite(amount.Amount, SoftCurrencyUpperLimit, SoftCurrencySprites),
        _ => null,
    };

    /// <summary>One picture for all of it, as large as the dollars in it.</summary>
    public Sprite? GetCurrencySprite(CurrencyAmount[] amounts)
    {
        // Takes the largest single amount, not the sum: 3000 and 5000 soft count as 5000.
        int soft = LargestOf(CurrencyType.Soft), hard = LargestOf(CurrencyType.Hard);
        // Soft currency alone sets the size when there is any; hard currency beside it only
        // switches to the mixed pictures.
        if (soft > 0) return GetCurrencySprite(soft, SoftCurrencyUpperLimit, hard > 0 ? MixedCurrencySprites : SoftCurrencySprites);
        return hard > 0 ? GetCurrencySprite(hard, HardCurrencyUpperLimit, HardCurrencySprites) : null;

        // The added 0 is the answer when no amount has this type, as Max throws on an empty
        // sequence of numbers.
        int LargestOf(CurrencyType type) => amounts.Where(amount => amount.CurrencyType == type).Select(amount => amount.Amount).Append(0).Max();
    }

    /// <summary>
    /// Each picture covers an equal share of the limit: with 5 pictures and 100,000 that is 20,000,
    /// so 45,000 shows index 2. The clamp keeps 100,000 and more at index 4, and negative amounts
    /// at 0.
    /// </summary>
    public static Sprite? GetCurrencySprite(int amount, int upperLimit, Sprite[] sprites) => sprites.Length == 0 ? null
        : sprites[(int)Math.Clamp(MathF.Floor(amount / ((float)upperLimit / sprites.Length)), 0, sprites.Length - 1)];
}
