using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Settings that several cars share.</summary>
public class CarThirdPersonCameraPreset : DataAsset
{
    public CarThirdPersonCameraSettings Settings = new();
}

/// <summary>Chases a car: keeps behind where it goes, and above it.</summary>
public class CarThirdPersonCameraController : CameraController
{
    public CarThirdPersonCameraSettings Settings = new();

    /// <summary>Takes the place of its own settings.</summary>
    public CarThirdPersonCameraPreset? Preset;

    Vector3 lastPosition, velocity;
    float wantedYaw, yaw, height, backwardsTime;
    bool isFirstPose = true;

    public override string GetId() => "CAR_THIRD_PERSON";

    protected CarThirdPersonCameraSettings GetSettings() => Preset.OrNull()?.Settings ?? Settings;

    /// <summary>Whoever takes over the view begins right behind the car.</summary>
    public override void OnControlStarted() => isFirstPose = true;

    protected override void UpdatePose()
    {
        var (settings, car) = (GetSettings(), Pawn.Transform);
        if (isFirstPose)
        {
            (isFirstPose, lastPosition, velocity, backwardsTime) = (false, car.Position, default, 0);
            (yaw, height) = (wantedYaw = car.Angles.Y, car.Position.Y + settings.Height);
        }
        else if (Clock.Delta > 0)
        {
            UpdateWantedYaw(settings, car);
            yaw = Maths.LerpAngle(yaw, wantedYaw, settings.RotationDamping * Clock.Delta);
            height = Maths.Lerp(height, car.Position.Y + settings.Height, settings.HeightDamping * Clock.Delta);
        }
        var (above, backwards) = (car.Position + Vector3.UnitY * settings.Height, Vector3.Transform(-Vector3.UnitZ, Maths.Rotation(0, yaw, 0)));
        // Whatever stands between the two pulls the camera in.
        bool isHidden = PhysicsWorld.RayCast(above, backwards, out var hit, settings.Distance, settings.CollisionLayerMask);
        CameraPosition = (isHidden ? hit.Point : car.Position + backwards * settings.Distance) with { Y = height };
        CameraRotation = Maths.LookRotation(car.Position + Vector3.UnitY * (settings.Height * settings.TargetHeightRatio) - CameraPosition);
    }

    void UpdateWantedYaw(CarThirdPersonCameraSettings settings, Transform car)
    {
        var moved = ((car.Position - lastPosition) / Clock.Delta) with { Y = 0 };
        lastPosition = car.Position;
        if (!settings.FollowVelocity || IsBackingUpShortly(settings, car, moved)) wantedYaw = car.Angles.Y;
        else if (moved.LengthSquared() > 1)
        {
            velocity = Maths.Lerp(velocity, moved, settings.VelocityDamping * Clock.Delta);
            wantedYaw = MathF.Atan2(velocity.X, velocity.Z) * Maths.ToDegrees;
        }
    }

    bool IsBackingUpShortly(CarThirdPersonCameraSettings settings, Transform car, Vector3 moved)
    {
        if (!settings.UseBackwardsDelay) return false;
        float angle = Maths.Angle(car.Forward, moved);
        if (angle < settings.BackwardsDelayAngle) backwardsTime = 0;
        else if (angle > settings.BackwardsDelayAngle) backwardsTime += Clock.Delta;
        return backwardsTime > 0 && backwardsTime < settings.BackwardsDelay;
    }
}
