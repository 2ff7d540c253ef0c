/*
 * Defines what an offer can hold and how it reaches the player. Cars, parts and drivers share
 * BrakkaOfferProduct, whose GiveToPlayer has the subclass build an item from its template and puts
 * it into the inventory. Currency goes the same way from a class of its own, while the removal of
 * ads sets a flag. The contents have to be set, by a caller, Parse or Load, before the product is
 * given.
 */
using System.Globalization;
using System.Xml.Linq;
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Leagues;
using Brakka.World;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Commerce;

/// <summary>Something that comes as an item: the player uses it when he likes.</summary>
public abstract class BrakkaOfferProductTemplate<TItem> : OfferProductTemplate where TItem : Item
{
    /// <summary>
    /// Has to be set before anything is given, as CreateInventoryItem relies on it without a check.
    /// </summary>
    public TItem? Item;

    /// <summary>
    /// Makes an instance, so that the car, part or driver put on it afterwards doesn't end up on
    /// the template's own item.
    /// </summary>
    public TItem CreateInventoryItem() => (TItem)Item!.CreateInstance();
}

public abstract class BrakkaOfferProduct<TTemplate>(TTemplate template) : OfferProductImplementation<TTemplate>(template) where TTemplate : OfferProductTemplate
{
    public abstract Item CreateInventoryItem();

    /// <summary>
    /// An exception from Put goes through to the caller, who thereby learns that nothing was handed
    /// over.
    /// </summary>
    public override void GiveToPlayer() => InventoryGift.Put(CreateInventoryItem());
}

static class InventoryGift
{
    /// <exception cref="InvalidOperationException">There is no room for it: the player mustn't lose what he paid for.</exception>
    public static void Put(Item item)
    {
        // Without an inventory the result is null, which isn't 1 either, so that case throws too.
        if (Inventory.Instance?.AddItem(item, 1) is not 1) throw new InvalidOperationException($"There is no room for {item.Metadata.Name}.");
    }
}

public sealed class CarOfferProductTemplate : BrakkaOfferProductTemplate<CarItem>
{
    public override OfferProduct CreateProduct() => new CarOfferProduct(this);
}

/// <summary>
/// The car itself is only a reference; name, picture and value come from its product. Validity is
/// asked anew each time, so a saved offer turns invalid once the player gets the car some other
/// way.
/// </summary>
public sealed class CarOfferProduct(CarOfferProductTemplate template) : BrakkaOfferProduct<CarOfferProductTemplate>(template)
{
    const int CarNumIdKey = 50;

    public BrakkaCar? Car { get; set; }

    public override string Name => CarProduct.OrNull()?.Name ?? "";
    public override Sprite? Sprite => CarProduct.OrNull()?.Icon;

    /// <summary>
    /// A car without a product gives an empty name, no picture and a value of 0, but can still be
    /// valid.
    /// </summary>
    CarProduct? CarProduct => Car.OrNull()?.Product;

    /// <summary>Nobody can have the same car twice.</summary>
    public override bool GetIsValid() => Car.Exists() && !IsOwned(Car);

    /// <summary>In the garage, or still in its box.</summary>
    public static bool IsOwned(BrakkaCar car) => GarageModule.Instance?.CarSlots.HasCarSlot(car) == true || BrakkaInventory.Instance?.Holds<CarItem>(item => item.Car == car) == true;

    public override int GetValue() => CarProduct.OrNull()?.GetPrice(CurrencyType.Soft) ?? 0;

    public override Item CreateInventoryItem()
    {
        var item = Template.CreateInventoryItem();
        // IsOwned finds a boxed car by this reference; left unset, the same car could be offered
        // again.
        item.Car = Car;
        return item;
    }

    public override void Save(Node node)
    {
        base.Save(node);
        // 0 stands for no car. Load looks up whatever number it finds, 0 included.
        node.GetIntAttributes().SetPackedUInt32(CarNumIdKey, (uint)(Car.OrNull()?.NumId ?? 0));
    }

    public override void Load(Node node)
    {
        base.Load(node);
        Car = CarManager.Instance.GetCar((int)node.GetIntAttributes().GetPackedUInt32(CarNumIdKey, 0));
    }

    public override void Parse(XElement element)
    {
        base.Parse(element);
        // An id that is missing or no number leaves Car as it was.
        if (int.TryParse(element.Attribute("id")?.Value, CultureInfo.InvariantCulture, out int id)) Car = CarManager.Instance.GetCar(id);
    }

    public override string ToString() => $"{base.ToString()} car: {(Car.Exists() ? Name : "NULL")}";
}

public sealed class ModificationOfferProductTemplate : BrakkaOfferProductTemplate<ModificationItem>
{
    public override OfferProduct CreateProduct() => new ModificationOfferProduct(this);
}

/// <summary>
/// Holds a part by reference and saves only its number, so Load depends on GarageManager still
/// knowing that number.
/// </summary>
public sealed class ModificationOfferProduct(ModificationOfferProductTemplate template) : BrakkaOfferProduct<ModificationOfferProductTemplate>(template)
{
    const int ModificationNumIdKey = 50;

    public Modification? Modification { get; set; }

    /// <summary>
    /// No part, or a part without a category, gives an empty name.
    /// </summary>
    public override string Name => (Modification.OrNull()?.Category).OrNull()?.NameSingular ?? "";
    public override Sprite? Sprite => Modification.OrNull()?.Icon;
    public override Color GetSpriteColor() => Modification.OrNull()?.IconColor ?? Color.White;
    public override bool GetIsValid() => Modification.Exists();
    /// <summary>
    /// The plain soft price without conversion; a missing part is worth 0.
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
        // Written even without a part, as 0, so Load finds the key in either case.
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

public sealed class DriverOfferProductTemplate : BrakkaOfferProductTemplate<DriverItem>
{
    public override OfferProduct CreateProduct() => new DriverOfferProduct(this);
}

/// <summary>
/// A driver is generated, not looked up by a number, so he is saved whole in a child node instead
/// of as an id.
/// </summary>
public sealed class DriverOfferProduct(DriverOfferProductTemplate template) : BrakkaOfferProduct<DriverOfferProductTemplate>(template)
{
    const string DriverNodeName = "DRIVER";

    public Driver? Driver { get; set; }

    public override string Name => "New driver!";
    public override Sprite? Sprite => Driver?.Portrait?.Sprite;
    public override bool GetIsValid() => Driver is not null;
    /// <summary>
    /// The value is what the database would pay for him, and 0 without a driver.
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
        // Ends here if no driver was saved; otherwise his references are resolved on the instance
        // just loaded, so that step can't come earlier.
        if (node.FindChildNode(DriverNodeName) is not { } driverNode) return;
        Driver = Driver.Load(driverNode);
        Driver.ResolveReferences(ChampionshipManager.Instance.DriverAssetDatabase);
    }

    public override void Parse(XElement element)
    {
        base.Parse(element);
        // Accepts levels 1 to 100 and expertise 0 to 1, both limits included. The invariant
        // culture reads "0.5" alike in every language of the device.
        if (int.TryParse(element.Attribute("level")?.Value, CultureInfo.InvariantCulture, out int level) && level is > 0 and <= 100
            && float.TryParse(element.Attribute("expertise")?.Value, CultureInfo.InvariantCulture, out float expertise) && expertise is >= 0 and <= 1)
            Driver = ChampionshipManager.Instance.GenerateDriver(level, expertise);
    }

    public override string ToString() => $"{base.ToString()} {Driver?.ToString() ?? "NULL"}";
}

/// <summary>
/// Repeats the item handling of BrakkaOfferProductTemplate, because it already derives from the
/// currency template and C# allows one base class.
/// </summary>
public sealed class BrakkaCurrencyOfferProductTemplate : CurrencyOfferProductTemplate
{
    public CurrencyItem? Item;

    public CurrencyItem CreateInventoryItem() => (CurrencyItem)Item!.CreateInstance();

    protected override CurrencyOfferProduct CreateProductInternal() => new BrakkaCurrencyOfferProduct(this);
}

/// <summary>Money that lies in the inventory until the player takes it.</summary>
public sealed class BrakkaCurrencyOfferProduct(BrakkaCurrencyOfferProductTemplate template) : CurrencyOfferProduct(template)
{
    /// <summary>
    /// Follows the amount, so a larger sum can show a larger picture than a small one of the same
    /// currency.
    /// </summary>
    public override Sprite? GetSprite() => BrakkaShopManager.Instance.GetCurrencySprite(CurrencyAmount);

    public override void GiveToPlayer()
    {
        // The constructor parameter is used here for its type, which has CreateInventoryItem.
        var item = template.CreateInventoryItem();
        // The sum goes into the item and not into the number of items: 5000 is one item with an
        // Amount of 5000, so Put still adds just 1.
        item.Amount = CurrencyAmount;
        InventoryGift.Put(item);
    }
}

public sealed class RemoveAdsProductTemplate : OfferProductTemplate
{
    public new string Name = "";
    public Sprite? Icon;
    public DialogMessage DialogMessage = new("Ads removed!", "All ads have been removed!");

    public override OfferProduct CreateProduct() => new RemoveAdsOfferProduct(this);
}

/// <summary>
/// Needs no room in the inventory, so giving it doesn't pass through InventoryGift. Its value of 0
/// adds nothing to the worth of an offer.
/// </summary>
public sealed class RemoveAdsOfferProduct(RemoveAdsProductTemplate template) : OfferProductImplementation<RemoveAdsProductTemplate>(template)
{
    public override string Name => Template.Name;
    public override Sprite? Sprite => Template.Icon;
    public override bool GetIsValid() => true;
    public override int GetValue() => 0;

    /// <summary>The player is to be told.</summary>
    public static event Action? OnGiven;

    public override void GiveToPlayer()
    {
        // Set before the event, so that a listener already finds the ads removed.
        BrakkaAdManager.AreAdsRemoved = true;
        if (BrakkaOfferModule.ShowRemoveAdsProduct) OnGiven.InvokeEach();
    }
}
