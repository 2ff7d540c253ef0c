/*
 * Lets an offer hold a generated driver, who reaches the player as an inventory item. The template
 * makes the product, and its Driver is then set from outside, by Parse or by Load; until then the
 * product is invalid and worth 0. CreateInventoryItem hands the driver to a new item from the
 * template.
 */
using System.Globalization;
using System.Xml.Linq;
using Brakka.Economy;
using Brakka.Leagues;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Commerce;

public sealed class DriverOfferProductTemplate : BrakkaOfferProductTemplate<DriverItem>
{
    public override OfferProduct CreateProduct() => new DriverOfferProduct(this);
}

public sealed class DriverOfferProduct(DriverOfferProductTemplate template) : BrakkaOfferProduct<DriverOfferProductTemplate>(template)
{
    const string DriverNodeName = "DRIVER";

    public Driver? Driver { get; set; }

    public override string Name => "New driver!";
    public override Sprite? Sprite => Driver?.Portrait?.Sprite;
    public override bool GetIsValid() => Driver is not null;
    /// <summary>
    /// What selling him would bring, not the GetDriverPrice that DriverDesire counts against its
    /// budget.
    /// </summary>
    public override int GetValue() => Driver is null ? 0 : ChampionshipManager.Instance.DriverAssetDatabase.GetDriverSellPrice(Driver);

    public override Item CreateInventoryItem()
    {
        var item = Template.CreateInventoryItem();
        item.Driver = Driver;
        return item;
    }

    public override void Save(Node node)
    {
        base.Save(node);
        Driver?.Save(node.CreateNode(DriverNodeName));
    }

    public override void Load(Node node)
    {
        base.Load(node);
        // Save writes no node without a driver, so its absence just leaves Driver as it was.
        if (node.FindChildNode(DriverNodeName) is not { } driverNode) return;
        Driver = Driver.Load(driverNode);
        Driver.ResolveReferences(ChampionshipManager.Instance.DriverAssetDatabase);
    }

    public override void Parse(XElement element)
    {
        base.Parse(element);
        // Both attributes have to parse and be in range, or Driver stays unchanged: level 100 with
        // 0.5 makes one, level 0 doesn't.
        if (int.TryParse(element.Attribute("level")?.Value, CultureInfo.InvariantCulture, out int level) && level is > 0 and <= 100
            && float.TryParse(element.Attribute("expertise")?.Value, CultureInfo.InvariantCulture, out float expertise) && expertise is >= 0 and <= 1)
            Driver = ChampionshipManager.Instance.GenerateDriver(level, expertise);
    }

    public override string ToString() => $"{base.ToString()} {Driver?.ToString() ?? "NULL"}";
}
