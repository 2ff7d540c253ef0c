using Brakka.World;
using Halcyra.World;

namespace Brakka.Garage;

public enum CurveTestMode { LowEnd, HighEnd, Both }

/// <summary>The two ends between which a car is tuned.</summary>
public sealed class CarPresetCurve : DataAsset
{
    public CarPreset? LowEndPreset, HighEndPreset;

    /// <summary>How far towards the high end a stat level leads.</summary>
    public Curve InterpolationCurve = Curve.Linear(0, 0, 1, 1);

    /// <summary>For tuning while one drives: every car with this curve takes it anew four times a second.</summary>
    public bool EnableTesting;

    public CurveTestMode PresetTestMode = CurveTestMode.Both;
    public bool UseTestingStatLevels;
    public StatLevels TestingStatLevels = StatLevels.One;

    /// <summary>What is written on the screen about each car with this curve.</summary>
    public CarDebugOptions DebugOptions = new();

    public StatLevels CurveStatLevels(StatLevels levels) => levels.Changed(level => Math.Clamp(InterpolationCurve[level], -1, 1));

    public void Apply(BrakkaCar car, StatLevels levels)
    {
        car.DebugOptions = DebugOptions;
        if (EnableTesting && UseTestingStatLevels) levels = TestingStatLevels;
        if (EnableTesting && PresetTestMode == CurveTestMode.LowEnd) LowEndPreset!.ApplyTo(car);
        else if (EnableTesting && PresetTestMode == CurveTestMode.HighEnd) HighEndPreset!.ApplyTo(car);
        else CarPreset.LerpedApplyTo(car, LowEndPreset!, HighEndPreset!, CurveStatLevels(levels));
    }
}
