using System.Numerics;

namespace Halcyra.Toolkit;

public static class MathTools
{
    /// <summary>Where a value lies between two others, also beyond them; 0 when these are the same.</summary>
    public static float InverseLerpUnclamped(double a, double b, double value) =>
        Math.Abs(b - a) > 0.0001 ? (float)((value - a) / (b - a)) : 0;

    public static int Sign(int value) => Math.Sign(value);

    public static int Sign(float value, float deadZone) => value < -deadZone ? -1 : value > deadZone ? 1 : 0;
}

public static class BitwiseTools
{
    /// <summary>The place of the only bit that is set, 0 to 31.</summary>
    public static bool TryGetBitIndex(uint mask, out int index)
    {
        bool isSingle = BitOperations.IsPow2(mask);
        index = isSingle ? BitOperations.TrailingZeroCount(mask) : 0;
        return isSingle;
    }
}

public static class VectorTools
{
    public static bool Approximately(Vector2 a, Vector2 b, float deadZone) => Approximately(new Vector3(a, 0), new Vector3(b, 0), deadZone);

    public static bool Approximately(Vector3 a, Vector3 b, float deadZone) => Vector3.LessThanAll(Vector3.Abs(a - b), new(deadZone));

    public static Vector3 Abs(Vector3 v) => Vector3.Abs(v);

    /// <summary>Halves go to the even neighbour.</summary>
    public static Vector3 Round(Vector3 v) => Vector3.Round(v);

    public static Vector3Int RoundToInt(Vector3 v) => new((int)MathF.Round(v.X), (int)MathF.Round(v.Y), (int)MathF.Round(v.Z));

    public static Vector2 Clamp01(Vector2 v) => Vector2.Clamp(v, Vector2.Zero, Vector2.One);
}
