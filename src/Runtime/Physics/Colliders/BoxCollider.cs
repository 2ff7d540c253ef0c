using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Runtime.Drawing;

namespace Runtime.Physics;

/// <summary>Until it gets a size, it fits the mesh that its object shows.</summary>
public sealed class BoxCollider : Collider
{
    [Setting] Vector3 center, size;

    public Vector3 Center { get => center; set { center = value; NoteChange(); } }
    public Vector3 Size { get => size; set { size = value; NoteChange(); } }

    protected internal override void OnCreate()
    {
        if (size != default) return;
        var shown = Get<MeshRenderer>().OrNull()?.Mesh.OrNull()?.Bounds ?? Box.Around(default, Vector3.One);
        (center, size) = (shown.Center, Vector3.Max(shown.Size, new(0.01f)));
    }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix)
    {
        var corners = new JVector[8];
        for (int i = 0; i < 8; i++)
        {
            var side = new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f);
            corners[i] = Vector3.Transform(center + side * size, matrix).ToSolver();
        }
        return [new CornerShape(corners)];
    }

    /// <summary>The solver's own shape of points first works out its weight, which bodies know. A wreck throws a dozen of them at once.</summary>
    sealed class CornerShape(JVector[] corners) : RigidBodyShape
    {
        readonly VertexSupportMap map = new(corners);

        public override void SupportMap(in JVector direction, out JVector result) => map.SupportMap(direction, out result);

        public override void GetCenter(out JVector point) => map.GetCenter(out point);
    }
}
