using Runtime.Ui;

namespace Brakka.Garage;

/// <summary>What kind of car it is, as screens show it.</summary>
public abstract class CarClass : DataAsset
{
    public new string Name = "";
    public Color Color = new(1, 0, 0);
    public Sprite? Icon;
}

/// <summary>A label that a car carries whatever is done to it; leagues ask for it.</summary>
public sealed class StaticCarClass : CarClass;

/// <summary>A class whose level follows from the car's stats.</summary>
public sealed class DynamicCarClass : CarClass
{
    public int MaxLevel = 5;
    public StatWeight[] StatWeights = [];

    public int GetTotalStatWeight() => StatWeights.Sum(weighted => weighted.Weight);

    public int GetStatWeight(CarStatType stat) => StatWeights.FirstOrDefault(weighted => weighted.Stat.OrNull()?.Type == stat)?.Weight ?? 0;

    /// <summary>0 only for a car that has nothing of what counts here.</summary>
    public int GetLevel(StatLevels statLevels)
    {
        int total = GetTotalStatWeight();
        if (total <= 0) return 0;
        float sum = StatWeights.Sum(weighted => MathF.Floor(statLevels.GetStat(weighted.Stat!.Type) * weighted.Weight));
        return (int)MathF.Ceiling(Math.Clamp(sum / total, 0, 1) / (1f / MaxLevel));
    }
}

public sealed class StatWeight
{
    public CarStat? Stat;
    public int Weight;
}

public sealed class CarClassDatabase : DataAsset
{
    public StaticCarClass[] StaticClasses = [];
    public DynamicCarClass[] DynamicClasses = [];
}
