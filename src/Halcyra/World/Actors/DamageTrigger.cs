using Runtime.Networking;

namespace Halcyra.World;

/// <summary>Hurts the pawns inside, a little at a time.</summary>
public sealed class DamageTrigger : PawnTrigger
{
    /// <summary>At the first touch.</summary>
    public bool InstaKill;
    public float DamagePerSecond = 10;

    /// <summary>Seconds from one hurt to the next.</summary>
    public float TickInterval = 0.1f;
    public DamageType DamageType;

    double lastDamageTick;

    protected override void Tick()
    {
        if (!NetworkServer.IsActive || Clock.Time - lastDamageTick < TickInterval) return;
        lastDamageTick = Clock.Time;
        int damage = (int)MathF.Round(TickInterval * DamagePerSecond);
        foreach (Pawn pawn in Pawns.ToArray()) // the dead may be taken away at once
            if (pawn.IsAlive) pawn.TakeDamage(new() { Damage = InstaKill ? pawn.Health : damage, DamageType = DamageType });
    }
}
