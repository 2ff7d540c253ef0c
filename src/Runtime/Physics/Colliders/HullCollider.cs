using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2.Collision.Shapes;
using Runtime.Drawing;

namespace Runtime.Physics;

/// <summary>The tight skin around a mesh, without its hollows. The fewer corners the mesh has, the faster.</summary>
public sealed class HullCollider : Collider
{
    /// <summary>How many shapes are kept of a mesh: one for each kind of place where it is used.</summary>
    const int MostSkins = 12;

    /// <summary>The last shapes of each mesh, since many things in a level are alike: a new one costs 0.4 ms, a copy next to nothing.</summary>
    static readonly ConditionalWeakTable<Mesh, List<Skin>> skins = [];

    [Setting] Mesh? mesh;

    public Mesh? Mesh { get => mesh; set { mesh = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix) => mesh.Exists() ? [ShapeOf(mesh, matrix)] : [];

    internal static RigidBodyShape ShapeOf(Mesh mesh, Matrix4x4 matrix)
    {
        var known = skins.GetOrCreateValue(mesh);
        var skin = known.Find(skin => skin.Matrix == matrix && skin.MeshVersion == mesh.Version);
        if (skin is null)
        {
            if (known.Count == MostSkins) known.RemoveAt(0);
            known.Add(skin = new(matrix, mesh.Version, Wrap(mesh, matrix)));
        }
        return skin.Shape.Clone();
    }

    static PointCloudShape Wrap(Mesh mesh, Matrix4x4 matrix) =>
        new(mesh.Vertices.Select(vertex => vertex.Position).Distinct().Select(point => Vector3.Transform(point, matrix).ToSolver()));

    sealed record Skin(Matrix4x4 Matrix, int MeshVersion, PointCloudShape Shape);
}
