using System.Numerics;
using Jitter2.Collision.Shapes;
using Runtime.Drawing;

namespace Runtime.Physics;

/// <summary>The tight skin around a mesh, without its hollows. The fewer corners the mesh has, the faster.</summary>
public sealed class HullCollider : Collider
{
    [Setting] Mesh? mesh;

    public Mesh? Mesh { get => mesh; set { mesh = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix) => mesh.Exists() ? [ShapeOf(mesh, matrix)] : [];

    internal static RigidBodyShape ShapeOf(Mesh mesh, Matrix4x4 matrix) =>
        new PointCloudShape(mesh.Vertices.Select(vertex => vertex.Position).Distinct().Select(point => Vector3.Transform(point, matrix).ToSolver()));
}
