using Brakka.World;

namespace Brakka.Garage;

/// <summary>Where a car is shown: in the garage, in the main menu, and after a match.</summary>
public class CarStage : Component
{
    /// <summary>That of the scene; none where there is no stage.</summary>
    public static CarStage? Instance { get; private set; }

    public virtual void SetCarTemplate(BrakkaCar? template) { }
    public virtual void SetCarSlot(CarSlot carSlot) { }

    /// <summary>Shows the car that the player has chosen.</summary>
    public void SpawnPlayerCar()
    {
        if (GarageModule.Instance?.SelectedCarSlot is { } carSlot) SetCarSlot(carSlot);
    }

    public void DestroyPlayerCar() => SetCarTemplate(null);

    protected override void OnCreate() => Instance = this;
}
