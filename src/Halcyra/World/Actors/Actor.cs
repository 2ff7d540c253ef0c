using System.Numerics;
using Halcyra.Sessions;
using Runtime.Networking;
using Runtime.Physics;

namespace Halcyra.World;

/// <summary>Something in the world that can be hurt, hit and moved, and is the same on every peer.</summary>
public class Actor : HcNetworkBehaviour, IHealth, ICollisionListener
{
    static readonly MessageWriter writer = new();

    /// <summary>On a server it joins the network at its start.</summary>
    public bool AutoSpawn = true;

    [Setting] HealthModule health = new();

    public event Action<DamageEvent>? OnDamaged;
    public event Action<DamageEvent>? OnDeath;
    public event Action<Actor>? OnRevived;
    public event Action<Actor>? OnRepositioned;
    public event Action<Actor>? OnDestroyed;
    public event Action<ActorCollision>? OnActorCollisionEnter;
    public event Action<ActorCollision>? OnActorCollisionStay;
    public event Action<ActorCollision>? OnActorCollisionExit;

    /// <summary>What physics moves; an actor may do without.</summary>
    public RigidBody? Rigidbody { get; private set; }

    public bool IsInvulnerable => health.IsInvulnerable;
    public bool IsGodModeEnabled { get => health.IsGodModeEnabled; set => health.IsGodModeEnabled = value; }
    public bool IsAlive { get => health.IsAlive; set => health.IsAlive = value; }
    public int Health { get => health.Health; set => health.Health = value; }
    public int MaxHealth { get => health.MaxHealth; set => health.MaxHealth = value; }

    /// <summary>The server decides about what no client owns, like the cars of bots.</summary>
    public bool OverrideServerAuthority { get; private set; }
    public bool ServerHasAuthority { get; set; }

    /// <summary>This peer decides about the actor.</summary>
    public bool HasAuthority() => OverrideServerAuthority ? ServerHasAuthority : NetworkObject.HasAuthority;

    public void SetServerAuthorityOverrideEnabled(bool isEnabled)
    {
        if (NetworkServer.IsActive) OverrideServerAuthority = isEnabled;
        else Log.Warning("Can't override server authority because no server is running.", this);
    }

    /// <summary>Makes it appear on every client, if it hasn't yet.</summary>
    public virtual void Spawn()
    {
        if (NetworkServer.IsActive && !NetworkObject.IsSpawned) NetworkServer.Spawn(Object);
    }

    /// <summary>Puts it elsewhere on this peer, at rest.</summary>
    public virtual void Move(Vector3 position, Quaternion rotation)
    {
        if (Rigidbody.Exists()) Rigidbody.Velocity = Rigidbody.AngularVelocity = default;
        Transform.SetPose(position, rotation);
        OnRepositioned.InvokeEach(this);
    }

    /// <summary>On a server: puts it elsewhere on the peer that decides about it, which tells the others.</summary>
    public virtual void RpcMove(Vector3 position, Quaternion rotation)
    {
        if (HasAuthority()) Move(position, rotation);
        else if (NetworkObject.Owner is { } owner)
        {
            writer.Start(MessageType.ActorMove);
            writer.WritePacked(NetworkObject.NetworkId);
            writer.Write(position);
            writer.Write(rotation);
            owner.Send(writer.Finish());
        }
        else Log.Warning($"Could not RPC move \"{Name}\" because the client connection is null.", this);
    }

    /// <summary>The client's handler of what <see cref="RpcMove"/> sends.</summary>
    public static void OnMoveMessageReceived(MessageReader message)
    {
        Actor? moved = NetworkTools.FindLocalObject<Actor>(message.ReadPackedUInt32());
        if (moved.Exists()) moved.Move(message.ReadVector3(), message.ReadQuaternion());
    }

    public bool SetHealth(int newHealth, bool processDeath = true, bool fireDeathEvent = true) =>
        health.SetHealth(newHealth, processDeath, fireDeathEvent);

    public void SetHealthDirectly(int newHealth, bool processDeath, bool fireDeathEvent) =>
        health.SetHealthDirectly(newHealth, processDeath, fireDeathEvent);

    public void ResetHealth() => health.ResetHealth();
    public void Die() => health.Die();
    public virtual void Revive() => health.Revive();
    public virtual void TakeDamage(DamageEvent damageEvent) => health.TakeDamage(damageEvent);

    public virtual void OnPhysicsCollisionEnter(PhysicsCollision collision) => OnActorCollisionEnterInternal(Seen(collision));
    public virtual void OnPhysicsCollisionStay(PhysicsCollision collision) => OnActorCollisionStayInternal(Seen(collision));
    public virtual void OnPhysicsCollisionExit(PhysicsCollision collision) => OnActorCollisionExitInternal(Seen(collision));

    protected override void OnCreate()
    {
        base.OnCreate();
        Rigidbody = Get<RigidBody>();
        health.Configure(Object, this);
        health.OnDamaged += OnDamagedInternal;
        health.OnDeath += OnDeathInternal;
        health.OnRevived += OnRevivedInternal;
    }

    protected override void OnStart()
    {
        if (AutoSpawn) Spawn();
    }

    protected override void OnRemoved() => OnDestroyed.InvokeEach(this);

    /// <summary>An actor's health is all that travels here; variables would need bits that it uses.</summary>
    protected override bool OnSerialize(MessageWriter writer, bool isInitial) => health.Serialize(writer, isInitial, DirtyBits);
    protected override void OnDeserialize(MessageReader reader, bool isInitial) => health.Deserialize(reader, isInitial);

    protected virtual void OnActorCollisionEnterInternal(ActorCollision collision)
    {
        if (collision.OtherActor.Exists()) Bump(collision.OtherActor, collision);
        OnActorCollisionEnter.InvokeEach(collision);
    }

    protected virtual void OnActorCollisionStayInternal(ActorCollision collision) => OnActorCollisionStay.InvokeEach(collision);
    protected virtual void OnActorCollisionExitInternal(ActorCollision collision) => OnActorCollisionExit.InvokeEach(collision);

    /// <summary>It has hit another actor, which is told the same.</summary>
    protected virtual void Bump(Actor other, ActorCollision collision) { }

    protected virtual void OnDamagedInternal(DamageEvent damageEvent) => OnDamaged.InvokeEach(damageEvent);
    protected virtual void OnDeathInternal(DamageEvent damageEvent) => OnDeath.InvokeEach(damageEvent);
    protected virtual void OnRevivedInternal() => OnRevived.InvokeEach(this);

    ActorCollision Seen(PhysicsCollision collision) => new(collision, this, collision.OtherObject.Get<Actor>());
}
