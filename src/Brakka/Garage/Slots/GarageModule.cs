using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>The garage in the player's profile: the cars, which one is chosen, and what is new.</summary>
public class GarageModule : ProfileModule
{
    const string MetaName = "META", SelectedCarSlotKey = "SELECTED_CARSLOT", SelectedCarKey = "SELECTED_CAR";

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

    public BoostStorage BoostStorage { get; private set; } = new();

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

    protected override void Save(Node moduleNode)
    {
        moduleNode.AddFile(BoostStorage);
        var meta = new StringKeyValueFile(MetaName);
        meta.SetString(SelectedCarSlotKey, selectedCarSlot?.Id ?? "");
        meta.SetString(SelectedCarKey, selectedCar.OrNull()?.Id ?? "");
        moduleNode.AddFile(meta);
    }

    protected override void Load(Node moduleNode) => BoostStorage = moduleNode.FindNode(BoostStorage.FileName)?.ReadFile<BoostStorage>() ?? new();

    /// <summary>The cars are there now.</summary>
    protected override void LateLoad(Node moduleNode)
    {
        var meta = moduleNode.FindNode(MetaName)?.ReadFile<StringKeyValueFile>();
        if (GetCarSlot(meta?.GetString(SelectedCarSlotKey, "") ?? "") is { } carSlot) SelectedCarSlot = carSlot;
        else SelectedCar = CarManager.Instance.GetCar(meta?.GetString(SelectedCarKey, "") ?? "").OrNull() ?? CarManager.Instance.GetCars().FirstOrDefault();
    }

    /// <summary>Purchases were read before the cars: now those of upgrades learn which copy they are for.</summary>
    protected override void ResolveReferences()
    {
        foreach (var receipt in Profile.Economy.ReceiptDatabase.Receipts.OfType<ModificationReceipt>()) receipt.FindOwnProduct(this);
    }

    /// <summary>Early games kept the chosen car among the player's own values.</summary>
    protected override void OnLoadedInternal()
    {
        if (selectedCarSlot is not null || Profile.Meta.GetString(SelectedCarKey, "") is not { Length: > 0 } carId) return;
        Profile.Meta.RemoveString(SelectedCarKey);
        if (CarManager.Instance.GetCar(carId).OrNull() is { } car) SelectedCar = car;
    }
}
