using System.Numerics;

namespace Halcyra.Toolkit;

public static class QuaternionTools
{
    /// <summary>Turns towards a rotation with the signed angles kept within limits; a negative step turns away from it.</summary>
    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegreesDelta, Vector3 minAngles, Vector3 maxAngles)
    {
        float angle = Maths.Angle(from, to);
        if (angle < 0.0001f) return to;
        var turned = Quaternion.Slerp(from, to, Math.Min(1, maxDegreesDelta / angle));
        return Maths.Rotation(AngleTools.ClampAngles(AngleTools.SignEulerAngles(Maths.Angles(turned)), minAngles, maxAngles));
    }

    /// <summary>-1 to 1 for half a turn either way.</summary>
    public static float GetPitch(Quaternion q) =>
        MathF.Atan2(2 * (q.W * q.X - q.Y * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / MathF.PI;

    /// <summary>-1 to 1 for half a turn either way.</summary>
    public static float GetYaw(Quaternion q) =>
        MathF.Atan2(2 * (q.W * q.Y - q.X * q.Z), 1 - 2 * (q.Y * q.Y + q.Z * q.Z)) / MathF.PI;

    /// <summary>-1 to 1 for a quarter turn either way.</summary>
    public static float GetRoll(Quaternion q) => MathF.Asin(Math.Clamp(2 * (q.X * q.Y + q.Z * q.W), -1, 1)) / (MathF.PI / 2);
}
