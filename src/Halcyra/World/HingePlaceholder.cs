using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Describes the hinge on which a thing of a scene hangs. Whoever makes it a loose body gives it a <see cref="HingeJoint"/> like that.</summary>
public sealed class HingePlaceholder : Component
{
    /// <summary>In the space of its object.</summary>
    public Vector3 Anchor, Axis;

    public bool UseLimits = true;
    public JointLimitsPlaceholder Limits = new();

    /// <summary>In degrees.</summary>
    public sealed class JointLimitsPlaceholder
    {
        public float Min, Max = 110, Bounciness = 1;

        public JointLimits ToJointLimits() => new(Min, Max, Bounciness);
    }
}
