/*
 * Lets damage name an actor or a bare HealthModule alike as its receiver.
 */
namespace Halcyra.World;

/// <summary>Whatever can be hurt.</summary>
public interface IHealth : IEntity
{
    SceneObject Object { get; }
    bool IsInvulnerable { get; }
    bool IsAlive { get; set; }
    /// <summary>
    /// Setting it can be refused silently, as without a server.
    /// </summary>
    int Health { get; set; }
    int MaxHealth { get; }

    event Action<DamageEvent>? OnDamaged;
    event Action<DamageEvent>? OnDeath;

    void TakeDamage(DamageEvent damageEvent);
    void ResetHealth();
    void Die();
}
