using Brakka.World;
using Halcyra.Storage;

namespace Brakka.Garage;

/// <summary>Where a car is shown in a scene: in the garage, in the main menu, and after a match.</summary>
public class CarStage : Component
{
    static CarStage? instance;

    public CarDisplay? CarDisplay;
    public CarStageCameraManager? CameraManager;

    /// <summary>Shows the player's car as soon as there is one.</summary>
    public bool AutoSpawnPlayerCar;

    /// <summary>That of the scene; none where there is no stage.</summary>
    public static CarStage? Instance => instance.Exists() ? instance : instance = BrakkaWorldSettings.Instance.OrNull()?.CarStage.OrNull();

    public virtual void SetCarTemplate(BrakkaCar? template) => CarDisplay!.SetCar(template);
    public virtual void SetCarSlot(CarSlot carSlot) => CarDisplay!.SetCarSlot(carSlot);

    /// <summary>Shows what the garage has selected: one of the player's cars, or one that he looks at in the shop.</summary>
    public void ResetCar()
    {
        if (GarageModule.Instance is not { } garage) return;
        if (garage.SelectedCarSlot is { } carSlot) SetCarSlot(carSlot);
        else if (garage.SelectedCar.Exists()) SetCarTemplate(garage.SelectedCar);
    }

    public void SpawnPlayerCar()
    {
        if (GarageModule.Instance?.SelectedCarSlot is { } carSlot) SetCarSlot(carSlot);
    }

    public void DestroyPlayerCar() => CarDisplay!.DestroyCar();

    /// <summary>Whoever has looked at his car here goes back to a match.</summary>
    public void Leave()
    {
        CameraManager.OrNull()?.SetCameraController(null);
        DestroyPlayerCar();
    }

    protected override void OnCreate()
    {
        instance = this;
        CarDisplay!.OnCarSlotChanged += FollowPresets;
        PlayerProfileManager.BindProfileLoaded<PlayerProfile>(OnProfileLoaded);
    }

    protected override void OnRemoved()
    {
        PlayerProfileManager.UnbindProfileLoaded<PlayerProfile>(OnProfileLoaded);
        FollowPresets(null, CarDisplay.OrNull()?.CarSlot);
    }

    void OnProfileLoaded(PlayerProfile profile)
    {
        if (AutoSpawnPlayerCar) ResetCar();
    }

    void FollowPresets(CarSlot? now, CarSlot? before)
    {
        if (before is not null) before.OnPresetChanged -= ApplyPreset;
        if (now is not null) now.OnPresetChanged += ApplyPreset;
    }

    void ApplyPreset(CarSlot carSlot, ModificationPreset preset)
    {
        if (CarDisplay!.Car.Exists()) preset.ApplyModifications(CarDisplay.Car);
    }
}
