/*
 * Answers IProduct from values set in a file; those answers are virtual, so a subclass can replace
 * each of them.
 */
using Runtime.Ui;

namespace Halcyra.Economy;

/// <summary>A product that is described by a file.</summary>
public class Product : DataAsset, IProduct
{
    public CurrencyAmount[] Prices = [];

    [Setting, PermanentId] string id = "";
    [Setting] string name = "";
    [Setting] PaywallSettings paywallSettings = new();
    [Setting] Sprite? icon;

    public new virtual string Id => id;
    public new virtual string Name => name;
    public virtual Sprite? Icon => icon;
    public virtual PaywallSettings PaywallSettings => paywallSettings;

    public virtual int GetPrice(CurrencyType type) => Prices.In(type) ?? 0;
    /// <summary>
    /// The array itself, not a copy: a caller that changes it changes the product's prices.
    /// </summary>
    public virtual CurrencyAmount[] GetPrices() => Prices;
    /// <summary>
    /// A new receipt reads PaywallSettings while it is constructed, so an override of that must
    /// already work here.
    /// </summary>
    public virtual Receipt CreateReceipt(bool isNewlyPurchased) => new(this, isNewlyPurchased);
}
