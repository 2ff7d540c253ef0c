/*
 * Tests the questions one can ask the physics world without waiting for contacts: rays,
 * overlapping spheres and sweeps of a body. Each test places a few shapes at round distances, so
 * that the expected answers follow from half their sizes. Queries for many results fill the
 * buffers that the test owns and return how many entries are valid.
 */
using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Tests.Physics;

public class QueryTests : PhysicsTest
{
    readonly RayHit[] hits = new RayHit[10];
    readonly Collider[] found = new Collider[10];

    [Fact]
    public void A_ray_meets_the_nearest_collider_but_none_around_its_start()
    {
        var start = Floating(default);
        var far = Solid(new(0, 0, 20), Vector3.One);
        var near = Solid(new(0, 0, 10), Vector3.One);
        near.Object.Layer = 5;
        // The direction is 3 long, yet the distance comes out in metres: the near box's face is at
        // 10 - 0.5 = 9.5.
        Assert.True(PhysicsWorld.RayCast(default, new(0, 0, 3), out var hit));
        Assert.Equal((near, 9.5f, new Vector3(0, 0, 9.5f), -Vector3.UnitZ), (hit.Collider, hit.Distance, hit.Point, hit.Normal));
        // The mask leaves out layer 5, so the ray passes the near box and meets the far one.
        Assert.True(PhysicsWorld.RayCast(default, Vector3.UnitZ, out hit, layers: ~(LayerMask)(Layer)5));
        Assert.Same(far, hit.Collider);
        Assert.False(PhysicsWorld.RayCast(default, Vector3.UnitZ, out _, 9));
        // The ray starts inside the floating box and does not count it; from -5 it meets all
        // three.
        Assert.Equal(2, PhysicsWorld.RayCastAll(new(default, Vector3.UnitZ), hits));
        Assert.Equal(3, PhysicsWorld.RayCastAll(new(new(0, 0, -5), Vector3.UnitZ), hits));
        // The buffer is searched for the nearest hit, not taken to be sorted.
        Assert.Same(start, hits.Take(3).MinBy(h => h.Distance).Body);
    }

    [Fact]
    public void Triggers_are_left_out_unless_asked_for()
    {
        var trigger = Solid(new(0, 0, 5), Vector3.One);
        trigger.IsTrigger = true;
        Assert.False(PhysicsWorld.RayCast(default, Vector3.UnitZ, out _));
        Assert.True(PhysicsWorld.RayCast(default, Vector3.UnitZ, out _, withTriggers: true));
        Assert.Equal(0, PhysicsWorld.OverlapSphere(new(0, 0, 5), 1, found));
    }

    /// <summary>Each reaches twice as far as its measures say, since its object is twice as large.</summary>
    [Fact]
    public void Colliders_of_all_kinds_grow_with_their_object()
    {
        // The corners span 2 in X and 6 in Z, but in Y they go from 0 up to 2, so the middle is
        // not at the origin.
        var mesh = new Mesh([.. new Vector3[] { new(1, 0, 0), new(-1, 0, 0), new(0, 2, 0), new(0, 0, 3), new(0, 0, -3) }.Select(corner => new Vertex { Position = corner })], [0, 1, 2]);
        Reaches<BoxCollider>(new(2, 4, 6), box => box.Size = new(2, 4, 6));
        Reaches<SphereCollider>(new(3, 3, 3), sphere => sphere.Radius = 1.5f);
        Reaches<CapsuleCollider>(new(2, 5, 2), capsule => (capsule.Height, capsule.Radius) = (5, 1));
        Reaches<CapsuleCollider>(new(5, 2, 2), capsule => (capsule.Height, capsule.Radius, capsule.Axis) = (5, 1, Axis.X));
        Reaches<HullCollider>(new(2, 4, 6), hull => hull.Mesh = mesh);
        // The box must take over the mesh's middle too: at scale 2 its top is at 4, whereas a box
        // of that size around the origin would end at 2.
        Reaches<BoxCollider>(new(2, 4, 6), _ => { }, shown: mesh); // It fits what is shown.
    }

    /// <summary>Looks from above, from the right and from ahead.</summary>
    static void Reaches<T>(Vector3 size, Action<T> change, Mesh? shown = null) where T : Collider, new()
    {
        var made = SceneObject.Create("Shape");
        made.Transform.LocalScale = new(2);
        if (shown.Exists()) made.Add<MeshRenderer>().Mesh = shown;
        change(made.Add<T>());
        foreach (var axis in new[] { Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ })
        {
            Assert.True(PhysicsWorld.RayCast(20 * axis, -axis, out var hit));
            // Half the size times the scale of 2 is the size itself, so a box 4 high is met from
            // above after 20 - 4 = 16.
            Assert.Equal(20 - Vector3.Dot(size, axis), hit.Distance, 0.01f);
        }
        made.Destroy();
        // Gives the destroyed shape a step to go, or the next one's rays might meet it.
        Pass(0.02);
    }

    [Fact]
    public void Rays_do_not_slip_through_the_seams_of_a_mesh()
    {
        var mesh = SceneObject.Create("Level").Add<MeshCollider>();
        // A grid of 11 by 11 vertices, 1 m apart, numbered along X first.
        var vertices = Enumerable.Range(0, 121).Select(i => new Vertex { Position = new(i % 11, 0, i / 11) });
        // Leaves out the last vertex of each row, where no square begins; 108 is the start of the
        // last square.
        var squares = Enumerable.Range(0, 109).Where(i => i % 11 < 10);
        // Two triangles per square, which share the diagonal from i to i + 12.
        mesh.Mesh = new([.. vertices], [.. squares.SelectMany(i => new[] { i, i + 12, i + 11, i, i + 1, i + 12 }).Select(i => (uint)i)]);
        // Half-metre steps put all these rays on a corner, an edge or a diagonal, where rounding
        // could let them slip between two triangles.
        for (int i = 0; i <= 20; i++)
            for (int k = 0; k <= 20; k++)
            {
                Assert.True(PhysicsWorld.RayCast(new(i / 2f, 1, k / 2f), -Vector3.UnitY, out var hit), $"{i / 2f}, {k / 2f}");
                Assert.Equal(1, hit.Distance, 0.001f);
            }
        Assert.False(PhysicsWorld.RayCast(new(5, -1, 5), Vector3.UnitY, out _)); // From behind.
    }

    [Fact]
    public void A_sphere_finds_each_collider_once_and_wheels_too()
    {
        var car = Floating(default);
        var wheel = SceneObject.Create("Wheel", car.Transform).Add<WheelCollider>();
        wheel.Transform.LocalPosition = new(3, 0, 0);
        Solid(new(0, 0, 3), Vector3.One);
        // The sphere reaches 1.6 in Z, short of the solid's face at 2.5; with radius 1.6 it
        // reaches 2.6.
        Assert.Equal(1, PhysicsWorld.OverlapSphere(new(0, 0, 1), 0.6f, found));
        Assert.Equal(2, PhysicsWorld.OverlapSphere(new(0, 0, 1), 1.6f, found));
        Assert.Equal(1, PhysicsWorld.OverlapSphere(new(4, 0, 0), 0.8f, found));
        Assert.Same(wheel, found[0]);
        Assert.Same(car, wheel.Body);
        // Three colliders are in reach, but the count stops at the length of the buffer.
        Assert.Equal(1, PhysicsWorld.OverlapSphere(default, 10, new Collider[1]));
    }

    [Fact]
    public void A_sweep_tells_what_a_body_would_hit()
    {
        var car = Floating(new(0, 0, 0));
        // The two overlap by 0.1 in X and are 0.2 apart in Z, so a sweep of 0.1 falls short and
        // one of 0.3 hits after 0.2.
        var other = Floating(new(0.9f, 0, 1.2f));
        Assert.False(car.Sweep(Vector3.UnitZ, 0.1f, out _));
        Assert.True(car.Sweep(Vector3.UnitZ, 0.3f, out var hit));
        Assert.Same(other, hit.Body);
        Assert.Equal(0.2f, hit.Distance, 0.01f);
        Assert.Equal(-1, hit.Normal.Z, 0.01f);
        Assert.False(car.Sweep(-Vector3.UnitZ, 0.3f, out _));
    }
}
