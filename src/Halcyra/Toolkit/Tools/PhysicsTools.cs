using System.Numerics;
using Runtime.Physics;

namespace Halcyra.Toolkit;

/// <summary>Arithmetic with forces and velocities, and small questions to the physics.</summary>
public static class PhysicsTools
{
    const float DeadZone = 0.001f;

    /// <summary>The layers whose objects this one can touch.</summary>
    public static LayerMask GetCollisionMask(SceneObject target) => PhysicsWorld.Meetings[target.Layer];

    /// <summary>Brings the first hits of a buffer into order, the nearest first.</summary>
    public static void SortRaycastHits(RayHit[] hits, int count) =>
        hits.AsSpan(0, count).Sort(static (a, b) => a.Distance.CompareTo(b.Distance));

    /// <summary>Adds speed in a direction until that direction's speed reaches the maximum.</summary>
    public static Vector3 AddForceInDirection(Vector3 velocity, Vector3 direction, float amount, float maximum)
    {
        if (direction.LengthSquared() > 1) direction = Vector3.Normalize(direction);
        float room = maximum - Vector3.Dot(velocity, direction);
        return room <= 0 ? velocity : velocity + direction * Math.Clamp(amount, 0, room);
    }

    /// <summary>
    /// Cuts a force so that on no axis the velocity goes beyond its maximum. What is too fast already is only braked when
    /// a counter-force is allowed.
    /// </summary>
    public static Vector3 AdjustForce(bool allowCounterForce, Vector3 force, Vector3 velocity, Vector3 maxVelocity)
    {
        return new(Adjust(force.X, velocity.X, maxVelocity.X), Adjust(force.Y, velocity.Y, maxVelocity.Y), Adjust(force.Z, velocity.Z, maxVelocity.Z));

        float Adjust(float push, float speed, float maximum)
        {
            float newSpeed = speed + push;
            return ReduceForce(push, newSpeed - maximum * MathTools.Sign(newSpeed, DeadZone), newSpeed, allowCounterForce);
        }
    }

    /// <summary>Takes the excess off a force, but turns the force round only when a counter-force is allowed.</summary>
    public static float ReduceForce(float force, float excess, float newSpeed, bool allowCounterForce)
    {
        int sign = MathTools.Sign(newSpeed, DeadZone);
        if (MathTools.Sign(excess, DeadZone) != sign) return force;
        float reduced = force - excess;
        if (allowCounterForce || sign == 0) return reduced;
        return sign < 0 ? Math.Min(reduced, 0) : Math.Max(reduced, 0);
    }

    /// <inheritdoc cref="GetIntersection(Vector3, float, Vector3, Vector3, out Vector3, out Vector3, out float)"/>
    public static bool GetIntersection(RigidBody from, RigidBody target, out Vector3 direction, out Vector3 point, out float time) =>
        GetIntersection(from.Position, from.Velocity.Length(), target.Position, target.Velocity, out direction, out point, out time);

    /// <summary>
    /// Where something with a given speed must go to meet a moving target. A target that can't be reached gives false and
    /// the way to run beside it.
    /// </summary>
    public static bool GetIntersection(Vector3 fromPosition, float fromSpeed, Vector3 targetPosition, Vector3 targetVelocity,
        out Vector3 direction, out Vector3 point, out float time)
    {
        (point, time) = (Vector3.Zero, -1);
        var way = targetPosition - fromPosition;
        float distance = way.Length();
        var ahead = distance > 0 ? way / distance : Vector3.Zero;
        float fleeing = Vector3.Dot(targetVelocity, ahead);
        var across = targetVelocity - ahead * fleeing;
        float along = MathF.Sqrt(Math.Max(0, fromSpeed * fromSpeed - across.LengthSquared()));
        if (fromSpeed < across.Length() || along <= fleeing)
        {
            direction = targetVelocity == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(targetVelocity) * fromSpeed;
            return false;
        }
        direction = ahead * along + across;
        time = distance / (along - fleeing);
        point = fromPosition + direction * time;
        return true;
    }
}

/// <summary>There is one table of layers, for flat things too.</summary>
public static class PhysicsTools2D
{
    public static LayerMask GetCollisionMask(SceneObject target) => PhysicsTools.GetCollisionMask(target);
}
