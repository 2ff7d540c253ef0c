using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Runtime.Physics;

/// <summary>
/// For a fast body the solver foresees what it would hit, but forgets the wall that it slides along: the body would run
/// into that, and there against the end of the next piece. Such hits are left out.
/// </summary>
sealed class SeamFilter(ContactList contacts) : INarrowPhaseFilter
{
    /// <summary>Metres. What reaches deeper into another has truly hit it.</summary>
    const float Shallow = 0.05f;

    readonly TriangleEdgeCollisionFilter edges = new(); // Does the same within a mesh.

    public bool Filter(RigidBodyShape one, RigidBodyShape other, ref JVector onOne, ref JVector onOther, ref JVector normal, ref float depth) =>
        edges.Filter(one, other, ref onOne, ref onOther, ref normal, ref depth)
        && (depth > Shallow || !IsSeam(one, other, normal.ToVector()) && !IsSeam(other, one, normal.ToVector()));

    bool IsSeam(RigidBodyShape moving, RigidBodyShape next, Vector3 normal) =>
        next.RigidBody!.Tag is null && moving.RigidBody is { EnableCcd: true, Tag: RigidBody body } && contacts.IsSeam(body, next, normal);
}
