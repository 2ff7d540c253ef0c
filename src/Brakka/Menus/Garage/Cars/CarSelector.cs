/*
 * Collects cars by mode and price, gives the carousel one page for each, and puts the car of the
 * open page on the stage. UpdateCars fills the list and the carousel's capacity; the carousel's
 * selection event then leads by index to SetCar, which updates the CarDisplay and raises the
 * change events. The index of a page is the index in cars, so the two must be changed together.
 * What is shown lives in the CarDisplay of the stage, and without one SetCar does nothing.
 */
using Brakka.Garage;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Menus;
using Runtime.Ui;

namespace Brakka.Menus;

public enum CarCollectionMode
{
    All,

    /// <summary>The player's own.</summary>
    Garage,

    /// <summary>Those that he doesn't have.</summary>
    Shop,
}

/// <summary>Turns the pages of cars, and puts the open one on the stage.</summary>
[FindsParts]
public class CarSelector : Component, ITurnPage, ISubmit
{
    public Carousel Carousel = null!;
    public Label? CarNameText;

    [Setting] CarCollectionMode carCollectionMode = CarCollectionMode.Garage;
    [Setting] bool showAffordableOnly;

    readonly List<BrakkaCar> cars = [];
    /// <summary>
    /// The preset that was last seen on the shown slot. It tells SetCar that the same slot now
    /// wears another one.
    /// </summary>
    ModificationPreset? modificationPreset;
    /// <summary>
    /// The first is cleared by UpdateCars, so a mode that was set before OnStart isn't collected
    /// again there. The second lets the first selection be announced even when nothing differs.
    /// </summary>
    bool isCarCollectionDirty = true, hasFiredInitialSelectionEvent;

    /// <summary>With the car that is shown, and whose it is: either may be none.</summary>
    public event Action<BrakkaCar?, CarSlot?>? OnSelectionChanged;

    /// <summary>With the new one, and the one before.</summary>
    public event Action<BrakkaCar?, BrakkaCar?>? OnCarChanged;
    public event Action<CarSlot?, CarSlot?>? OnCarSlotChanged;

    /// <summary>Keys or a gamepad have pressed the open page: the player wants this car.</summary>
    public event Action? OnSubmitted;

    public CarDisplay? CarDisplay { get; private set; }
    /// <summary>
    /// Reads the template, not the instance on the stage. Setting it goes straight to the display,
    /// past the slot lookup and the events of SetCar.
    /// </summary>
    public BrakkaCar? Car { get => CarDisplay.OrNull()?.CarTemplate; set => CarDisplay.OrNull()?.SetCar(value); }
    public BrakkaCar? CarInstance => CarDisplay.OrNull()?.Car;
    public CarSlot? CarSlot { get => CarDisplay.OrNull()?.CarSlot; set => CarDisplay.OrNull()?.CarSlot = value; }
    public IReadOnlyList<BrakkaCar> Cars => cars;

    public CarCollectionMode CarCollectionMode { get => carCollectionMode; set => SetCarCollectionMode(value); }
    public bool ShowAffordableOnly { get => showAffordableOnly; set => SetShowAffordableOnly(value); }

    public void SetCarCollectionMode(CarCollectionMode mode) => SetCarCollectionMode(mode, showAffordableOnly);
    public void SetShowAffordableOnly(bool isOn) => SetCarCollectionMode(carCollectionMode, isOn);

    public void SetCarCollectionMode(CarCollectionMode mode, bool isAffordableOnly)
    {
        (carCollectionMode, showAffordableOnly) = (mode, isAffordableOnly);
        UpdateCars();
    }

    /// <summary>Begins with the car that the player drives, if it is among them.</summary>
    public void UpdateCars()
    {
        isCarCollectionDirty = false;
        cars.Clear();
        // Cars without a product are left out in every mode, the player's own included.
        cars.AddRange(CollectCars().Where(car => car.Product.Exists() && (!showAffordableOnly || CanAfford(car.Product))));
        // IndexOf gives -1 when the driven car was filtered out or there is none, and Max turns
        // that into the first page.
        Carousel.SetCapacity(cars.Count, Math.Max(cars.IndexOf(GarageModule.Instance?.SelectedCar!), 0));
        // An empty list has no page to select, so the stage is cleared here.
        if (cars.Count == 0) SetCar(null);
    }

    /// <summary>
    /// Without a garage module, Garage yields nothing and Shop yields all cars, since none of them
    /// has a slot.
    /// </summary>
    IEnumerable<BrakkaCar> CollectCars() => carCollectionMode switch
    {
        CarCollectionMode.Garage => GarageModule.Instance?.CarSlots.CarSlots.Select(slot => slot.Car!) ?? [],
        CarCollectionMode.Shop => CarManager.Instance.GetCars().Where(car => GarageModule.Instance?.GetCarSlot(car) is null),
        _ => CarManager.Instance.GetCars(),
    };

    /// <summary>
    /// One price that can be paid is enough: at 500 soft or 20 hard, a player with 300 soft and 25
    /// hard can afford it. Without a profile, or without prices, the answer is no.
    /// </summary>
    static bool CanAfford(CarProduct product) => product.GetPrices().Any(price => BrakkaPlayerProfile.Instance?.GetCurrencyAmount(price.CurrencyType) >= price.Amount);

    /// <summary>-1 while the player drives none.</summary>
    public int GetSelectedCarSlotIndex() => GarageModule.Instance?.SelectedCarSlot is { } slot ? Math.Max(cars.IndexOf(slot.Car!), 0) : -1;

    public void SelectActiveCarSlot() => Carousel.SetSelectedNode(GetSelectedCarSlotIndex());

    public BrakkaCarVisuals? GetCarVisuals() => CarInstance.OrNull()?.VehicleVisuals;

    /// <summary>The car on the stage may have become the player's.</summary>
    public void UpdateSelection() => SetCar(Car);

    /// <summary>The player's own one, with all that is on it, if he has it.</summary>
    public void SetCar(BrakkaCar? carTemplate)
    {
        if (!CarDisplay.Exists()) return;
        var slot = carTemplate.Exists() ? GarageModule.Instance?.GetCarSlot(carTemplate) : null;
        // The same slot with the same preset needs no new car on the stage. If no preset is
        // remembered yet, the slot's own is taken and counts as unchanged.
        if (slot is not null && slot == CarSlot && slot.Preset == (modificationPreset ??= slot.Preset))
        {
            // The stage may already have held this car before this selector came; its listeners
            // still need a first call.
            if (!hasFiredInitialSelectionEvent) OnSelectionChangedInternal(null, null);
            return;
        }
        // Read before the display changes, because the events compare the old values with the new.
        var (previousCar, previousCarSlot) = (Car, CarSlot);
        modificationPreset = slot?.Preset;
        // An owned car goes on with its slot. Any other is put on as a template, unless the
        // display already has that template, without a slot and with a living instance. A car that
        // has just lost its slot is therefore put on anew.
        if (slot is not null) CarDisplay.SetCarSlot(slot);
        else if (carTemplate != Car || previousCarSlot is not null || !CarInstance.Exists()) CarDisplay.SetCar(carTemplate);
        if (CarNameText.Exists()) CarNameText.Text = Car.OrNull()?.Name ?? "N/A";
        OnSelectionChangedInternal(previousCar, previousCarSlot);
    }

    protected override void OnCreate()
    {
        CarDisplay = CarStage.Instance.OrNull()?.CarDisplay;
        // Subscribed in OnCreate, so that it is in place when OnStart fills the carousel.
        Carousel.OnSelectionChanged += index => SetCar(cars[index]);
    }

    protected override void OnStart()
    {
        if (isCarCollectionDirty) UpdateCars();
    }

    /// <summary>
    /// An override has to call this one, or no events are raised and the first selection stays
    /// open. The car and slot events need a difference or the first call; OnSelectionChanged comes
    /// every time, also when just the preset is new.
    /// </summary>
    protected virtual void OnSelectionChangedInternal(BrakkaCar? previousCar, CarSlot? previousCarSlot)
    {
        if (Car != previousCar || !hasFiredInitialSelectionEvent) OnCarChanged.InvokeEach(Car, previousCar);
        if (CarSlot != previousCarSlot || !hasFiredInitialSelectionEvent) OnCarSlotChanged.InvokeEach(CarSlot, previousCarSlot);
        OnSelectionChanged.InvokeEach(Car, CarSlot);
        hasFiredInitialSelectionEvent = true;
    }

    public void OnSubmit(UiEvent? data) => OnSubmitted.InvokeEach();

    /// <summary>
    /// The index is read back, because the carousel decides where it ends up. If it stays where it
    /// was, the answer is false: no page was turned.
    /// </summary>
    bool ITurnPage.OnTurnPage(int by)
    {
        int former = Carousel.SelectedNodeIndex;
        Carousel.SetSelectedNode(former + by);
        return Carousel.SelectedNodeIndex != former;
    }
}
