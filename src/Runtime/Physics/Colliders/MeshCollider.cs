using System.Numerics;
using Jitter2.Collision.Shapes;
using Runtime.Drawing;

namespace Runtime.Physics;

/// <summary>Every triangle of a mesh, solid from the front: for levels, which stand still.</summary>
public sealed class MeshCollider : Collider
{
    [Setting] Mesh? mesh;

    public Mesh? Mesh { get => mesh; set { mesh = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix)
    {
        if (!mesh.Exists()) return [];
        var corners = mesh.Vertices.Select(vertex => Vector3.Transform(vertex.Position, matrix).ToSolver()).ToArray();
        var indices = (uint[])mesh.Indices.Clone();
        for (int i = 0; i < indices.Length; i += 3) (indices[i + 1], indices[i + 2]) = (indices[i + 2], indices[i + 1]); // The solver turns them the other way round.
        var solid = new TriangleMesh(corners, indices, true);
        return Enumerable.Range(0, solid.Indices.Length).Select(index => new WatertightTriangle(solid, index));
    }
}
