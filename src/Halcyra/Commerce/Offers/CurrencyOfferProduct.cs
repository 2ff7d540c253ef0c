/*
 * Holds an amount of one currency as something that an offer can contain. The template sets the
 * currency and starts the amount at zero; Parse, Load, AddAmount or a CurrencyDesire then fills it
 * in. Until the amount is above zero the product isn't valid, and OfferBuilder has it repaired or
 * takes it out. ShopManager converts between currencies, so that products can be compared by their
 * value in soft currency.
 */
using System.Globalization;
using System.Xml.Linq;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Halcyra.Commerce;

public class CurrencyOfferProductTemplate : OfferProductTemplate
{
    public CurrencyType CurrencyType;

    /// <summary>
    /// Sealed so that a derived template can only replace CreateProductInternal, and the currency
    /// type is set whatever that returns.
    /// </summary>
    public sealed override OfferProduct CreateProduct()
    {
        var product = CreateProductInternal();
        product.CurrencyAmount = new(CurrencyType, 0);
        return product;
    }

    protected virtual CurrencyOfferProduct CreateProductInternal() => new(this);
}

/// <summary>Some money in an offer.</summary>
public class CurrencyOfferProduct(CurrencyOfferProductTemplate template) : OfferProductImplementation<CurrencyOfferProductTemplate>(template)
{
    const int CurrencyTypeKey = 50, AmountKey = 51;

    /// <summary>More than that is a mistake of whoever wrote the chain, or worse.</summary>
    const int HighestAmount = 1_000_000;

    public CurrencyAmount CurrencyAmount { get; set; }
    public Currency? Currency => CurrencyAmount.Currency;

    public override string Name => GetName();
    public override Sprite? Sprite => GetSprite();

    public virtual string GetName() => $"pack of {Currency.OrNull()?.Name.Plural}";
    public virtual Sprite? GetSprite() => Currency.OrNull()?.Icons.Default.Sprite;

    public int GetAmount(CurrencyType type) => ShopManager.Instance.ConvertCurrency(CurrencyAmount, type).Amount;

    public void AddAmount(CurrencyAmount amount)
    {
        if (amount.Amount <= 0) return;
        // Converted first, because the product keeps its own currency type whatever comes in.
        int added = ShopManager.Instance.ConvertCurrency(amount, CurrencyAmount.CurrencyType).Amount;
        CurrencyAmount = new(CurrencyAmount.CurrencyType, CurrencyAmount.Amount + added);
    }

    public override bool GetIsValid() => CurrencyAmount.Amount > 0;
    public override int GetValue() => GetAmount(CurrencyType.Soft);

    public override void GiveToPlayer()
    {
        if (PlayerProfile.Main is { } profile) profile.Economy.AdjustCurrencyAmount(CurrencyAmount);
        else Log.Warning("Can't give currency product to the player because the player's profile is not loaded.");
    }

    public override void Save(Node node)
    {
        base.Save(node);
        node.GetIntAttributes().SetPackedUInt32(CurrencyTypeKey, (uint)CurrencyAmount.CurrencyType);
        node.GetIntAttributes().SetPackedUInt32(AmountKey, (uint)CurrencyAmount.Amount);
    }

    public override void Load(Node node)
    {
        base.Load(node);
        var attributes = node.GetIntAttributes();
        // Replaces the type that the template set, too. With no amount stored it becomes zero,
        // which makes the product invalid.
        CurrencyAmount = new((CurrencyType)attributes.GetPackedUInt32(CurrencyTypeKey, 0), (int)attributes.GetPackedUInt32(AmountKey, 0));
    }

    public override void Parse(XElement element)
    {
        base.Parse(element);
        // A missing or unreadable amount leaves the zero from CreateProduct: "500" gives 500,
        // "abc" changes nothing, and "1000001" throws below.
        if (!int.TryParse(element.Attribute("amount")?.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out int amount)) return;
        if (amount is < 0 or > HighestAmount) throw new FormatException($"No offer holds {amount} of a currency.");
        CurrencyAmount = new(CurrencyAmount.CurrencyType, amount);
    }

    public override string ToString() => $"{base.ToString()} currency type: {CurrencyAmount.CurrencyType}, amount: {CurrencyAmount.Amount}";
}
