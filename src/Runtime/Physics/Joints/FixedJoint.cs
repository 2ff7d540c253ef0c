using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace Runtime.Physics;

/// <summary>Holds two bodies together as if they were one.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Constrain(Vector3 point, Quaternion rotation)
    {
        AddSocket(point);
        var weld = Add<FixedAngle>();
        weld.Initialize();
        weld.Softness = 0;
    }
}
