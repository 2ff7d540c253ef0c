using System.Numerics;
using Brakka.World;

namespace Brakka.Bots;

// Hands and feet.
public abstract partial class AiPlayer
{
    /// <summary>How far it presses the pedal at most: a weak driver lifts his foot.</summary>
    public float MaxThrottle = 1;

    public bool UsesNitro = true;

    BrakkaCarInputSetup Actions => Car!.BrakkaCarInputSetup!;

    public float GetSteerAxis() => GetInputAxis(Actions.Steer);
    public float GetAccelerationAxis() => GetInputAxis(Actions.Accelerate);
    public float GetNitroAxis() => GetInputAxis(Actions.Nitro);

    public void SetSteerAngle(float angle) => SetSteerInput(Math.Clamp(angle / Car!.MaxSteerAngle, -1, 1));
    public void SetSteerInput(float value) => SetInputAxis(Actions.Steer, value);

    public void SteerTowards(Vector3 position)
    {
        var way = Car!.Transform.ToLocal(position);
        SetSteerAngle(MathF.Atan2(way.X, way.Z) * Maths.ToDegrees);
    }

    public void SteerTowardsTarget() => SetSteerAngle(TrackingInfo.AngleToTarget);

    /// <summary>For driving backwards at it.</summary>
    public void ReverseSteerTowardsTarget() => SetSteerAngle(TrackingInfo.ReverseAngleToTarget);

    /// <param name="value">Below 0 it goes backwards.</param>
    public void SetAcceleration(float value) => SetInputAxis(Actions.Accelerate, Math.Clamp(value, -1, MaxThrottle));

    /// <summary>Against the way that it moves; at rest it backs off.</summary>
    public void SetBrake(float amount) => SetAcceleration(Car!.SignedSpeedKmh < 0 ? amount : -amount);

    public void SetNitroEnabled(bool isOn) => SetInputAxis(Actions.Nitro, isOn && UsesNitro ? 1 : 0);

    /// <summary>Below 0 it goes backwards.</summary>
    public void MoveTowardsSpeed(float speedKmh, float deadzoneKmh)
    {
        float current = Car!.SignedSpeedKmh;
        if (MathF.Abs(speedKmh - current) < deadzoneKmh) SetAcceleration(0);
        else if (current * speedKmh < 0 || MathF.Abs(current) > MathF.Abs(speedKmh) + 10) SetBrake(1);
        else SetAcceleration(MathF.Sign(speedKmh));
    }

    float GetInputAxis(Halcyra.Controls.Action? action) => action.Exists() ? Car!.GetInput(action) : 0;

    void SetInputAxis(Halcyra.Controls.Action? action, float value)
    {
        if (action.Exists() && Car!.GetInputAxis(action) is { } axis) axis.Value = value;
    }
}
