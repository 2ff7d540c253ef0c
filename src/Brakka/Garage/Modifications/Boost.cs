/*
 * Boosts act on a car by writing into it: the attack boost sets the car's damage multiplier, the
 * wheels boost sets a flag on its damage component.
 */
using Brakka.World;
using Halcyra.Economy;
using Halcyra.World;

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

public sealed class ArmorBoost : Boost
{
    public float ArmorMultiplier = 1.2f;

    public override void ApplyToCar(BrakkaCar car) { }
}

public sealed class AttackBoost : Boost
{
    public float AttackMultiplier = 1.2f;

    /// <summary>
    /// Overwrites and doesn't multiply, so applying 1.2 twice leaves 1.2, not 1.44.
    /// </summary>
    public override void ApplyToCar(BrakkaCar car) => car.AttackDamageMultiplier = AttackMultiplier;
}

public sealed class NitroBoost : Boost
{
    public override void ApplyToCar(BrakkaCar car) { }
}

public sealed class WheelsBoost : Boost
{
    public override void ApplyToCar(BrakkaCar car)
    {
        // A car without a damage component stays as it is.
        if (car.Object.Get<CarDamage>().OrNull() is { } damage) damage.AreWheelsInvulnerable = true;
    }
}
