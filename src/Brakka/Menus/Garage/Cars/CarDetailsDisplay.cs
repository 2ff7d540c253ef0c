/*
 * Spreads the details of one car over a card: name, mark of the driven car, and the optional
 * displays for stats and classes, each of which gets the same details and draws itself.
 */
using Brakka.Garage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The card of a car.</summary>
[FindsParts]
public sealed class CarDetailsDisplay : Component
{
    public Label NameText = null!;

    /// <summary>Seen on the card of the car that the player drives.</summary>
    public Label? SelectedText;

    public CarStatsDisplay? StatsDisplay;
    public DynamicCarClassDisplay? DynamicClassDisplay;
    public StaticCarClassDisplay? StaticClassDisplay;

    CarDetails carDetails;

    public CarDetails CarDetails { get => carDetails; set => SetCarDetails(value); }

    public void SetCarDetails(CarDetails details)
    {
        carDetails = details;
        // Without a car the details are kept, but nothing on the card is redrawn.
        if (details.Car.OrNull() is not { } car) return;
        NameText.Text = car.Name;
        // Without a garage module the left side is null, so the mark is off.
        if (SelectedText.Exists()) SelectedText.IsEnabled = GarageModule.Instance?.SelectedCar == car;
        StatsDisplay.OrNull()?.SetCarDetails(details);
        DynamicClassDisplay.OrNull()?.SetCarDetails(details);
        StaticClassDisplay.OrNull()?.SetCarDetails(details);
    }
}
