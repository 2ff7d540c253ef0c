using System.Numerics;

namespace Halcyra.Toolkit;

/// <summary>Arithmetic with angles in degrees, beyond <see cref="Maths"/>.</summary>
public static class AngleTools
{
    /// <summary>Maps 180 to 360 to its negative twin. What lies below -180 stays there: only whole turns are taken off.</summary>
    public static float SignAngle(float angle)
    {
        float rest = angle % 360;
        return rest > 180 ? rest - 360 : rest;
    }

    public static Vector3 SignEulerAngles(Vector3 angles) => new(SignAngle(angles.X), SignAngle(angles.Y), SignAngle(angles.Z));

    /// <summary>Maps every angle to its twin from 0 up to 360.</summary>
    public static float UnsignAngle(float angle)
    {
        float rest = angle % 360;
        return rest < 0 ? rest + 360 : rest;
    }

    public static Vector3 UnsignEulerAngles(Vector3 angles) => new(UnsignAngle(angles.X), UnsignAngle(angles.Y), UnsignAngle(angles.Z));

    public static Vector3 ClampAngles(Vector3 angles, Vector3 min, Vector3 max) => Vector3.Clamp(angles, min, max);

    /// <summary>Only a difference above 180 is turned round.</summary>
    public static float GetRotationDifference(float from, float to) => to - from > 180 ? to - from - 360 : to - from;

    public static Vector3 GetRotationDifference(Vector3 from, Vector3 to) =>
        new(GetRotationDifference(from.X, to.X), GetRotationDifference(from.Y, to.Y), GetRotationDifference(from.Z, to.Z));

    /// <summary>The signed angles that turn one rotation into another.</summary>
    public static Vector3 GetAngles(Quaternion from, Quaternion to) =>
        SignEulerAngles(Maths.Angles(Quaternion.Inverse(from) * to));

    public static Vector3 GetAngles(Vector3 fromDirection, Vector3 toDirection) =>
        GetAngles(Maths.LookRotation(fromDirection), Maths.LookRotation(toDirection));
}
