using System.Xml.Linq;
using Halcyra.Storage;
using Runtime.Ui;

namespace Halcyra.Commerce;

/// <summary>One thing in an offer.</summary>
public abstract class OfferProduct
{
    const int TemplateIdKey = 0;

    /// <summary>The player gets it without being told.</summary>
    public bool IsHidden { get; set; }

    public abstract string Name { get; }
    public abstract Sprite? Sprite { get; }
    public Color SpriteColor => GetSpriteColor();
    public OfferProductTemplate Template => GetTemplate();
    public bool IsValid => GetIsValid();

    public abstract OfferProductTemplate GetTemplate();

    /// <summary>It is something, and the player could use it.</summary>
    public abstract bool GetIsValid();

    /// <summary>In dollars.</summary>
    public abstract int GetValue();

    public abstract void GiveToPlayer();

    public virtual Color GetSpriteColor() => Color.White;

    public virtual void Save(Node node) => node.GetIntAttributes().SetPackedUInt32(TemplateIdKey, (uint)Template.NumId);
    public virtual void Load(Node node) { }

    /// <summary>Reads what a chain says about it.</summary>
    public virtual void Parse(XElement element) { }

    /// <summary>None for a kind that isn't known any more.</summary>
    public static OfferProduct? Create(Node node, OfferModule offerModule)
    {
        var product = offerModule.CreateOfferProduct((int)node.GetIntAttributes().GetPackedUInt32(TemplateIdKey, 0));
        product?.Load(node);
        return product;
    }

    public override string ToString() => $"({GetType().Name})";
}

public abstract class OfferProductImplementation<TTemplate>(TTemplate template) : OfferProduct where TTemplate : OfferProductTemplate
{
    public new TTemplate Template => template;

    public override OfferProductTemplate GetTemplate() => template;
}

/// <summary>A kind of thing that offers can hold.</summary>
public abstract class OfferProductTemplate : DataAsset, IDatabaseRecord
{
    [Setting, PermanentId] int numId;

    /// <summary>Chains call it so.</summary>
    public new string Id = "";

    public int NumId { get => numId; set => numId = value; }

    public abstract OfferProduct CreateProduct();
}

public sealed class OfferProductTemplateDatabase : DataAsset
{
    public OfferProductTemplate[] ProductTemplates = [];
}

/// <summary>The products of the store that offers are sold as.</summary>
public sealed class OfferIapDatabase : DataAsset
{
    public Product[] Products = [];
}
