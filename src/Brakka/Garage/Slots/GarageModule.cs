using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>The garage in the player's profile: the cars, which one is chosen, and what is new.</summary>
public class GarageModule : ProfileModule
{
    const string SelectedCarSlotKey = "SELECTED_CARSLOT", SelectedCarKey = "SELECTED_CAR";

    BrakkaCar? selectedCar;
    CarSlot? selectedCarSlot;

    public GarageModule(PlayerProfile profile) : base(profile, "GARAGE")
    {
        AddModule(CarSlots = new(profile));
        AddModule(Notifications = new(profile));
        selectedCar = CarManager.Instance.GetCars().FirstOrDefault();
    }

    /// <summary>That of the player's profile; none before it is loaded.</summary>
    public static GarageModule? Instance => PlayerProfile.Main?.GetModule<GarageModule>();

    public CarSlotsModule CarSlots { get; }
    public NotificationModule Notifications { get; }

    /// <summary>The car that the garage shows. Choosing one that isn't the player's leaves no slot selected.</summary>
    public BrakkaCar? SelectedCar
    {
        get => selectedCar;
        set => (selectedCar, selectedCarSlot) = (value, null);
    }

    /// <summary>The car of the player that is chosen to drive.</summary>
    public CarSlot? SelectedCarSlot
    {
        get => selectedCarSlot;
        set
        {
            if (value is not null && CarSlots.HasCarSlot(value)) (selectedCar, selectedCarSlot) = (value.Car, value);
            else Log.Warning("Can't set the selected car slot because the car is not registered with the player's garage module.");
        }
    }

    public CarSlot AddCarSlot(BrakkaCar car) => CarSlots.AddCarSlot(car);
    public CarSlot? GetCarSlot(BrakkaCar car) => CarSlots.GetCarSlot(car);
    public CarSlot? GetCarSlot(string carSlotId) => CarSlots.GetCarSlot(carSlotId);

    protected override void Save(Node moduleNode) { }
    protected override void Load(Node moduleNode) { }
}
