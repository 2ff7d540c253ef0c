namespace Runtime.Physics;

public enum ForceMode
{
    /// <summary>Newtons, to be given again in every step.</summary>
    Force,
    /// <summary>Newton seconds, at once.</summary>
    Impulse,
    /// <summary>Metres per second squared whatever the mass, to be given again in every step.</summary>
    Acceleration,
    /// <summary>Metres per second whatever the mass, at once.</summary>
    VelocityChange,
}
