using System.Numerics;

namespace Runtime;

/// <summary>What the .NET library lacks for things that move in space. Angles are in degrees.</summary>
public static class Maths
{
    public const float ToRadians = MathF.PI / 180, ToDegrees = 180 / MathF.PI;

    /// <summary>Between two values; t counts as 0 below 0 and as 1 above 1.</summary>
    public static float Lerp(float a, float b, float t) => LerpFree(a, b, Math.Clamp(t, 0, 1));
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, Math.Clamp(t, 0, 1));

    /// <summary>The same line, but going on beyond both values.</summary>
    public static float LerpFree(float a, float b, float t) => a + (b - a) * t;

    /// <summary>Where a value lies between two others: 0 at the first, 1 at the second.</summary>
    public static float InverseLerp(float a, float b, float value) => a == b ? 0 : Math.Clamp((value - a) / (b - a), 0, 1);

    public static float MoveTowards(float from, float to, float limit) =>
        MathF.Abs(to - from) <= limit ? to : from + MathF.Sign(to - from) * limit;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float limit)
    {
        float distance = Vector3.Distance(from, to);
        return distance <= limit || distance == 0 ? to : from + (to - from) * (limit / distance);
    }

    /// <summary>The short way from one angle to another, -180 to 180.</summary>
    public static float DeltaAngle(float from, float to) => Wrap(to - from + 180, 360) - 180;

    public static float LerpAngle(float from, float to, float t) => from + DeltaAngle(from, to) * Math.Clamp(t, 0, 1);

    /// <summary>The rest within 0 to length, for negative values too.</summary>
    public static float Wrap(float value, float length) => Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    public static float Angle(Vector3 a, Vector3 b)
    {
        float lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * ToDegrees;
    }

    public static float Angle(Quaternion a, Quaternion b)
    {
        var turn = Quaternion.Inverse(a) * b;
        return MathF.Atan2(new Vector3(turn.X, turn.Y, turn.Z).Length(), MathF.Abs(turn.W)) * 2 * ToDegrees;
    }

    /// <summary>Degrees about x, y and z; turned in the order z, x, y.</summary>
    public static Quaternion Rotation(Vector3 angles) =>
        Quaternion.CreateFromYawPitchRoll(angles.Y * ToRadians, angles.X * ToRadians, angles.Z * ToRadians);

    public static Quaternion Rotation(float x, float y, float z) => Rotation(new(x, y, z));

    /// <summary>The angles that make a rotation, each 0 to 360.</summary>
    public static Vector3 Angles(Quaternion rotation)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        float pitch = MathF.Atan2(-forward.Y, MathF.Sqrt(forward.X * forward.X + forward.Z * forward.Z));
        bool isUpright = MathF.Abs(forward.Y) > 0.99999f; // Yaw and roll turn about the same axis there: all counts as yaw.
        float yaw = isUpright ? MathF.Atan2(-right.Z, right.X) : MathF.Atan2(forward.X, forward.Z);
        float roll = isUpright ? 0 : MathF.Atan2(right.Y, Vector3.Transform(Vector3.UnitY, rotation).Y);
        return new(Turn(pitch), Turn(yaw), Turn(roll));
    }

    static float Turn(float radians)
    {
        float degrees = radians * ToDegrees;
        return degrees < 0 ? degrees + 360 : degrees;
    }

    /// <summary>Turns forward into a direction, with the head up.</summary>
    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.UnitY);

    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f) return Quaternion.Identity;
        forward = Vector3.Normalize(forward);
        var right = Vector3.Cross(up, forward);
        if (right.LengthSquared() < 1e-10f) right = Vector3.Cross(MathF.Abs(forward.Y) > 0.9f ? Vector3.UnitZ * -forward.Y : Vector3.UnitY, forward);
        right = Vector3.Normalize(right);
        var above = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0, above.X, above.Y, above.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1));
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees)
    {
        float angle = Angle(from, to);
        return angle == 0 ? to : Quaternion.Slerp(from, to, Math.Min(1, maxDegrees / angle));
    }

    public static Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) => vector - normal * Vector3.Dot(vector, normal);

    /// <summary>Component by component; by zero gives zero.</summary>
    public static Vector3 Divide(Vector3 a, Vector3 b) => new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    public static bool IsFinite(Vector3 v) => float.IsFinite(v.X + v.Y + v.Z);
    public static bool IsFinite(Quaternion q) => float.IsFinite(q.X + q.Y + q.Z + q.W);

    /// <summary>Smooth noise over the plane, 0 to 1, one hill or hollow to a unit.</summary>
    public static float Noise(float x, float y)
    {
        float left = MathF.Floor(x), low = MathF.Floor(y), u = x - left, v = y - low;
        int column = (int)left, row = (int)low;
        float bottom = LerpFree(Slope(column, row, u, v), Slope(column + 1, row, u - 1, v), Ease(u));
        float top = LerpFree(Slope(column, row + 1, u, v - 1), Slope(column + 1, row + 1, u - 1, v - 1), Ease(u));
        return Math.Clamp(0.5f + LerpFree(bottom, top, Ease(v)) * 0.7071f, 0, 1);
    }

    static float Ease(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>The height at a point beside a corner that has a random slope.</summary>
    static float Slope(int column, int row, float x, float y)
    {
        uint hash = (uint)column * 0x9E3779B1 ^ (uint)row * 0x85EBCA77;
        hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
        var (sin, cos) = MathF.SinCos((hash ^ hash >> 12) * (MathF.Tau / uint.MaxValue));
        return cos * x + sin * y;
    }
}
