using Runtime.Devices;

namespace Halcyra.Controls;

/// <summary>How the player tilts the device: 1 at the greatest angle that the profile names.</summary>
public sealed class Accelerometer(InputProcessor processor) : InputDevice(processor)
{
    public const float MaxSupportedAxisAngle = 90;

    public new AccelerometerProfile? Profile => base.Profile as AccelerometerProfile;

    public float GetMaxAngle(int axis) => Profile?.GetMaxAxisAngle(axis) ?? MaxSupportedAxisAngle;

    public float GetNormalizedInput(int axis) =>
        GetAccelerometerValue(axis switch { 0 => Input.Acceleration.X, 1 => Input.Acceleration.Y, 2 => Input.Acceleration.Z, _ => 0 }, GetMaxAngle(axis));

    /// <param name="acceleration">In units of gravity.</param>
    public static float GetAccelerometerValue(float acceleration, float maxAngle) =>
        acceleration == 0 ? 0 : Math.Clamp(acceleration / (maxAngle / MaxSupportedAxisAngle), -1, 1);

    protected internal override float GetAnalogAxisValue(int axis) => GetNormalizedInput(axis);
}
