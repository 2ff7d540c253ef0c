/*
 * Sets off explosions near actors and checks whom they hurt and push, and what becomes of them
 * afterwards. An explosion goes off when its object becomes active, so NewExplosion sets it up
 * while it is inactive. The actors have no gravity, which leaves the blast as the only thing that
 * moves them.
 */
using Halcyra.World;
using Runtime.Physics;

namespace Tests.World;

public class ExplosionTests : HostTest
{
    /// <summary>With two colliders, since a car has several too.</summary>
    static Actor NewActor(float distance)
    {
        var made = SceneObject.Create("Actor");
        made.Transform.Position = new(distance, 0, 0);
        made.Add<RigidBody>().UsesGravity = false;
        made.Add<BoxCollider>();
        made.Add<SphereCollider>();
        return made.Add<Actor>();
    }

    static Explosion NewExplosion(Action<Explosion> set)
    {
        var place = SceneObject.Create("Explosion");
        // If the object were active while the component is added, it could go off before the
        // settings are made.
        place.IsActive = false;
        var explosion = place.Add<Explosion>();
        set(explosion);
        place.IsActive = true;
        return explosion;
    }

    [Fact]
    public void It_hurts_and_pushes_each_once_and_most_in_the_middle()
    {
        // At 1 m and 4 m they are in reach; at 12 m the last one must feel nothing.
        var (near, far, away) = (NewActor(1), NewActor(4), NewActor(12));
        Pass(Clock.PhysicsStep);
        var hurts = new List<(Actor, int)>();
        foreach (var actor in new[] { near, far, away }) actor.OnDamaged += hurt => hurts.Add((actor, hurt.Damage));
        NewExplosion(explosion =>
        {
            (explosion.DamageSettings.MaxDamage, explosion.DamageSettings.UseFallOffCurve) = (40, true);
            explosion.DisposalSettings.Method = ExplosionDisposeMethod.Destroy;
        });
        Pass(Clock.PhysicsStep);
        // Each actor has two colliders on one body, so hurting by collider instead of by actor
        // would give a key twice.
        var all = hurts.ToDictionary(); // Throws if one is hurt twice.
        Assert.Equal([near, far], all.Keys.OrderBy(actor => actor.Transform.Position.X));
        // Damage falls off from 40 with the distance, but at 4 m at least 10 must be left.
        Assert.True(all[near] > all[far] && all[far] >= 10);
        Assert.True(near.Rigidbody!.Velocity.X > far.Rigidbody!.Velocity.X && far.Rigidbody.Velocity.X > 0);
        Assert.Equal(default, away.Rigidbody!.Velocity);
    }

    [Fact]
    public void One_that_is_switched_off_afterwards_goes_off_again_when_it_is_switched_on()
    {
        var actor = NewActor(1);
        Pass(Clock.PhysicsStep);
        int hurts = 0;
        actor.OnDamaged += _ => hurts++;
        var explosion = NewExplosion(explosion =>
        {
            (explosion.DamageSettings.MaxDamage, explosion.Force) = (1, 0);
            (explosion.DisposalSettings.Method, explosion.DisposalSettings.Delay) = (ExplosionDisposeMethod.Disable, 0.5f);
        });
        Pass(0.3);
        Assert.True(explosion.Object.IsActive);
        // That makes 0.8 s in all, past the delay of 0.5, while 0.3 s was still before it.
        Pass(0.5);
        Assert.False(explosion.Object.IsActive);
        explosion.Object.IsActive = true;
        Pass(0.1);
        Assert.Equal(2, hurts);
    }
}
