using Brakka.World;

namespace Brakka.Garage;

/// <summary>
/// Makes a car drive as its stats say: its own, and what its parts add. On a template the six levels are the car's own;
/// in a scene they are those that it drives with.
/// </summary>
public sealed class CarTuner : Component
{
    /// <summary>Seconds between two looks at a curve that is being tested.</summary>
    const float TestInterval = 0.25f;

    public CarPresetCurve? PresetCurve;
    public float Acceleration = 0.5f, Handling = 0.5f, Health = 0.5f, Nitro = 0.5f, TopSpeed = 0.5f, Weight = 0.5f;

    StatLevels startingStats;
    bool areStatsDirty = true;
    double handlingApplicationTime;

    /// <summary>Whatever else is to change the car's values must come after.</summary>
    public event Action? OnTuned;

    public BrakkaCar? Car { get; set; }

    /// <summary>Come on top of the car's own.</summary>
    public StatLevels AdditionalStats { get; set { field = value; SetStatsDirty(); } }

    /// <summary>Drives with <see cref="StatOverrides"/>, whatever the car and its parts are.</summary>
    public bool UseStatOverriding { get; set { field = value; SetStatsDirty(); } }

    public StatLevels StatOverrides { get; set { field = value; SetStatsDirty(); } }

    public StatLevels GetStats() => new()
    {
        Acceleration = Acceleration, Handling = Handling, Health = Health, Nitro = Nitro, TopSpeed = TopSpeed, Weight = Weight,
    };

    /// <summary>Lets the car be tuned anew in the next frame, which also heals it and fills its nitro.</summary>
    public void SetStatsDirty() => areStatsDirty = true;

    protected override void OnCreate()
    {
        Car = Get<BrakkaCar>();
        startingStats = GetStats();
    }

    protected override void Tick()
    {
        UpdateStats();
        if (PresetCurve.Exists() && PresetCurve.EnableTesting && Clock.Time - handlingApplicationTime >= TestInterval) ApplyPreset();
    }

    /// <summary>At once, if anything has changed.</summary>
    public void UpdateStats()
    {
        if (!areStatsDirty) return;
        areStatsDirty = false;
        if (Car.OrNull()?.Body.OrNull() is not { } body) return;
        var sum = StatOverrides;
        if (!UseStatOverriding)
        {
            sum = startingStats + AdditionalStats;
            foreach (var modification in body.Modifications) sum += modification.Stats;
        }
        sum = sum.Clamped();
        (Acceleration, Handling, Health, Nitro, TopSpeed, Weight) = (sum.Acceleration, sum.Handling, sum.Health, sum.Nitro, sum.TopSpeed, sum.Weight);
        ApplyPreset();
    }

    void ApplyPreset()
    {
        handlingApplicationTime = Clock.Time;
        if (PresetCurve.Exists() && PresetCurve.LowEndPreset.Exists() && PresetCurve.HighEndPreset.Exists()) PresetCurve.Apply(Car!, GetStats());
        OnTuned.InvokeEach();
    }
}
