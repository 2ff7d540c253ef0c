using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using SolverBody = Jitter2.Dynamics.RigidBody;

namespace Runtime.Physics;

/// <summary>Keeps the object and the solver's body in line.</summary>
public sealed partial class RigidBody
{
    /// <summary>Metres per second from which on it could pass through things in one step.</summary>
    internal const float FastSpeed = 8;

    /// <summary>Metres and radians per second that nothing in a game reaches. A tennis ball that bounces spins at 600.</summary>
    const float ImpossibleSpeed = 300, ImpossibleSpin = 1500;

    readonly List<Collider> colliders = [];

    SolverBody? body;
    Vector3 heldVelocity, heldAngularVelocity;
    (Vector3 Position, Quaternion Rotation)? target;

    // The pose before the last step, and the one that was last written to the transform.
    Vector3 lastPosition, shownPosition;
    Quaternion lastRotation, shownRotation;
    int shownVersion;
    bool isDisturbed, isResting;

    internal SolverBody? Solver => body;
    internal IReadOnlyList<Collider> Colliders => colliders;
    internal WheelSet Wheels => field ??= new(this);

    /// <summary>Those beside it; others may hold on to it as well.</summary>
    internal List<Joint> Joints { get; } = [];

    /// <summary>Pushed or changed since the last step, or awake anyway.</summary>
    internal bool IsStirred => isDisturbed || body!.IsActive;

    /// <summary>Its velocity when the solver began: what it hits with.</summary>
    internal Vector3 VelocityBefore { get; private set; }

    protected internal override void OnActivated()
    {
        body = PhysicsWorld.Add(this);
        if (centerOfMass is { } wanted) center = wanted * Transform.WorldScale;
        (heldVelocity, heldAngularVelocity, target) = (default, default, null);
        (shownPosition, shownRotation, shownVersion) = (Transform.Position, Transform.Rotation, Transform.Version);
        (lastPosition, lastRotation) = (shownPosition, shownRotation);
        SetPose(shownPosition, shownRotation);
        body.MotionType = isKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        body.AffectedByGravity = usesGravity;
        ApplyDrag();
        ApplyMass();
        ApplyLocks();
    }

    protected internal override void OnDeactivated()
    {
        PhysicsWorld.Remove(this);
        colliders.Clear();
        Wheels.Wheels.Clear();
        body = null;
    }

    internal void Add(Collider collider)
    {
        colliders.Add(collider);
        if (collider is WheelCollider wheel) Wheels.Wheels.Add(wheel);
    }

    internal void Remove(Collider collider)
    {
        colliders.Remove(collider);
        if (collider is WheelCollider wheel) Wheels.Wheels.Remove(wheel);
    }

    internal bool IsJoinedTo(RigidBody other)
    {
        foreach (var joint in Joints)
            if (joint.ConnectedBody == other && !joint.EnableCollision) return true;
        return false;
    }

    /// <summary>Whom its colliders meet may have changed.</summary>
    internal void RenewMeetings()
    {
        foreach (var collider in colliders) collider.NoteChange();
    }

    /// <summary>Takes over what the game has done, before it is asked or pushed.</summary>
    void Refresh()
    {
        if (hasMass) Settle();
        else PhysicsWorld.Settle(); // Its colliders are still to come.
    }

    /// <summary>Notices that the game has moved the object.</summary>
    internal void Settle()
    {
        if (Transform.Version == shownVersion) return;
        shownVersion = Transform.Version;
        var (position, rotation) = (Transform.Position, Transform.Rotation);
        if (!IsSound(Maths.IsFinite(position) && Maths.IsFinite(rotation), "pose", position))
        {
            shownVersion = -1;
            ShowTruth();
            return;
        }
        bool isMoved = Vector3.DistanceSquared(position, shownPosition) > 1e-8f;
        bool isTurned = MathF.Abs(Quaternion.Dot(rotation, shownRotation)) < 0.9999999f;
        if (!isMoved && !isTurned) return;
        // Whoever writes one of the two leaves the other where it truly is, not where it is shown.
        var (truePosition, trueRotation) = Pose();
        SetPose(isMoved ? position : truePosition, isTurned ? rotation : trueRotation);
        (lastPosition, lastRotation) = Pose();
        (shownPosition, shownRotation) = (position, rotation);
        Wake();
    }

    internal void BeforeStep()
    {
        isResting = !IsStirred && target is null;
        if (isResting) return;
        (lastPosition, lastRotation) = Pose();
        if (target is { } goal) Approach(goal.Position, goal.Rotation);
        VelocityBefore = body!.Velocity.ToVector();
        body.EnableCcd = !isKinematic && VelocityBefore.LengthSquared() > FastSpeed * FastSpeed;
    }

    internal void AfterStep()
    {
        if (isResting && !body!.IsActive) return;
        StayPossible();
        if (!body!.IsActive) FallAsleep();
        isDisturbed = false;
        if (target is { } goal)
        {
            SetPose(goal.Position, goal.Rotation);
            body.Velocity = body.AngularVelocity = JVector.Zero;
            target = null;
        }
        ShowTruth();
    }

    /// <summary>Bodies with locked axes that press on each other can leave the solver with endless speed. They stay where they were.</summary>
    void StayPossible()
    {
        if (body!.Velocity.Length() < ImpossibleSpeed && body.AngularVelocity.Length() < ImpossibleSpin) return; // Not so for NaN.
        Log.Warning($"{Name} would move at {body.Velocity.Length():0} m/s, which nothing does: it is stopped where it was", this);
        SetPose(lastPosition, lastRotation);
        body.Velocity = body.AngularVelocity = JVector.Zero;
    }

    /// <summary>The solver lets a body sleep when it is due, whatever has just been done to it.</summary>
    void FallAsleep()
    {
        if (isDisturbed) body!.SetActivationState(true);
        else
        {
            body!.Data.Velocity = body.Data.AngularVelocity = JVector.Zero; // The last push of its wheels against gravity.
            (lastPosition, lastRotation) = Pose();
            VelocityBefore = default;
        }
    }

    internal void ShowTruth()
    {
        var (position, rotation) = Pose();
        Show(position, rotation);
    }

    /// <summary>Shows it between its last two poses.</summary>
    internal void Blend(float fraction)
    {
        if (!isBlended || IsAsleep) return;
        var (position, rotation) = Pose();
        Show(Vector3.Lerp(lastPosition, position, fraction), Quaternion.Slerp(lastRotation, rotation, fraction));
    }

    void Show(Vector3 position, Quaternion rotation)
    {
        if (position == shownPosition && rotation == shownRotation && Transform.Version == shownVersion) return;
        Transform.SetPose(position, rotation);
        (shownPosition, shownRotation, shownVersion) = (position, rotation, Transform.Version);
    }

    internal (Vector3 Position, Quaternion Rotation) Pose()
    {
        var rotation = body!.Orientation.ToQuaternion();
        return (body.Position.ToVector() - Vector3.Transform(center, rotation), rotation);
    }

    void SetPose(Vector3 position, Quaternion rotation)
    {
        body!.Orientation = rotation.ToSolver();
        body.Position = (position + Vector3.Transform(center, rotation)).ToSolver();
    }

    /// <summary>Gives a kinematic body the velocities that bring it to a pose within one step.</summary>
    void Approach(Vector3 position, Quaternion rotation)
    {
        var goal = position + Vector3.Transform(center, rotation);
        var turn = rotation * Quaternion.Inverse(lastRotation);
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        float angle = 2 * MathF.Atan2(sine, turn.W);
        body!.Velocity = ((goal - body.Position.ToVector()) / Clock.PhysicsStep).ToSolver();
        body.AngularVelocity = (sine > 1e-6f ? axis * (angle / sine / Clock.PhysicsStep) : default).ToSolver();
    }
}
