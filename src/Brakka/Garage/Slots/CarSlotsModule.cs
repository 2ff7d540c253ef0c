/*
 * Holds the slots of the player's cars and moves them between memory and the profile's nodes. Load
 * empties both lists and makes a slot from each child node, by way of CarSlotLegacyFile if the
 * profile is in the old format. Slots whose car is known are registered; other nodes, unless they
 * are legacy ones, are put aside and added again by Save. Lookups go through the registered slots,
 * so they don't find a car that was put aside.
 */
using Brakka.Storage;
using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>The player's cars, one slot for each.</summary>
public sealed class CarSlotsModule(PlayerProfile profile) : ProfileModule(profile, "CARSLOTS")
{
    readonly Database<CarSlot> carSlotDatabase = new();

    /// <summary>Cars that this version of the game doesn't know: they are written back as they were read.</summary>
    readonly List<Node> unknownCars = [];

    /// <summary>In the order in which the player got them.</summary>
    public IReadOnlyList<CarSlot> CarSlots => carSlotDatabase.Records;

    /// <summary>
    /// A profile of another type counts as not legacy.
    /// </summary>
    bool IsLegacyFormatted => Profile is BrakkaPlayerProfile { IsLegacyFormatted: true };

    public CarSlot AddCarSlot(BrakkaCar car)
    {
        // The constructor has set the car and added its stock modifications by the time the slot
        // is listed.
        var carSlot = new CarSlot(car);
        AddCarSlot(carSlot);
        return carSlot;
    }

    public void AddCarSlot(CarSlot carSlot)
    {
        if (!carSlotDatabase.Add(carSlot)) Log.Warning($"Car slot \"{carSlot.Id}\" has the number {carSlot.NumId} of another one, and was left out.");
    }

    public CarSlot? GetCarSlot(string carSlotId) => CarSlots.FirstOrDefault(slot => slot.Id == carSlotId);
    public CarSlot? GetCarSlot(BrakkaCar car) => CarSlots.FirstOrDefault(slot => slot.Car == car);
    public IReadOnlyList<CarSlot> GetCarSlots(StaticCarClass carClass) => [.. CarSlots.Where(slot => slot.Car.OrNull()?.HasCarClass(carClass) == true)];

    /// <summary>
    /// True only for the registered object itself, not for another slot with the same number.
    /// GarageModule relies on this before it selects a slot.
    /// </summary>
    public bool HasCarSlot(CarSlot carSlot) => carSlotDatabase.Get(carSlot.NumId) == carSlot;
    public bool HasCarSlot(BrakkaCar car) => GetCarSlot(car) is not null;

    protected override void Save(Node moduleNode)
    {
        foreach (var carSlot in CarSlots) carSlot.Save(moduleNode.CreateNode(carSlot.Id));
        // Written after the known cars, so they move behind them in the file.
        foreach (var unknown in unknownCars) moduleNode.AddNode(unknown);
    }

    protected override void Load(Node moduleNode)
    {
        carSlotDatabase.Clear();
        unknownCars.Clear();
        foreach (var node in moduleNode.ChildNodes)
        {
            var carSlot = new CarSlot(node.Name);
            if (IsLegacyFormatted) LoadLegacy(carSlot, node);
            else carSlot.Load(node);
            // Whether a car was found can only be told after loading, because the slot starts with
            // nothing but the node's name.
            if (carSlot.Car.Exists()) AddCarSlot(carSlot);
            else if (!IsLegacyFormatted) Keep(node, carSlot);
        }
        Log.Info($"Loaded {CarSlots.Count} car slot(s).");
    }

    void Keep(Node node, CarSlot unknown)
    {
        Log.Warning($"Car slot \"{node.Name}\" is for a car that isn't known. It is kept for later versions.");
        unknownCars.Add(CarSlot.Whole(node));
        // Makes the kept car's number count as used: with a highest number of 4 and a kept 7 it
        // becomes 7, with 9 it stays 9.
        carSlotDatabase.HighestId = Math.Max(carSlotDatabase.HighestId, unknown.NumId);
    }

    static void LoadLegacy(CarSlot carSlot, Node node)
    {
        if (node.ReadFile<CarSlotLegacyFile>() is { } file) carSlot.LoadLegacy(file);
        else Log.Warning($"Car slot \"{node.Name}\" is empty.");
    }
}
