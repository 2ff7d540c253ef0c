namespace Halcyra.World;

/// <summary>A pluggable part of a vehicle. All of them wake up before the first one starts.</summary>
public interface IVehicleComponent
{
    Vehicle Vehicle { get; set; }

    void AwakeComponent();
    void StartComponent();
}

public abstract class VehicleComponent : Component, IVehicleComponent
{
    public Vehicle Vehicle { get; set; } = null!;

    public virtual void AwakeComponent() { }
    public virtual void StartComponent() { }
}
