using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace Runtime.Physics;

/// <summary>Lets a body turn about one axis, like a door.</summary>
public sealed class HingeJoint : Joint
{
    [Setting] Vector3 axis = Vector3.UnitX;
    [Setting] bool useLimits;
    [Setting] float min, max;

    /// <summary>In the space of its object.</summary>
    public Vector3 Axis { get => axis; set { axis = value; NoteChange(); } }

    public bool UseLimits { get => useLimits; set { useLimits = value; NoteChange(); } }

    /// <summary>Degrees about the axis, from the first pose.</summary>
    public float Min { get => min; set { min = value; NoteChange(); } }
    public float Max { get => max; set { max = value; NoteChange(); } }

    public JointLimits Limits { set => (Min, Max) = (value.Min, value.Max); }

    private protected override void Constrain(Vector3 point, Quaternion rotation)
    {
        AddSocket(point);
        var hinge = Add<HingeAngle>();
        hinge.Initialize(Vector3.Transform(axis, rotation).ToSolver(), useLimits ? AngularLimit.FromDegree(min, max) : AngularLimit.Full);
        hinge.Softness = hinge.LimitSoftness = 0;
    }
}
