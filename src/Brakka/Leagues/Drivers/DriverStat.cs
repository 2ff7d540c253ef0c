using Brakka.Garage;
using Runtime.Ui;

namespace Brakka.Leagues;

/// <summary>Something that a driver is good at. In a match his car is as good in all that it affects.</summary>
public sealed class DriverStat : DataAsset
{
    /// <summary>Its place in the database.</summary>
    public int NumId;

    public Sprite? Sprite;
    public CarStatType[] AffectedCarStats = [];

    /// <summary>For a driver without a level, and for one with the highest: each from the least talent to the greatest.</summary>
    public int StartingLevelMin = 1, StartingLevelMax = 5, EndingLevelMin = 95, EndingLevelMax = 100;

    public int GetStartingLevel(float proficiency) => Between(StartingLevelMin, StartingLevelMax, proficiency);
    public int GetEndingLevel(float proficiency) => Between(EndingLevelMin, EndingLevelMax, proficiency);

    public int GetLevel(float driverLevelT, float proficiency) => Between(GetStartingLevel(proficiency), GetEndingLevel(proficiency), driverLevelT);

    static int Between(int from, int to, float t) => (int)MathF.Round(from + (to - from) * Math.Clamp(t, 0, 1));
}

public sealed class DriverStatDatabase : DataAsset
{
    public DriverStat[] Stats = [];
    public int MaxDriverLevel = 100, MaxStatLevel = 100;

    /// <summary>By expertise: how far one talent may lie from the average of all.</summary>
    public Curve InterStatDeviationCurve = Curve.Constant(0);
}

/// <summary>How good a driver is at one thing: by his level, and by his talent for it.</summary>
public sealed record DriverStatLevel(DriverStat Stat, int Level, float LevelT, float Proficiency);
