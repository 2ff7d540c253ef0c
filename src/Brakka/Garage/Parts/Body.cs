using Brakka.World;
using Halcyra.World;

namespace Brakka.Garage;

/// <summary>Carries what a car is fitted with.</summary>
public class Body : VehicleComponent
{
    /// <summary>What the car is sold with.</summary>
    public List<Modification> StockModifications = [];

    ModificationPreset preset = null!;

    public BrakkaCar Car => (BrakkaCar)Vehicle;

    /// <summary>Whose car it is, when it stands in the garage.</summary>
    public CarSlot? CarSlot { get => preset.CarSlot; set => preset.CarSlot = value; }

    public IReadOnlyList<Modification> Modifications => preset.Modifications;

    public override void AwakeComponent()
    {
        preset = new() { InstantiateModifications = true };
        preset.OnModificationAdded += (modification, _) => modification.ApplyToCar(Car, false);
        preset.OnModificationRemoved += (modification, _) => modification.RemoveFromCar(Car, false);
    }

    public PartAnchor? GetAnchor(ModificationCategory category) => null;

    public bool ContainsModification(Modification modification) => preset.ContainsModification(modification);

    public bool AddModification(Modification modification, bool useDemoMode) => preset.AddModification(modification);
    public bool RemoveModification(Modification modification, bool useDemoMode) => preset.RemoveModification(modification);
    public void AddModifications(IEnumerable<Modification> modifications) => preset.AddModifications(modifications);

    /// <summary>Lets the car carry exactly these, as far as the categories allow that.</summary>
    public void SetModifications(IEnumerable<Modification?> wanted)
    {
        Modification[] list = [.. wanted.OfType<Modification>()], former = [.. Modifications];
        AddModifications(list.Where(modification => !ContainsModification(modification)));
        foreach (var modification in former)
            if (!list.Contains(modification)) preset.RemoveModification(modification);
    }

    public void SetStockModifications() => SetModifications(StockModifications);
}
