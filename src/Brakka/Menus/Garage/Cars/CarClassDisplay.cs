/*
 * Lists the classes of a car in two ways. The static display takes its items from the car itself,
 * so they change with it. The dynamic display shows the same classes from GarageManager for any
 * car and passes the details on to its bars, which work out a level from the car's stats and show
 * it as a number of signs.
 */
using Brakka.Garage;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The labels that a car carries.</summary>
public sealed class StaticCarClassDisplay : ObjectDisplay<StaticCarClass, StaticCarClassBar, StaticCarClassDisplay>
{
    CarDetails carDetails;

    public CarDetails CarDetails { get => carDetails; set => SetCarDetails(value); }

    public void SetCarDetails(CarDetails details)
    {
        carDetails = details;
        // No car, or one without classes, empties the list.
        SetItems(details.Car.OrNull()?.CarClasses ?? []);
    }
}

public sealed class StaticCarClassBar : ObjectDisplayPanel<StaticCarClass, StaticCarClassBar, StaticCarClassDisplay>
{
    public Image BackgroundImage = null!;
    public Label NameText = null!;

    protected override void UpdateUi()
    {
        if (Item.OrNull() is not { } carClass) return;
        (BackgroundImage.Color, NameText.Text) = (carClass.Color, carClass.Name);
    }
}

/// <summary>How good a car is in each of the ways to play.</summary>
public sealed class DynamicCarClassDisplay : ObjectDisplay<DynamicCarClass, DynamicCarClassBar, DynamicCarClassDisplay>
{
    CarDetails carDetails;

    public CarDetails CarDetails { get => carDetails; set => SetCarDetails(value); }

    public void SetCarDetails(CarDetails details)
    {
        carDetails = details;
        // Has to come before the loop: SetUpInternal sets the items, and the loop needs the bars
        // that are made for them.
        SetUp();
        // The classes are the same for the next car, so the new details must reach the bars by
        // this way.
        foreach (var bar in Panels) bar.CarDetails = details;
    }

    protected override void SetUpInternal()
    {
        base.SetUpInternal();
        SetItems(GarageManager.Instance.DynamicCarClasses);
    }
}

public sealed class DynamicCarClassBar : ObjectDisplayPanel<DynamicCarClass, DynamicCarClassBar, DynamicCarClassDisplay>
{
    public Image BackgroundImage = null!;
    public Label NameText = null!;
    public CarClassRankDisplay RankDisplay = null!;

    CarDetails carDetails;

    public CarDetails CarDetails
    {
        get => carDetails;
        set
        {
            carDetails = value;
            // The item stays the same when the car changes, so the bar redraws itself here.
            UpdateUi();
        }
    }

    protected override void UpdateUi()
    {
        if (Item.OrNull() is not { } carClass) return;
        (BackgroundImage.Color, NameText.Text) = (carClass.Color, carClass.Name);
        // A bar can be drawn before it has its details: default ones hold no car and give
        // StatLevels.Empty.
        RankDisplay.PanelCount = carClass.GetLevel(carDetails.GetStatLevels());
    }
}

/// <summary>As many signs as a car has levels in a class.</summary>
public sealed class CarClassRankDisplay : ObjectDisplaySimple<Image>;
