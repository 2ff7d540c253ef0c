using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>A contact as one of the two sides sees it.</summary>
public readonly struct ActorCollision
{
    public ActorCollision(PhysicsCollision collision, Actor thisActor, Actor? otherActor)
    {
        (Collision, ThisActor, OtherActor, RelativeVelocity) = (collision, thisActor, otherActor, collision.RelativeVelocity);
        if (collision.PointCount > 0) (Point, Normal) = (collision[0].Position, collision[0].Normal);
    }

    /// <summary>Good until the contact ends.</summary>
    public PhysicsCollision Collision { get; }

    public Actor ThisActor { get; }

    /// <summary>None for the level and for loose things.</summary>
    public Actor? OtherActor { get; }

    /// <summary>Where it hit hardest; zero for a contact without points.</summary>
    public Vector3 Point { get; }

    /// <summary>Away from the other side.</summary>
    public Vector3 Normal { get; }

    public Vector3 RelativeVelocity { get; }
}
