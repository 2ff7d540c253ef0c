using Halcyra.Sessions;

namespace Brakka.Rules;

/// <summary>How long a player may still go without touching an opponent.</summary>
public sealed class ContactTimer(PlayerState player, float maxContactInterval)
{
    public PlayerState Player { get; set; } = player;
    public float MaxContactInterval => maxContactInterval;

    /// <summary>Off, it stands still with all its time left.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>On the clock of the match.</summary>
    public float ExpireTime { get; set; }

    public float RemainingTime => Enabled ? Math.Clamp(ExpireTime - (float)NetplayManager.Time, 0, maxContactInterval) : maxContactInterval;
    public float RemainingTimeNormalized => RemainingTime / maxContactInterval;
    public bool HasExpired => RemainingTime <= 0;

    /// <param name="additionalTime">Before the clock begins to count.</param>
    public void Reset(float additionalTime = 0) => ExpireTime = (float)NetplayManager.Time + maxContactInterval + additionalTime;
}
