using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Something to drive or to sit in. It keeps count of its speed, and has components for what it looks and sounds like.</summary>
public abstract class Vehicle : Component, ICollisionListener
{
    public VehicleModel? Model;

    readonly List<IVehicleComponent> vehicleComponents = new(6);
    bool hasInitializedVehicleComponents;

    /// <summary>A hit on something else than the ground begins: the point, and how fast the two met, in metres per second.</summary>
    public event Action<ContactPoint, float>? OnHit;

    /// <summary>What physics moves; a vehicle may do without.</summary>
    public RigidBody? Rigidbody { get; private set; }

    /// <summary>Along the vehicle: sideways motion doesn't count. Below 0 it moves backwards.</summary>
    public float SignedSpeedMs { get; private set; }

    public float SignedSpeedKmh { get; private set; }
    public float AbsSpeedMs { get; private set; }
    public float AbsSpeedKmh { get; private set; }

    /// <summary>Takes the one that lies on the vehicle's object, if there is one.</summary>
    public T? AddVehicleComponent<T>() where T : class, IVehicleComponent
    {
        var component = Get<T>();
        if (component is not null) AddVehicleComponent(component);
        return component;
    }

    /// <summary>One that comes late is set up at once.</summary>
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
        Rigidbody = Get<RigidBody>();
        ResetCenterOfMass();
        AddVehicleComponents();
        // Each of these steps may add more components.
        for (int i = 0; i < vehicleComponents.Count; i++) vehicleComponents[i].AwakeComponent();
        for (int i = 0; i < vehicleComponents.Count; i++) vehicleComponents[i].StartComponent();
        hasInitializedVehicleComponents = true;
    }

    protected override void OnStart() => ResetCenterOfMass();

    protected override void PhysicsTick() => UpdateSpeedInformation();

    protected virtual void AddVehicleComponents() { }

    void ICollisionListener.OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        int ignored = TagManager.Instance.OrNull()?.IgnoreDamageLayer ?? -1;
        for (int i = 0; i < collision.PointCount; i++)
        {
            var point = collision[i];
            if (point.OtherCollider.Object.Layer == ignored) continue;
            OnHit.InvokeEach(point, MathF.Abs(Vector3.Dot(collision.RelativeVelocity, point.Normal)));
            return;
        }
    }
}
