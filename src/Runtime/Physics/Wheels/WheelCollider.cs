using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Runtime.Physics;

/// <summary>
/// A sprung and driven wheel of the body above it. Its object stands where the wheel's middle is when the suspension
/// is pressed together. Bodies don't touch it and rays don't see it; <see cref="PhysicsWorld.OverlapSphere"/> finds it.
/// </summary>
public sealed class WheelCollider : Collider
{
    [Setting] float mass = 20, radius = 0.35f, dampingRate = 0.25f, suspensionDistance = 0.3f, forceHeight;
    [Setting] float spring = 35000, damper = 4500, targetPosition = 0.5f;
    [Setting] Vector3 center;
    [Setting] FrictionCurve forwardFriction = new(), sidewaysFriction = new();

    /// <summary>Radians, and radians per second.</summary>
    internal float Angle, Speed;

    /// <summary>How far the suspension is pressed together, in metres. A hard blow presses it beyond its full way for a moment.</summary>
    internal float Compression;

    /// <summary>The part of the body's mass that it carries at rest.</summary>
    internal float Load;

    public float Mass { get => mass; set => mass = MathF.Max(Sound(value, mass), 0.1f); }
    public float Radius { get => radius; set => radius = MathF.Max(Sound(value, radius), 0.01f); }

    /// <summary>Newton metre seconds: what slows it down while it turns freely.</summary>
    public float DampingRate { get => dampingRate; set => dampingRate = Sound(value, dampingRate); }

    /// <summary>The whole way of the suspension.</summary>
    public float SuspensionDistance { get => suspensionDistance; set => suspensionDistance = Sound(value, suspensionDistance); }

    /// <summary>Newtons per metre.</summary>
    public float Spring { get => spring; set => spring = Sound(value, spring); }

    /// <summary>Newton seconds per metre.</summary>
    public float Damper { get => damper; set => damper = Sound(value, damper); }

    /// <summary>Where it rests: 0 hangs down, 1 is pressed together.</summary>
    public float TargetPosition { get => targetPosition; set => targetPosition = Sound(value, targetPosition); }

    public Vector3 Center { get => center; set => center = value; }

    /// <summary>Metres above the ground at which the tyre pushes the body: the higher, the less it leans.</summary>
    public float ForceHeight { get => forceHeight; set => forceHeight = Sound(value, forceHeight); }

    public FrictionCurve ForwardFriction { get => forwardFriction; set => forwardFriction = value; }
    public FrictionCurve SidewaysFriction { get => sidewaysFriction; set => sidewaysFriction = value; }

    /// <summary>Newton metres, until written again; below 0 it turns backwards.</summary>
    public float MotorTorque { get; set => field = Sound(value, field); }

    /// <summary>Newton metres, until written again.</summary>
    public float BrakeTorque { get; set => field = Sound(value, field); }

    /// <summary>Degrees to the right, until written again.</summary>
    public float SteerAngle { get; set => field = Sound(value, field); }

    public float TurnsPerMinute => Speed * 60 / MathF.Tau;

    public WheelContact Contact { get; internal set; }

    internal float WorldRadius => radius * Transform.WorldScale.Y;
    internal float Travel => suspensionDistance * Transform.WorldScale.Y;
    internal float Inertia => 0.5f * mass * radius * radius;

    /// <summary>The middle and the turn of the visible wheel: sprung, steered and rolling.</summary>
    public void GetWorldPose(out Vector3 position, out Quaternion rotation)
    {
        position = Transform.ToWorld(center) - Transform.Up * (Travel - Compression);
        rotation = Transform.Rotation * Quaternion.CreateFromYawPitchRoll(SteerAngle * Maths.ToRadians, Angle, 0);
    }

    internal bool Overlaps(Vector3 point, float distance)
    {
        GetWorldPose(out var position, out _);
        return Vector3.Distance(position, point) < distance + WorldRadius;
    }

    /// <summary>One value that isn't finite would spread from the wheel to the whole car.</summary>
    float Sound(float value, float old)
    {
        if (float.IsFinite(value)) return value;
        Log.Error($"{Name}: refused a setting of {value}", this);
        return old;
    }

    private protected override IEnumerable<RigidBodyShape> MakeShapes(Matrix4x4 matrix) => [];
}
