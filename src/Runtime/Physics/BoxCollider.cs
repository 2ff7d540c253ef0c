using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Runtime.Physics;

public sealed class BoxCollider : Collider
{
    [Setting] Vector3 center, size = Vector3.One;

    public Vector3 Center { get => center; set { center = value; NoteChange(); } }
    public Vector3 Size { get => size; set { size = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix)
    {
        var corners = new JVector[8];
        for (int i = 0; i < 8; i++)
        {
            var side = new Vector3(i & 1, i >> 1 & 1, i >> 2) - new Vector3(0.5f);
            corners[i] = Vector3.Transform(center + side * size, matrix).ToSolver();
        }
        return [new PointCloudShape(corners)];
    }
}
