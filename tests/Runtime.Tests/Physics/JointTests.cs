/*
 * Tests joints between bodies, and between a body and the world: whether they hold under load,
 * stop at their limits, give way on a spring, break, and outlive the switching off of what they
 * join. Limb makes one capsule and ties it to its parent, and Ragdoll puts ten of them together.
 * The tests then push with forces or velocities step by step through Pass, and measure poses or
 * the Gap between the two ends of a joint. BreakWitness and CrashListener pass on the callbacks
 * that some tests wait for.
 */
using System.Numerics;
using Runtime.Physics;

namespace Tests.Physics;

public class JointTests : PhysicsTest
{
    /// <summary>It starts inside a car, so its colliders are off for a moment.</summary>
    [Theory]
    [InlineData(0, 5, 42)]
    [InlineData(10, -20, 40)]
    [InlineData(0, -45, 0)]
    public void A_ragdoll_thrown_from_a_car_never_tears_and_soon_rests(float x, float y, float z)
    {
        Ground();
        Solid(new(0, 5, 40), new(60, 30, 1));
        Car(new(0, 3, 0)).UsesGravity = false;
        var limbs = Ragdoll(new(0, 3, 0));
        var (torso, colliders) = (limbs[0], limbs.ConvertAll(limb => limb.Get<Collider>()!));
        foreach (var collider in colliders) collider.IsEnabled = false;
        foreach (var limb in limbs) limb.Velocity = new(x, y, z);
        // Two steps without colliders; at 42 m/s that carries the limbs about 1.7 m.
        Pass(0.04);
        foreach (var collider in colliders) collider.IsEnabled = true;
        for (int step = 0; step < 250; step++)
        {
            Pass(0.02);
            foreach (var limb in limbs)
                if (limb.Get<CharacterJoint>().OrNull() is { } joint) Assert.InRange(Gap(joint), 0, 0.06f);
        }
        Pass(0.5);
        Assert.InRange(torso.Velocity.Length(), 0, 0.3f);
        // Nothing may have gone through the ground at 0 or the wall, whose middle is at 40.
        Assert.All(limbs, limb => Assert.True(limb.Position is { Y: > 0, Z: < 40 }));
    }

    [Fact]
    public void A_door_turns_on_its_hinge_as_far_as_it_may()
    {
        var (frame, door) = (Floating(default), Floating(new(1.5f, 0, 0)));
        // A kinematic frame is not moved by the door, so the hinge stays at one place in the
        // world.
        frame.IsKinematic = true;
        var hinge = door.Object.Add<HingeJoint>();
        (hinge.ConnectedBody, hinge.Anchor, hinge.Axis) = (frame, new(-0.5f, 0, 0), Vector3.UnitY);
        (hinge.UseLimits, hinge.Limits) = (true, new(-30, 70, 0));
        // Two seconds at 5 rad/s² would turn a free door far beyond 70 degrees, so it is the limit
        // that stops it.
        foreach (var (push, angle) in new[] { (5, 70), (-5, -30) })
        {
            for (int i = 0; i < 100; i++)
            {
                door.AddTorque(new(0, push, 0), ForceMode.Acceleration);
                Pass(0.02);
            }
            Assert.Equal(angle, Maths.DeltaAngle(0, door.Transform.Angles.Y), 3f);
            // The anchor is 0.5 to the left of the door's middle at 1.5, so it must stay at 1
            // however the door turns.
            Assert.Equal(0, Vector3.Distance(new(1, 0, 0), door.Transform.ToWorld(hinge.Anchor)), 0.02f);
        }
    }

    [Theory]
    [InlineData(1, 0, 0, 30)]
    [InlineData(0, 0, 1, 60)]
    [InlineData(0, 1, 0, 10)]
    public void A_limb_swings_and_twists_as_far_as_it_may_also_after_it_was_switched_off(int x, int y, int z, float limit)
    {
        var torso = Floating(default);
        torso.IsKinematic = true;
        // Limb twists about Y and takes X as its first swing axis. A push about X thus ends at
        // Swing1, about Z at Swing2 and about Y at the twist limits.
        var joint = Limb(new(0, 0.8f, 0), 0.6f, 0.1f, 5, torso).Get<CharacterJoint>()!;
        (joint.Swing1, joint.Swing2, joint.LowTwist, joint.HighTwist) = (30, 60, -10, 10);
        var arm = joint.Get<RigidBody>()!;
        arm.UsesGravity = false;
        foreach (int way in new[] { 1, -1 })
        {
            for (int i = 0; i < 150; i++)
            {
                arm.AddTorque(new Vector3(x, y, z) * 3 * way, ForceMode.Acceleration);
                Pass(0.02);
            }
            Assert.Equal(limit, Maths.Angle(Quaternion.Identity, arm.Rotation), 3f);
            // It is switched off while bent. If the joint took that pose as its new zero, the push
            // the other way would end at a wrong angle.
            arm.Object.IsActive = false;
            Pass(0.02);
            arm.Object.IsActive = true;
        }
    }

    [Fact]
    public void A_leash_lets_a_body_go_a_little_way()
    {
        var ball = Box(new(0, 10, 0), 10);
        // Without a ConnectedBody the joint holds to the world, at the place where the ball
        // starts.
        var leash = ball.Object.Add<ConfigurableJoint>();
        leash.LinearLimit = 2;
        Pass(4);
        Assert.Equal(8, ball.Position.Y, 0.05f);
        // Now the limit gives way: 10 kg weigh 98.1 N, which stretches a spring of 100 by 0.981 m
        // beyond the 2 m.
        leash.LinearSpring = new() { Spring = 100, Damper = 20 };
        Pass(8);
        Assert.Equal(8 - 0.981f, ball.Position.Y, 0.05f);
        leash.Destroy();
        Pass(1);
        Assert.True(ball.Position.Y < 4);
    }

    /// <summary>As an animation does with every bone.</summary>
    [Fact]
    public void A_free_body_that_is_moved_in_every_step_pushes_what_it_touches()
    {
        var (bone, box) = (Floating(default), Floating(new(0, 0, 1.2f)));
        for (int i = 1; i <= 100; i++)
        {
            bone.MoveTo(new(0, 0, i * 0.04f));
            // The velocity is cleared after MoveTo, and the move must still happen and push the
            // box.
            bone.Velocity = bone.AngularVelocity = default;
            Pass(0.02);
            // It may lag behind its target by one step's way at most.
            Assert.Equal(i * 0.04f, bone.Position.Z, 0.04f);
        }
        Assert.True(box.Position.Z > 4.5f);
    }

    [Fact]
    public void A_joint_breaks_when_it_is_overloaded_and_tells_its_object()
    {
        var bumper = Box(new(1.2f, 5, 0));
        var (joint, witness) = (bumper.Object.Add<FixedJoint>(), bumper.Object.Add<BreakWitness>());
        // The bumper weighs 100 * 9.81 = 981 N, so the joint holds at 1500 and breaks at 900.
        joint.BreakForce = 1500;
        Pass(2);
        Assert.Equal(0, Vector3.Distance(new(1.2f, 5, 0), bumper.Position), 0.01f);
        Assert.Empty(witness.Forces);
        joint.BreakForce = 900;
        Pass(0.1);
        Assert.Equal(981, Assert.Single(witness.Forces), 10f);
        Assert.True(joint.IsDestroyed);
        Pass(0.5);
        Assert.True(bumper.Position.Y < 4.5f);
    }

    [Fact]
    public void What_a_joint_holds_to_may_be_switched_off_at_any_moment()
    {
        var (car, bumper) = (Floating(default), Floating(new(0, 0, 1.5f)));
        var joint = bumper.Object.Add<FixedJoint>();
        (joint.ConnectedBody, joint.BreakForce) = (car, 1e9f);
        // The car is switched off from inside the callback, while its joint to the bumper is in
        // use.
        bumper.Object.Add<CrashListener>().Do = () => car.Object.IsActive = false;
        Floating(new(0, 0, 5)).Velocity = new(0, 0, -20);
        Pass(0.5);
        Assert.False(car.Object.IsActive);
        car.Object.IsActive = true;
        Pass(0.1);
        // Here the order is turned round: the joint goes first, then the body that it held to.
        joint.Destroy();
        car.Object.IsActive = false;
        Pass(0.1);
    }

    /// <summary>
    /// Distance in the world between the two anchors, 0 when the joint holds perfectly. It needs a
    /// ConnectedBody and a ConnectedAnchor, both of which Limb sets.
    /// </summary>
    static float Gap(Joint joint)
    {
        var (own, other) = (joint.Get<RigidBody>()!, joint.ConnectedBody!);
        return Vector3.Distance(own.Transform.ToWorld(joint.Anchor), other.Transform.ToWorld(joint.ConnectedAnchor!.Value));
    }

    /// <summary>A torso with a head, arms and legs of two pieces each.</summary>
    static List<RigidBody> Ragdoll(Vector3 position)
    {
        var torso = Limb(position, 0.6f, 0.15f, 30);
        // The torso must stay first, as the ragdoll test reads it from limbs[0].
        List<RigidBody> limbs = [torso, Limb(position + new Vector3(0, 0.5f, 0), 0.3f, 0.12f, 5, torso)];
        foreach (int side in new[] { -1, 1 })
        {
            var arm = Limb(position + new Vector3(side * 0.25f, 0.1f, 0), 0.35f, 0.05f, 3, torso);
            var leg = Limb(position + new Vector3(side * 0.1f, -0.55f, 0), 0.45f, 0.08f, 8, torso);
            limbs.AddRange([arm, Limb(arm.Position - new Vector3(0, 0.35f, 0), 0.35f, 0.05f, 2, arm), leg, Limb(leg.Position - new Vector3(0, 0.45f, 0), 0.45f, 0.07f, 4, leg)]);
        }
        return limbs;
    }

    /// <summary>
    /// Makes an upright capsule with a body and, if there is a parent, a joint at the end that
    /// faces it. A limb whose middle is higher than the parent's is held at its lower end, any
    /// other at its upper end.
    /// </summary>
    static RigidBody Limb(Vector3 position, float length, float radius, float mass, RigidBody? parent = null)
    {
        var made = SceneObject.Create("Limb");
        made.Transform.Position = position;
        var shape = made.Add<CapsuleCollider>();
        (shape.Height, shape.Radius) = (length, radius);
        var body = made.Add<RigidBody>();
        body.Mass = mass;
        if (!parent.Exists()) return body;
        bool isAbove = position.Y > parent.Position.Y;
        var joint = made.Add<CharacterJoint>();
        joint.Anchor = new(0, isAbove ? -length / 2 : length / 2, 0);
        // Plain subtraction gives the parent's local point only because neither is turned or
        // scaled yet. For a head 0.5 above the torso and 0.3 long it is 0.5 - 0.15 = 0.35.
        joint.ConnectedAnchor = position + joint.Anchor - parent.Position;
        (joint.Axis, joint.SwingAxis) = (Vector3.UnitY, Vector3.UnitX);
        joint.ConnectedBody = parent;
        return body;
    }

    sealed class CrashListener : Component, ICollisionListener
    {
        public Action Do = () => { };
        public void OnPhysicsCollisionEnter(PhysicsCollision collision) => Do();
    }

    sealed class BreakWitness : Component, IJointListener
    {
        public readonly List<float> Forces = [];
        public void OnJointBroken(Joint joint, float force) => Forces.Add(force);
    }
}
