using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>On a car: keeps a camera behind it.</summary>
public sealed class ChaseCamera : Component
{
    public CarThirdPersonCameraSettings Settings = new();

    Transform? camera;
    Vector3 lastPosition, velocity;
    float wantedYaw, yaw, height, backwardsTime;

    /// <summary>Begins right behind the car.</summary>
    public void Take(Camera newCamera)
    {
        camera = newCamera.Transform;
        (lastPosition, velocity, backwardsTime) = (Transform.Position, default, 0);
        yaw = wantedYaw = Transform.Angles.Y;
        height = Transform.Position.Y + Settings.Height;
    }

    protected override void LateTick()
    {
        if (!camera.Exists()) return;
        if (Clock.Delta > 0) UpdateWantedYaw();
        UpdatePose(camera);
    }

    void UpdateWantedYaw()
    {
        var moved = ((Transform.Position - lastPosition) / Clock.Delta) with { Y = 0 };
        lastPosition = Transform.Position;
        if (!Settings.FollowVelocity || IsBackingUpShortly(moved)) wantedYaw = Transform.Angles.Y;
        else if (moved.LengthSquared() > 1)
        {
            velocity = Maths.Lerp(velocity, moved, Settings.VelocityDamping * Clock.Delta);
            wantedYaw = MathF.Atan2(velocity.X, velocity.Z) * Maths.ToDegrees;
        }
    }

    bool IsBackingUpShortly(Vector3 moved)
    {
        if (!Settings.UseBackwardsDelay) return false;
        float angle = Maths.Angle(Transform.Forward, moved);
        if (angle < Settings.BackwardsDelayAngle) backwardsTime = 0;
        else if (angle > Settings.BackwardsDelayAngle) backwardsTime += Clock.Delta;
        return backwardsTime > 0 && backwardsTime < Settings.BackwardsDelay;
    }

    void UpdatePose(Transform view)
    {
        var car = Transform.Position;
        yaw = Maths.LerpAngle(yaw, wantedYaw, Settings.RotationDamping * Clock.Delta);
        height = Maths.Lerp(height, car.Y + Settings.Height, Settings.HeightDamping * Clock.Delta);
        var (above, backwards) = (car + Vector3.UnitY * Settings.Height, Vector3.Transform(-Vector3.UnitZ, Maths.Rotation(0, yaw, 0)));
        // Whatever stands between the two pulls the camera in.
        bool isHidden = PhysicsWorld.RayCast(above, backwards, out var hit, Settings.Distance, Settings.CollisionLayerMask);
        view.Position = (isHidden ? hit.Point : car + backwards * Settings.Distance) with { Y = height };
        view.LookAt(car + Vector3.UnitY * (Settings.Height * Settings.TargetHeightRatio));
    }
}
