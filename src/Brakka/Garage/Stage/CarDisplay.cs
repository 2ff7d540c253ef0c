using Brakka.World;
using Halcyra.Sessions;

namespace Brakka.Garage;

/// <summary>A place that shows one car. It is only a model: no match, bot, map or other player ever sees it.</summary>
public sealed class CarDisplay : Component
{
    /// <summary>Seconds until a car has come to rest on its wheels.</summary>
    const float SettlingTime = 1;

    public Transform? SpawnPoint;

    /// <summary>Shown while there is no car.</summary>
    public SceneObject? Placeholder;

    BrakkaCar? template;
    CarSlot? carSlot;
    Routine? settling;

    /// <summary>The copy that stands here.</summary>
    public BrakkaCar? Car { get; private set; }

    public BrakkaCar? CarTemplate { get => template; set => SetCar(value); }

    /// <summary>None when the car isn't one of the player's.</summary>
    public CarSlot? CarSlot
    {
        get => carSlot;
        set
        {
            if (value is null) SetCar(null);
            else SetCarSlot(value);
        }
    }

    /// <summary>With the new one, and the one before.</summary>
    public event Action<BrakkaCar?, BrakkaCar?>? OnCarChanged;
    public event Action<CarSlot?, CarSlot?>? OnCarSlotChanged;

    public void SetCar(BrakkaCar? newTemplate, bool applyStockModifications = true, bool suppressCarSlotEvent = false)
    {
        var previous = Car;
        RemoveCar();
        template = newTemplate;
        if (template.Exists()) CreateCar(template, applyStockModifications);
        else SetPlaceholderEnabled(true);
        OnCarChanged.InvokeEach(Car, previous);
        SetCarSlotDirect(null, suppressCarSlotEvent);
    }

    public void SetCarSlot(CarSlot slot)
    {
        if (slot == carSlot) return;
        var previous = carSlot;
        SetCar(slot.Car, applyStockModifications: false, suppressCarSlotEvent: true);
        if (Car.OrNull()?.Body.OrNull() is { } body) body.CarSlot = slot;
        if (Car.Exists()) slot.ApplyModifications(Car);
        carSlot = slot;
        OnCarSlotChanged.InvokeEach(slot, previous);
    }

    /// <summary>Notes whose car it is, and leaves the car alone.</summary>
    public void SetCarSlotDirect(CarSlot? slot, bool suppressEvent)
    {
        var previous = carSlot;
        carSlot = slot;
        if (!suppressEvent) OnCarSlotChanged.InvokeEach(slot, previous);
    }

    public void DestroyCar()
    {
        if (!Car.Exists()) return;
        RemoveCar();
        template = null;
        SetCarSlotDirect(null, suppressEvent: false);
    }

    public void SetPlaceholderEnabled(bool isEnabled)
    {
        if (Placeholder.Exists()) Placeholder.IsActive = isEnabled;
    }

    protected override void OnCreate() => SetPlaceholderEnabled(false);

    void RemoveCar()
    {
        SetPlaceholderEnabled(false);
        if (Car.Exists())
        {
            Car.Object.IsActive = false; // The next one stands in the same place before this one is gone.
            Car.Object.Destroy();
        }
        Car = null;
    }

    void CreateCar(BrakkaCar shown, bool applyStockModifications)
    {
        var place = SpawnPoint.OrNull() ?? Transform;
        Car = SceneObject.Instantiate(shown, place.Position, place.Rotation);
        Car.Object.Name = shown.Object.Name;
        Isolate(Car);
        if (applyStockModifications) Car.Body.OrNull()?.SetStockModifications();
        if (Car.Model.OrNull()?.Driver.OrNull() is { } driver) driver.IsActive = false;
        RoutineTools.StartRoutine(Settle(), this, ref settling);
    }

    /// <summary>Before its start, which would let it join a match.</summary>
    internal static void Isolate(BrakkaCar car)
    {
        (car.AutoSpawn, car.IsGodModeEnabled) = (false, true); // What lies about in an arena, or drives there, doesn't wreck it.
        GameState.Instance.OrNull()?.UnregisterPawn(car);
        if (car.Get<HcNetworkIdentity>().OrNull() is { } identity) identity.IsEnabled = false;
        if (car.Get<StateSynchronizer>().OrNull() is { } synchronizer) synchronizer.IsEnabled = false;
        if (!car.CarAudio.Exists()) return;
        car.CarAudio.SetAudioEnabled(false);
        car.CarAudio.IsEnabled = false;
    }

    IEnumerator<Wait> Settle()
    {
        yield return Wait.Seconds(SettlingTime);
        if (Car.OrNull()?.Rigidbody.OrNull() is { } body) body.IsKinematic = true;
    }
}
