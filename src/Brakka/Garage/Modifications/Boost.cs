using Brakka.World;
using Halcyra.Economy;

namespace Brakka.Garage;

/// <summary>Makes a car better for one match.</summary>
public abstract class Boost : Product
{
    public string Description = "";

    public abstract void ApplyToCar(BrakkaCar car);
}

public sealed class BoostDatabase : DataAsset
{
    public Boost[] Boosts = [];
}
