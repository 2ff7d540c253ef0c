/*
 * Puts a modification from an item slot on one of the player's cars. The item and the car arrive
 * separately, through SetItemSlot and CacheCar, and both paths end in ShowOnCar, which gives the
 * verdict, sets the button and tries the part on in demo mode. InstallModification adds the part
 * to the car slot, uses up the item and turns the menu to its finished look. OnRemoved takes back
 * what was only tried on.
 */
using Brakka.Economy;
using Brakka.Garage;
using Brakka.World;
using Halcyra.Devices;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Sound;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Fits a part from the inventory: it is tried on all cars of the player, and goes on the one that he chooses.</summary>
public sealed class ModificationInstallationMenu : Menu
{
    public CarStageCameraController CameraControllerTemplate = null!;
    public ItemDetailsDisplay ModificationDetailsDisplay = null!;
    public CarDetailsDisplay CarDetailsDisplay = null!;
    public CarSelector CarSelector = null!;
    public SlidePanel CarSelectorSlidePanel = null!;
    public HcButton ApplyButton = null!;

    /// <summary>Whether the car can take it, and why not.</summary>
    public SceneObject EligibilityRoot = null!, EligibleBox = null!, IneligibleBox = null!;
    public Label IneligibleText = null!;

    /// <summary>Seen once it is fitted.</summary>
    public SceneObject BackBox = null!;

    public SoundClip? ModificationAppliedAudioClip;
    public Listeners OnApplied = new();

    CarStageCameraController cameraController = null!;
    CarDisplay? carDisplay;
    ItemSlot? itemSlot;
    Modification? modification;
    BrakkaCar? car;
    /// <summary>
    /// The first is the verdict of the last ShowOnCar. The second is never reset, so one instance
    /// of the menu fits one part.
    /// </summary>
    bool isCarEligible, hasInstalledModification;

    public ItemSlot? ItemSlot { get => itemSlot; set => SetItemSlot(value); }

    public void SetItemSlot(ItemSlot? slot)
    {
        itemSlot = slot;
        ModificationDetailsDisplay.ItemSlot = slot;
        modification = slot?.Stack?.Item is ModificationItem item ? item.Modification : null;
        if (modification.Exists()) ShowOnCar();
        else Log.Warning("Failed to fetch the modification from the item slot.");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ApplyButton.OnClick.Add(_ => InstallModification());
        CarSelector.OnSubmitted += () => Get<FocusArea>()!.TryFocus(ApplyButton);
        BackBox.IsActive = false;
        CarSelectorSlidePanel.Show = true;
        // Has to exist before CacheCar runs, because ShowOnCar sets its CameraSetup as soon as
        // there is both a car and a modification.
        cameraController = SceneObject.Instantiate(CameraControllerTemplate);
        carDisplay = CarStage.Instance.OrNull()?.CarDisplay;
        if (!carDisplay.Exists()) return;
        // Subscribed before the spawn, so that a slot change raised by it is noticed; the direct
        // CacheCar below covers a car that stood there already.
        carDisplay.OnCarSlotChanged += OnCarSlotChanged;
        if (!carDisplay.Car.Exists()) CarStage.Instance!.SpawnPlayerCar();
        CacheCar();
    }

    protected override void OnStart()
    {
        base.OnStart();
        CarSelector.SetCarCollectionMode(CarCollectionMode.Garage);
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        cameraController.TakeControl();
    }

    void OnCarSlotChanged(CarSlot? now, CarSlot? before) => CacheCar();

    void CacheCar()
    {
        car = carDisplay!.Car;
        // A car on the stage that has no slot is described by its template alone.
        CarDetailsDisplay.CarDetails = carDisplay.CarSlot is { } slot ? new(slot) : new(carDisplay.CarTemplate);
        ShowOnCar();
    }

    void ShowOnCar()
    {
        string obstacle = FindObstacle();
        isCarEligible = obstacle == "";
        ApplyButton.Interactable = isCarEligible;
        EligibleBox.IsActive = isCarEligible;
        IneligibleBox.IsActive = !isCarEligible;
        IneligibleText.Text = obstacle;
        // The verdict above is shown in any case; only trying on needs both the part and the car.
        if (!modification.Exists() || !car.Exists()) return;
        var category = modification.Category!;
        // Asks only whether the part fits, not whether the car is eligible: a part that the car
        // has already, or that is on its way, is still shown. The camera turns to the category
        // even if the part doesn't fit.
        if (modification.Compatibility.Fits(car))
        {
            category.SetDemoModeEnabled(car, true);
            category.ApplyDemoModification(car, carDisplay!.CarSlot, modification, DemoMode.None);
        }
        cameraController.CameraSetup = category.GetCameraSetup(car);
    }

    /// <summary>What the car has already, or will have soon, would be used up for nothing.</summary>
    string FindObstacle()
    {
        // The first obstacle found is the one shown. The slot comes first because the other checks
        // need it, and a car that has the part already says so even if another one is on its way.
        if (!modification.Exists() || carDisplay.OrNull()?.CarSlot is not { } slot) return "There is no car for it";
        if (slot.HasModification(modification)) return "This car has it already";
        if (BrakkaShopManager.Instance.HasActivePaywall(modification, slot)) return "One is on its way to this car";
        return modification.Compatibility.Fits(slot.Car!) ? "" : "It doesn't fit this car";
    }

    public void InstallModification()
    {
        if (!isCarEligible || hasInstalledModification || carDisplay!.CarSlot is not { } slot || itemSlot?.Stack?.Item is not ModificationItem) return;
        // Comes before the item is used: if the slot gives nothing back, the item is kept and the
        // flag stays unset, so the button can be pressed again.
        if (!slot.AddModification(modification!, isActive: true, createNotification: false).Exists()) return;
        hasInstalledModification = true;
        slot.ApplyModifications(car!);
        itemSlot.Use(new ItemUsageArguments(itemSlot) { ForceConsume = true });
        OnApplied.Raise();
        foreach (var sound in (SoundClip?[])[modification!.Category!.InstallationSound, ModificationAppliedAudioClip])
            if (sound.Exists()) AudioManager.PlayClip2D(sound, volumeScale: 1);
        // OnRemoved reads this selection, so the car with the new part is the one that stays on
        // the stage.
        GarageModule.Instance!.SelectedCarSlot = slot;
        CarSelectorSlidePanel.Show = false;
        EligibilityRoot.IsActive = ApplyButton.Object.IsActive = false;
        BackBox.IsActive = true;
    }

    /// <summary>The stage goes back to the car that the player drives, with what is really on it.</summary>
    protected override void OnRemoved()
    {
        if (HalcyraCore.IsShuttingDown) return;
        cameraController.OrNull()?.Object.Destroy();
        if (!carDisplay.Exists()) return;
        // Must come before the slot is set below, or that change would run CacheCar and try the
        // part on again.
        carDisplay.OnCarSlotChanged -= OnCarSlotChanged;
        if (modification.Exists() && car.Exists()) modification.Category!.SetDemoModeEnabled(car, false);
        // Another car on the stage is replaced by the selected one. If it is the selected one
        // already, or none is selected, its slot's own modifications are applied again over the
        // demo.
        if (GarageModule.Instance?.SelectedCarSlot is { } driven && carDisplay.CarSlot != driven) carDisplay.CarSlot = driven;
        else if (car.Exists()) carDisplay.CarSlot?.ApplyModifications(car);
    }
}
