using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>The player's cars, one slot for each.</summary>
public sealed class CarSlotsModule(PlayerProfile profile) : ProfileModule(profile, "CARSLOTS")
{
    readonly Database<CarSlot> carSlotDatabase = new();

    /// <summary>In the order in which the player got them.</summary>
    public IReadOnlyList<CarSlot> CarSlots => carSlotDatabase.Records;

    public CarSlot AddCarSlot(BrakkaCar car)
    {
        var carSlot = new CarSlot(car);
        AddCarSlot(carSlot);
        return carSlot;
    }

    public void AddCarSlot(CarSlot carSlot) => carSlotDatabase.Add(carSlot);

    public CarSlot? GetCarSlot(string carSlotId) => CarSlots.FirstOrDefault(slot => slot.Id == carSlotId);
    public CarSlot? GetCarSlot(BrakkaCar car) => CarSlots.FirstOrDefault(slot => slot.Car == car);
    public IReadOnlyList<CarSlot> GetCarSlots(StaticCarClass carClass) => [.. CarSlots.Where(slot => slot.Car.OrNull()?.HasCarClass(carClass) == true)];

    public bool HasCarSlot(CarSlot carSlot) => carSlotDatabase.Get(carSlot.NumId) == carSlot;
    public bool HasCarSlot(BrakkaCar car) => GetCarSlot(car) is not null;

    protected override void Save(Node moduleNode) { }
    protected override void Load(Node moduleNode) { }
}
