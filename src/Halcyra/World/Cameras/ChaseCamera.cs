/*
 * Moves a camera behind the car once Take has handed one over; until then both ticks return early.
 * Physics steps compare the body's velocity with an earlier one and start a rumble on the camera's
 * shaker. The late tick derives a wanted yaw from the car's movement, eases yaw and height towards
 * their goals, then places the camera and adds the shake.
 */
using System.Numerics;
using Runtime.Drawing;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>On a car: keeps a camera behind it, and shakes it when something hits the car.</summary>
public sealed class ChaseCamera : Component
{
    /// <summary>Jolts, in metres per second within two steps: weaker ones shake nothing, stronger ones no more.</summary>
    const float WeakestJolt = 2, StrongestJolt = 15;

    const float ShakeDuration = 0.2f;

    public CarThirdPersonCameraSettings Settings = new();

    Transform? camera;
    RigidBody body = null!;
    ImpactShaker shaker = null!;
    double lastShakeTime = double.MinValue;
    Vector3 speedBefore, speedLongBefore;
    Vector3 lastPosition, velocity;
    float wantedYaw, yaw, height, backwardsTime;

    /// <summary>Begins right behind the car.</summary>
    public void Take(Camera newCamera)
    {
        camera = newCamera.Transform;
        shaker = newCamera.Get<ImpactShaker>().OrNull() ?? newCamera.Object.Add<ImpactShaker>();
        (lastPosition, velocity, backwardsTime) = (Transform.Position, default, 0);
        // Both start at the present velocity, so taking a camera at full speed is no jolt.
        speedBefore = speedLongBefore = body.Velocity;
        yaw = wantedYaw = Transform.Angles.Y;
        height = Transform.Position.Y + Settings.Height;
    }

    protected override void OnCreate() => body = Get<RigidBody>()!;

    protected override void PhysicsTick()
    {
        if (!camera.Exists()) return;
        // Measured over two steps, so a hit spread across both counts whole: 20, 12, then 5 along
        // one line gives 15.
        float jolt = Vector3.Distance(body.Velocity, speedLongBefore);
        (speedLongBefore, speedBefore) = (speedBefore, body.Velocity);
        if (jolt < WeakestJolt || Clock.Time - lastShakeTime < ShakeDuration) return;
        lastShakeTime = Clock.Time;
        // A jolt of 10 gives 9; from 15 on it stays at 13.5.
        shaker.StartRumble(new(ShakeDuration, new(0.9f * MathF.Min(jolt, StrongestJolt)), 0.05f));
    }

    protected override void LateTick()
    {
        if (!camera.Exists()) return;
        // The movement is divided by the frame's time, which must not be zero.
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
            // At 1 m/s or less the wanted yaw stays, so tiny movements don't swing the view.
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
        // Once the delay is used up this stays false until the car moves forwards again, so the
        // view turns round during long reversing.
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
        // Only X and Z come from the hit; the height remains the eased one.
        view.Position = (isHidden ? hit.Point : car + backwards * Settings.Distance) with { Y = height };
        view.LookAt(car + Vector3.UnitY * (Settings.Height * Settings.TargetHeightRatio));
        // Added after aiming; the next frame sets the pose anew from the car, so shakes don't pile
        // up.
        view.SetPose(view.Position + shaker.Position, view.Rotation * shaker.Rotation);
    }
}
