/*
 * Carries a car in the inventory until it is used, which gives the car a slot in the garage and
 * selects that slot. Use reports success only after the slot was added; without a car or a garage,
 * or if the car already has a slot, nothing changes. Saves hold just the car's number, which Load
 * turns back into a car through CarManager, and the setter of Car then refreshes name and icon.
 */
using Brakka.Garage;
using Brakka.World;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Brakka.Economy;

/// <summary>A car in its box: used, it stands in the garage.</summary>
public sealed class CarItem : BrakkaItem
{
    const int CarIdKey = 50;

    public BrakkaCar? Car { get; set { field = value; UpdateMetadata(); } }

    public override bool InstanceEquals(Item other) => other is CarItem { Car: var car } && car == Car;

    public override ItemUsageResult Use(ItemUsageArguments arguments)
    {
        if (!Car.Exists())
        {
            Log.Error("Can't use car item because the car is null.");
            return new(arguments);
        }
        string name = $"<color=orange>{Car.Product.OrNull()?.Name}</color>";
        if (GarageModule.Instance is not { } garage) return new(arguments);
        if (garage.CarSlots.HasCarSlot(Car))
        {
            Tell("Unable to add car", $"The {name} could not be added to your garage because you already own one.");
            return new(arguments);
        }
        garage.SelectedCarSlot = garage.CarSlots.AddCarSlot(Car);
        Tell("Congrats!", $"The {name} has been added to your garage!", ItemSequel.Garage);
        PlaySoundEffect();
        return new(arguments, WasSuccessful: true);
    }

    public override void Save(Node node)
    {
        base.Save(node);
        if (!Car.Exists()) throw new InvalidOperationException("The CarItem's car is null.");
        node.GetIntAttributes().SetPackedUInt32(CarIdKey, (uint)Car.NumId);
    }

    public override void Load(Node node)
    {
        base.Load(node);
        uint id = node.GetIntAttributes().GetPackedUInt32(CarIdKey, 0);
        // An unknown number throws before Car is assigned, so the setter doesn't run after a
        // failed lookup.
        Car = CarManager.Instance.GetCar((int)id).OrNull() ?? throw new InvalidDataException($"Could not find a car with ID {id}.");
    }

    void UpdateMetadata()
    {
        // A car without a product is described like no car: empty names and no icon.
        if (Car.OrNull()?.Product.OrNull() is { } product) Describe(product.Name, product.Name, product.Icon);
        else Describe("", "", null);
    }
}
