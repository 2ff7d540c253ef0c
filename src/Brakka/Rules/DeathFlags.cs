namespace Brakka.Rules;

/// <summary>How a car was wrecked.</summary>
[Flags]
public enum DeathFlags : byte
{
    Impact = 1,

    /// <summary>No car dealt the last blow: a wall did, or a fall.</summary>
    Suicide = 2,

    /// <summary>It hit nobody for too long.</summary>
    ContactTimer = 4,
}
