using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Runtime.Physics;

public sealed class SphereCollider : Collider
{
    [Setting] Vector3 center;
    [Setting] float radius = 0.5f;

    public Vector3 Center { get => center; set { center = value; NoteChange(); } }

    /// <summary>Grows with the largest side of its object.</summary>
    public float Radius { get => radius; set { radius = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix) =>
        [new TransformedShape(new SphereShape(radius * LargestScale(matrix)), Vector3.Transform(center, matrix).ToSolver())];

    static float LargestScale(Matrix4x4 matrix) =>
        MathF.Sqrt(MathF.Max(MathF.Max(matrix.X.LengthSquared(), matrix.Y.LengthSquared()), matrix.Z.LengthSquared()));
}
