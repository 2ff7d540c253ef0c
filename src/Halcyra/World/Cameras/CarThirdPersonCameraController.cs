using System.Numerics;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Settings that several cars share.</summary>
public class CarThirdPersonCameraPreset : DataAsset
{
    public CarThirdPersonCameraSettings Settings = new();
}

/// <summary>Chases a car: keeps behind where it goes, and above it. Where something hides the car, it looks from higher up; only walls make it come nearer too.</summary>
public class CarThirdPersonCameraController : CameraController
{
    /// <summary>Degrees: how it tries to look over what is behind the car, though never straight down.</summary>
    const float RiseStep = 7, MostRise = 70, Steepest = 80;

    /// <summary>The part of its distance from which it still likes to look, and metres that it keeps from walls.</summary>
    const float NearEnough = 0.5f, Margin = 0.4f;

    /// <summary>Of a part that hangs on the car.</summary>
    const float Thickness = 0.05f;

    /// <summary>Metres ahead of the car that it looks at from as high as it gets, and less from nearby: the driver wants to see his way.</summary>
    const float Foresight = 2.5f;

    /// <summary>Metres to each side of the car's middle that shall be seen too.</summary>
    const float Side = 0.8f;

    /// <summary>Metres per second: a faster car was put elsewhere.</summary>
    const float Leap = 150;

    /// <summary>Parts of the way that are made up for in a second: out of a wall at once, back again calmly.</summary>
    const float ApproachDamping = 18, RetreatDamping = 2.5f;

    /// <summary>How hard the spring is by which it rises and comes down, per second: it is there after about six times the inverse.</summary>
    const float RiseStiffness = 12, SinkStiffness = 4;

    public CarThirdPersonCameraSettings Settings = new();

    /// <summary>Takes the place of its own settings.</summary>
    public CarThirdPersonCameraPreset? Preset;

    Vector3 lastPosition, velocity;
    float wantedYaw, yaw, height, backwardsTime, rise, riseSpeed, nearness;
    bool isFirstPose = true;

    public override string GetId() => "CAR_THIRD_PERSON";

    protected CarThirdPersonCameraSettings GetSettings() => Preset.OrNull()?.Settings ?? Settings;

    /// <summary>Whoever takes over the view begins right behind the car.</summary>
    public override void OnControlStarted() => isFirstPose = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Pawn.OnRepositioned += _ => isFirstPose = true;
    }

    protected override void UpdatePose()
    {
        var (settings, car) = (GetSettings(), Pawn.Transform);
        isFirstPose |= Vector3.Distance(car.Position, lastPosition) > Leap * Clock.Delta && Clock.Delta > 0;
        if (isFirstPose)
        {
            (isFirstPose, lastPosition, velocity, backwardsTime) = (false, car.Position, default, 0);
            (yaw, height) = (wantedYaw = car.Angles.Y, car.Position.Y + settings.Height);
            (rise, riseSpeed, nearness) = (0, 0, 0);
        }
        else if (Clock.Delta > 0)
        {
            UpdateWantedYaw(settings, car);
            yaw = Maths.LerpAngle(yaw, wantedYaw, settings.RotationDamping * Clock.Delta);
            float above = Maths.Lerp(height, car.Position.Y + settings.Height, settings.HeightDamping * Clock.Delta);
            height = Pawn.IsAlive ? above : MathF.Max(above, height); // It doesn't go down with a wreck.
        }
        var ahead = Vector3.Transform(Vector3.UnitZ, Maths.Rotation(0, yaw, 0));
        var focus = car.Position + Vector3.UnitY * (settings.Height * settings.TargetHeightRatio);
        var behind = (car.Position - ahead * settings.Distance) with { Y = height };
        CameraPosition = focus + FindView(focus, behind - focus, Vector3.Cross(Vector3.UnitY, ahead), settings.CollisionLayerMask);
        CameraRotation = Maths.LookRotation(focus + ahead * (Foresight * rise / MostRise * (1 - nearness)) - CameraPosition);
    }

    /// <param name="arm">From what it looks at to where it would like to be.</param>
    /// <param name="side">Along which the car is broad, and about which the arm rises.</param>
    /// <returns>To where it sees the car from.</returns>
    Vector3 FindView(Vector3 focus, Vector3 arm, Vector3 side, LayerMask obstacles)
    {
        if (obstacles == LayerMask.None) return arm;
        var (wantedRise, longest) = (0f, 0f);
        for (float higher = 0; higher <= MostRise && longest < NearEnough; higher += RiseStep)
            if (FreePart(focus, Raise(arm, side, higher), side, obstacles) is var free && free > longest) (wantedRise, longest) = (higher, free);
        MoveRise(wantedRise);
        arm = Raise(arm, side, rise);
        var walls = ~(~obstacles | Pawn.Object.Layer);
        float wantedNearness = 1 - FreePart(focus, arm, side, walls);
        nearness = Maths.Lerp(nearness, wantedNearness, (wantedNearness > nearness ? ApproachDamping : RetreatDamping) * Clock.Delta);
        return arm * (1 - nearness);
    }

    /// <summary>By a spring that doesn't bounce, solved as a whole: long frames are as calm as short ones.</summary>
    void MoveRise(float wanted)
    {
        float stiffness = wanted > rise ? RiseStiffness : SinkStiffness, away = rise - wanted;
        float push = riseSpeed + stiffness * away, left = MathF.Exp(-stiffness * Clock.Delta);
        rise = wanted + (away + push * Clock.Delta) * left;
        riseSpeed = (riseSpeed - stiffness * push * Clock.Delta) * left;
    }

    static Vector3 Raise(Vector3 arm, Vector3 side, float degrees)
    {
        float steepness = MathF.Asin(Math.Clamp(arm.Y / arm.Length(), -1, 1)) * Maths.ToDegrees;
        return Vector3.Transform(arm, Quaternion.CreateFromAxisAngle(side, MathF.Min(degrees, Steepest - steepness) * Maths.ToRadians));
    }

    /// <summary>How far the way is free from the car's middle and from both of its sides.</summary>
    float FreePart(Vector3 focus, Vector3 arm, Vector3 side, LayerMask obstacles)
    {
        side *= Side;
        return MathF.Min(FreeWay(focus, arm, obstacles), MathF.Min(FreeWay(focus - side, arm + side, obstacles), FreeWay(focus + side, arm - side, obstacles)));
    }

    /// <summary>The car itself is in nobody's way, nor is what hangs on it.</summary>
    float FreeWay(Vector3 from, Vector3 way, LayerMask obstacles)
    {
        float length = way.Length(), passed = 0;
        way /= length;
        while (PhysicsWorld.RayCast(from + way * passed, way, out var hit, length + Margin - passed, obstacles))
        {
            passed += hit.Distance;
            if (!IsOwn(hit.Collider.Transform)) return MathF.Max(passed - Margin, 0) / length;
            passed += Thickness; // What is around the start of a ray doesn't count.
        }
        return 1;
    }

    bool IsOwn(Transform part) => part == Pawn.Transform || part.IsBelow(Pawn.Transform);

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
