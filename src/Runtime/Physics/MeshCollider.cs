using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Runtime.Physics;

/// <summary>Every triangle of a mesh, solid from the front: for levels, which stand still.</summary>
public sealed class MeshCollider : Collider
{
    [Setting] Vector3[] vertices = [];
    [Setting] int[] indices = [];

    public ReadOnlySpan<Vector3> Vertices => vertices;
    public ReadOnlySpan<int> Indices => indices;

    /// <summary>Three indices a triangle, clockwise when seen from the front.</summary>
    public void SetMesh(Vector3[] newVertices, int[] newIndices)
    {
        (vertices, indices) = (newVertices, newIndices);
        NoteChange();
    }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix)
    {
        if (indices.Length == 0) return [];
        var corners = vertices.Select(vertex => Vector3.Transform(vertex, matrix).ToSolver()).ToArray();
        var mesh = new TriangleMesh(corners, indices, true);
        return Enumerable.Range(0, mesh.Indices.Length).Select(index => new WatertightTriangle(mesh, index));
    }
}
