namespace Runtime.Physics;

/// <summary>
/// How well a tyre holds at a slip: growing up to a peak, then easing down to what is left when it slides.
/// </summary>
public record struct FrictionCurve(float ExtremumSlip, float ExtremumValue, float AsymptoteSlip, float AsymptoteValue, float Stiffness = 1)
{
    /// <summary>The friction at a number of times the slip of the peak, from 1 on.</summary>
    internal readonly float Beyond(float slips)
    {
        float t = Maths.InverseLerp(1, AsymptoteSlip / ExtremumSlip, slips);
        return Stiffness * Maths.LerpFree(ExtremumValue, AsymptoteValue, t * t * (3 - 2 * t));
    }

    /// <summary>How steeply the friction grows with the slip before the peak.</summary>
    internal readonly float Rise => Stiffness * ExtremumValue / ExtremumSlip;
}
