/*
 * Checks what collision listeners are told: when enter, stay and exit come, what each side sees,
 * in which order, and what a callback may do meanwhile. The tests build bodies with Rammer, let
 * simulated time run with Pass, and then read what the CollisionWitness on the same object has
 * gathered. A test that must act in the middle of the news hangs an action on Do, which the
 * witness calls at the end of each enter.
 */
using System.Numerics;
using Runtime.Physics;

namespace Tests.Physics;

public class ContactTests : PhysicsTest
{
    [Fact]
    public void A_crash_is_told_once_to_both_sides_with_the_speed_before_and_after()
    {
        var (left, right) = (Rammer(new(0, 0, -5), 20), Rammer(new(0.2f, 0, 5), -20));
        Pass(1);
        var (seen, mirrored) = (Assert.Single(left.Begun), Assert.Single(right.Begun));
        Assert.Same(right.Object, seen.Other);
        Assert.Same(left.Object, mirrored.Other);
        // The approach is the other's velocity less one's own, so left sees -20 - 20 = -40 and
        // right sees 40.
        Assert.Equal(-40, seen.Approach.Z, 0.1f);
        Assert.Equal(40, mirrored.Approach.Z, 0.1f);
        // The normal points from the other towards the one who is told, hence the opposite signs.
        Assert.Equal(-1, seen.Point.Normal.Z, 0.01f);
        Assert.Equal(1, mirrored.Point.Normal.Z, 0.01f);
        Assert.Same(left.Get<Collider>(), seen.Point.Collider);
        Assert.Same(left.Get<Collider>(), mirrored.Point.OtherCollider);
        Assert.True(MathF.Abs(seen.VelocityAfter.Z) < 15);
        Assert.Equal((1, 1), (left.Ended, right.Ended));
    }

    [Fact]
    public void Scenery_without_a_body_hears_of_contacts_on_its_own_object()
    {
        // The ground has no RigidBody, so its witness sits beside the collider and records a
        // default velocity.
        var ground = Ground().Object.Add<CollisionWitness>();
        var box = Rammer(new(0, 1, 0), 0);
        box.Get<RigidBody>()!.UsesGravity = true;
        Pass(3);
        var seen = Assert.Single(box.Begun);
        Assert.Same(ground.Object, seen.Other);
        Assert.Equal(1, seen.Point.Normal.Y, 0.01f);
        Assert.Same(box.Object, Assert.Single(ground.Begun).Other);
        Assert.True(box.Stayed > 10);
        Assert.Equal(0, box.Ended); // It sleeps on it.
    }

    [Fact]
    public void Several_colliders_of_a_body_make_one_contact_with_all_their_points()
    {
        var ground = Ground();
        var table = Rammer(new(0, 1, 0), 0);
        table.Get<RigidBody>()!.UsesGravity = true;
        var leg = Solid(new(3, 1, 0), Vector3.One);
        // As a child of the table the leg, which has no body of its own, counts as the table's
        // second collider.
        leg.Transform.SetParent(table.Transform, keepWorld: true);
        Pass(1);
        Assert.Single(table.Begun);
        Assert.Equal(2, table.LastColliders.Count);
        // A point's Collider is on the listener's own side; the ground would be its OtherCollider.
        Assert.DoesNotContain(ground, table.LastColliders);
    }

    [Fact]
    public void Contacts_of_a_step_are_told_in_the_same_order_on_every_run()
    {
        Ground();
        var told = new List<SceneObject>();
        // All fall 0.1 m from the same height and land in the same step, so only the order of
        // telling is left to compare.
        var rammers = Enumerable.Range(0, 12).Select(i => Rammer(new(3 * i, 0.6f, 0), 0)).ToList();
        foreach (var rammer in rammers)
        {
            rammer.Get<RigidBody>()!.UsesGravity = true;
            rammer.Do = _ => told.Add(rammer.Object);
        }
        Pass(1);
        Assert.Equal(rammers.Select(rammer => rammer.Object), told);
    }

    [Theory]
    [InlineData("destroy")]
    [InlineData("switch off")]
    [InlineData("move")]
    [InlineData("other layer")]
    [InlineData("new body")]
    [InlineData("free collider")]
    public void Callbacks_may_do_anything(string deed)
    {
        Ground();
        var (left, right) = (Rammer(new(0, 0.5f, -3), 10), Rammer(new(0, 0.5f, 3), -10));
        bool isDone = false;
        left.Do = other =>
        {
            // The ground has no body and is passed over, so the deed strikes the other rammer, and
            // only once.
            if (other.Get<RigidBody>().OrNull() is not { } body || isDone) return;
            isDone = true;
            if (deed == "destroy") other.Destroy();
            if (deed == "switch off") other.IsActive = false;
            if (deed == "move") other.Transform.Position = new(0, 30, 0);
            if (deed == "other layer") (other.Layer, PhysicsWorld.Meetings[0, 9]) = (9, false);
            if (deed == "new body") Box(other.Transform.Position + Vector3.UnitY * 2);
            if (deed == "free collider") body.Destroy();
        };
        Pass(2);
        Assert.True(isDone);
        // Left is told first. A right that is then destroyed or switched off hears nothing, but
        // after the other deeds it must still get its own enter, though the contact is already
        // outdated.
        Assert.Equal(deed is not ("destroy" or "switch off"), right.Begun.Exists(seen => seen.Other == left.Object));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_is_put_elsewhere_at_speed_touches_only_what_is_there()
    {
        Ground();
        var wall = Solid(new(0, 50, 20), new(10, 10, 1));
        // The box's front starts this far from the wall's face at 19.5. At 20 m/s it moves 0.4 m
        // in a step of 0.02 s, so the gaps run from less than one step's way to more than three.
        for (float way = 0.3f; way < 1.5f; way += 0.1f)
        {
            var box = Rammer(new(0, 0.5f, 0), 0);
            box.Get<RigidBody>()!.UsesGravity = true;
            Pass(0.4);
            box.Transform.Position = new(0, 50, 19 - way);
            box.Get<RigidBody>()!.Velocity = new(0, 0, 20);
            Pass(0.4);
            Assert.Contains(box.Begun, seen => seen.Other == wall.Object);
            Assert.True(box.FewestPoints > 0);
            // The next box needs the wall and the starting place to be clear.
            box.Object.Destroy();
        }
    }

    [Fact]
    public void Layers_that_do_not_meet_pass_through_each_other()
    {
        var (left, right) = (Rammer(new(0, 0, -5), 20), Rammer(new(0, 0, 5), -20));
        (left.Object.Layer, right.Object.Layer) = (8, 9);
        PhysicsWorld.Meetings[8, 9] = false;
        Pass(1);
        Assert.Empty(left.Begun);
        // Unhindered, it gets from -5 to about 15 in one second.
        Assert.True(left.Transform.Position.Z > 10);
    }

    static CollisionWitness Rammer(Vector3 position, float speed)
    {
        var body = Floating(position);
        body.Velocity = new(0, 0, speed);
        return body.Object.Add<CollisionWitness>();
    }

    sealed class CollisionWitness : Component, ICollisionListener
    {
        public readonly List<(SceneObject Other, Vector3 Approach, ContactPoint Point, Vector3 VelocityAfter)> Begun = [];
        public readonly HashSet<Collider> LastColliders = [];
        public Action<SceneObject> Do = _ => { };
        /// <summary>
        /// FewestPoints starts at the largest int so that the first stay replaces it.
        /// </summary>
        public int Stayed, Ended, FewestPoints = int.MaxValue;

        public void OnPhysicsCollisionEnter(PhysicsCollision collision)
        {
            // The record is made before Do runs, because Do may destroy or move what is recorded
            // here. Reading collision[0] relies on an enter having at least one point.
            Begun.Add((collision.OtherObject, collision.RelativeVelocity, collision[0], Get<RigidBody>().OrNull()?.Velocity ?? default));
            Do(collision.OtherObject);
        }

        public void OnPhysicsCollisionStay(PhysicsCollision collision)
        {
            Stayed++;
            FewestPoints = Math.Min(FewestPoints, collision.PointCount);
            // Cleared first, so that the set holds the colliders of the latest stay and not of the
            // whole contact.
            LastColliders.Clear();
            for (int i = 0; i < collision.PointCount; i++) LastColliders.Add(collision[i].Collider);
        }

        public void OnPhysicsCollisionExit(PhysicsCollision collision) => Ended++;
    }
}
