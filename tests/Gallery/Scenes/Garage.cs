/*
 * Goes through each pairing of a listed car with a group of parts, one picture each. Build makes
 * sure that each car has a slot, since Drive selects a car by its slot. Turn then puts the car on
 * the stage, opens the group in the customization menu and picks a part.
 */
using Brakka.Garage;
using Brakka.Menus;
using Halcyra.Menus;

namespace Gallery.Scenes;

/// <summary>Each car with each kind of parts open, as the garage shows it. Run it upright, too.</summary>
sealed class Garage : StageScene
{
    static readonly string[] groups = ["PAINTS", "WHEELS", "FLAMES", "EXHAUSTS", "FRONT_BUMPERS", "REAR_BUMPERS", "SPOILERS", "ROOFS", "BONNETS", "HATS", "DECALS"];

    CustomizationMenu menu = null!;

    public override float Seconds => 2;
    public override int Pictures => CarManager.Instance.ListedCars.Count * groups.Length;

    public override void Build()
    {
        base.Build();
        foreach (var car in CarManager.Instance.ListedCars)
            if (GarageModule.Instance!.GetCarSlot(car) is null) GarageModule.Instance.AddCarSlot(car);
    }

    public override void Turn(int picture)
    {
        // The groups change fastest: with 11 groups, picture 25 is car 25 / 11 = 2 and group 25 %
        // 11 = 3, the exhausts.
        Drive(CarManager.Instance.ListedCars[picture / groups.Length].Id);
        menu = MenuManager.ActivateMenu<CustomizationMenu>()!;
        menu.ShowModificationGroup(GarageManager.Instance.GetModificationGroup(groups[picture % groups.Length]));
        for (int i = 0; i < 3; i++) FrameLoop.Step(0.02);
        var shown = GarageManager.GetCompatibleModifications(menu.CarTemplate!, menu.ModGroup!);
        // Takes the third compatible part, or the last if there are fewer. The list must hold at
        // least one.
        menu.SelectModification(shown[Math.Min(2, shown.Count - 1)]);
    }
}
