using System.Numerics;
using Halcyra.World;
using Runtime.Physics;

namespace Halcyra.Characters;

/// <summary>Hurts the first thing that it hits and that can be hurt, and is gone some seconds later.</summary>
[Needs(typeof(RigidBody))]
public sealed class Projectile : Component, ICollisionListener
{
    /// <summary>Seconds.</summary>
    public float Lifetime = 4;

    double firedTime;
    bool hasHurt;

    public Actor? Owner { get; set; }
    public int Damage { get; set; }

    /// <summary>Its pool takes it back once it is switched off.</summary>
    public bool IsPooled { get; set; }

    public void ApplyVelocity(Vector3 velocity) => Get<RigidBody>()!.Velocity = velocity;

    public void OnPhysicsCollisionEnter(PhysicsCollision collision)
    {
        if (hasHurt || collision.OtherObject.Get<IHealth>().OrNull() is not { } hurt || hurt == Owner) return;
        hasHurt = true;
        hurt.TakeDamage(new() { Damage = Damage, Instigator = Owner, Causer = Object });
    }

    protected override void OnActivated() => (firedTime, hasHurt) = (Clock.Time, false);

    protected override void Tick()
    {
        if (Clock.Time - firedTime < Lifetime) return;
        if (IsPooled) Object.IsActive = false;
        else Object.Destroy();
    }
}
