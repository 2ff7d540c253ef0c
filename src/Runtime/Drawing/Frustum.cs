using System.Numerics;

namespace Runtime.Drawing;

/// <summary>The space that a camera or the sun's shadow map covers.</summary>
readonly struct Frustum
{
    readonly Vector4 left, right, bottom, top, near, far;

    /// <param name="view">A matrix whose depth runs from 0 to 1.</param>
    public Frustum(in Matrix4x4 view)
    {
        Vector4 x = new(view.M11, view.M21, view.M31, view.M41), y = new(view.M12, view.M22, view.M32, view.M42),
                z = new(view.M13, view.M23, view.M33, view.M43), w = new(view.M14, view.M24, view.M34, view.M44);
        (left, right, bottom, top, near, far) = (w + x, w - x, w + y, w - y, z, w - z);
    }

    public bool Sees(in Box box)
    {
        var center = new Vector4(box.Center, 1);
        var half = new Vector4(box.Size / 2, 0);
        return Reaches(left, center, half) && Reaches(right, center, half) && Reaches(near, center, half)
            && Reaches(far, center, half) && Reaches(bottom, center, half) && Reaches(top, center, half);
    }

    static bool Reaches(Vector4 plane, Vector4 center, Vector4 half) => Vector4.Dot(plane, center) + Vector4.Dot(Vector4.Abs(plane), half) >= 0;
}
