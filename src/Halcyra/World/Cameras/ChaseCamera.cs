using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Keeps the camera on its object behind a car.</summary>
public sealed class ChaseCamera : Component
{
    public CarThirdPersonCameraSettings Settings = new();

    /// <summary>The car to follow. With another one it begins right behind it.</summary>
    public Transform? Target;

    Transform? followed;
    Vector3 lastPosition, velocity;
    float wantedYaw, yaw, height, backwardsTime;

    protected override void LateTick()
    {
        if (!Target.Exists()) return;
        if (Target != followed) BeginBehind(Target);
        if (Clock.Delta > 0) UpdateWantedYaw(Target);
        UpdatePose(Target.Position);
    }

    void BeginBehind(Transform car)
    {
        (followed, lastPosition, velocity, backwardsTime) = (car, car.Position, default, 0);
        yaw = wantedYaw = car.Angles.Y;
        height = car.Position.Y + Settings.Height;
        Transform.Position = car.Position - Vector3.Transform(Vector3.UnitZ, Maths.Rotation(0, yaw, 0)) * Settings.Distance;
    }

    void UpdateWantedYaw(Transform car)
    {
        var moved = ((car.Position - lastPosition) / Clock.Delta) with { Y = 0 };
        lastPosition = car.Position;
        if (!Settings.FollowVelocity || IsBackingUpShortly(car, moved)) wantedYaw = car.Angles.Y;
        else if (moved.LengthSquared() > 1)
        {
            velocity = Maths.Lerp(velocity, moved, Settings.VelocityDamping * Clock.Delta);
            wantedYaw = MathF.Atan2(velocity.X, velocity.Z) * Maths.ToDegrees;
        }
    }

    bool IsBackingUpShortly(Transform car, Vector3 moved)
    {
        if (!Settings.UseBackwardsDelay) return false;
        float angle = Maths.Angle(car.Forward, moved);
        if (angle < Settings.BackwardsDelayAngle) backwardsTime = 0;
        else if (angle > Settings.BackwardsDelayAngle) backwardsTime += Clock.Delta;
        return backwardsTime > 0 && backwardsTime < Settings.BackwardsDelay;
    }

    void UpdatePose(Vector3 car)
    {
        yaw = Maths.LerpAngle(yaw, wantedYaw, Settings.RotationDamping * Clock.Delta);
        height = Maths.Lerp(height, car.Y + Settings.Height, Settings.HeightDamping * Clock.Delta);
        var above = car + Vector3.UnitY * Settings.Height;
        var place = car - Vector3.Transform(Vector3.UnitZ, Maths.Rotation(0, yaw, 0)) * Settings.Distance;
        // Whatever stands between the two pulls the camera in.
        var sight = new Ray(above, Vector3.Normalize(place with { Y = above.Y } - above));
        if (PhysicsWorld.RayCast(sight, out var hit, Settings.Distance, Settings.CollisionLayerMask)) place = hit.Point;
        Transform.Position = place with { Y = height };
        Transform.LookAt(car + Vector3.UnitY * (Settings.Height * Settings.TargetHeightRatio));
    }
}
