using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A hurt by a hit. Other peers learn only what every damage event says.</summary>
public sealed class CollisionDamageEvent : DamageEvent
{
    ContactPoint firstContactPoint;

    public CollisionDamageEvent() { }

    public CollisionDamageEvent(ActorCollision collision)
    {
        ActorCollision = collision;
        (Point, Velocity) = (collision.Point, collision.RelativeVelocity);
        if (collision.Collision is { PointCount: > 0 } physics) FirstContactPoint = physics[0];
        (Receiver, Instigator) = (collision.ThisActor, collision.OtherActor);
    }

    /// <summary>Where it hit, in the world.</summary>
    public Vector3 Point;

    /// <summary>How the other side moved towards the receiver.</summary>
    public Vector3 Velocity;

    public ActorCollision ActorCollision { get; }
    public bool HasContactPoint { get; set; }

    public ContactPoint FirstContactPoint
    {
        get => firstContactPoint;
        set => (firstContactPoint, Point, HasContactPoint) = (value, value.Position, true);
    }
}
