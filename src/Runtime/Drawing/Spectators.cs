using System.Numerics;

namespace Runtime.Drawing;

/// <summary>The people in the models of a scene. They jump up where there is something to see, the nearest most.</summary>
public static class Spectators
{
    /// <summary>Seconds in which most of their excitement is gone.</summary>
    const float Calming = 1.6f;

    static float strength;
    static double time;

    public static Vector3 Spot { get; private set; }

    /// <summary>From 1 down to 0.</summary>
    public static float Excitement => strength * MathF.Exp(-(float)Math.Max(Clock.Time - time, 0) / Calming);

    public static void Excite(Vector3 spot, float howMuch)
    {
        if (howMuch >= Excitement) (Spot, strength, time) = (spot, howMuch, Clock.Time);
    }
}
