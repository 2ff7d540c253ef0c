using System.Numerics;
using Jitter2.Collision;
using Jitter2.Dynamics;

namespace Runtime.Physics;

/// <summary>
/// Lets physics move its object, with all colliders on it and below that have no nearer body. Write the transform to
/// put it somewhere at once.
/// </summary>
public sealed partial class RigidBody : Component
{
    [Setting] float mass = 1, drag, angularDrag = 0.05f;
    [Setting] bool usesGravity = true, isKinematic, isBlended = true;
    [Setting] MotionLocks locks;
    [Setting] Vector3? centerOfMass;
    [Setting] Vector3 turningSize;

    /// <summary>Kilograms.</summary>
    public float Mass
    {
        get => mass;
        set
        {
            if (mass == value || !IsSound(value > 0 && float.IsFinite(value), nameof(Mass), value)) return;
            mass = value;
            ApplyMass();
        }
    }

    /// <summary>The part of its velocity that it loses in a second.</summary>
    public float Drag
    {
        get => drag;
        set
        {
            if (!IsSound(float.IsFinite(value), nameof(Drag), value)) return;
            drag = value;
            ApplyDrag();
        }
    }

    public float AngularDrag
    {
        get => angularDrag;
        set
        {
            if (!IsSound(float.IsFinite(value), nameof(AngularDrag), value)) return;
            angularDrag = value;
            ApplyDrag();
        }
    }

    public bool UsesGravity
    {
        get => usesGravity;
        set
        {
            usesGravity = value;
            if (body is null) return;
            body.AffectedByGravity = value;
            Wake();
        }
    }

    /// <summary>Moved only by the game: pushes others, and nothing pushes it. It keeps velocities given to it until it is free.</summary>
    public bool IsKinematic
    {
        get => isKinematic;
        set
        {
            if (isKinematic == value) return;
            isKinematic = value;
            target = null;
            if (body is null) return;
            if (value) (heldVelocity, heldAngularVelocity) = (default, default);
            body.MotionType = value ? MotionType.Kinematic : MotionType.Dynamic;
            (body.Velocity, body.AngularVelocity) = (heldVelocity.ToSolver(), heldAngularVelocity.ToSolver());
            ApplyMass();
            Wake();
        }
    }

    /// <summary>Outside of physics steps, show it between its last two poses, so that it moves as smoothly as the picture.</summary>
    public bool IsBlended { get => isBlended; set => isBlended = value; }

    public MotionLocks Locks
    {
        get => locks;
        set
        {
            locks = value;
            ApplyLocks();
        }
    }

    /// <summary>In the space of its object. Until it is set, the middle of the colliders.</summary>
    public Vector3 CenterOfMass
    {
        get
        {
            if (body is not null) Refresh();
            return Maths.Divide(center, Transform.WorldScale);
        }
        set
        {
            if (!IsSound(Maths.IsFinite(value), nameof(CenterOfMass), value)) return;
            centerOfMass = value;
            if (body is not null) MoveCenter(value * Transform.WorldScale);
        }
    }

    /// <summary>It turns as heavily as a solid box of this size. Until it is set, the box around the colliders.</summary>
    public Vector3 TurningSize
    {
        get => turningSize;
        set
        {
            if (turningSize == value || !IsSound(Maths.IsFinite(value), nameof(TurningSize), value)) return;
            turningSize = value;
            ApplyMass();
        }
    }

    public Vector3 WorldCenterOfMass => body is null ? Transform.Position : Position + Vector3.Transform(center, Rotation);

    /// <summary>Where it truly is, also while its object is shown between two steps.</summary>
    public Vector3 Position
    {
        get
        {
            if (body is null) return Transform.Position;
            Refresh();
            return body.Position.ToVector() - Vector3.Transform(center, body.Orientation.ToQuaternion());
        }
    }

    public Quaternion Rotation
    {
        get
        {
            if (body is null) return Transform.Rotation;
            Refresh();
            return body.Orientation.ToQuaternion();
        }
    }

    /// <summary>Metres per second, of the centre of mass. Zero while the object is inactive.</summary>
    public Vector3 Velocity
    {
        get => body is null ? default : isKinematic ? heldVelocity : body.Velocity.ToVector();
        set
        {
            if (body is null || !IsSound(Maths.IsFinite(value), nameof(Velocity), value)) return;
            heldVelocity = value;
            if (!isKinematic) ChangeMotion(value - Velocity, default);
        }
    }

    /// <summary>Radians per second about each axis of the world.</summary>
    public Vector3 AngularVelocity
    {
        get => body is null ? default : isKinematic ? heldAngularVelocity : body.AngularVelocity.ToVector();
        set
        {
            if (body is null || !IsSound(Maths.IsFinite(value), nameof(AngularVelocity), value)) return;
            heldAngularVelocity = value;
            if (!isKinematic) ChangeMotion(default, value - AngularVelocity);
        }
    }

    /// <summary>At rest, and left out of the steps until something touches or changes it.</summary>
    public bool IsAsleep => body is not { IsActive: true };

    public Vector3 VelocityAt(Vector3 point) => Velocity + Vector3.Cross(AngularVelocity, point - WorldCenterOfMass);

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force) => AddForceAt(force, WorldCenterOfMass, mode);

    public void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force)
    {
        if (body is null) return;
        Refresh();
        Push(force * Weight(mode), point);
    }

    /// <summary>Turns it about an axis of the world; newton metres, or their kin by mode.</summary>
    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (body is null || isKinematic || !IsSound(Maths.IsFinite(torque), "torque", torque)) return;
        Refresh();
        var change = torque * (mode is ForceMode.Force or ForceMode.Acceleration ? Clock.PhysicsStep : 1);
        ChangeMotion(default, mode is ForceMode.Force or ForceMode.Impulse ? Turned(change) : change);
    }

    /// <summary>A push away from a point, fading towards the rim. Lift moves that point down, so that things fly up.</summary>
    public void AddExplosion(float strength, Vector3 point, float radius, float lift = 0, ForceMode mode = ForceMode.Impulse)
    {
        if (body is null) return;
        Refresh();
        var nearest = NearestTo(point);
        float distance = Vector3.Distance(nearest, point);
        if (radius > 0 && distance >= radius) return;
        var away = nearest - (point - Vector3.UnitY * lift);
        away = away.LengthSquared() > 1e-8f ? Vector3.Normalize(away) : Vector3.UnitY;
        AddForceAt(away * (strength * (radius > 0 ? 1 - distance / radius : 1)), nearest, mode);
    }

    /// <summary>
    /// A kinematic body gets there in the next step and pushes what is in its way; a free one is set there and keeps
    /// its velocities.
    /// </summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        if (!IsSound(Maths.IsFinite(position) && Maths.IsFinite(rotation), "pose", position)) return;
        if (body is not null && isKinematic) target = (position, rotation);
        else Transform.SetPose(position, rotation);
    }

    public void MoveTo(Vector3 position) => MoveTo(position, target?.Rotation ?? Rotation);
    public void TurnTo(Quaternion rotation) => MoveTo(target?.Position ?? Position, rotation);

    /// <summary>Moves the box around its colliders along a direction and tells what it would hit first.</summary>
    public bool Sweep(Vector3 direction, float distance, out RayHit hit, LayerMask? layers = null)
    {
        PhysicsWorld.Settle();
        var box = Bounds();
        var middle = Position + Vector3.Transform(box.Center, Rotation);
        var shape = SupportPrimitives.CreateBox(Vector3.Max(box.Size / 2, new(0.001f)).ToSolver());
        return PhysicsWorld.Sweep(shape, middle, Rotation, direction, distance, layers ?? LayerMask.All, withOverlaps: true, this, out hit);
    }

    public void Wake()
    {
        if (body is null || isDisturbed) return;
        isDisturbed = true;
        body.SetActivationState(true);
    }
}
