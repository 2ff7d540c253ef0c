using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halcyra.World;

namespace Brakka.World;

// Cars hurt each other more than walls do, and remember who it was.
[InitialisedAtStart]
public partial class BrakkaCar
{
    static readonly FloatConVar damageMultiplier =
        new("bk_cardamagemult", 0.08f, "Describes the collision damage multiplier between cars.", ConFlags.Cheat);

    /// <summary>In seconds after a crash.</summary>
    const double LatestReport = 0.3;

    /// <summary>On the damage that this car deals to others.</summary>
    public float AttackDamageMultiplier = 1;

    /// <summary>After the last two physics steps: while a crash is told, the body has already bounced.</summary>
    Vector3 velocity, velocityBefore, crashVelocity;
    double crashTime = double.NegativeInfinity;

    /// <summary>This car, the one that it hit, and what that costs: also for hits that this peer only predicts.</summary>
    public event Action<BrakkaCar, BrakkaCar, DamageEvent>? OnHitOpponent;

    /// <summary>The last car that did it harm.</summary>
    public BrakkaCar? RecentHitInstigator { get; private set; }
    public double RecentHitTime { get; private set; }

    /// <summary>How it drove into the crash under way: when a guest reports one, both cars have long bounced here.</summary>
    public Vector3 GetCollisionVelocity() => Clock.Time - crashTime < LatestReport ? crashVelocity : velocityBefore;

    public void RememberHit(BrakkaCar by) => (RecentHitInstigator, RecentHitTime) = (by, Clock.UnscaledTime);

    public bool TryGetRecentHitInstigator(float maxRecentHitTime, [NotNullWhen(true)] out BrakkaCar? car)
    {
        car = Clock.UnscaledTime - RecentHitTime <= maxRecentHitTime + 0.001 ? RecentHitInstigator.OrNull() : null;
        return car.Exists();
    }

    /// <summary>How fast the other car drove into this one counts, less what this one was running away: to brush past is no ram.</summary>
    public override int GetImpactDamage(Vector3 impactPoint, Vector3 impactVelocity, Actor? otherActor)
    {
        int damage = base.GetImpactDamage(impactPoint, impactVelocity, otherActor);
        if (otherActor is not BrakkaCar rammer || impactVelocity.LengthSquared() < 0.0001f) return damage;
        var way = Vector3.Normalize(impactVelocity);
        float ram = MathF.Max(Vector3.Dot(rammer.GetCollisionVelocity(), way), 0), flight = MathF.Max(Vector3.Dot(GetCollisionVelocity(), way), 0);
        return damage + (int)MathF.Round(damageMultiplier.Value * MathF.Max(ram * ram - flight * flight, 0) * rammer.AttackDamageMultiplier);
    }

    protected override float GetDamageOfSpeed(Actor other) => damageMultiplier.Value * ((other as BrakkaCar).OrNull()?.AttackDamageMultiplier ?? 1);

    protected override void OnActorCollisionEnterInternal(ActorCollision collision)
    {
        if (collision.OtherActor is BrakkaCar && Clock.Time - crashTime >= LatestReport) (crashVelocity, crashTime) = (velocityBefore, Clock.Time);
        base.OnActorCollisionEnterInternal(collision);
    }

    protected override void OnDamagedInternal(DamageEvent damage)
    {
        base.OnDamagedInternal(damage);
        if (damage.Instigator is not BrakkaCar { IsAlive: true } by) return;
        if (!damage.IsSimulation)
        {
            RememberHit(by);
            by.AddNitro(by.DamageToNitroRatio * damage.Damage);
        }
        by.OnHitOpponent.InvokeEach(by, this, damage);
    }

    void NoteVelocity() => (velocityBefore, velocity) = (velocity, Rigidbody!.Velocity);
}
