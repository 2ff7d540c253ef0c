using System.Numerics;

namespace Runtime;

/// <summary>A box along the axes.</summary>
public readonly record struct Box(Vector3 Min, Vector3 Max)
{
    /// <summary>Holds nothing, and grows with the first point.</summary>
    public static Box Empty => new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;
    public bool IsEmpty => Min.X > Max.X;

    public static Box Around(Vector3 center, Vector3 size) => new(center - size / 2, center + size / 2);

    public Box With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public Box With(Box other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Overlaps(Box other) =>
        Min.X <= other.Max.X && Max.X >= other.Min.X && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y
        && Min.Z <= other.Max.Z && Max.Z >= other.Min.Z;

    /// <summary>The box around this one after it was moved and turned.</summary>
    public Box Transformed(Matrix4x4 matrix)
    {
        if (IsEmpty) return this;
        var (center, half) = (Vector3.Transform(Center, matrix), Size / 2);
        var reach = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X
            + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y
            + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
        return new(center - reach, center + reach);
    }
}
