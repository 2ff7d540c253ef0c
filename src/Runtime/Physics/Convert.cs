using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2.LinearMath;

namespace Runtime.Physics;

/// <summary>Between the game's vectors and those of the solver, which are laid out alike.</summary>
static class Convert
{
    public static Vector3 ToVector(this JVector vector) => Unsafe.BitCast<JVector, Vector3>(vector);
    public static JVector ToSolver(this Vector3 vector) => Unsafe.BitCast<Vector3, JVector>(vector);
    public static Quaternion ToQuaternion(this JQuaternion rotation) => Unsafe.BitCast<JQuaternion, Quaternion>(rotation);
    public static JQuaternion ToSolver(this Quaternion rotation) => Unsafe.BitCast<Quaternion, JQuaternion>(rotation);
}
