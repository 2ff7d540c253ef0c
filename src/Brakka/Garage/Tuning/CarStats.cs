namespace Brakka.Garage;

/// <summary>One of the six things that a car can be good at, as screens show it.</summary>
public abstract class CarStat : DataAsset
{
    [Setting] string displayName = "";

    public string DisplayName => displayName;
    public CarStatType Type => GetCarStatType();

    public abstract CarStatType GetCarStatType();

    /// <summary>The number shown for a level of 1, by the best set-up of the car.</summary>
    public abstract int GetMaxValue(CarPreset maxPreset);
}

public sealed class TopSpeedStat : CarStat
{
    public override CarStatType GetCarStatType() => CarStatType.TopSpeed;
    public override int GetMaxValue(CarPreset maxPreset) => (int)MathF.Round(maxPreset.PhysicsPreset.PhysicsSetup.MaxSpeedKmh);
}

/// <summary>The same torque moves a light car more than a heavy one, so it can't be the number.</summary>
public sealed class AccelerationStat : CarStat
{
    public int MaxValue = 1000;

    public override CarStatType GetCarStatType() => CarStatType.Acceleration;
    public override int GetMaxValue(CarPreset maxPreset) => MaxValue;
}

public sealed class HandlingStat : CarStat
{
    public int MaxValue = 1000;

    public override CarStatType GetCarStatType() => CarStatType.Handling;
    public override int GetMaxValue(CarPreset maxPreset) => MaxValue;
}

public sealed class HealthStat : CarStat
{
    public float Multiplier = 100;

    public override CarStatType GetCarStatType() => CarStatType.Health;
    public override int GetMaxValue(CarPreset maxPreset) => (int)MathF.Round(maxPreset.MiscPreset.Health * Multiplier);
}

public sealed class WeightStat : CarStat
{
    public override CarStatType GetCarStatType() => CarStatType.Weight;
    public override int GetMaxValue(CarPreset maxPreset) => (int)MathF.Round(maxPreset.PhysicsPreset.PhysicsSetup.Mass);
}

public sealed class NitroStat : CarStat
{
    public float Multiplier = 100;

    public override CarStatType GetCarStatType() => CarStatType.Nitro;
    public override int GetMaxValue(CarPreset maxPreset) => (int)MathF.Round(maxPreset.MiscPreset.Nitro * Multiplier);
}

/// <summary>The order is that of the bars on the screens.</summary>
public sealed class CarStatDatabase : DataAsset
{
    public CarStat[] Stats = [];
}
