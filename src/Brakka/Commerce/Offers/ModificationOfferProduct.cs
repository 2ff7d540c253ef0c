/*
 * Lets an offer hold one part for a car, which reaches the player as an inventory item. Only the
 * part's number is saved: Save writes NumId, and Load and Parse look the part up through
 * GarageManager. Without a part the product is invalid and worth 0.
 */
using System.Globalization;
using System.Xml.Linq;
using Brakka.Economy;
using Brakka.Garage;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Commerce;

public sealed class ModificationOfferProductTemplate : BrakkaOfferProductTemplate<ModificationItem>
{
    public override OfferProduct CreateProduct() => new ModificationOfferProduct(this);
}

public sealed class ModificationOfferProduct(ModificationOfferProductTemplate template) : BrakkaOfferProduct<ModificationOfferProductTemplate>(template)
{
    /// <summary>
    /// Lies in the same node that base.Save gets, so it mustn't meet a key used there.
    /// </summary>
    const int ModificationNumIdKey = 50;

    public Modification? Modification { get; set; }

    public override string Name => (Modification.OrNull()?.Category).OrNull()?.NameSingular ?? "";
    public override Sprite? Sprite => Modification.OrNull()?.Icon;
    public override Color GetSpriteColor() => Modification.OrNull()?.IconColor ?? Color.White;
    public override bool GetIsValid() => Modification.Exists();
    /// <summary>
    /// Asks for no conversion, unlike PriceOf in CustomizationDesire, so the two can differ for one
    /// part.
    /// </summary>
    public override int GetValue() => Modification.OrNull()?.GetPrice(CurrencyType.Soft) ?? 0;

    public override Item CreateInventoryItem()
    {
        var item = Template.CreateInventoryItem();
        item.Modification = Modification;
        return item;
    }

    public override void Save(Node node)
    {
        base.Save(node);
        // 0 stands for no part, and is also what Load passes to the lookup when the key is
        // missing.
        node.GetIntAttributes().SetPackedUInt32(ModificationNumIdKey, (uint)(Modification.OrNull()?.NumId ?? 0));
    }

    public override void Load(Node node)
    {
        base.Load(node);
        Modification = GarageManager.Instance.GetModificationTemplate((int)node.GetIntAttributes().GetPackedUInt32(ModificationNumIdKey, 0));
    }

    public override void Parse(XElement element)
    {
        base.Parse(element);
        if (int.TryParse(element.Attribute("id")?.Value, CultureInfo.InvariantCulture, out int id)) Modification = GarageManager.Instance.GetModificationTemplate(id);
    }

    public override string ToString() => $"{base.ToString()} modification: {(Modification.Exists() ? ((DataAsset)Modification).Name : "NULL")}";
}
