using System.Numerics;
using Runtime.Physics;

namespace Tests.Physics;

public class BodyTests : PhysicsTest
{
    [Fact]
    public void A_box_falls_lands_and_falls_asleep()
    {
        Ground();
        var box = Box(new(0, 2, 0));
        Pass(0.5);
        Assert.InRange(box.Velocity.Y, -5.1f, -4.7f);
        Pass(3);
        Assert.InRange(box.Transform.Position.Y, 0.48f, 0.51f);
        Assert.True(box.IsAsleep);
    }

    [Theory]
    [InlineData("destroy")]
    [InlineData("disable")]
    [InlineData("move")]
    [InlineData("shrink")]
    [InlineData("make a trigger")]
    [InlineData("change the layer")]
    [InlineData("change the table")]
    public void A_sleeping_body_notices_what_happens_to_the_thing_it_rests_on(string deed)
    {
        var (shelf, pier) = (Solid(new(0, 4, 0), new(4, 1, 4)), Box(new(20, 4, 0)));
        pier.IsKinematic = true;
        (shelf.Object.Layer, pier.Object.Layer) = (8, 8);
        var (onShelf, onPier) = (Box(new(0, 5, 0)), Box(new(20, 5, 0)));
        PhysicsWorld.Meetings[0, 9] = false;
        Pass(3);
        Assert.True(onShelf.IsAsleep && onPier.IsAsleep);
        foreach (var support in new Collider[] { shelf, pier.Get<Collider>()! })
        {
            if (deed == "destroy") support.Object.Destroy();
            if (deed == "disable") support.IsEnabled = false;
            if (deed == "move") support.Transform.Position += new Vector3(0, 0, 10);
            if (deed == "shrink") support.Transform.LocalScale = new(1, 0.1f, 1);
            if (deed == "make a trigger") support.IsTrigger = true;
            if (deed == "change the layer") support.Object.Layer = 9;
        }
        if (deed == "change the table") PhysicsWorld.Meetings[0, 8] = false;
        Pass(0.5);
        Assert.True(onShelf.Position.Y < 4.7f, "above scenery");
        Assert.True(onPier.Position.Y < 4.7f, "above a body");
    }

    /// <summary>The solver forgets what is done to a body in the very step in which it falls asleep.</summary>
    [Theory]
    [InlineData("velocity")]
    [InlineData("force")]
    [InlineData("place")]
    public void No_push_is_lost_on_a_body_that_falls_asleep(string kind)
    {
        Ground();
        for (int delay = 40; delay < 70; delay++)
        {
            var box = Box(new(delay * 3 - 160, 0.5f, 0));
            Pass(delay * 0.02);
            if (kind == "velocity") box.Velocity = new(0, 5, 0);
            if (kind == "force") box.AddForce(new(0, 5, 0), ForceMode.VelocityChange);
            if (kind == "place") box.Transform.Position += new Vector3(0, 2, 0);
            float before = box.Position.Y;
            Pass(0.1);
            Assert.True(MathF.Abs(box.Position.Y - before) > 0.02f, $"stands still after {delay} steps");
        }
    }

    [Theory]
    [InlineData(ForceMode.Force, 50, 1f)]
    [InlineData(ForceMode.Acceleration, 50, 100f)]
    [InlineData(ForceMode.Impulse, 1, 1f)]
    [InlineData(ForceMode.VelocityChange, 1, 100f)]
    public void Forces_count_in_the_coming_step_with_or_without_mass(ForceMode mode, int steps, float expected)
    {
        var box = Floating(default);
        box.Mass = 100;
        for (int i = 0; i < steps; i++)
        {
            box.AddForce(new(100, 0, 0), mode);
            Pass(0.02);
        }
        Assert.Equal(expected, box.Velocity.X, 0.01f);
        Assert.Equal(0, box.AngularVelocity.Length(), 0.001f);
    }

    [Fact]
    public void Writing_the_transform_teleports_at_once_even_when_time_stands_still()
    {
        PhysicsWorld.IsBlending = true;
        var box = Floating(default);
        box.Velocity = new(0, 0, 10);
        Pass(0.1);
        Clock.TimeScale = 0;
        box.Transform.Position = new(50, 0, 0);
        Assert.True(PhysicsWorld.RayCast(new(50, 0, -5), Vector3.UnitZ, out var hit));
        Assert.Same(box, hit.Body);
        FrameLoop.Step(0.02);
        Assert.Equal(new(50, 0, 0), box.Transform.Position);
        Clock.TimeScale = 1;
        FrameLoop.Step(0.03);
        Assert.Equal(50, box.Transform.Position.X, 0.001f); // Nothing is blended over the jump.
        Assert.Equal(10, box.Velocity.Z, 0.01f);
    }

    [Fact]
    public void Objects_stand_between_the_last_two_steps_when_they_are_drawn_and_truly_in_physics_ticks()
    {
        PhysicsWorld.IsBlending = true;
        var box = Floating(default);
        box.Velocity = new(0, 0, 10);
        var rough = Floating(new(5, 0, 0));
        rough.Velocity = new(0, 0, 10);
        rough.IsBlended = false;
        FrameLoop.Step(0.05);
        Assert.Equal(0.4f, box.Position.Z, 0.01f);
        Assert.Equal(0.3f, box.Transform.Position.Z, 0.01f);
        Assert.Equal(0.4f, rough.Transform.Position.Z, 0.01f);
        box.Transform.Rotation = Maths.Rotation(0, 90, 0);
        FrameLoop.Step(0);
        Assert.Equal(0.4f, box.Position.Z, 0.01f); // Turning it doesn't move it back to where it was shown.
        var witness = box.Object.Add<PoseWitness>();
        FrameLoop.Step(0.02);
        Assert.Equal(0.4f, witness.Seen.Z, 0.01f);
    }

    [Fact]
    public void A_kinematic_body_pushes_what_is_in_its_way_and_keeps_velocities_until_it_is_free()
    {
        var pusher = Floating(default);
        pusher.IsKinematic = true;
        var pushed = Floating(new(0, 0, 1.2f));
        for (int i = 1; i <= 50; i++)
        {
            pusher.MoveTo(new(0, 0, i * 0.04f));
            Pass(0.02);
            Assert.Equal(i * 0.04f, pusher.Transform.Position.Z, 0.001f);
        }
        Assert.True(pushed.Position.Z > 2.9f);
        pusher.Velocity = new(3, 0, 0);
        Pass(0.1);
        Assert.Equal(0, pusher.Position.X);
        pusher.IsKinematic = false;
        Pass(0.1);
        Assert.Equal(0.3f, pusher.Position.X, 0.02f);
    }

    [Fact]
    public void Locks_hold_axes_of_the_world_until_they_are_lifted()
    {
        var box = Box(new(0, 10, 0));
        box.Locks = MotionLocks.Position | MotionLocks.RotationX | MotionLocks.RotationZ;
        box.AddForceAt(new(0, 0, 500), new(1, 11, 0), ForceMode.Impulse);
        box.Velocity = new(3, 3, 3);
        Pass(0.5);
        Assert.Equal(new(0, 10, 0), box.Position);
        Assert.Equal(1, box.Transform.Up.Y, 0.001f);
        Assert.True(MathF.Abs(box.AngularVelocity.Y) > 1);
        box.Locks = MotionLocks.None;
        Pass(0.5);
        Assert.True(box.Position.Y < 9.5f);
    }

    [Fact]
    public void Locked_bodies_that_press_on_each_other_never_leave_with_endless_speed()
    {
        var turning = Floating(default);
        turning.Locks = MotionLocks.Position | MotionLocks.RotationX | MotionLocks.RotationZ;
        var fixedBall = SceneObject.Create("Ball").Add<RigidBody>();
        fixedBall.Object.Add<SphereCollider>().Radius = 1;
        fixedBall.Locks = MotionLocks.Position | MotionLocks.Rotation;
        fixedBall.Transform.Position = new(1.3f, 0, 0);
        for (int i = 0; i < 50; i++)
        {
            Pass(0.02);
            Assert.True(turning.AngularVelocity.Length() < 1000);
        }
    }

    [Fact]
    public void Colliders_belong_to_the_nearest_body_and_follow_when_the_tree_or_their_size_changes()
    {
        var car = Floating(default);
        var door = Solid(new(1, 0, 0), Vector3.One);
        Assert.False(door.Body.Exists());
        door.Transform.SetParent(car.Transform, keepWorld: true);
        Assert.Same(car, door.Body);
        float mass = car.Mass;
        car.Velocity = new(0, 0, 10);
        Pass(1);
        Assert.True(PhysicsWorld.RayCast(new(5, 0, 10), -Vector3.UnitX, out var hit));
        Assert.Same(door, hit.Collider);
        Assert.Equal(3.5f, hit.Distance, 0.01f);
        door.Transform.LocalScale = new(2, 1, 1);
        Assert.True(PhysicsWorld.RayCast(new(5, 0, 10), -Vector3.UnitX, out hit));
        Assert.Equal(3, hit.Distance, 0.01f);

        door.Transform.SetParent(null, keepWorld: true);
        var loose = door.Object.Add<RigidBody>();
        loose.Velocity = car.VelocityAt(loose.Position);
        Assert.Same(loose, door.Body);
        Pass(0.1);
        Assert.Equal(11, loose.Position.Z, 0.1f);
        Assert.Equal(mass, car.Mass);
    }

    [Fact]
    public void Bodies_hang_under_bodies_without_dragging_them_along()
    {
        var (upper, lower) = (Floating(default), Floating(new(0, -3, 0)));
        lower.Transform.SetParent(upper.Transform, keepWorld: true);
        upper.Velocity = new(2, 0, 0);
        Pass(1);
        Assert.Equal(2, upper.Transform.Position.X, 0.02f);
        Assert.Equal(0, lower.Transform.Position.X, 0.02f);
        upper.Transform.Position = new(0, 50, 0); // Written by the game, it takes the lower one along.
        Pass(0.02);
        Assert.Equal(47, lower.Position.Y, 0.1f);
    }

    [Fact]
    public void Its_first_colliders_decide_about_its_centre_of_mass_unless_it_is_set()
    {
        var body = Floating(default);
        body.TurningSize = Vector3.One;
        body.Get<BoxCollider>()!.Center = new(0, 2, 0);
        Assert.Equal(new(0, 2, 0), body.CenterOfMass);
        Solid(new(3, 0, 0), Vector3.One).Transform.SetParent(body.Transform, keepWorld: true);
        body.Object.IsActive = false;
        body.Object.IsActive = true;
        Assert.Equal(new(0, 2, 0), body.WorldCenterOfMass);
        body.CenterOfMass = new(0, 0.5f, 0);
        Assert.Equal(new(0, 0.5f, 0), body.WorldCenterOfMass);
        Assert.Equal(default, body.Position);
    }

    [Fact]
    public void An_inactive_body_leaves_the_world_and_reads_no_velocity()
    {
        var box = Box(new(0, 10, 0));
        Pass(0.5);
        box.Object.IsActive = false;
        Assert.Equal(default, box.Velocity);
        Assert.False(PhysicsWorld.RayCast(new(0, 20, 0), -Vector3.UnitY, out _));
        Pass(0.5);
        box.Object.IsActive = true;
        Assert.Equal(100, box.Mass);
        Assert.Equal(default, box.Velocity);
        Assert.True(PhysicsWorld.RayCast(new(0, 20, 0), -Vector3.UnitY, out _));
    }

    [Fact]
    public void Values_that_are_not_finite_are_refused_and_logged()
    {
        var box = Floating(default);
        box.Velocity = new(1, 0, 0);
        box.Velocity = new(float.NaN, 0, 0);
        box.AddForce(new(float.PositiveInfinity, 0, 0));
        box.MoveTo(new Vector3(0, float.NaN, 0));
        box.Transform.Position = new(float.NaN, 0, 0);
        box.Drag = float.NaN;
        SceneObject.Create("Wheel", box.Transform).Add<WheelCollider>().MotorTorque = float.NaN;
        Pass(0.1);
        Assert.Equal(0.1f, box.Position.X, 0.001f);
        Assert.Equal(6, Complaints.Count);
    }

    [Fact]
    public void A_fast_ball_stops_at_a_thin_plate()
    {
        Solid(new(0, 0, 10), new(4, 4, 0.05f));
        var ball = SceneObject.Create("Ball").Add<SphereCollider>().Object.Add<RigidBody>();
        ball.UsesGravity = false;
        ball.Velocity = new(0, 0, 250);
        Pass(0.5);
        Assert.True(ball.Position.Z < 10);
    }

    [Theory]
    [InlineData(0, 0, 6f, 0)]
    [InlineData(1, 0, 0.4f, 0)]
    [InlineData(0, 0.8f, 6f, 0.64f)]
    public void Rough_things_stop_and_lively_ones_bounce(float friction, float bounciness, float way, float height)
    {
        var ground = Ground();
        var box = Box(new(0, 1.5f, 0));
        foreach (var collider in new Collider[] { ground, box.Get<Collider>()! }) (collider.Friction, collider.Bounciness) = (friction, bounciness);
        float highest = 0;
        box.Velocity = new(0, 0, 2);
        for (int step = 0; step < 150; step++)
        {
            Pass(0.02);
            if (step > 25) highest = MathF.Max(highest, box.Position.Y - 0.5f);
        }
        Assert.Equal(way, box.Position.Z, 0.6f);
        Assert.Equal(height, highest, 0.1f);
    }

    [Fact]
    public void An_explosion_throws_things_away_and_up_and_fades_towards_its_rim()
    {
        var (near, far, outside) = (Floating(new(0, 0, 2)), Floating(new(0, 0, -4)), Floating(new(9, 0, 0)));
        foreach (var body in new[] { near, far, outside }) body.AddExplosion(1000, default, 6, lift: 1);
        Pass(0.02);
        Assert.True(near.Velocity is { Z: > 4, Y: > 3 });
        Assert.True(far.Velocity is { Z: < -2, Y: > 0.5f });
        Assert.True(far.Velocity.Length() < near.Velocity.Length());
        Assert.Equal(default, outside.Velocity);
    }

    [Fact]
    public void A_free_body_that_is_moved_keeps_its_velocities()
    {
        var car = Floating(default);
        (car.Velocity, car.AngularVelocity) = (new(0, 0, 10), new(0, 1, 0));
        car.MoveTo(new(5, 0, 0), Maths.Rotation(0, 90, 0));
        Assert.Equal((new(5, 0, 0), new(0, 0, 10)), (car.Transform.Position, car.Velocity));
        Pass(0.1);
        Assert.Equal(1, car.Position.Z, 0.01f);
        Assert.Equal(1, car.AngularVelocity.Y, 0.01f);
    }

    sealed class PoseWitness : Component
    {
        public Vector3 Seen { get; private set; }
        protected override void PhysicsTick() => Seen = Transform.Position;
    }
}
