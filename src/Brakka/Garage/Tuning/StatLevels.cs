/*
 * Holds six levels in one value and does its arithmetic on all of them at once. The operators,
 * Lerp and Clamped go through Each, which builds a new value field by field, so a further level
 * needs a line there as well as in GetStat and SetStat. Sums and products are cut to -1 to 1,
 * because they may stand for changes; SetStat and Clamped cut to 0 to 1, the range of a level that
 * a car can drive with.
 */
namespace Brakka.Garage;

public enum CarStatType { TopSpeed, Acceleration, Handling, Health, Weight, Nitro }

/// <summary>
/// How good a car is, each from 0 to 1; or how much something changes that, from -1 to 1. Every sum is cut off at these
/// limits, so the order of adding counts.
/// </summary>
public record struct StatLevels
{
    public float Acceleration, Handling, Health, Nitro, TopSpeed, Weight;

    public static StatLevels Empty => default;
    /// <summary>
    /// The function ignores both operands, so the empty ones serve only to have Each fill the
    /// fields.
    /// </summary>
    public static StatLevels One => Each(default, default, static (_, _) => 1);

    public readonly float GetStat(CarStatType type) => type switch
    {
        CarStatType.TopSpeed => TopSpeed,
        CarStatType.Acceleration => Acceleration,
        CarStatType.Handling => Handling,
        CarStatType.Health => Health,
        CarStatType.Weight => Weight,
        CarStatType.Nitro => Nitro,
        _ => 0,
    };

    public void SetStat(CarStatType type, float value)
    {
        // A negative change can't be stored this way: -0.3 becomes 0.
        value = Math.Clamp(value, 0, 1);
        switch (type)
        {
            case CarStatType.TopSpeed: TopSpeed = value; break;
            case CarStatType.Acceleration: Acceleration = value; break;
            case CarStatType.Handling: Handling = value; break;
            case CarStatType.Health: Health = value; break;
            case CarStatType.Weight: Weight = value; break;
            case CarStatType.Nitro: Nitro = value; break;
        }
    }

    public void Scale(float factor) => this *= factor;

    /// <summary>
    /// Only whether the sign is below 0 counts: -5 subtracts once, and 0 adds.
    /// </summary>
    public static StatLevels CombineStats(StatLevels a, StatLevels b, int sign) => sign < 0 ? a - b : a + b;

    /// <summary>Goes no further than the two ends.</summary>
    public static StatLevels Lerp(StatLevels from, StatLevels to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return Each(from, to, (a, b) => a + (b - a) * t);
    }

    /// <summary>
    /// The cut comes after each step: 0.8 + 0.5 - 0.4 gives 0.6, but 0.8 - 0.4 + 0.5 gives 0.9.
    /// </summary>
    public static StatLevels operator +(StatLevels a, StatLevels b) => Each(a, b, static (x, y) => Math.Clamp(x + y, -1, 1));
    public static StatLevels operator -(StatLevels a, StatLevels b) => Each(a, b, static (x, y) => Math.Clamp(x - y, -1, 1));
    public static StatLevels operator *(StatLevels levels, float factor) => levels.Changed(level => Math.Clamp(level * factor, -1, 1));
    public static StatLevels operator *(float factor, StatLevels levels) => levels * factor;

    /// <summary>
    /// CarTuner calls this after its last sum, so 0.2 with parts of -0.5 drives at 0, not at -0.3.
    /// </summary>
    public readonly StatLevels Clamped() => Changed(static level => Math.Clamp(level, 0, 1));

    internal readonly StatLevels Changed(Func<float, float> change) => Each(this, default, (level, _) => change(level));

    static StatLevels Each(StatLevels a, StatLevels b, Func<float, float, float> combine) => new()
    {
        Acceleration = combine(a.Acceleration, b.Acceleration),
        Handling = combine(a.Handling, b.Handling),
        Health = combine(a.Health, b.Health),
        Nitro = combine(a.Nitro, b.Nitro),
        TopSpeed = combine(a.TopSpeed, b.TopSpeed),
        Weight = combine(a.Weight, b.Weight),
    };
}
