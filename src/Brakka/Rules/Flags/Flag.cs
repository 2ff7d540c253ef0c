using System.Numerics;
using Brakka.World;
using Halcyra.Sessions;
using Runtime.Networking;
using Runtime.Physics;

namespace Brakka.Rules;

/// <summary>
/// A flag that cars fight for. It stands at its base, rides on a car, or lies where it fell. Whoever drives into it asks the
/// host for it, and every peer shows who has it.
/// </summary>
public sealed class Flag : HcNetworkBehaviour, ICollisionListener, IVolumeListener
{
    /// <summary>Seconds after a drop in which nobody can take it.</summary>
    const float PickupCooldownDuration = 0.5f;

    /// <summary>Metres per second, and metres, that a dropped flag goes up.</summary>
    const float DropSpeed = 7, DropHeight = 1;

    readonly NetworkInstanceIdSyncVar carrier = new("Carrier");
    readonly BoolSyncVar hasMovedFromBase = new("Has moved from base");

    RigidBody body = null!;
    Collider outline = null!;
    double dropTime = double.MinValue;

    public event Action<Flag, BrakkaCar>? OnPickedUp;

    /// <summary>With the car that had it, unless that is gone.</summary>
    public event Action<Flag, BrakkaCar?>? OnDropped;

    /// <summary>It is back at its base.</summary>
    public event Action<Flag>? OnRespawned;

    public BrakkaCar? Carrier { get; private set; }
    public bool IsCarried => carrier != 0;
    public bool HasMovedFromBase => hasMovedFromBase;

    /// <summary>Seconds that it has been lying around.</summary>
    public double IdleTime => IsCarried || !HasMovedFromBase ? 0 : Clock.Time - dropTime;

    /// <summary>On the host: where it was made and returns to.</summary>
    public Transform? SpawnPoint { get; set; }

    // The host's part

    public void PickUp(BrakkaCar car)
    {
        hasMovedFromBase.Value = true;
        carrier.Value = car.NetworkObject.NetworkId;
    }

    public void Drop() => carrier.Value = 0;

    public void Respawn()
    {
        Drop();
        hasMovedFromBase.Value = false;
        if (SpawnPoint.Exists()) Transform.SetPose(SpawnPoint.Position, SpawnPoint.Rotation);
    }

    // Everybody's part

    protected override void OnCreate()
    {
        base.OnCreate();
        (body, outline) = (Get<RigidBody>()!, Get<Collider>()!);
        body.Locks |= MotionLocks.RotationX | MotionLocks.RotationZ;
        carrier.AddListener(OnCarrierChanged);
        hasMovedFromBase.AddListener(OnMovedFromBaseChanged);
        RegisterSyncVars(carrier, hasMovedFromBase);
        UpdateBody();
    }

    protected override void OnStartServer() => FlagGameState.Instance.OrNull()?.AddFlag(this);

    /// <summary>Who comes late finds it where it is: the cars are all there by now.</summary>
    protected override void OnStartClient()
    {
        if (NetworkServer.IsActive) return;
        FlagGameState.Instance.OrNull()?.AddFlag(this);
        if (IsCarried) OnCarrierChanged(carrier, 0);
    }

    /// <summary>Rides along on every peer by itself.</summary>
    protected override void LateTick()
    {
        if (!Carrier.Exists()) return;
        var holder = Carrier.Model.OrNull()?.FlagHolderTransform.OrNull() ?? Carrier.Transform;
        Transform.SetPose(holder.Position, holder.Rotation);
    }

    void OnCarrierChanged(uint newId, uint oldId)
    {
        var previous = Carrier.OrNull();
        Carrier = NetworkTools.FindLocalObject<BrakkaCar>(newId);
        UpdateBody();
        if (oldId != 0)
        {
            dropTime = Clock.Time;
            if (newId == 0) Throw(previous);
            OnDropped.InvokeEach(this, previous);
        }
        if (Carrier.Exists()) OnPickedUp.InvokeEach(this, Carrier);
    }

    void OnMovedFromBaseChanged(bool hasMoved)
    {
        UpdateBody();
        if (!hasMoved) OnRespawned.InvokeEach(this);
    }

    /// <summary>It can only be bumped into where it lies around.</summary>
    void UpdateBody()
    {
        bool isLoose = HasMovedFromBase && !IsCarried;
        outline.IsEnabled = !IsCarried;
        outline.IsTrigger = body.IsKinematic = !isLoose;
    }

    void Throw(BrakkaCar? from)
    {
        if (body.IsKinematic) return;
        Transform.SetPose(Transform.Position + Vector3.UnitY * DropHeight, Maths.Rotation(0, Transform.Angles.Y, 0));
        body.Velocity = (from.OrNull()?.Rigidbody.OrNull()?.Velocity ?? default) + Vector3.UnitY * DropSpeed;
    }

    void ICollisionListener.OnPhysicsCollisionEnter(PhysicsCollision collision) => OnTouched(collision.OtherObject);
    void ICollisionListener.OnPhysicsCollisionStay(PhysicsCollision collision) => OnTouched(collision.OtherObject);
    void IVolumeListener.OnVolumeEnter(Collider other) => OnTouched(other.HitObject);
    void IVolumeListener.OnVolumeStay(Collider other) => OnTouched(other.HitObject);
    void IVolumeListener.OnVolumeExit(Collider other) { }

    void OnTouched(SceneObject other)
    {
        if (IsCarried || Clock.Time - dropTime < PickupCooldownDuration) return;
        if (other.Get<BrakkaCar>().OrNull() is { IsAlive: true, IsLocallyControlled: true } car) FlagGameState.Instance.OrNull()?.AskFor(this, car);
    }
}
