namespace Halcyra.World;

/// <summary>What one sees of a vehicle. It gives each part that can be dented what it takes.</summary>
public abstract class VehicleVisuals : VehicleComponent
{
    public override void AwakeComponent()
    {
        Vehicle.OnHit += OnHit;
        Vehicle.OnDamaged += OnVehicleDamaged;
        if (!Vehicle.VehicleDamage.Exists()) return;
        Vehicle.VehicleDamage.OnPartAdded += OnVehiclePartAdded;
        Vehicle.VehicleDamage.OnDamageSimulated += OnDamageSimulated;
    }

    /// <summary>Something hits the vehicle, however little it hurts.</summary>
    protected virtual void OnHit(CollisionDamageEvent hit) { }

    /// <summary>A hit has dented parts.</summary>
    protected virtual void OnDamageSimulated(CollisionDamageEvent damageEvent) { }

    protected virtual void OnVehicleDamaged(DamageEvent damageEvent) { }

    void OnVehiclePartAdded(VehiclePart part)
    {
        if (!part.CanDeform || App.IsHeadless || part.MeshDeformer.Exists()) return;
        part.MeshDeformer = part.Object.Add<MeshDeformer>();
        part.MeshDeformer.DeformOnCollision = false;
        part.MeshDeformer.Settings = Vehicle.Model.OrNull()?.DeformSettings ?? MeshDeformerSettings.Default;
    }
}
