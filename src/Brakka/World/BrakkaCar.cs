/*
 * Extends Car with the identity it has in the catalogue, camera controllers that can be found by
 * viewpoint, and nitro input. Most overrides let the base class act first and then add the game's
 * own step, such as noting a reposition or the velocity. UpdateInput is the exception: it decides
 * beforehand whether the driver may steer at all.
 */
using System.Numerics;
using Brakka.Garage;
using Brakka.Rules;
using Halcyra.World;

namespace Brakka.World;

/// <summary>A car of the game: one of the catalogue, with nitro, and tuned by its driver.</summary>
public partial class BrakkaCar : Car, IDatabaseRecord
{
    [Setting, PermanentId] string id = "";
    [Setting, PermanentId] int numId;
    [Setting] string name = "";

    public CarProduct? Product;

    /// <summary>Kept out of the shop and the garage, except for developers.</summary>
    public bool IsDeveloperCar;

    public StaticCarClass[] CarClasses = [];

    readonly Dictionary<CameraViewpoint, CameraController> cameraControllersByViewpoint = [];

    /// <summary>
    /// Hides the base member and doesn't override it, as do the other new members: code that holds
    /// the car as its base type gets the base's Id.
    /// </summary>
    public new string Id => id;
    public int NumId { get => numId; set => numId = value; }

    /// <summary>What players call it.</summary>
    public new string Name => name;

    public new BrakkaCarModel? Model => base.Model as BrakkaCarModel;
    public new BrakkaCarVisuals? VehicleVisuals => base.VehicleVisuals as BrakkaCarVisuals;
    public BrakkaCarInputSetup? BrakkaCarInputSetup => InputSetup as BrakkaCarInputSetup;
    /// <summary>
    /// Body and Tuner are null until AddVehicleComponents has run, and stay so on a car without
    /// that component.
    /// </summary>
    public Body? Body { get; private set; }
    public CarTuner? Tuner { get; private set; }

    /// <summary>Who drives it.</summary>
    public new BrakkaPlayerState? Player => base.Player.OrNull() as BrakkaPlayerState;
    public Team? Team => Player.OrNull()?.Team;

    public bool HasCarClass(StaticCarClass carClass) => CarClasses.Contains(carClass);

    public CameraController? GetCameraController(CameraViewpoint viewpoint) => cameraControllersByViewpoint.GetValueOrDefault(viewpoint);

    /// <summary>The later one of a viewpoint takes the place of the earlier.</summary>
    public override void AddCameraController(CameraController controller)
    {
        base.AddCameraController(controller);
        // A controller without a viewpoint is known to the base class only, and
        // GetCameraController won't find it.
        if (controller is IBrakkaCameraController seen) cameraControllersByViewpoint[seen.Viewpoint] = controller;
    }

    public override void Move(Vector3 position, Quaternion rotation)
    {
        base.Move(position, rotation);
        NoteRepositioning();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetNitro();
    }

    protected override void AddVehicleComponents()
    {
        base.AddVehicleComponents();
        Body = Get<Body>();
        Tuner = Get<CarTuner>();
    }

    /// <summary>Nobody drives while the match says so.</summary>
    protected override void UpdateInput()
    {
        // Only a controller that is there and has its input disabled stops the car; with no
        // controller the base class decides. Returning without the reset would leave the last
        // nitro input in force.
        if (Controller.OrNull() is { IsInputEnabled: false })
        {
            ResetInput();
            return;
        }
        base.UpdateInput();
        // Set anew on each update, and 0 where the car's setup has no nitro input.
        NitroInput = BrakkaCarInputSetup.OrNull()?.Nitro.OrNull() is { } nitro ? GetInput(nitro) : 0;
    }

    protected override void ResetInput()
    {
        base.ResetInput();
        // Cleared together with the other input, so that whatever resets the car's input lets go
        // of nitro too.
        NitroInput = 0;
    }

    protected override void PhysicsTick()
    {
        base.PhysicsTick();
        NoteVelocity();
        UpdateStuck();
    }

    protected override void OnDeathInternal(DamageEvent damage)
    {
        base.OnDeathInternal(damage);
        // A wreck loses even the parts that are otherwise invulnerable; a car without
        // VehicleDamage skips this.
        VehicleDamage.OrNull()?.BreakParts(breakInvulnerableParts: true);
    }
}
