using System.Globalization;
using System.Text;
using System.Xml.Linq;
using Halcyra.Storage;

namespace Halcyra.Commerce;

/// <summary>A bundle made for this player, sold as one product of the store. Its price and value are real money.</summary>
public class Offer(float price, float value)
{
    /// <summary>More than that is a mistake of whoever wrote the chain, or worse.</summary>
    const float HighestPrice = 1000;

    const int HasBeenValidatedKey = 1, IsValidKey = 2, PriceKey = 3, ValueKey = 4, WasAcceptedKey = 5, IapProductKey = 6;
    const string ProductsNodeName = "PRODUCTS";

    readonly List<OfferProduct> products = [];

    public Offer() : this(0, 0) { }

    /// <summary>What was aimed at; it is sold for the price of the nearest product.</summary>
    public float RawPrice { get; private set; } = price;

    /// <summary>What is in it would cost that much in small packs.</summary>
    public float Value { get; set; } = value;

    public Product? IapProduct { get; private set; }

    /// <summary>The one that it belongs to, if any.</summary>
    public OfferChain? Chain { get; internal set; }

    public bool WasAccepted { get; private set; }
    public bool HasBeenValidated { get; internal set; }
    public bool IsValid { get; internal set; }
    public IReadOnlyList<OfferProduct> Products => products;

    public event Action<Offer>? OnAccepted, OnDeclined;

    public void SetIapProduct(Product? product)
    {
        if (product.Exists()) IapProduct = product;
    }

    public void AddProduct(OfferProduct product) => products.Add(product);
    public void RemoveProduct(OfferProduct product) => products.Remove(product);

    public void Accept()
    {
        WasAccepted = true;
        OnAccepted.InvokeEach(this);
    }

    public void Decline()
    {
        WasAccepted = false;
        OnDeclined.InvokeEach(this);
    }

    /// <summary>Each by itself: one that can't be given doesn't keep the others. Returns the value of those, in dollars.</summary>
    public virtual int GiveProductsToPlayer()
    {
        int owed = 0;
        foreach (var product in products)
            try { product.GiveToPlayer(); }
            catch (Exception exception)
            {
                Log.Exception(exception);
                owed += product.GetValue();
            }
        return owed;
    }

    /// <summary>Reads an offer of a chain.</summary>
    public virtual void Parse(XElement element, OfferModule offerModule)
    {
        (RawPrice, Value) = (Read("price"), Read("value"));
        foreach (var child in element.Element("products")?.Elements() ?? [])
        {
            if (child.Attribute("type")?.Value is not { } type) continue;
            var product = offerModule.CreateOfferProduct(type) ?? throw new FormatException($"There is no offer product \"{type}\".");
            product.Parse(child);
            AddProduct(product);
        }

        float Read(string name) => !float.TryParse(element.Attribute(name)?.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? 0
            : number is >= 0 and <= HighestPrice ? number : throw new FormatException($"No offer has a {name} of {number}.");
    }

    public void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        attributes.SetBool(HasBeenValidatedKey, HasBeenValidated);
        attributes.SetBool(IsValidKey, IsValid);
        attributes.SetFloat(PriceKey, RawPrice);
        attributes.SetFloat(ValueKey, Value);
        attributes.SetBool(WasAcceptedKey, WasAccepted);
        if (IapProduct.Exists()) attributes.SetString(IapProductKey, IapProduct.Id);
        var productsNode = node.CreateNode(ProductsNodeName);
        for (int i = 0; i < products.Count; i++) products[i].Save(productsNode.CreateNode($"{i}"));
    }

    /// <summary>Products that this version doesn't know are left out.</summary>
    public void Load(Node node, OfferModule offerModule)
    {
        var attributes = node.GetIntAttributes();
        (HasBeenValidated, IsValid) = (attributes.GetBool(HasBeenValidatedKey, false), attributes.GetBool(IsValidKey, false));
        (RawPrice, Value) = (attributes.GetFloat(PriceKey, 0), attributes.GetFloat(ValueKey, 0));
        WasAccepted = attributes.GetBool(WasAcceptedKey, false);
        SetIapProduct(BillingManager.Instance.GetProduct(attributes.GetString(IapProductKey, "")));
        foreach (var child in node.FindNodes(ProductsNodeName))
            if (OfferProduct.Create(child, offerModule) is { } product) AddProduct(product);
    }

    public override string ToString()
    {
        var text = new StringBuilder(string.Create(CultureInfo.InvariantCulture, $"Price: {RawPrice}, value: {Value}, has been validated: {HasBeenValidated}"));
        if (HasBeenValidated) text.Append($", is valid: {IsValid}");
        if (products.Count > 0) text.Append(", products: \n\t- ").AppendJoin("\n\t- ", products);
        return text.Append('\n').ToString();
    }
}
