using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Runtime.Physics;

/// <summary>How heavy it is, and what pushes do to it.</summary>
public sealed partial class RigidBody
{
    Vector3 center; // Of mass, from the object's position, along its axes.
    bool hasMass;

    internal Vector3 CenterOffset => center;

    /// <summary>Unless it was told, its first colliders decide where its centre of mass lies and how heavily it turns.</summary>
    internal void SettleMass()
    {
        if (hasMass) return;
        var box = Bounds();
        if (box.Size == default) return;
        hasMass = true;
        if (turningSize == default) turningSize = Vector3.Max(box.Size, new(0.01f));
        if (centerOfMass is null) MoveCenter(box.Center);
        ApplyMass();
    }

    void MoveCenter(Vector3 offset)
    {
        var (position, rotation) = Pose();
        center = offset;
        SetPose(position, rotation);
        foreach (var collider in colliders) collider.NoteChange();
        PhysicsWorld.NoteChange(); // For its joints.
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
