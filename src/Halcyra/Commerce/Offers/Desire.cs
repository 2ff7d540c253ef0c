using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Text;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>One thing that players may want: it says how much they do now, and puts it into offers.</summary>
public abstract class Desire : DataAsset
{
    public new string Name = "";
    public float WeightMultiplier = 1;

    /// <summary>As it was last worked out.</summary>
    public float Weight { get; private set; }

    /// <summary>Where it keeps what it remembers.</summary>
    public abstract string NodeName { get; }

    public bool CanCreateOfferProducts => CanCreateOfferProductsInternal();

    public abstract OfferProductTemplate? GetProductTemplate();

    /// <summary>Once, when the game has loaded it.</summary>
    public virtual void Initialize() { }

    internal void UpdateWeight() => Weight = GetWeightInternal() * WeightMultiplier;

    protected abstract float GetWeightInternal();
    protected abstract bool CanCreateOfferProductsInternal();

    /// <summary>What is worth the price at most, and how much. Both are dollars.</summary>
    public abstract bool TryCreateOfferProducts(int maxPrice, [NotNullWhen(true)] out IReadOnlyList<OfferProduct>? products, out int totalProductValue);

    /// <summary>Puts something else into a product that isn't valid.</summary>
    public abstract bool RepairProduct(OfferProduct product, int softBudget);

    public virtual void Save(Node node) { }
    public virtual void Load(Node node) { }

    public virtual void AppendDebug(StringBuilder text) => text.Append(CultureInfo.InvariantCulture, $"{Name}: {Weight}\n");
}

public abstract class DesireImplementation<TProduct, TProductTemplate> : Desire where TProduct : OfferProduct where TProductTemplate : OfferProductTemplate
{
    public TProductTemplate? ProductTemplate;

    public override OfferProductTemplate? GetProductTemplate() => ProductTemplate;

    protected TProduct CreateOfferProduct() => OfferModule.CreateOfferProduct<TProduct>(ProductTemplate!)!;

    public override bool TryCreateOfferProducts(int maxPrice, [NotNullWhen(true)] out IReadOnlyList<OfferProduct>? products, out int totalProductValue)
    {
        var product = CreateOfferProduct();
        products = TryFillOfferProduct(product, maxPrice, out totalProductValue) ? [product] : null;
        return products is not null;
    }

    public override bool RepairProduct(OfferProduct product, int softBudget) => product is TProduct known && TryFillOfferProduct(known, softBudget, out _);

    /// <summary>Chooses what it is, for the price at most, and tells its value.</summary>
    protected abstract bool TryFillOfferProduct(TProduct product, int maxPrice, out int totalSoftValue);
}

/// <summary>Money: the less one has, the more one wants it.</summary>
public abstract class CurrencyDesire(CurrencyType currencyType, string nodeName) : DesireImplementation<CurrencyOfferProduct, CurrencyOfferProductTemplate>
{
    /// <summary>Who has the first amount wants it most, who has the second doesn't.</summary>
    public Vector2 AmountRange;

    public int MinimumOfferAmount;

    /// <summary>So many digits at the end are zeros.</summary>
    public int TruncateDigits = 1;

    public override string NodeName => nodeName;

    protected override float GetWeightInternal() =>
        PlayerProfile.Main is { } profile ? 1 - Maths.InverseLerp(AmountRange.X, AmountRange.Y, profile.GetCurrencyAmount(currencyType)) : 0;

    protected override bool CanCreateOfferProductsInternal() => true;

    protected override bool TryFillOfferProduct(CurrencyOfferProduct product, int maxPrice, out int totalSoftValue)
    {
        totalSoftValue = 0;
        int budget = ShopManager.Instance.ConvertCurrency(new(CurrencyType.Soft, maxPrice), currencyType).Amount;
        int step = (int)Math.Pow(10, TruncateDigits), amount = budget / step * step;
        product.CurrencyAmount = new(currencyType, amount);
        if (product.GetValue() > maxPrice) product.CurrencyAmount = new(currencyType, amount -= step); // The conversion has rounded up.
        if (amount < Math.Max(MinimumOfferAmount, 1)) return false;
        totalSoftValue = product.GetValue();
        return true;
    }
}

public sealed class CashDesire() : CurrencyDesire(CurrencyType.Soft, "CASH");

public sealed class GearDesire() : CurrencyDesire(CurrencyType.Hard, "GEAR");

public sealed class DesireDatabase : DataAsset
{
    public List<Desire> Desires = [];

    /// <summary>They share what is left for money.</summary>
    public CurrencyDesire[] CurrencyDesires = [];
}

/// <summary>Where desires keep what they remember.</summary>
[InitialisedAtStart]
public sealed class DesireModule(MonetizationManager manager) : StandardFileModule("DESIRE_TRACKING")
{
    const string DesiresNodeName = "DESIRES";

    static readonly BoolConVar debug = new("mtz_desire_debug", false);

    protected override void Save(Node moduleNode)
    {
        var node = moduleNode.CreateNode(DesiresNodeName);
        foreach (var desire in manager.Desires) desire.Save(node.CreateNode(desire.NodeName));
    }

    protected override void Load(Node moduleNode)
    {
        if (moduleNode.FindChildNode(DesiresNodeName) is not { } node) return;
        foreach (var desire in manager.Desires)
            if (node.FindChildNode(desire.NodeName) is { } own) desire.Load(own);
    }

    public void AppendDebug(StringBuilder text)
    {
        if (!debug.Value) return;
        manager.UpdateDesires();
        text.Append("=== Desires ===\n");
        foreach (var desire in manager.Desires) desire.AppendDebug(text.Append("- "));
    }
}
