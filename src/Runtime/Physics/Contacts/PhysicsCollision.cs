using System.Numerics;

namespace Runtime.Physics;

/// <summary>One place where two sides touch, seen from one of them.</summary>
/// <param name="Normal">Points away from the other side.</param>
/// <param name="Distance">Below 0 where the two overlap.</param>
public readonly record struct ContactPoint(Vector3 Position, Vector3 Normal, float Distance, Collider Collider, Collider OtherCollider);

/// <summary>
/// Two bodies that touch, or a body and a collider that stands still, seen from one side. It is used again after
/// the contact has ended: copy what you want to keep.
/// </summary>
public sealed class PhysicsCollision
{
    readonly ContactPair pair;
    readonly bool isFirst;

    internal PhysicsCollision(ContactPair pair, bool isFirst) => (this.pair, this.isFirst) = (pair, isFirst);

    /// <summary>The other body; none for a collider that stands still.</summary>
    public RigidBody? OtherBody => Other as RigidBody;

    /// <summary>The object of the other body, or that of the other collider if it has no body.</summary>
    public SceneObject OtherObject => Other.Object;

    /// <summary>How the other side moved towards this one before they hit, in metres per second.</summary>
    public Vector3 RelativeVelocity => isFirst ? pair.RelativeVelocity : -pair.RelativeVelocity;

    public int PointCount => pair.Points.Count;

    /// <summary>The points of all colliders of both sides, the hardest hit first.</summary>
    public ContactPoint this[int index]
    {
        get
        {
            var point = pair.Points[index];
            return isFirst ? point : point with { Normal = -point.Normal, Collider = point.OtherCollider, OtherCollider = point.Collider };
        }
    }

    Component Other => isFirst ? pair.Second : pair.First;
}
