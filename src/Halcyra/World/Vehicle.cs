using System.Numerics;

namespace Halcyra.World;

/// <summary>Something to drive or to sit in. It keeps count of its speed, and has components for what it looks and sounds like.</summary>
public abstract partial class Vehicle : Pawn
{
    /// <summary>Seconds in which a crash with the same vehicle counts once, whoever tells of it.</summary>
    const double HitMemory = 0.5;

    public float ImpactDamageMultiplier = 1;
    public VehicleModel? Model;

    readonly List<IVehicleComponent> vehicleComponents = new(6);
    readonly List<(Actor? Other, double Time)> recentHits = new(4);
    readonly List<CollisionDamageEvent> toldHits = [];
    bool hasInitializedVehicleComponents;

    /// <summary>
    /// Something hits it, seen here or told by another machine: for dents, sparks and noise. Its velocity goes straight into
    /// the vehicle; to scrape along a wall is no crash.
    /// </summary>
    public event Action<CollisionDamageEvent>? OnHit;

    public event Action<Vehicle, Vehicle, ActorCollision>? OnCollidedWithVehicle;

    public VehicleDamage? VehicleDamage { get; private set; }
    public VehicleVisuals? VehicleVisuals { get; private set; }

    /// <summary>Along the vehicle: sideways motion doesn't count. Below 0 it moves backwards.</summary>
    public float SignedSpeedMs { get; private set; }

    public float SignedSpeedKmh { get; private set; }
    public float AbsSpeedMs { get; private set; }
    public float AbsSpeedKmh { get; private set; }

    /// <summary>For one that comes late, which is set up at once. Those on the vehicle's object are known by themselves.</summary>
    public void AddVehicleComponent(IVehicleComponent component)
    {
        component.Vehicle = this;
        vehicleComponents.Add(component);
        if (!hasInitializedVehicleComponents) return;
        component.AwakeComponent();
        component.StartComponent();
    }

    public void ResetCenterOfMass()
    {
        if (Model.OrNull()?.Com.OrNull() is { } center && Rigidbody.Exists()) Rigidbody.CenterOfMass = Transform.ToLocal(center.Position);
    }

    public void UpdateSpeedInformation()
    {
        if (!Rigidbody.Exists()) return;
        SignedSpeedMs = Vector3.Dot(Rigidbody.Velocity, Transform.Forward);
        SignedSpeedKmh = SignedSpeedMs * 3.6f;
        AbsSpeedMs = MathF.Abs(SignedSpeedMs);
        AbsSpeedKmh = MathF.Abs(SignedSpeedKmh);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterCollisionHandlers();
        ResetCenterOfMass();
        AddVehicleComponents();
        // Each of these steps may add more components.
        for (int i = 0; i < vehicleComponents.Count; i++) vehicleComponents[i].AwakeComponent();
        for (int i = 0; i < vehicleComponents.Count; i++) vehicleComponents[i].StartComponent();
        hasInitializedVehicleComponents = true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ResetCenterOfMass();
    }

    protected override void PhysicsTick()
    {
        base.PhysicsTick();
        UpdateSpeedInformation();
        ShowToldHits();
    }

    /// <summary>All that lie on its object, in their order there.</summary>
    protected virtual void AddVehicleComponents()
    {
        var found = new List<IVehicleComponent>();
        Object.GetOwn(found);
        foreach (var component in found) AddVehicleComponent(component);
        (VehicleDamage, VehicleVisuals) = (Get<VehicleDamage>(), Get<VehicleVisuals>());
    }

    protected override void Bump(Actor other, ActorCollision collision)
    {
        base.Bump(other, collision);
        if (other is Vehicle vehicle) Bump(vehicle, collision);
    }

    protected virtual void Bump(Vehicle other, ActorCollision collision)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(OnCollidedWithVehicle)) listener(this, other, collision);
    }
}
