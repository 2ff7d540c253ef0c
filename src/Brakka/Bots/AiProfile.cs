using System.Numerics;

namespace Brakka.Bots;

/// <summary>What a driver is like: whom he goes for, and when he has had enough.</summary>
public sealed class AiProfile : DataAsset
{
    /// <summary>How likely he runs from a hit that leaves him with no more than this part of his health.</summary>
    public float FleeChance = 0.5f, FleeHealthThreshold = 0.25f;

    public float FleeSpeedKmh = 75;

    /// <summary>The least and the most seconds that he runs.</summary>
    public Vector2 FleeTimeRange = new(6, 8);

    /// <summary>How much he minds those who stand about, those who hit him, and those who are nearly wrecked.</summary>
    public float IdlerThreatGenerationMultiplier = 1, ReceivedDamageToThreatMultiplier = 1, LowHealthThreatGenerationMultiplier = 1;

    public static AiProfile GetRandomProfile() => BrakkaAiManager.Instance.Profiles is { Length: > 0 } profiles ? Chance.Pick(profiles) : new();
}
