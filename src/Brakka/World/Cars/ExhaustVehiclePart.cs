using Halcyra.World;

namespace Brakka.World;

/// <summary>A part with pipes: while it is on the car, the nitro flames come out of them.</summary>
public sealed class ExhaustVehiclePart : StaticVehiclePart
{
    public Transform[] Exhausts = [];

    BrakkaCarVisuals? Visuals => (Owner as BrakkaCar).OrNull()?.VehicleVisuals.OrNull();

    public override void SetOwner(Vehicle? owner)
    {
        if (!owner.Exists()) RestoreExhausts();
        base.SetOwner(owner);
        Visuals.OrNull()?.SetExhausts(Exhausts);
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        if (!HalcyraCore.IsShuttingDown) RestoreExhausts();
    }

    /// <summary>Unless another part has taken over.</summary>
    void RestoreExhausts()
    {
        if (Visuals.OrNull() is { } visuals && visuals.Exhausts.SequenceEqual(Exhausts)) visuals.SetExhausts([]);
    }
}
