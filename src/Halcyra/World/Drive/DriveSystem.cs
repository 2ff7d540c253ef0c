namespace Halcyra.World;

/// <summary>An engine and a gearbox. Every car works on a copy of its own.</summary>
public sealed class DriveSystem : DataAsset
{
    /// <summary>Assets at first, the car's own ones after <see cref="CreateComponents"/>.</summary>
    public Engine? Engine;

    public Gearbox? Gearbox;

    readonly List<DriveComponent> components = [];

    public Car Car { get; private set; } = null!;

    public void SetCar(Car car) => Car = car;

    public void CreateComponents()
    {
        Engine = Own<Engine, SimulatedEngine>(Engine);
        Gearbox = Own<Gearbox, SimulatedGearbox>(Gearbox);
    }

    /// <summary>Components work in the order in which they were added.</summary>
    public void AddComponent(DriveComponent component, bool applyDefaults)
    {
        components.Add(component);
        component.DriveSystem = this;
        if (applyDefaults) component.ApplyDefaults();
    }

    public void StartComponents()
    {
        foreach (var component in components) component.OnStart();
    }

    public void UpdateComponents()
    {
        foreach (var component in components) component.Tick();
    }

    /// <summary>What the gears make of the engine's torque: nothing while they shift.</summary>
    public float GetTorque() => Gearbox.OrNull()?.GetTorque() ?? 0;

    TKind Own<TKind, TFallback>(TKind? asset) where TKind : DriveComponent where TFallback : TKind, new()
    {
        bool isGiven = asset.Exists();
        var own = isGiven ? asset!.Copy() : Create<TFallback>();
        AddComponent(own, applyDefaults: !isGiven);
        return own;
    }
}
