using Brakka.World;

namespace Brakka.Garage;

public enum CompatibilityMode { Include, Exclude }

/// <summary>Which cars a modification fits: those of a list, or all others.</summary>
public sealed class ModificationCompatibilitySettings
{
    public CompatibilityMode Mode = CompatibilityMode.Exclude;
    public List<BrakkaCar> Cars = [];

    /// <summary>Is the car in the list? Cars in a scene are of the same kind as their template.</summary>
    public bool HasCompatibility(BrakkaCar car) => Cars.Exists(listed => listed.Id == car.Id);

    public bool Fits(BrakkaCar car) => HasCompatibility(car) == (Mode == CompatibilityMode.Include);
}
