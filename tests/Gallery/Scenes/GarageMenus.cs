/*
 * Shows the menus of the garage one after another, over a stage filled with cars, items and
 * purchased parts. Build prepares all of this once; Turn then calls Drive, which clears the screen
 * and spawns a car, and runs the action for the picture. StageScene holds the level, the profile
 * and Drive, and the Garage scene builds on it as well.
 */
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Menus;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Storage;

namespace Gallery.Scenes;

/// <summary>The garage around its parts: cars, shop, upgrades, what was given and what is on its way.</summary>
sealed class GarageMenus : StageScene
{
    /// <summary>
    /// The index is the picture's number. The entry that uses slot 2 depends on what lies in the
    /// inventory, so the gifts in Build and their order matter to it.
    /// </summary>
    static readonly Action[] menus =
    [
        () => MenuManager.ActivateMenu<GarageMenu>(),
        () => MenuManager.ActivateMenu<GarageMenu>()!.GarageMode = GarageMode.Shop,
        () => MenuManager.ActivateMenu<CustomizationMenu>()!.ShowModificationGroup(GarageManager.Instance.UpgradesGroup),
        () => MenuManager.ActivateMenu<BrakkaInventoryMenu>(),
        () => BrakkaInventory.Instance!.Containers[0].Slots[2].Use(),
        () => MenuManager.ActivateMenu<DeliveryMenu>(),
        () => MenuManager.ActivateMenu<MainMenu>(),
    ];

    public override float Seconds => 2;
    public override int Pictures => menus.Length;

    public override void Build()
    {
        base.Build();
        foreach (string id in (string[])["PLANK", "GRAVY_BOAT"]) GarageModule.Instance!.AddCarSlot(CarManager.Instance.GetCar(id)!);
        Give<CarItem>("CarInBox", item => item.Car = CarManager.Instance.GetCar("CRUMB"));
        Give<CurrencyItem>("Money", item => item.Amount = new(CurrencyType.Soft, 500));
        Give<ModificationItem>("CarPart", item => item.Modification = GarageManager.Instance.GetModificationTemplate("EXHAUST_005"));
        // Covers the cars added above and those the garage had before. Each receipt is tied to its
        // car's slot before the purchase, which takes nothing from the money set by the base
        // class.
        foreach (var car in GarageModule.Instance!.CarSlots.CarSlots)
        {
            var receipt = (ModificationReceipt)GarageManager.Instance.GetModificationTemplate("EXHAUST_002")!.CreateReceipt(isNewlyPurchased: true);
            receipt.SetCarSlot(car);
            ShopManager.Instance.PurchaseNoCharge(receipt);
        }
    }

    static void Give<T>(string item, Action<T> fill) where T : Item
    {
        // The instance is filled in before it goes into the inventory, so it arrives there
        // complete.
        var given = (T)Assets.Find<T>("Items/" + item)!.CreateInstance();
        fill(given);
        Inventory.Instance!.AddItem(given, 1);
    }

    public override void Turn(int picture)
    {
        // Must come before the menu opens, because Drive closes menus. The car needs a slot, which
        // Build has added.
        Drive("PLANK");
        menus[picture]();
    }
}

/// <summary>The garage's stage without the menus that come first.</summary>
abstract class StageScene : GalleryScene
{
    public override void Build()
    {
        var scene = Assets.Find<SceneObject>("Levels/MainMenu")!;
        // Switched off before the level is instantiated, so that the copy starts with this object
        // inactive.
        scene.GetInChildren<MainMenuManager>()!.Object.IsActive = false;
        SceneObject.Instantiate(scene);
        // The profile must exist before its money can be set; one that is already loaded is kept.
        if (PlayerProfile.Main is null) PlayerProfileManager.Instance.LoadMainProfile();
        PlayerProfile.Main!.Economy.SetCurrencyAmount(CurrencyType.Soft, 24_650);
    }

    protected static void Drive(string car)
    {
        MenuManager.DeactivateMenus();
        // Half a second passes between closing the menus and changing the car. The slot is
        // selected before the spawn, which is given no car itself.
        FrameLoop.Step(0.5);
        var garage = GarageModule.Instance!;
        garage.SelectedCarSlot = garage.GetCarSlot(car);
        CarStage.Instance!.SpawnPlayerCar();
    }
}
