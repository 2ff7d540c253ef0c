using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Runtime.Physics;

public enum Axis { X, Y, Z }

public sealed class CapsuleCollider : Collider
{
    [Setting] Vector3 center;
    [Setting] float radius = 0.5f, height = 2;
    [Setting] Axis axis = Axis.Y;

    public Vector3 Center { get => center; set { center = value; NoteChange(); } }
    public float Radius { get => radius; set { radius = value; NoteChange(); } }

    /// <summary>From end to end, both caps included.</summary>
    public float Height { get => height; set { height = value; NoteChange(); } }

    /// <summary>The one it lies along.</summary>
    public Axis Axis { get => axis; set { axis = value; NoteChange(); } }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix)
    {
        var (along, across) = axis switch
        {
            Axis.X => (Vector3.UnitX, Vector3.UnitY),
            Axis.Y => (Vector3.UnitY, Vector3.UnitX),
            _ => (Vector3.UnitZ, Vector3.UnitX),
        };
        along = Vector3.TransformNormal(along, matrix);
        float thickness = radius * Vector3.TransformNormal(across, matrix).Length();
        float straight = MathF.Max(height * along.Length() - 2 * thickness, 0.001f);
        var turn = JMatrix.CreateFromQuaternion(JQuaternion.CreateFromToRotation(JVector.UnitY, Vector3.Normalize(along).ToSolver()));
        return [new TransformedShape(new CapsuleShape(thickness, straight), Vector3.Transform(center, matrix).ToSolver(), turn)];
    }
}
