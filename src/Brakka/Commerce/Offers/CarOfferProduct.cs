/*
 * Offers one car, delivered as an item. Car is set from outside, as CarDesire does, or looked up
 * by number in Load and Parse; name, picture and value come from its product. GetIsValid refuses a
 * missing or owned car. On giving, CreateInventoryItem puts the car on the item that the base
 * class hands to the inventory.
 */
using System.Globalization;
using System.Xml.Linq;
using Brakka.Economy;
using Brakka.Garage;
using Brakka.World;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Commerce;

public sealed class CarOfferProductTemplate : BrakkaOfferProductTemplate<CarItem>
{
    public override OfferProduct CreateProduct() => new CarOfferProduct(this);
}

public sealed class CarOfferProduct(CarOfferProductTemplate template) : BrakkaOfferProduct<CarOfferProductTemplate>(template)
{
    /// <summary>
    /// Save and Load must share this key; after a change, the car in an older save would no longer
    /// be found.
    /// </summary>
    const int CarNumIdKey = 50;

    public BrakkaCar? Car { get; set; }

    public override string Name => CarProduct.OrNull()?.Name ?? "";
    public override Sprite? Sprite => CarProduct.OrNull()?.Icon;

    CarProduct? CarProduct => Car.OrNull()?.Product;

    /// <summary>Nobody can have the same car twice.</summary>
    public override bool GetIsValid() => Car.Exists() && !IsOwned(Car);

    /// <summary>In the garage, or still in its box.</summary>
    public static bool IsOwned(BrakkaCar car) => GarageModule.Instance?.CarSlots.HasCarSlot(car) == true || BrakkaInventory.Instance?.FindBox(car) is not null;

    public override int GetValue() => CarProduct.OrNull()?.GetPrice(CurrencyType.Soft) ?? 0;

    public override Item CreateInventoryItem()
    {
        var item = Template.CreateInventoryItem();
        item.Car = Car;
        return item;
    }

    public override void Save(Node node)
    {
        base.Save(node);
        // A missing car is written as 0, the same number that Load falls back on when the entry is
        // absent.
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
        // A missing or unreadable id leaves Car as it was.
        if (int.TryParse(element.Attribute("id")?.Value, CultureInfo.InvariantCulture, out int id)) Car = CarManager.Instance.GetCar(id);
    }

    public override string ToString() => $"{base.ToString()} car: {(Car.Exists() ? Name : "NULL")}";
}
