using System.Numerics;
using Brakka.Garage;
using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;
using Runtime.Physics;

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

    /// <summary>None keeps the driver in his seat, whatever happens.</summary>
    public DriverEjector? DriverEjectorTemplate;

    readonly Dictionary<CameraViewpoint, CameraController> cameraControllersByViewpoint = [];

    public new string Id => id;
    public int NumId { get => numId; set => numId = value; }

    /// <summary>What players call it.</summary>
    public new string Name => name;

    public new BrakkaCarModel? Model => base.Model as BrakkaCarModel;
    public new BrakkaCarVisuals? VehicleVisuals => base.VehicleVisuals as BrakkaCarVisuals;
    public BrakkaCarInputSetup? BrakkaCarInputSetup => InputSetup as BrakkaCarInputSetup;
    public Body? Body { get; private set; }
    public CarTuner? Tuner { get; private set; }

    /// <summary>Off, until a mode allows it.</summary>
    public DriverEjector? DriverEjector { get; private set; }

    /// <summary>Who drives it.</summary>
    public new BrakkaPlayerState? Player => base.Player.OrNull() as BrakkaPlayerState;
    public Team? Team => Player.OrNull()?.Team;

    public bool HasCarClass(StaticCarClass carClass) => CarClasses.Contains(carClass);

    public CameraController? GetCameraController(CameraViewpoint viewpoint) => cameraControllersByViewpoint.GetValueOrDefault(viewpoint);

    /// <summary>The later one of a viewpoint takes the place of the earlier.</summary>
    public override void AddCameraController(CameraController controller)
    {
        base.AddCameraController(controller);
        if (controller is IBrakkaCameraController seen) cameraControllersByViewpoint[seen.Viewpoint] = controller;
    }

    public override void Move(Vector3 position, Quaternion rotation)
    {
        base.Move(position, rotation);
        NoteRepositioning();
    }

    /// <summary>In a game it is tuned first: with the health of an untuned car it would look hurt on other machines.</summary>
    public override void Spawn()
    {
        if (NetworkServer.IsActive || NetworkObject.IsSpawned) Tuner.OrNull()?.UpdateStats();
        base.Spawn();
    }

    /// <summary>On the host: has the owner put it there, where it can fall and turn but not drive away.</summary>
    public void FreezeMove(Vector3 position, Quaternion rotation)
    {
        ExpectAt(position);
        HcNetworkIdentity.SendMessageToOwner(FreezeMoveMessage.Id, new FreezeMoveMessage { Position = position, Rotation = rotation });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetNitro();
        HcNetworkIdentity.RegisterHandler<FreezeMoveMessage>(FreezeMoveMessage.Id, AllowedSender.Server, OnFreezeMove);
        AddDriverEjector();
    }

    void AddDriverEjector()
    {
        if (!DriverEjectorTemplate.Exists()) return;
        DriverEjector = SceneObject.Instantiate(DriverEjectorTemplate, Transform);
        (DriverEjector.Car, DriverEjector.IsEnabled) = (this, false);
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
        if (Controller.OrNull() is { IsInputEnabled: false })
        {
            ResetInput();
            return;
        }
        base.UpdateInput();
        NitroInput = BrakkaCarInputSetup.OrNull()?.Nitro.OrNull() is { } nitro ? GetInput(nitro) : 0;
    }

    protected override void ResetInput()
    {
        base.ResetInput();
        NitroInput = 0;
    }

    protected override void PhysicsTick()
    {
        base.PhysicsTick();
        NoteVelocity();
        UpdateStuck();
    }

    void OnFreezeMove(FreezeMoveMessage message)
    {
        Move(message.Position, message.Rotation);
        StartRoutine(Freeze());
    }

    IEnumerator<Wait> Freeze()
    {
        yield return Wait.PhysicsStep;
        Rigidbody!.Locks = MotionLocks.PositionX | MotionLocks.PositionZ;
    }

    protected override void OnDeathInternal(DamageEvent damage)
    {
        base.OnDeathInternal(damage);
        VehicleDamage.OrNull()?.BreakParts(breakInvulnerableParts: true);
    }
}
