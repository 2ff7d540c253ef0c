using System.Numerics;

namespace Runtime;

/// <summary>The one source of random numbers for everything that isn't a secret. With a seed a run repeats itself.</summary>
public static class Chance
{
    static Random random = new();

    public static void Seed(int seed) => random = new(seed);

    /// <summary>From the first number up to the one before the second.</summary>
    public static int Int(int from, int below) => below <= from ? from : random.Next(from, below);

    public static int Int(int below) => Int(0, below);

    /// <summary>Both ends included.</summary>
    public static float Float(float from = 0, float to = 1) => from + (to - from) * (random.Next(0x1000001) / (float)0x1000000);

    public static bool Is(float probability) => random.NextDouble() < probability;

    public static T Pick<T>(IReadOnlyList<T> items) => items[random.Next(items.Count)];

    /// <summary>A direction, each as likely as any other.</summary>
    public static Vector3 Direction()
    {
        float y = Float(-1, 1), around = MathF.Sqrt(1 - y * y);
        var (sin, cos) = MathF.SinCos(Float(0, MathF.Tau));
        return new(cos * around, y, sin * around);
    }
}
