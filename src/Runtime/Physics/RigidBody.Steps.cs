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

    readonly List<Collider> colliders = [];

    SolverBody? body;
    Vector3 center; // Of mass, from the object's position, along its axes.
    Vector3 heldVelocity, heldAngularVelocity;
    (Vector3 Position, Quaternion Rotation)? target;

    // The pose before the last step, and the one that was last written to the transform.
    Vector3 lastPosition, shownPosition;
    Quaternion lastRotation, shownRotation;
    int shownVersion;
    bool isDisturbed;

    internal SolverBody? Solver => body;
    internal IReadOnlyList<Collider> Colliders => colliders;
    internal WheelSet Wheels => field ??= new(this);
    internal Vector3 CenterOffset => center;

    /// <summary>Those beside it; others may hold on to it as well.</summary>
    internal List<Joint> Joints { get; } = [];

    /// <summary>Pushed or changed since the last step, or awake anyway.</summary>
    internal bool IsStirred => isDisturbed || body!.IsActive;

    /// <summary>Its velocity when the solver began: what it hits with.</summary>
    internal Vector3 VelocityBefore { get; private set; }

    protected internal override void OnActivated()
    {
        body = PhysicsWorld.Add(this);
        center = (centerOfMass ?? default) * Transform.WorldScale;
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
        if (turningSize == default) PhysicsWorld.Settle(); // Its colliders are still to come.
        else Settle();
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

    /// <summary>Its first colliders decide where its centre of mass lies and how heavily it turns.</summary>
    internal void SettleMass()
    {
        if (turningSize != default) return;
        var box = Bounds();
        if (box.Size == default) return;
        turningSize = Vector3.Max(box.Size, new(0.01f));
        if (centerOfMass is null) MoveCenter(box.Center);
        ApplyMass();
    }

    internal void BeforeStep()
    {
        (lastPosition, lastRotation) = Pose();
        if (target is { } goal) Approach(goal.Position, goal.Rotation);
        VelocityBefore = body!.Velocity.ToVector();
        body.EnableCcd = !isKinematic && VelocityBefore.LengthSquared() > FastSpeed * FastSpeed;
    }

    internal void AfterStep()
    {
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

    /// <summary>The solver lets a body sleep when it is due, whatever has just been done to it.</summary>
    void FallAsleep()
    {
        if (isDisturbed) body!.SetActivationState(true);
        else body!.Data.Velocity = body.Data.AngularVelocity = JVector.Zero; // The last push of its wheels against gravity.
    }

    internal void ShowTruth()
    {
        var (position, rotation) = Pose();
        Show(position, rotation);
    }

    /// <summary>Shows it between its last two poses.</summary>
    internal void Blend(float fraction)
    {
        if (!isBlended) return;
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

    void MoveCenter(Vector3 offset)
    {
        var (position, rotation) = Pose();
        center = offset;
        SetPose(position, rotation);
        foreach (var collider in colliders) collider.NoteChange();
    }

    /// <summary>It turns like a solid box.</summary>
    void ApplyMass()
    {
        if (body is null || isKinematic) return;
        var size = turningSize == default ? Vector3.One : turningSize;
        var squares = size * size * (mass / 12);
        body.SetMassInertia(JSymmetricMatrix.CreateScale(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y), mass);
        Wake();
    }

    void ApplyDrag()
    {
        if (body is not null) body.Damping = (Fraction(drag), Fraction(angularDrag));

        static float Fraction(float perSecond) => Math.Clamp(perSecond * Clock.PhysicsStep, 0, 1);
    }

    void ApplyLocks()
    {
        if (body is null) return;
        body.AllowedMotion = MotionAxes.All & ~(MotionAxes)(int)locks;
        Wake();
    }

    /// <summary>The box around its colliders, along its own axes.</summary>
    Box Bounds()
    {
        var box = Box.Empty;
        foreach (var collider in colliders) box = box.With(collider.BoundsInBody());
        return box.IsEmpty ? new(default, default) : new(box.Min + center, box.Max + center);
    }

    /// <summary>
    /// An impulse, in newton seconds. One that isn't noticed never wakes a body: those of wheels come in every step, also
    /// to a car that is falling asleep.
    /// </summary>
    internal void Push(Vector3 impulse, Vector3 point, bool isNoticed = true)
    {
        if (isKinematic || !IsSound(Maths.IsFinite(impulse) && Maths.IsFinite(point), "push", impulse)) return;
        var turn = Vector3.Cross(point - body!.Position.ToVector(), impulse);
        ChangeMotion(impulse * body.Data.InverseMassVector.ToVector(), Turned(turn), isNoticed);
    }

    /// <summary>How much a push of 1 at a point changes the speed of that point along an axis.</summary>
    internal float InverseMassAt(Vector3 point, Vector3 axis)
    {
        if (isKinematic) return 0;
        var arm = Vector3.Cross(point - body!.Position.ToVector(), axis);
        return 1 / mass + Vector3.Dot(arm, Turned(arm));
    }

    /// <summary>What a push turns.</summary>
    Vector3 Turned(Vector3 angularImpulse) => JVector.Transform(angularImpulse.ToSolver(), body!.Data.InverseInertiaWorld).ToVector();

    /// <summary>
    /// All that the game and the wheels do to its velocities goes through here. Small changes let it go on falling
    /// asleep, or a car that helps its driver in every step would never rest.
    /// </summary>
    void ChangeMotion(Vector3 velocity, Vector3 angularVelocity, bool isNoticed = true)
    {
        const float noticeable = 0.001f;
        (velocity, angularVelocity) = (Free(velocity, (int)locks), Free(angularVelocity, (int)locks >> 3));
        ref var data = ref body!.Data;
        data.Velocity += velocity.ToSolver();
        data.AngularVelocity += angularVelocity.ToSolver();
        float change = velocity.Length() + angularVelocity.Length();
        if (isNoticed && (change > noticeable || change > 0 && !body.IsActive)) Wake();
    }

    /// <summary>Without the axes that are locked.</summary>
    static Vector3 Free(Vector3 change, int locked) =>
        new((locked & 1) != 0 ? 0 : change.X, (locked & 2) != 0 ? 0 : change.Y, (locked & 4) != 0 ? 0 : change.Z);

    /// <summary>The point of its box that is nearest to another.</summary>
    Vector3 NearestTo(Vector3 point)
    {
        var (box, rotation) = (Bounds(), Rotation);
        var local = Vector3.Transform(point - Position, Quaternion.Inverse(rotation));
        return Position + Vector3.Transform(Vector3.Clamp(local, box.Min, box.Max), rotation);
    }

    float Weight(ForceMode mode) => mode switch
    {
        ForceMode.Force => Clock.PhysicsStep,
        ForceMode.Acceleration => Clock.PhysicsStep * mass,
        ForceMode.VelocityChange => mass,
        _ => 1,
    };

    /// <summary>One value that isn't finite would spread to everything the body touches.</summary>
    bool IsSound<T>(bool isSound, string what, T value)
    {
        if (!isSound) Log.Error($"{Name}: refused a {what} of {value}", this);
        return isSound;
    }
}
