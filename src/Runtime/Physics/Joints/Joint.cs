using System.Numerics;
using Jitter2.Dynamics.Constraints;
using SolverBody = Jitter2.Dynamics.RigidBody;

namespace Runtime.Physics;

/// <summary>For components beside a joint.</summary>
public interface IJointListener
{
    /// <summary>It has let go and is about to be destroyed.</summary>
    /// <param name="force">What it had to hold: newtons, or newton metres when it was twisted off.</param>
    void OnJointBroken(Joint joint, float force);
}

/// <summary>
/// Holds the body of its object to another body, or to a place in the world. The pose in which the two first meet is
/// the one that limits are measured from.
/// </summary>
[Needs(typeof(RigidBody))]
public abstract class Joint : Component
{
    [Setting] RigidBody? connectedBody;
    [Setting] Vector3 anchor;
    [Setting] Vector3? connectedAnchor;
    [Setting] float breakForce = float.PositiveInfinity, breakTorque = float.PositiveInfinity;
    [Setting] bool enableCollision;

    /// <summary>Metres between the anchors that can be seen.</summary>
    const float Torn = 0.05f;

    readonly List<Constraint> constraints = [];
    (SolverBody? Own, SolverBody? Other, Vector3 OwnCenter, Vector3 OtherCenter) made;
    (Vector3 Position, Quaternion Rotation)? rest;
    RigidBody body = null!;
    BallSocket? socket;
    bool isStale, holdsToWorld;

    /// <summary>None holds it to the world.</summary>
    public RigidBody? ConnectedBody
    {
        get => connectedBody;
        set
        {
            connectedBody = value;
            rest = null;
            if (IsRunning) Connect();
        }
    }

    /// <summary>The point that it turns about, in the space of its object.</summary>
    public Vector3 Anchor { get => anchor; set { anchor = value; NoteChange(); } }

    /// <summary>The same point in the space of the other body, or of the world; unless set, where it lies at first.</summary>
    public Vector3? ConnectedAnchor { get => connectedAnchor; set { connectedAnchor = value; NoteChange(); } }

    /// <summary>Newtons that tear it off.</summary>
    public float BreakForce { get => breakForce; set => breakForce = value; }

    /// <summary>Newton metres that twist it off.</summary>
    public float BreakTorque { get => breakTorque; set => breakTorque = value; }

    /// <summary>Whether the two bodies touch each other.</summary>
    public bool EnableCollision
    {
        get => enableCollision;
        set
        {
            enableCollision = value;
            if (IsRunning) body.RenewMeetings();
        }
    }

    protected internal override void OnActivated()
    {
        body = Get<RigidBody>()!;
        body.Joints.Add(this);
        PhysicsWorld.Add(this);
        Connect();
    }

    protected internal override void OnDeactivated()
    {
        body.Joints.Remove(this);
        PhysicsWorld.Remove(this);
        LetGo();
        body.RenewMeetings();
    }

    /// <summary>Follows bodies that come, go and change their centre of mass.</summary>
    internal void Settle()
    {
        var other = connectedBody.Exists() ? connectedBody.Solver : holdsToWorld ? PhysicsWorld.Solver.NullBody : null;
        var now = (body.Solver, other, body.CenterOffset, connectedBody.OrNull()?.CenterOffset ?? default);
        if (now == made && !isStale || IsLeaving) return;
        LetGo();
        (made, isStale) = (now, false);
        if (body.Solver is { } own && other is not null) Hold(own);
    }

    /// <summary>The solver is about to remove a body, and with it what holds it.</summary>
    internal void Lose(SolverBody leaving)
    {
        if (leaving == made.Own || leaving == made.Other) LetGo();
    }

    /// <summary>A hard crash may stop one body in the middle of a step: the other is pulled back to it.</summary>
    internal void Close()
    {
        if (socket is null || body.IsAsleep || body.IsKinematic) return;
        var gap = socket.Anchor1 - socket.Anchor2;
        if (gap.LengthSquared() > Torn * Torn) body.Solver!.Data.Position += gap;
    }

    /// <summary>The last step was too much for it.</summary>
    internal bool IsOverloaded()
    {
        if (float.IsInfinity(breakForce) && float.IsInfinity(breakTorque)) return false;
        var (force, torque) = Load();
        return force > breakForce || torque > breakTorque;
    }

    internal void Break()
    {
        if (!IsRunning || IsLeaving) return;
        var (force, torque) = Load();
        LetGo();
        Destroy();
        Callbacks.Tell<IJointListener, (Joint Joint, float Force)>(Object, static (listener, news) => listener.OnJointBroken(news.Joint, news.Force),
            (this, force > breakForce ? force : torque));
    }

    /// <summary>Makes the constraints. Both bodies are in their first pose now.</summary>
    /// <param name="point">The anchor in the world.</param>
    /// <param name="rotation">From the space of its object to the world.</param>
    private protected abstract void Constrain(Vector3 point, Quaternion rotation);

    private protected T Add<T>() where T : Constraint, new()
    {
        var constraint = PhysicsWorld.Solver.CreateConstraint<T>(made.Other!, made.Own!);
        constraints.Add(constraint);
        return constraint;
    }

    /// <summary>Keeps the anchors of both bodies together.</summary>
    private protected void AddSocket(Vector3 point)
    {
        socket = Add<BallSocket>();
        socket.Initialize(point.ToSolver());
        socket.Softness = 0;
    }

    private protected void NoteChange()
    {
        isStale = true;
        PhysicsWorld.NoteChange();
    }

    void Connect()
    {
        holdsToWorld = !connectedBody.Exists();
        NoteChange();
        body.RenewMeetings();
    }

    /// <summary>The solver measures from the pose that it finds, so the body is in its first one for a moment.</summary>
    void Hold(SolverBody own)
    {
        var (position, rotation, point) = FirstPose();
        ref var data = ref own.Data;
        var now = (data.Position, data.Orientation);
        (data.Position, data.Orientation) = ((position + Vector3.Transform(body.CenterOffset, rotation)).ToSolver(), rotation.ToSolver());
        Constrain(point, rotation);
        (data.Position, data.Orientation) = now;
    }

    /// <summary>How it would stand now if the two had not moved against each other since they met, and its anchor there.</summary>
    (Vector3 Position, Quaternion Rotation, Vector3 Anchor) FirstPose()
    {
        var (place, turn) = connectedBody.Exists() ? connectedBody.Pose() : (default, Quaternion.Identity);
        var (position, rotation) = body.Pose();
        var first = rest ??= (Vector3.Transform(position - place, Quaternion.Inverse(turn)), Quaternion.Inverse(turn) * rotation);
        (position, rotation) = (place + Vector3.Transform(first.Position, turn), turn * first.Rotation);
        var point = position + Vector3.Transform(anchor * Transform.WorldScale, rotation);
        if (connectedAnchor is not { } wanted) return (position, rotation, point);
        wanted = place + Vector3.Transform(wanted * (connectedBody.OrNull()?.Transform.WorldScale ?? Vector3.One), turn);
        return (position + wanted - point, rotation, wanted);
    }

    void LetGo()
    {
        foreach (var constraint in constraints) PhysicsWorld.Solver.Remove(constraint);
        constraints.Clear();
        socket = null;
        made = default;
    }

    /// <summary>What it had to hold in the last step, in newtons and newton metres.</summary>
    (float Force, float Torque) Load()
    {
        float force = 0, torque = 0;
        foreach (var constraint in constraints)
            if (constraint is BallSocket or DistanceLimit) force += ImpulseOf(constraint);
            else torque += ImpulseOf(constraint);
        return (force / Clock.PhysicsStep, torque / Clock.PhysicsStep);
    }

    static float ImpulseOf(Constraint constraint) => constraint switch
    {
        BallSocket socket => socket.Impulse.Length(),
        DistanceLimit leash => MathF.Abs(leash.Impulse),
        FixedAngle weld => weld.Impulse.Length(),
        HingeAngle hinge => hinge.Impulse.Length(),
        EllipticalConeLimit swing => MathF.Abs(swing.Impulse),
        TwistAngle twist => MathF.Abs(twist.Impulse),
        _ => 0,
    };
}
