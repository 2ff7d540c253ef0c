using Brakka.Garage;
using Brakka.World;
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>What a car is good at, and how something would change that.</summary>
public sealed class CarStatsDisplay : ObjectDisplay<CarStat, CarStatBar, CarStatsDisplay>
{
    CarDetails carDetails;

    /// <summary>Another car that this one is compared with, if there is one.</summary>
    CarDetails? comparison;

    public CarDetails CarDetails { get => carDetails; set => SetCarDetails(value); }
    public CarSlot? CarSlot { get => carDetails.CarSlot; set => SetCarDetails(value is null ? default : new(value)); }
    public BrakkaCar? Car { get => carDetails.Car; set => SetCarDetails(new(value)); }

    /// <summary>What a part or an upgrade would add.</summary>
    public StatLevels StatDeviations { get; private set; }

    public CarStatBar? GetStatBar(CarStatType type) => Panels.FirstOrDefault(bar => bar.Item.OrNull()?.Type == type);

    public void SetCarDetails(CarDetails details)
    {
        (StatDeviations, comparison) = (StatLevels.Empty, null);
        Bind(details);
    }

    void Bind(CarDetails details)
    {
        if (carDetails.CarSlot is { } former) former.OnStatsChanged -= OnStatsChanged;
        carDetails = details;
        if (details.CarSlot is { } shown) shown.OnStatsChanged += OnStatsChanged;
        UpdateBars();
    }

    public void SetStatDeviations(StatLevels levels)
    {
        (StatDeviations, comparison) = (levels, null);
        UpdateBars();
    }

    /// <summary>Shows a car, and how the other one differs from it, each with all that it has.</summary>
    public void Compare(CarDetails car, CarDetails other)
    {
        (StatDeviations, comparison) = (StatLevels.Empty, other);
        Bind(car);
    }

    public void UpdateBars()
    {
        SetUp();
        var levels = carDetails.GetStatLevels();
        foreach (var bar in Panels)
            if (bar.Item.OrNull() is { } stat) bar.SetRating(levels.GetStat(stat.Type), GetDeviation(stat));
    }

    /// <summary>The same level is another number in every car, so cars differ by their numbers.</summary>
    float GetDeviation(CarStat stat) => comparison is { } other
        ? (other.GetDisplayRating(stat) - carDetails.GetDisplayRating(stat)) / MathF.Max(carDetails.GetDisplayRating(stat, 1), 1)
        : StatDeviations.GetStat(stat.Type);

    protected override void SetUpInternal()
    {
        base.SetUpInternal();
        SetItems(CarManager.Instance.CarStats);
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        if (carDetails.CarSlot is { } shown) shown.OnStatsChanged -= OnStatsChanged;
    }

    void OnStatsChanged(StatLevels levels, CarSlot carSlot) => UpdateBars();
}
