using System.Numerics;
using Runtime.Physics;

namespace Tests.Physics;

/// <summary>Makes the things that the physics tests throw about.</summary>
public abstract class PhysicsTest : RuntimeTest
{
    protected static BoxCollider Ground(float height = 0) => Solid(new(0, height - 0.5f, 0), new(200, 1, 200));

    protected static BoxCollider Solid(Vector3 position, Vector3 size)
    {
        var collider = SceneObject.Create("Solid").Add<BoxCollider>();
        collider.Transform.Position = position;
        collider.Size = size;
        return collider;
    }

    protected static RigidBody Box(Vector3 position, float mass = 100)
    {
        var made = SceneObject.Create("Box");
        made.Transform.Position = position;
        made.Add<BoxCollider>();
        var body = made.Add<RigidBody>();
        body.Mass = mass;
        return body;
    }

    protected static RigidBody Floating(Vector3 position)
    {
        var body = Box(position);
        body.UsesGravity = false;
        return body;
    }
}
