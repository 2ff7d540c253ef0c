using System.Numerics;

namespace Halcyra.World;

/// <summary>What a crash does to it.</summary>
public abstract partial class Vehicle
{
    /// <summary>Things below this part of the vehicle's weight give way: however fast, they feel like so many metres per second at most, and leave no mark.</summary>
    const float LightPart = 0.1f, HardestKnock = 4.5f;

    /// <summary>Without a point, the contact was only with what never hurts.</summary>
    public virtual CollisionDamageEvent GetImpactDamageEvent(ActorCollision collision)
    {
        var impact = new CollisionDamageEvent(collision) { HasContactPoint = false };
        int ignored = TagManager.Instance.OrNull()?.IgnoreDamageLayer ?? -1;
        for (int i = 0; i < collision.Collision.PointCount; i++)
        {
            var point = collision.Collision[i];
            if (point.OtherCollider.Object.Layer == ignored) continue;
            impact.FirstContactPoint = point;
            impact.Velocity = point.Normal * MathF.Max(Vector3.Dot(collision.RelativeVelocity, point.Normal), 0);
            impact.Damage = GetImpactDamage(point.Position, impact.Velocity, collision.OtherActor);
            break;
        }
        return impact;
    }

    /// <summary>A kind of vehicle may ask where it was hit, and by whom.</summary>
    public virtual int GetImpactDamage(Vector3 impactPoint, Vector3 impactVelocity, Actor? otherActor) => GetImpactDamage(impactVelocity);

    public virtual int GetImpactDamage(Vector3 impactVelocity) =>
        Math.Max((int)MathF.Round(impactVelocity.LengthSquared() * 0.001f * ImpactDamageMultiplier), 0);

    protected override void OnActorCollisionEnterInternal(ActorCollision collision)
    {
        base.OnActorCollisionEnterInternal(collision);
        var impact = GetImpactDamageEvent(collision);
        if (!impact.HasContactPoint) return;
        // What a crash costs is the server's to say, once one peer has reported it.
        (impact.Replicate, impact.IsSimulation) = (false, ReplicateCollisions);
        Hit(impact, collision.OtherActor);
        TakeDamage(impact);
        if (ReplicateCollisions && HasAuthority() && collision.OtherActor is Vehicle other) ClientReplicateCollision(other, impact);
    }

    /// <summary>Points for each metre per second, squared, of a crash with another. Where nobody here has seen one, its damage says how fast it was.</summary>
    protected virtual float GetDamageOfSpeed(Actor other) => 0.08f;

    protected override void OnDamagedInternal(DamageEvent damageEvent)
    {
        base.OnDamagedInternal(damageEvent);
        if (damageEvent is CollisionDamageEvent { HasContactPoint: true } || damageEvent.Instigator is not Actor other || !other.Exists()) return;
        float speed = MathF.Sqrt(damageEvent.Damage / MathF.Max(GetDamageOfSpeed(other), 0.001f));
        AddToldHit(other, speed);
        (other as Vehicle).OrNull()?.AddToldHit(this, speed); // Both feel the same blow, though it may cost only one of them.
    }

    /// <summary>
    /// What another machine has seen marks the side that faced the other, unless it is seen here too. That shows after the
    /// step: a server hurts both vehicles as soon as the first one feels the contact.
    /// </summary>
    void AddToldHit(Actor other, float speed)
    {
        if (toldHits.Exists(hit => hit.Instigator == other && hit.Velocity.Length() >= speed)) return;
        toldHits.RemoveAll(hit => hit.Instigator == other);
        var way = Vector3.Normalize(Transform.Position - other.Transform.Position + 0.01f * Vector3.UnitY);
        var side = Model.OrNull()?.Bounds ?? Box.Around(default, Vector3.One);
        var point = Transform.ToWorld(Vector3.Clamp(Transform.ToLocal(other.Transform.Position), side.Min, side.Max));
        toldHits.Add(new() { Receiver = this, Instigator = other, Point = point, Velocity = way * speed });
    }

    void ShowToldHits()
    {
        foreach (var hit in toldHits) Hit(hit, hit.Instigator as Actor);
        toldHits.Clear();
    }

    /// <summary>One crash is told up to three times: as it is seen here, by the server, and by the other's machine.</summary>
    void Hit(CollisionDamageEvent impact, Actor? other)
    {
        if (impact.FirstContactPoint.OtherCollider.OrNull()?.Object.Layer is { } layer && layer == TagManager.Instance.OrNull()?.PropLayer) return; // Scrap gives way.
        recentHits.RemoveAll(static hit => Clock.Time - hit.Time > HitMemory);
        // One that is driven elsewhere is led into the same wall again before the news of the crash is here.
        if (other.Exists() || !HasAuthority())
        {
            if (recentHits.Exists(hit => hit.Other == other)) return;
            recentHits.Add((other, Clock.Time));
        }
        if (impact.ActorCollision.Collision?.OtherBody.OrNull() is { IsKinematic: false } thing && thing.Mass < LightPart * Rigidbody!.Mass)
            impact.Velocity = Maths.MoveTowards(default, impact.Velocity, HardestKnock);
        OnHit.InvokeEach(impact);
    }
}
