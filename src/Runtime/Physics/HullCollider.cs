using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Runtime.Physics;

/// <summary>The tight skin around some points: for bodies that a box fits badly.</summary>
public sealed class HullCollider : Collider
{
    [Setting] Vector3[] points = [];

    /// <summary>Corners are enough; the fewer, the faster.</summary>
    public Vector3[] Points { get => points; set { points = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix) =>
        points.Length < 4 ? [] : [new PointCloudShape(points.Select(point => Vector3.Transform(point, matrix).ToSolver()))];
}
