using Halcyra.Sessions;
using Runtime.Networking;

namespace Halcyra.World;

/// <summary>
/// The health of one thing. Only a server changes it, and tells the clients of each hurt, so that they see and hear it too.
/// </summary>
public class HealthModule : IHealth
{
    /// <summary>The dirty bits that it uses of its behaviour.</summary>
    const uint HealthBitMask = 1, DamageBitMask = 2;

    const int DamageEventBufferSize = 64;

    static readonly MessageWriter eventWriter = new();

    public int MaxHealth = 100;

    /// <summary>Nothing hurts.</summary>
    public bool IsGodModeEnabled;

    /// <summary>After each hurt, nothing else hurts for some seconds.</summary>
    public bool UseInvulnerabilityFrames;
    public float InvulnerabilityFramesDuration = 0.1f;

    public Verbosity DamageEventReplicationVerbosity = Verbosity.Informational;

    readonly byte[] damageEventBuffer = new byte[DamageEventBufferSize];
    int damageEventBufferPosition, damageEventCount;
    NetworkBehaviour? networkBehaviour;
    IHealth? ownerHealth;
    double lastDamageTime = double.NegativeInfinity;
    int health;

    public HealthModule() { }

    public HealthModule(SceneObject owner, int maxHealth)
    {
        MaxHealth = maxHealth;
        Configure(owner);
    }

    public event Action<DamageEvent>? OnDamaged;
    public event Action<DamageEvent>? OnDeath;
    public event Action? OnRevived;

    public SceneObject Object { get; private set; } = null!;
    public bool IsDestroyed => !Object.Exists();

    /// <summary>Who takes the damage in the eyes of others: the actor, if there is one.</summary>
    public IHealth OwnerHealth => ownerHealth.OrNull() ?? this;

    public bool IsInvulnerable => IsGodModeEnabled || AreIFramesActive;
    public bool AreIFramesActive => UseInvulnerabilityFrames && Clock.Time - lastDamageTime <= InvulnerabilityFramesDuration;

    int IHealth.MaxHealth => MaxHealth;

    public int Health
    {
        get => health;
        set => SetHealth(value);
    }

    public bool IsAlive
    {
        get => isAlive;
        set
        {
            if (value == isAlive) return;
            if (value) Revive();
            else Die();
        }
    }
    bool isAlive = true;

    bool IsServer => networkBehaviour.Exists() && networkBehaviour.NetworkObject.IsServer;

    /// <param name="behaviour">Carries the state to other peers; without one it stays here.</param>
    public void Configure(SceneObject owner, NetworkBehaviour? behaviour = null)
    {
        (Object, networkBehaviour, ownerHealth) = (owner, behaviour, owner.Get<IHealth>());
        SetHealthDirectly(MaxHealth, processDeath: false, fireDeathEvent: false);
    }

    /// <summary>Within its limits.</summary>
    /// <returns>False when it may not change so: without a server, for the dead, and for the invulnerable who would lose.</returns>
    public bool SetHealth(int newHealth, bool processDeath = true, bool fireDeathEvent = true)
    {
        if (!CanSetHealth(newHealth)) return false;
        SetHealthDirectly(Math.Clamp(newHealth, 0, MaxHealth), processDeath, fireDeathEvent);
        return true;
    }

    public bool CanSetHealth(int newHealth) =>
        NetworkServer.IsActive && newHealth != health && isAlive && (newHealth > health || !IsInvulnerable);

    /// <summary>Asks nobody.</summary>
    public void SetHealthDirectly(int newHealth, bool processDeath, bool fireDeathEvent)
    {
        health = newHealth;
        networkBehaviour.OrNull()?.SetDirtyBit(HealthBitMask);
        if (!isAlive || !processDeath || health > 0) return;
        isAlive = false;
        if (!fireDeathEvent) return;
        var death = new DamageEvent { IsDeathEvent = true, Receiver = OwnerHealth };
        OnDeathInternal(death);
        ReplicateDamageEvent(death);
    }

    public void ResetHealth() => SetHealth(MaxHealth);

    /// <summary>A hurt that costs all its health, and is refused like any other.</summary>
    public void Die() => TakeDamage(new() { Damage = health });

    public void Revive() => Revive(MaxHealth);

    public void Revive(int newHealth)
    {
        if (newHealth <= 0 || isAlive) return;
        isAlive = true;
        SetHealth(newHealth);
        OnRevivedInternal();
    }

    public void TakeDamage(DamageEvent damageEvent)
    {
        damageEvent.Receiver = OwnerHealth;
        if (damageEvent.IsReplication)
        {
            TakeReplicatedDamage(damageEvent);
            return;
        }
        if (ModifyDamage(damageEvent) is not { } hurt) return;
        bool wasAlive = isAlive;
        bool isAccepted = !hurt.IsSimulation && hurt.Damage > 0 && SetHealth(Math.Max(health - hurt.Damage, 0), fireDeathEvent: false);
        hurt.IsDeathEvent = wasAlive && !isAlive;
        if (isAccepted || hurt is { IsSimulation: true, Damage: > 0 }) OnDamagedInternal(hurt);
        if (hurt.IsDeathEvent) OnDeathInternal(hurt);
        if (hurt.IsDeathEvent || hurt is { Replicate: true, IsSimulation: false, Damage: > 0 }) ReplicateDamageEvent(hurt);
    }

    /// <returns>False when nothing but the mask was written.</returns>
    public bool Serialize(MessageWriter writer, bool isInitialState, uint dirtyBits)
    {
        if (!isInitialState) writer.WritePacked(dirtyBits);
        bool hasHealth = isInitialState || (dirtyBits & HealthBitMask) != 0, hasDamage = !isInitialState && (dirtyBits & DamageBitMask) != 0;
        if (hasHealth) writer.WritePacked((uint)health);
        if (hasDamage) WriteDamageEvents(writer);
        return hasHealth || hasDamage;
    }

    public void Deserialize(MessageReader reader, bool isInitialState)
    {
        uint dirtyBits = isInitialState ? HealthBitMask : reader.ReadPackedUInt32();
        if ((dirtyBits & HealthBitMask) != 0) SetToldHealth((int)reader.ReadPackedUInt32());
        int told = health;
        if ((dirtyBits & DamageBitMask) != 0) ReadDamageEvents(reader);
        if ((dirtyBits & HealthBitMask) != 0) SetToldHealth(told); // It may have died and come back since the last update.
        if (health > 0 || !isAlive) return;
        isAlive = false;
        // It was dead when it came: no news. Otherwise the one hurt that said so had no room.
        if (!isInitialState) OnDeathInternal(new() { IsDeathEvent = true, IsReplication = true, Receiver = OwnerHealth });
    }

    /// <returns>The event to apply, or none.</returns>
    protected virtual DamageEvent? ModifyDamage(DamageEvent damageEvent)
    {
        GameMode.Instance.OrNull()?.ModifyDamage(damageEvent);
        return damageEvent;
    }

    protected virtual void OnDamagedInternal(DamageEvent damageEvent)
    {
        if (!damageEvent.IsSimulation) lastDamageTime = Clock.Time;
        OnDamaged.InvokeEach(damageEvent);
    }

    protected virtual void OnDeathInternal(DamageEvent damageEvent) => OnDeath.InvokeEach(damageEvent);

    protected virtual void OnRevivedInternal() => OnRevived.InvokeEach();

    void TakeReplicatedDamage(DamageEvent damageEvent)
    {
        if (damageEvent.Damage > 0) OnDamagedInternal(damageEvent);
        if (!damageEvent.IsDeathEvent) return;
        SetHealthDirectly(0, processDeath: true, fireDeathEvent: false);
        OnDeathInternal(damageEvent);
    }

    /// <summary>Puts it with those that go out with the next update. Health itself travels anyway.</summary>
    void ReplicateDamageEvent(DamageEvent damageEvent)
    {
        if (!IsServer) return;
        eventWriter.Clear();
        eventWriter.Write((byte)0); // the kind: there is only one
        damageEvent.Serialize(eventWriter);
        if (damageEventBufferPosition + eventWriter.Length > DamageEventBufferSize)
        {
            if (DamageEventReplicationVerbosity >= Verbosity.Informational)
                Log.Warning($"Ignoring damage event replication for Actor \"{Object.Name}\" with netId {networkBehaviour!.NetworkObject.NetworkId} "
                    + $"because it would overflow the damage event buffer. Cur: {damageEventBufferPosition}, max: {DamageEventBufferSize}, event: {eventWriter.Length}.", Object);
            return;
        }
        eventWriter.Bytes.CopyTo(damageEventBuffer.AsSpan(damageEventBufferPosition));
        damageEventBufferPosition += eventWriter.Length;
        damageEventCount++;
        networkBehaviour!.SetDirtyBit(DamageBitMask);
    }

    void WriteDamageEvents(MessageWriter writer)
    {
        writer.Write((ushort)damageEventBufferPosition);
        writer.Write(damageEventBuffer.AsSpan(0, damageEventBufferPosition));
        LogDetail("Wrote", damageEventCount);
        damageEventBufferPosition = damageEventCount = 0;
    }

    void SetToldHealth(int told)
    {
        health = told;
        if (health <= 0 || isAlive) return;
        isAlive = true;
        OnRevivedInternal();
    }

    void ReadDamageEvents(MessageReader reader)
    {
        int outerEnd = reader.BeginSection(reader.ReadUInt16()), count = 0;
        for (; reader.Remaining > 0; count++)
        {
            reader.ReadByte(); // the kind
            var damageEvent = new DamageEvent();
            damageEvent.Deserialize(reader);
            TakeDamage(damageEvent);
        }
        reader.EndSection(outerEnd);
        LogDetail("Processed", count);
    }

    void LogDetail(string what, int count)
    {
        if (DamageEventReplicationVerbosity >= Verbosity.Detailed)
            Log.Info($"{what} {count} damage event(s) for Actor \"{Object.Name}\" with netId {networkBehaviour!.NetworkObject.NetworkId}.", Object);
    }
}
