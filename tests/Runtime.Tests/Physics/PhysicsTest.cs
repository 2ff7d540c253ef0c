/*
 * Builds the bodies and scenery that the derived test classes share, each on a new object of its
 * own. What gets a RigidBody can move; Ground and Solid have none and stay where they are put. The
 * tests count on the exact measures here.
 */
using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Tests.Physics;

/// <summary>Makes the things that the physics tests throw about.</summary>
public abstract class PhysicsTest : RuntimeTest
{
    /// <summary>
    /// The slab is 1 thick and its middle lies 0.5 lower, so that its top is at the given height.
    /// </summary>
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

    /// <summary>1200 kg on four wheels, with a sloping bonnet and a cabin.</summary>
    protected static RigidBody Car(Vector3 position)
    {
        var made = SceneObject.Create("Car");
        made.Transform.Position = position;
        // The lower hull reaches from the bumpers to the bonnet line; the narrower one on top is
        // the cabin.
        made.Add<HullCollider>().Mesh = Hull(0.9f, (-0.3f, 2.1f), (0.3f, 2.1f), (0.45f, 0.6f), (0.45f, -2.1f), (-0.3f, -2.1f));
        made.Add<HullCollider>().Mesh = Hull(0.7f, (0.45f, 0.7f), (0.95f, 0.1f), (0.95f, -1.2f), (0.45f, -1.5f));
        for (int i = 0; i < 4; i++)
        {
            var wheel = SceneObject.Create("Wheel", made.Transform).Add<WheelCollider>();
            // The order is front left, front right, rear left, rear right, and WheelTests picks
            // wheels by it.
            wheel.Transform.LocalPosition = new(i % 2 == 0 ? -0.8f : 0.8f, 0, i < 2 ? 1.3f : -1.3f);
        }
        var body = made.Add<RigidBody>();
        body.Mass = 1200;
        return body;
    }

    /// <summary>An outline seen from the right, drawn out to both sides.</summary>
    static Mesh Hull(float halfWidth, params (float Y, float Z)[] outline)
    {
        // Each outline point gives a left and a right corner, so five points make ten. The single
        // triangle below only fills the index list; the collider's shape comes from the corners.
        var corners = outline.SelectMany(at => new[] { -halfWidth, halfWidth }.Select(x => new Vertex { Position = new(x, at.Y, at.Z) }));
        return new([.. corners], [0, 1, 2]);
    }
}
