using System.Numerics;

namespace Runtime;

/// <summary>A half-line: what is hit lies at <c>Origin + Direction * distance</c>.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>The distance to a plane, or none if the ray never meets it.</summary>
    public float? To(Plane plane)
    {
        float approach = Vector3.Dot(plane.Normal, Direction);
        float distance = -Plane.DotCoordinate(plane, Origin) / approach;
        return approach != 0 && distance >= 0 ? distance : null;
    }
}
