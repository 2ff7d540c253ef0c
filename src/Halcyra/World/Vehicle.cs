using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Something to drive or to sit in. It keeps count of its speed.</summary>
public abstract class Vehicle : Component
{
    public VehicleModel? Model;

    /// <summary>What physics moves; a vehicle may do without.</summary>
    public RigidBody? Rigidbody { get; private set; }

    /// <summary>Along the vehicle: sideways motion doesn't count. Below 0 it moves backwards.</summary>
    public float SignedSpeedMs { get; private set; }

    public float SignedSpeedKmh { get; private set; }
    public float AbsSpeedMs { get; private set; }
    public float AbsSpeedKmh { get; private set; }

    protected override void OnCreate()
    {
        Rigidbody = Get<RigidBody>();
        ResetCenterOfMass();
    }

    protected override void OnStart() => ResetCenterOfMass();

    protected override void PhysicsTick() => UpdateSpeedInformation();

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
}
