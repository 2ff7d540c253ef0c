/*
 * Shows one car at a time and works out what the player can do with it. CarSelector reports each
 * change to OnSelectionChanged, which tells the listeners and then lets UpdateCarUi derive the
 * buttons, the level box and the stats from the car, its slot and the slot being driven. SelectCar
 * and PurchaseCar change the garage first and refresh the menu afterwards. Choosing another car
 * marks a save that is made when the menu is left, while a purchase is saved at once.
 */
using System.Globalization;
using Brakka.Economy;
using Brakka.Garage;
using Brakka.Progression;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>The player's cars, and those that he can buy: which one he drives, what it can do, and the way to its parts.</summary>
public partial class GarageMenu : BrakkaMenu
{
    public GarageCameraController CameraControllerTemplate = null!;
    public CarSelector CarSelector = null!;
    public CarPriceBox MultiPriceBox = null!;
    public CarDetailsDisplay CarDetailsDisplay = null!;
    public CarStatsDisplay CarStatsDisplay = null!;

    public HcButton CustomizeButton = null!, UpgradeButton = null!, SelectCarButton = null!;
    public SceneObject? UpgradeNewLabel;

    /// <summary>Says which car was taken.</summary>
    public Label CarSelectedText = null!;
    public string CarSelectedTextFormat = "{0} selected!";

    public SlidePanel RequiredLevelBox = null!;
    public Label RequiredLevelText = null!;
    public string LevelRequirementFormat = "For dollars from level {0}";

    /// <summary>Seen when there is no car to show, and those that are hidden then.</summary>
    public SceneObject OutOfCarsMessage = null!;
    public SceneObject[] HideWhenOutOfCars = [];

    public string GarageTitle = "Garage", ShopTitle = "Car shop";

    /// <summary>With the car slot: the player has chosen another car to drive, or has bought one.</summary>
    public Listeners OnCarSelectionSaved = new(), OnCarPurchased = new();

    const string UpgradeNewLabelShownKey = "GARAGE_UPGRADE_NEW_SHOWN";

    GarageMode garageMode;
    /// <summary>
    /// Set by SelectCar and cleared by SaveProfile. It lets the player switch between cars several
    /// times with one save at the end, when OnUnstackedInternal finds it set.
    /// </summary>
    bool isSavePending;

    /// <summary>The one opened last.</summary>
    public static GarageMenu? Instance { get; private set; }

    /// <summary>Another car is on the stage; its slot is none when it isn't the player's.</summary>
    public event Action<BrakkaCar?, CarSlot?>? OnCarSelected;

    public GarageCameraController CameraController { get; private set; } = null!;
    public BrakkaCar? CarTemplate => CarSelector.Car;
    public BrakkaCar? CarInstance => CarSelector.CarInstance;
    public CarSlot? CarSlot => CarSelector.CarSlot;

    /// <summary>Set right after opening.</summary>
    public GarageMode GarageMode { get => garageMode; set => SetGarageMode(value); }

    public override void ShowSample() => SetGarageMode(GarageMode.Shop);

    /// <summary>
    /// FirstCarPurchase lists the shop's cars under the garage's title and takes the back button
    /// away. Default is the mode that lists the garage.
    /// </summary>
    public virtual void SetGarageMode(GarageMode mode)
    {
        garageMode = mode;
        if (mode == GarageMode.FirstCarPurchase) SupportsBackButton = false;
        SetTitle(mode == GarageMode.Shop ? ShopTitle : GarageTitle);
        CarSelector.SetCarCollectionMode(mode == GarageMode.Default ? CarCollectionMode.Garage : CarCollectionMode.Shop, mode == GarageMode.FirstCarPurchase);
    }

    /// <summary>Opens a part of the garage for the car on the stage.</summary>
    public static void OpenModificationMenu(ModificationGroup? group)
    {
        // The group is just noted here; the opened menu shows it in its next Tick.
        if (MenuManager.ActivateMenu<CustomizationMenu>().OrNull() is { } menu) menu.ShowModificationGroup(group);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        CameraController = SceneObject.Instantiate(CameraControllerTemplate);
        OnCarSelected += (_, _) => CameraController.ResetOffset();
        CustomizeButton.OnClick.Add(_ => OpenModificationMenu(GarageManager.Instance.CustomizationsGroup));
        UpgradeButton.OnClick.Add(_ => OpenUpgrades());
        SelectCarButton.OnClick.Add(_ => SelectCar());
        CarSelector.OnSelectionChanged += OnSelectionChanged;
        CarSelector.OnSubmitted += FocusAction;
        CarSelectedText.Object.IsActive = false;
        if (UpgradeNewLabel.Exists()) BrakkaUiUtility.UpdateNewLabel(UpgradeNewLabel, UpgradeNewLabelShownKey, fireClicked: false);
        PrepareMatchButtons();
    }

    protected override void OnStart()
    {
        // The post-match flag is read here and not in OnCreate, which leaves whoever opens the
        // menu time to set it.
        StartPostMatchMode();
        base.OnStart();
        UpdateCarUi();
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        NextMatchButton.Interactable = MainMenuButton.Interactable = true; // The search for another match may have been given up.
        CameraController.TakeControl();
        // Parts may have been bought or fitted in a menu above this one, so the details are read
        // again on the way back.
        UpdateCarUi();
    }

    protected override void Tick()
    {
        base.Tick();
        UpdateLobbyStatus();
    }

    /// <summary>A car that was only looked at doesn't stay on the stage.</summary>
    protected override void OnUnstackedInternal()
    {
        base.OnUnstackedInternal();
        // A car that isn't the player's has no slot, which differs from the selected one, so it is
        // reset as well. After a match the stage is left in OnRemoved instead.
        if (!IsPostMatchModeActive && GarageModule.Instance?.SelectedCarSlot != CarSlot) CarStage.Instance.OrNull()?.ResetCar();
        if (isSavePending) SaveProfile();
    }

    /// <summary>A phone may end the game meanwhile.</summary>
    protected override void OnPauseChanged(bool isPaused)
    {
        // Saves whether or not a choice is pending, as there may be no later chance.
        if (isPaused) SaveProfile();
    }

    protected override void OnRemoved()
    {
        if (HalcyraCore.IsShuttingDown) return;
        CameraController.OrNull()?.Object.Destroy();
        LeaveStage();
    }

    void OpenUpgrades()
    {
        OpenModificationMenu(GarageManager.Instance.UpgradesGroup);
        if (UpgradeNewLabel.Exists()) BrakkaUiUtility.UpdateNewLabel(UpgradeNewLabel, UpgradeNewLabelShownKey, fireClicked: true);
    }

    // The car on the stage

    void OnSelectionChanged(BrakkaCar? car, CarSlot? carSlot)
    {
        OnCarSelected.InvokeEach(car, carSlot);
        UpdateCarUi();
    }

    /// <summary>What can be done with the car on the stage, and how it compares to the one that the player drives.</summary>
    void UpdateCarUi()
    {
        var (car, shown, driven) = (CarTemplate, CarSlot, GarageModule.Instance?.SelectedCarSlot);
        CarStatsDisplay.Object.IsActive = CameraController.ShowViewpointRotation = car.Exists();
        // Meant for the modes that list the shop's cars; an empty list in Default mode brings up
        // no message.
        OutOfCarsMessage.IsActive = !car.Exists() && garageMode != GarageMode.Default;
        foreach (var hidden in HideWhenOutOfCars) hidden.IsActive = car.Exists();
        UpdateMatchButtons(showsAnotherCar: shown is not null && shown != driven);
        // The test for null is needed: a car of the shop has no slot, and before the first
        // purchase none is driven either, so null would equal null and the car would count as
        // driven.
        bool isDriven = shown is not null && shown == driven;
        CustomizeButton.Object.IsActive = UpgradeButton.Object.IsActive = isDriven && garageMode != GarageMode.FirstCarPurchase;
        SelectCarButton.Object.IsActive = shown is not null && !isDriven;
        int level = car.OrNull()?.Product.OrNull()?.LevelRequirement ?? 0;
        // Without a profile the comparison with null is false and the box stays hidden. Level 4
        // shows it for a car that requires 6, level 6 doesn't.
        RequiredLevelBox.Show = shown is null && BrakkaPlayerProfile.Instance?.Level < level;
        if (RequiredLevelBox.Show) RequiredLevelText.Text = string.Format(CultureInfo.InvariantCulture, LevelRequirementFormat, level);
        // The buttons and boxes above must be updated without a car too, so that they disappear;
        // what follows needs one.
        if (!car.Exists()) return;
        // The player's own car is described from its slot, another one from its template.
        var details = shown is null ? new CarDetails(car) : new(shown);
        CarDetailsDisplay.CarDetails = details;
        // Compared with the driven car when that is a different one. The driven car itself, or a
        // first car, is shown with its plain values.
        if (driven is not null && !isDriven) CarStatsDisplay.Compare(new(driven), details);
        else CarStatsDisplay.SetCarDetails(details);
    }

    /// <summary>The player drives the car on the stage from now on.</summary>
    public void SelectCar()
    {
        if (CarSlot is { } carSlot) SelectCar(carSlot, isNewlyPurchased: false);
    }

    public void SelectCar(CarSlot? carSlot, bool isNewlyPurchased)
    {
        if (carSlot is null || GarageModule.Instance is not { } garage) return;
        // Set before UpdateCarUi, which reads it back to tell whether the shown car is the driven
        // one.
        garage.SelectedCarSlot = carSlot;
        CarSelectedText.Text = string.Format(CultureInfo.InvariantCulture, CarSelectedTextFormat, carSlot.Car!.Name);
        Popping.Show(CarSelectedText.Object, stayTime: 1.2f, fadeTime: 0.2f);
        // A new car is announced through OnCarPurchased instead, once its purchase has been saved.
        if (!isNewlyPurchased) OnCarSelectionSaved.Raise(carSlot);
        UpdateCarUi();
        isSavePending = true;
        // Sent right away although the save waits, so that a running match knows the new car.
        GameState.Instance.OrNull()?.SendPlayerProfiles();
    }

    public void SaveProfile()
    {
        // Cleared so that leaving the menu doesn't ask for the same save again. The profile is
        // just marked here, and PlayerProfileManager sees to the saving.
        isSavePending = false;
        PlayFabManager.ResetUploadLimiter();
        PlayerProfileManager.IsSavePending = true;
    }

    /// <summary>To what can be done with the car on the stage.</summary>
    void FocusAction()
    {
        // Takes the first that can be seen, in this order: driving the car, buying it, customizing
        // it. IsActiveInTree also passes over a control whose parent is hidden. If none is left,
        // the focus doesn't move.
        if (((Selectable?[])[SelectCarButton, MultiPriceBox.FirstPrice, CustomizeButton]).FirstOrDefault(control => control.OrNull()?.Object.IsActiveInTree == true).OrNull() is { } action)
            Get<FocusArea>()!.Focus(action);
    }

    // Buying it

    public virtual void PurchaseCar(CurrencyType currencyType)
    {
        if (CarTemplate.OrNull() is not { } car || GarageModule.Instance is not { } garage) return;
        if (car.Product.OrNull() is not { } product)
        {
            Log.Warning($"Car \"{car.Id}\" has no shop product!");
            return;
        }
        var price = BrakkaShopManager.Instance.GetPrice(product, currencyType, out bool isBlackMarket);
        // Both refusals come before the box and the money are looked at: a car in the garage can't
        // be bought twice, and an amount of zero or less means that it isn't sold in this
        // currency.
        if (garage.GetCarSlot(car) is not null || price.Amount <= 0)
        {
            Log.Warning($"Car \"{car.Id}\" {(price.Amount <= 0 ? $"isn't sold for {currencyType}" : "is the player's already")}.");
            return;
        }
        // The box is looked for before the money, so a player who has the car packed is offered it
        // even if he couldn't pay. The slot is added after Purchase has succeeded, so a failed
        // purchase leaves the garage as it was.
        if (BrakkaInventory.Instance?.FindBox(car) is { } box) OfferToUnpack(car, box);
        else if (!ShopManager.Instance.CanPlayerAfford(price)) BrakkaMenuManager.Instance.ShowInsufficientCurrency(price.CurrencyType);
        else if (ShopManager.Instance.Purchase(product, price)) OnCarPurchasedInternal(garage.AddCarSlot(car), product, price, isBlackMarket);
        else Log.Warning($"Failed to purchase car \"{product.Id}\".");
    }

    /// <summary>Nobody pays for a car that he has.</summary>
    void OfferToUnpack(BrakkaCar car, ItemSlot box) => MessageBox.Show("You have this one", $"The <color=orange>{car.Name}</color> is yours already, still in its box. Shall we unpack it?",
        MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked += () =>
        {
            // Unpacking costs nothing and goes through the box alone; the profile is saved just
            // when that worked.
            if (box.Use().WasSuccessful) SaveProfile();
        };

    protected virtual void OnCarPurchasedInternal(CarSlot carSlot, CarProduct product, CurrencyAmount price, bool isBlackMarket)
    {
        EventParameter[] details = [new("car", carSlot.Id), new("currency", price.CurrencyType.ToString()), new("price", price.Amount), new("blackmarket", isBlackMarket)];
        AnalyticsManager.TrackEvent("garage.car.purchased", details);
        if (TutorialManager.IsTutorialInProgress) AnalyticsManager.TrackEvent("garage.car.purchased.tutorial", details);
        // Makes the new car the driven one before the save below, so that both reach the profile
        // together. The true keeps OnCarSelectionSaved from being raised for it.
        SelectCar(carSlot, isNewlyPurchased: true);
        SaveProfile();
        // The selector still shows the car as one of the shop's and has to look again, now that
        // there is a slot for it. Listeners are told last, when the choice and the display are up
        // to date.
        CarSelector.UpdateSelection();
        OnCarPurchased.Raise(carSlot);
    }
}

/// <summary>Looks at each car anew.</summary>
public sealed class GarageCameraController : CarStageCameraController;
