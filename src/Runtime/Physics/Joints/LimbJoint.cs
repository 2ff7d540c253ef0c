using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace Runtime.Physics;

/// <summary>Lets a limb twist about its length and swing to all sides, as far as its limits go.</summary>
public abstract class LimbJoint : Joint
{
    /// <summary>Degrees beyond which there is no limit at all.</summary>
    const float Everywhere = 179;

    [Setting] Vector3 axis = Vector3.UnitX, swingAxis = Vector3.UnitY;
    [Setting] float lowTwist = -20, highTwist = 20, swing1 = 40, swing2 = 40;
    [Setting] LimitSpring twistSpring = new(), swingSpring = new();

    /// <summary>Along the limb, in the space of its object: it twists about this one.</summary>
    public Vector3 Axis { get => axis; set { axis = value; NoteChange(); } }

    /// <summary>The first one that it swings about; the second lies across both.</summary>
    public Vector3 SwingAxis { get => swingAxis; set { swingAxis = value; NoteChange(); } }

    /// <summary>Degrees about <see cref="Axis"/>, from the first pose.</summary>
    public float LowTwist { get => lowTwist; set { lowTwist = value; NoteChange(); } }
    public float HighTwist { get => highTwist; set { highTwist = value; NoteChange(); } }

    /// <summary>Degrees to both sides about the first and the second swing axis.</summary>
    public float Swing1 { get => swing1; set { swing1 = value; NoteChange(); } }
    public float Swing2 { get => swing2; set { swing2 = value; NoteChange(); } }

    public LimitSpring TwistSpring { get => twistSpring; set { twistSpring = value; NoteChange(); } }
    public LimitSpring SwingSpring { get => swingSpring; set { swingSpring = value; NoteChange(); } }

    private protected override void Constrain(Vector3 point, Quaternion rotation)
    {
        var along = Vector3.Transform(axis, rotation);
        // Turning about the swing axis moves the limb across it.
        var sideways = Vector3.Cross(Vector3.Transform(swingAxis, rotation), along);
        if (highTwist - lowTwist < 2 * Everywhere)
        {
            var twist = Add<TwistAngle>();
            twist.Initialize(along.ToSolver(), along.ToSolver(), AngularLimit.FromDegree(lowTwist, highTwist));
            (twist.Softness, twist.Bias) = (twistSpring.Softness, twistSpring.Bias);
        }
        if (swing1 >= Everywhere && swing2 >= Everywhere) return;
        var swing = Add<EllipticalConeLimit>();
        swing.Initialize(along.ToSolver(), sideways.ToSolver(), UpTo(swing1), UpTo(swing2));
        (swing.Softness, swing.Bias) = (swingSpring.Softness, swingSpring.Bias);
    }

    /// <summary>The solver can't hold an angle at exactly 0.</summary>
    static AngularLimit UpTo(float degrees) => AngularLimit.FromDegree(0, Math.Clamp(degrees, 0.5f, Everywhere));
}

/// <summary>A shoulder, a hip or a neck.</summary>
public sealed class CharacterJoint : LimbJoint
{
    private protected override void Constrain(Vector3 point, Quaternion rotation)
    {
        AddSocket(point);
        base.Constrain(point, rotation);
    }
}

/// <summary>A limb on a leash: its anchor may also move away, as far as a limit.</summary>
public sealed class ConfigurableJoint : LimbJoint
{
    [Setting] float linearLimit;
    [Setting] LimitSpring linearSpring = new();

    /// <summary>Metres between the anchors.</summary>
    public float LinearLimit { get => linearLimit; set { linearLimit = value; NoteChange(); } }

    public LimitSpring LinearSpring { get => linearSpring; set { linearSpring = value; NoteChange(); } }

    private protected override void Constrain(Vector3 point, Quaternion rotation)
    {
        if (linearLimit <= 0) AddSocket(point);
        else
        {
            var leash = Add<DistanceLimit>();
            leash.Initialize(point.ToSolver(), point.ToSolver(), new LinearLimit(0, linearLimit));
            (leash.Softness, leash.Bias) = (linearSpring.Softness, linearSpring.Bias);
        }
        base.Constrain(point, rotation);
    }
}
