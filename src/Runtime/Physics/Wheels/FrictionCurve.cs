namespace Runtime.Physics;

/// <summary>How well a tyre holds at a slip: growing up to a peak, then easing down to what is left when it slides.</summary>
public sealed class FrictionCurve
{
    public float ExtremumSlip = 0.4f, ExtremumValue = 1.5f;
    public float AsymptoteSlip = 0.8f, AsymptoteValue = 1;

    /// <summary>Multiplies the whole curve.</summary>
    public float Stiffness = 1;

    /// <summary>How steeply the friction grows with the slip before the peak.</summary>
    internal float Rise => Stiffness * ExtremumValue / ExtremumSlip;

    /// <summary>The friction at a number of times the slip of the peak, from 1 on.</summary>
    internal float Beyond(float slips)
    {
        float t = Maths.InverseLerp(1, AsymptoteSlip / ExtremumSlip, slips);
        return Stiffness * Maths.LerpFree(ExtremumValue, AsymptoteValue, t * t * (3 - 2 * t));
    }
}
