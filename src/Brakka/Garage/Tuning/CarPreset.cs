using Brakka.World;

namespace Brakka.Garage;

/// <summary>A whole set-up to drive with: what a car is like with all its stats at 0, or at 1.</summary>
public sealed class CarPreset : DataAsset
{
    public WheelsPreset WheelsPreset = new();
    public DifferentialPreset DifferentialPreset = new();
    public SteeringPreset SteeringPreset = new();
    public PhysicsPreset PhysicsPreset = new();
    public HandlingSystemPreset HandlingSystemPreset = new();
    public EnginePreset EnginePreset = new();
    public BrakePreset BrakePreset = new();
    public MiscPreset MiscPreset = new();

    public void ApplyTo(BrakkaCar car) => LerpedApplyTo(car, this, this, StatLevels.Empty);

    public static void LerpedApplyTo(BrakkaCar car, CarPreset low, CarPreset high, float t) => LerpedApplyTo(car, low, high, StatLevels.One * t);

    /// <summary>Writes what lies between the two, each value as far on as its stat is.</summary>
    public static void LerpedApplyTo(BrakkaCar car, CarPreset low, CarPreset high, StatLevels levels)
    {
        low.WheelsPreset.ApplyTo(car, high.WheelsPreset, levels);
        low.DifferentialPreset.ApplyTo(car, high.DifferentialPreset, levels);
        low.SteeringPreset.ApplyTo(car, high.SteeringPreset, levels);
        low.EnginePreset.ApplyTo(car, high.EnginePreset, levels);
        low.BrakePreset.ApplyTo(car, high.BrakePreset, levels);
        low.PhysicsPreset.ApplyTo(car, high.PhysicsPreset, levels);
        low.HandlingSystemPreset.ApplyTo(car, high.HandlingSystemPreset, levels);
        low.MiscPreset.ApplyTo(car, high.MiscPreset, levels);
    }
}

/// <summary>A part of a set-up. Each kind knows its fields, and which stat moves them.</summary>
public abstract class CarSubPreset<T> where T : CarSubPreset<T>
{
    /// <summary>Off at either end, the car keeps what it has.</summary>
    public bool Apply = true;

    internal void ApplyTo(BrakkaCar car, T high, StatLevels levels)
    {
        if (Apply && high.Apply) LerpedApplyTo(car, high, levels);
    }

    protected abstract void LerpedApplyTo(BrakkaCar car, T high, StatLevels levels);
}
