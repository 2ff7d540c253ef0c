using Brakka.Garage;
using Brakka.World;

namespace Brakka.Menus;

/// <summary>The car that a screen describes: one of the player's with all that is on it, or one as it is sold.</summary>
public readonly record struct CarDetails
{
    public CarDetails(BrakkaCar? car) => Car = car;

    public CarDetails(CarSlot carSlot) => (Car, CarSlot) = (carSlot.Car, carSlot);

    public BrakkaCar? Car { get; }

    /// <summary>None when it isn't the player's.</summary>
    public CarSlot? CarSlot { get; }

    CarTuner? Tuner => Car.OrNull()?.Object.Get<CarTuner>();

    public StatLevels GetStatLevels() => CarSlot?.Stats ?? Tuner.OrNull()?.GetStats() ?? StatLevels.Empty;

    /// <summary>The number that players read for a level. It depends on the car: half of a truck's weight is more than all of a buggy's.</summary>
    public int GetDisplayRating(CarStat stat, float level) =>
        Tuner.OrNull()?.PresetCurve.OrNull()?.HighEndPreset.OrNull() is { } best ? (int)MathF.Round(stat.GetMaxValue(best) * level) : 0;

    /// <summary>The one for what it has.</summary>
    public int GetDisplayRating(CarStat stat) => GetDisplayRating(stat, GetStatLevels().GetStat(stat.Type));
}
