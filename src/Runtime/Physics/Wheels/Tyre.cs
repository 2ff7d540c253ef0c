namespace Runtime.Physics;

/// <summary>
/// What a tyre does to the body in one step: impulses along and across the wheel that bring its slip to what the
/// friction curves allow.
/// </summary>
/// <param name="press">The impulse with which the tyre is pressed on the ground.</param>
/// <param name="along">The speed of the body over the ground where the wheel points.</param>
/// <param name="across">The same to the right of it.</param>
struct Tyre(WheelCollider wheel, float press, float along, float across)
{
    /// <summary>Slower than this, slip is measured as if it were this fast: parked cars stand still.</summary>
    const float SlowestReference = 0.05f;

    readonly float radius = wheel.WorldRadius;

    /// <summary>Inverse masses of the body at the point that the tyre pushes.</summary>
    public float ForwardMass, SidewaysMass;

    public float ForwardImpulse, SidewaysImpulse, ForwardSlip, SidewaysSlip;

    /// <summary>Takes the speed of the wheel without ground, and what the brake can take from it. Returns the new speed.</summary>
    public float Roll(float free, float brake)
    {
        float direction = MathF.Sign(free != 0 ? free : along);
        float braked = free - direction * brake, perImpulse = radius / wheel.Inertia;
        float reference = MathF.Max(MathF.Max(MathF.Abs(along), MathF.Abs(free * radius)), SlowestReference);
        Grip(braked * radius - along, radius * perImpulse + ForwardMass, reference);
        float speed = braked - ForwardImpulse * perImpulse;
        if (brake <= 0 || speed * direction > 0) return speed;
        Grip(-along, ForwardMass, reference); // The brake holds the wheel.
        return 0;
    }

    void Grip(float forwardSlide, float forwardMass, float reference)
    {
        var (forward, sideways) = (wheel.ForwardFriction, wheel.SidewaysFriction);
        float sidewaysReference = MathF.Max(MathF.Sqrt(along * along + across * across), SlowestReference);
        float forwardRise = press * forward.Rise / reference, sidewaysRise = press * sideways.Rise / sidewaysReference;
        ForwardSlip = forwardSlide / (1 + forwardRise * forwardMass) / reference;
        SidewaysSlip = -across / (1 + sidewaysRise * SidewaysMass) / sidewaysReference;
        ForwardImpulse = forwardRise * ForwardSlip * reference;
        SidewaysImpulse = sidewaysRise * SidewaysSlip * sidewaysReference;

        float f = ForwardSlip / forward.ExtremumSlip, s = SidewaysSlip / sideways.ExtremumSlip, slips = MathF.Sqrt(f * f + s * s);
        if (slips <= 1) return;
        // Past the peak it slides: both directions share what is left of the grip.
        ForwardImpulse = Limit(press * forward.Beyond(slips) * f / slips, forwardSlide / forwardMass);
        SidewaysImpulse = Limit(press * sideways.Beyond(slips) * s / slips, across / SidewaysMass);
    }

    static float Limit(float impulse, float largest) => Math.Clamp(impulse, -MathF.Abs(largest), MathF.Abs(largest));
}
