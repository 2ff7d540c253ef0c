using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>One that sits tight until it breaks off, and then flies on with the vehicle's speed.</summary>
public class StaticVehiclePart : VehiclePart
{
    /// <summary>Metres and radians per second that it gets on its way.</summary>
    const float Kick = 2.5f, Tumble = 6;

    public bool AttachRigidbodyOnDetach = true;

    public override void Detach()
    {
        base.Detach();
        if (AttachRigidbodyOnDetach) Throw(Object, Owner, Mass);
    }

    /// <summary>Away from the vehicle's middle, and a little upwards.</summary>
    internal static void Throw(SceneObject thrown, Vehicle? from, float mass)
    {
        var body = thrown.Add<RigidBody>();
        body.Mass = mass;
        if (from.OrNull()?.Rigidbody.OrNull() is not { } car) return;
        var away = thrown.Transform.Position - car.WorldCenterOfMass;
        body.Velocity = car.VelocityAt(thrown.Transform.Position) + Kick * (Vector3.Normalize(away with { Y = 0.01f }) + Vector3.UnitY);
        body.AngularVelocity = car.AngularVelocity + Tumble * new Vector3(Chance.Float(-1, 1), Chance.Float(-1, 1), Chance.Float(-1, 1));
    }
}
