using System.Numerics;

namespace Halcyra.World;

/// <summary>Random pushes for a while.</summary>
/// <param name="duration">Seconds.</param>
/// <param name="magnitudeRange">The weakest and the strongest push along each axis, in metres per second.</param>
/// <param name="forceInterval">Seconds from one push to the next.</param>
public sealed class ImpactRumble(float duration, Vector2 magnitudeRange, float forceInterval)
{
    public float Duration = duration, ForceInterval = forceInterval;
    public Vector2 MagnitudeRange = magnitudeRange;
    public double StartTime, LastForceTime = double.MinValue;
}
