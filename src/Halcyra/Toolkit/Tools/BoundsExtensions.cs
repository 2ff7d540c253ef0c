using System.Numerics;

namespace Halcyra.Toolkit;

public static class BoundsExtensions
{
    /// <summary>A point of the box, where 0 is the lowest corner and 1 the highest.</summary>
    public static Vector3 GetPosition(this Box box, Vector3 normalized) => box.Min + box.Size * normalized;
}

public readonly record struct Vector3Int(int X, int Y, int Z);

/// <summary>A box of whole numbers along the axes.</summary>
public record struct BoundsInt(Vector3Int Min, Vector3Int Max);

public static class BoundsIntExtensions
{
    /// <summary>Lets the box grow until it holds the point.</summary>
    public static void Encapsulate(ref this BoundsInt box, Vector3Int point)
    {
        box.Min = new(Math.Min(box.Min.X, point.X), Math.Min(box.Min.Y, point.Y), Math.Min(box.Min.Z, point.Z));
        box.Max = new(Math.Max(box.Max.X, point.X), Math.Max(box.Max.Y, point.Y), Math.Max(box.Max.Z, point.Z));
    }
}
