/*
 * Keeps the angle for each axis by which Accelerometer scales its input: at 45 of 90 degrees, an
 * acceleration of 0.5 already gives 1.
 */
namespace Halcyra.Controls;

public sealed class AccelerometerProfile : InputProfile
{
    public const float DefaultMaxAxisAngle = 45;

    /// <summary>How far to tilt for a full axis, in degrees.</summary>
    readonly float[] maxAxisAngles = [DefaultMaxAxisAngle, DefaultMaxAxisAngle, DefaultMaxAxisAngle];

    /// <summary>
    /// As uint, -1 becomes a huge number, so one comparison refuses negative axes too.
    /// </summary>
    public float GetMaxAxisAngle(int axis) => (uint)axis < maxAxisAngles.Length ? maxAxisAngles[axis] : 0;

    public void SetMaxAxisAngle(int axis, float maxAngle)
    {
        if ((uint)axis < maxAxisAngles.Length) maxAxisAngles[axis] = Math.Clamp(maxAngle, 0, Accelerometer.MaxSupportedAxisAngle);
        else HcDebug.LogWarning(InputManager.LogCategory, $"Could not set accel max axis angle to {maxAngle} due to invalid axis \"{axis}\".");
    }
}
