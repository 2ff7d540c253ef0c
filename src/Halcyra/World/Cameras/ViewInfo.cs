using System.Numerics;

namespace Halcyra.World;

/// <summary>A place to look from, and how wide.</summary>
/// <param name="fov">Upright, in degrees.</param>
/// <param name="gyroOffset">Counts instead of the rotation while a headset turns the view.</param>
public struct ViewInfo(Vector3 position, Quaternion rotation, float fov, Quaternion gyroOffset)
{
    public float Fov = fov;
    public Vector3 Position = position;
    public Quaternion Rotation = rotation, GyroOffset = gyroOffset;

    /// <summary>In a headset, ahead is where this view heads.</summary>
    public ViewInfo(Vector3 position, Quaternion rotation, float fov = 90) : this(position, rotation, fov, Maths.Rotation(0, Maths.Angles(rotation).Y, 0)) { }

    /// <summary>Positions go straight from one to the other.</summary>
    /// <param name="useSpherical">Turns evenly; otherwise a little faster in the middle.</param>
    public static ViewInfo Lerp(in ViewInfo from, in ViewInfo to, float t, bool useSpherical)
    {
        t = Math.Clamp(t, 0, 1);
        Func<Quaternion, Quaternion, float, Quaternion> turn = useSpherical ? Quaternion.Slerp : Quaternion.Lerp;
        return new(
            Vector3.Lerp(from.Position, to.Position, t), turn(from.Rotation, to.Rotation, t), Maths.Lerp(from.Fov, to.Fov, t),
            turn(from.GyroOffset, to.GyroOffset, t));
    }
}
