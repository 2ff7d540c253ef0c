namespace Runtime.Physics;

/// <summary>How a limit gives way: all 0 is hard. Give the joint a new one to change it.</summary>
public sealed class LimitSpring
{
    /// <summary>Newtons per metre, or newton metres per radian.</summary>
    public float Spring;

    /// <summary>Newton seconds per metre, or newton metre seconds per radian.</summary>
    public float Damper;

    /// <summary>The part of an overshoot that a hard limit mends in a step. More of it, and limbs that lie on the ground never come to rest.</summary>
    const float Mending = 0.02f;

    bool IsHard => Spring <= 0 && Damper <= 0;

    // What makes the solver's constraints act like this spring over one step.
    internal float Softness => IsHard ? 0 : 1 / (Clock.PhysicsStep * Spring + Damper);
    internal float Bias => IsHard ? Mending : Clock.PhysicsStep * Spring * Softness;
}
