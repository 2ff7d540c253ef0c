using Brakka.Garage;
using Brakka.Menus;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;
using Runtime.Ui;

namespace Gallery.Scenes;

/// <summary>Each car with each kind of parts open, as the garage shows it. Run it upright, too.</summary>
sealed class Garage : GalleryScene
{
    static readonly string[] groups = ["PAINTS", "WHEELS", "FLAMES", "EXHAUSTS", "FRONT_BUMPERS", "REAR_BUMPERS", "SPOILERS", "ROOFS", "BONNETS", "HATS", "DECALS"];

    CustomizationMenu menu = null!;

    public override float Seconds => 3;
    public override int Pictures => CarManager.Instance.ListedCars.Count * groups.Length;

    public override void Build()
    {
        SceneManagerLoad();
        if (PlayerProfile.Main is null) PlayerProfileManager.Instance.LoadMainProfile();
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 24_650);
        foreach (var car in CarManager.Instance.ListedCars)
            if (GarageModule.Instance!.GetCarSlot(car) is null) GarageModule.Instance.AddCarSlot(car);
    }

    static void SceneManagerLoad()
    {
        var scene = Assets.Find<SceneObject>("Levels/MainMenu")!;
        scene.GetInChildren<MainMenuManager>()!.Object.IsActive = false; // Its menus would come first.
        SceneObject.Instantiate(scene);
    }

    public override void Turn(int picture)
    {
        MenuManager.DeactivateMenus();
        FrameLoop.Step(0.5);
        var garage = GarageModule.Instance!;
        garage.SelectedCarSlot = garage.GetCarSlot(CarManager.Instance.ListedCars[picture / groups.Length]);
        CarStage.Instance!.SpawnPlayerCar();
        menu = MenuManager.ActivateMenu<CustomizationMenu>()!;
        menu.ShowModificationGroup(GarageManager.Instance.GetModificationGroup(groups[picture % groups.Length]));
        for (int i = 0; i < 3; i++) FrameLoop.Step(0.02);
        var shown = GarageManager.GetCompatibleModifications(menu.CarTemplate!, menu.ModGroup!);
        menu.SelectModification(shown[Math.Min(2, shown.Count - 1)]);
    }
}
