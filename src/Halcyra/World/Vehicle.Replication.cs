using System.Numerics;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Halcyra.World;

/// <summary>
/// Every peer sees a crash between two vehicles a little differently. The first to report it for a vehicle of its own is
/// believed: the server hurts both, and the other one's peer goes on from what was reported.
/// </summary>
public abstract partial class Vehicle
{
    /// <summary>Seconds in which the other vehicle isn't corrected, unless the answer comes sooner.</summary>
    const float LongestAnswer = 0.5f;

    /// <summary>
    /// In metres, from middle to middle: what honest peers report happens between vehicles that are no farther apart on
    /// the server, but for the way that both have gone meanwhile.
    /// </summary>
    const float FarthestReport = 12;

    /// <summary>Off: every peer hurts its copy by what it sees itself, so that only the server's counts.</summary>
    public bool ReplicateCollisions = true;

    /// <summary>Logs every step of a crash between two vehicles.</summary>
    public bool DebugNetworkCollisions;

    readonly ReportedWay reportedWay = new();

    static readonly CollisionLogger serverCollisionLogger = new(), collisionLogger = new();

    /// <summary>On the server: the vehicle that reported a crash, the other one, and what it cost each of them.</summary>
    public event CollisionReplicationEventHandler? OnServerVehicleCollision;

    /// <summary>In metres per second; faster hits aren't believed.</summary>
    protected virtual float TopSpeed => 100;

    /// <summary>On the server: another machine drives it.</summary>
    bool IsReported => NetworkServer.IsActive && NetworkObject.Owner is { IsLocal: false };

    float FastestHit => IsReported ? MathF.Min(TopSpeed, reportedWay.FastestHit) : TopSpeed;

    /// <summary>This peer has reported a crash of the two a moment ago, or heard of one.</summary>
    public static bool HasRecentVehicleCollision(Vehicle first, Vehicle second) => collisionLogger.HasRecentCollision(first.Object, second.Object);

    /// <summary>A vehicle has a channel of its own for what it has to say about a crash.</summary>
    void RegisterCollisionHandlers()
    {
        HcNetworkIdentity.RegisterHandler<CollisionReplicationMessage>(CollisionMessageType.ClientReplication, AllowedSender.Owner, OnCollisionReceivedServer);
        HcNetworkIdentity.RegisterHandler<CollisionProcessedMessage>(CollisionMessageType.ServerRejected, AllowedSender.Server, OnCollisionRejectedClient);
        HcNetworkIdentity.RegisterHandler<CollisionReplicationMessage>(CollisionMessageType.ServerReplication, AllowedSender.Server, OnCollisionReceivedClient);
        HcNetworkIdentity.RegisterHandler<CollisionProcessedMessage>(CollisionMessageType.ClientProcessed, AllowedSender.AnyClient, OnCollisionProcessedServer);
        HcNetworkIdentity.RegisterHandler<CollisionProcessedMessage>(CollisionMessageType.ServerProcessed, AllowedSender.Server, OnCollisionProcessedClient);
        if (Get<NetworkTransform>().OrNull() is { } place) place.OnFollowing += JudgeReport;
    }

    // ---- On the peer whose vehicle it is

    void ClientReplicateCollision(Vehicle other, CollisionDamageEvent impact)
    {
        if (HasRecentVehicleCollision(this, other))
        {
            Tell($"[Client] Blocked collision replication for {Name} because the collision has already been replicated / received.");
            return;
        }
        other.Get<NetworkTransform>().OrNull()?.Pause(LongestAnswer);
        Tell($"[Client] Replicating collision for {Name}.");
        collisionLogger.RegisterCollision(Object, other.Object);
        HcNetworkIdentity.SendMessageToServer(CollisionMessageType.ClientReplication, new CollisionReplicationMessage
        {
            VehicleNetId = other.NetworkObject.NetworkId,
            LocalImpactPoint = other.Transform.ToLocal(impact.Point),
            LocalImpactVelocity = Vector3.Transform(-impact.Velocity, Quaternion.Inverse(other.Transform.Rotation)),
            Velocity = other.Rigidbody.OrNull()?.Velocity ?? default,
            AngularVelocity = other.Rigidbody.OrNull()?.AngularVelocity ?? default,
        });
    }

    // ---- On the server

    void JudgeReport(NetworkTransformState state)
    {
        if (!IsReported) return;
        reportedWay.Note(state.Position, TopSpeed);
        state.Velocity = Maths.MoveTowards(default, state.Velocity, FastestHit);
    }

    /// <summary>Its driver is told to put it there.</summary>
    protected void ExpectAt(Vector3 position) => reportedWay.ExpectAt(position);

    public override void RpcMove(Vector3 position, Quaternion rotation)
    {
        ExpectAt(position);
        base.RpcMove(position, rotation);
    }

    protected virtual void OnCollisionReceivedServer(CollisionReplicationMessage message)
    {
        Vehicle? other = NetworkTools.FindLocalObject<Vehicle>(message.VehicleNetId);
        if (!other.Exists() || other == this) return;
        Tell($"[Server] Received network collision. Receiver: {Name}, instigator: {other.Name}");
        float way = NetworkObject.Owner.GetRttMs() * 0.001f * (SpeedOf(this) + SpeedOf(other));
        bool isPossible = reportedWay.IsBelieved && Vector3.Distance(Transform.Position, other.Transform.Position) <= FarthestReport + way;
        if (isPossible && !serverCollisionLogger.HasRecentCollision(Object, other.Object)) OnCollisionAcceptedServer(other, message);
        else OnCollisionRejectedServer(message);
    }

    static float SpeedOf(Vehicle vehicle) => vehicle.Rigidbody.OrNull()?.Velocity.Length() ?? 0;

    protected virtual void OnCollisionRejectedServer(CollisionReplicationMessage message)
    {
        Tell($"[Server] Rejected network collision. Receiver: {Name}");
        HcNetworkIdentity.SendMessageToOwner(CollisionMessageType.ServerRejected, new CollisionProcessedMessage { VehicleNetId = message.VehicleNetId });
    }

    protected virtual void OnCollisionAcceptedServer(Vehicle other, CollisionReplicationMessage message)
    {
        Tell($"[Server] Accepted collision replication. Receiver: {Name}, instigator: {other.Name}");
        serverCollisionLogger.RegisterCollision(Object, other.Object);
        float fastest = MathF.Max(TopSpeed, other.TopSpeed);
        message.LocalImpactVelocity = Maths.MoveTowards(default, message.LocalImpactVelocity, FastestHit + other.FastestHit);
        message.Velocity = Maths.MoveTowards(default, message.Velocity, fastest);
        Vector3 point = other.Transform.ToWorld(message.LocalImpactPoint);
        Vector3 velocity = Vector3.Transform(message.LocalImpactVelocity, other.Transform.Rotation);
        DamageEvent own = ServerReplicateCollision(this, other, point, -velocity), its = ServerReplicateCollision(other, this, point, velocity);

        bool isElsewhere = !(HasAuthority() && other.HasAuthority()) && other.NetworkObject.Owner != NetworkObject.Owner && other.Controller.Exists();
        if (isElsewhere)
        {
            (message.Damage, message.VehicleNetId) = (its.Damage, NetworkObject.NetworkId);
            Tell($"[Server] Sending collision replication to {other.Name}. Receiver: {Name}");
            other.HcNetworkIdentity.SendMessageToOwner(CollisionMessageType.ServerReplication, message);
        }
        else
        {
            Tell($"[Server] Owning both cars, opting-out early. Receiver: {Name}, instigator: {other.Name}");
            SendProcessedMessageToClient(new() { VehicleNetId = other.NetworkObject.NetworkId });
        }
        OnCollisionReplicatedServer(other, own, its);
    }

    protected virtual void OnCollisionReplicatedServer(Vehicle other, DamageEvent ownDamage, DamageEvent itsDamage)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(OnServerVehicleCollision)) listener(this, other, ownDamage, itsDamage);
    }

    static DamageEvent ServerReplicateCollision(Vehicle receiver, Vehicle instigator, Vector3 point, Vector3 velocity)
    {
        var hurt = new DamageEvent { Instigator = instigator, Damage = receiver.GetImpactDamage(point, velocity, instigator) };
        receiver.TakeDamage(hurt);
        return hurt;
    }

    /// <summary>The answer travels on the vehicle that reported, but comes from the peer of the one that it names.</summary>
    void OnCollisionProcessedServer(CollisionProcessedMessage message, Connection? from)
    {
        Vehicle? named = NetworkTools.FindLocalObject<Vehicle>(message.VehicleNetId);
        if (named.Exists() && (from is null or { IsLocal: true } || named.NetworkObject.Owner == from)) SendProcessedMessageToClient(message);
    }

    void SendProcessedMessageToClient(CollisionProcessedMessage message)
    {
        Tell($"[Server] Sending proccesed message to {Name}.");
        HcNetworkIdentity.SendMessageToOwner(CollisionMessageType.ServerProcessed, message);
    }

    // ---- On the peer of the one that was hit

    void OnCollisionReceivedClient(CollisionReplicationMessage message)
    {
        Vehicle? reporter = NetworkTools.FindLocalObject<Vehicle>(message.VehicleNetId);
        if (!reporter.Exists()) return;
        if (HasRecentVehicleCollision(this, reporter))
            Tell($"[Client] Ignoring collision replication simulation on {Name} because the collision has already been simulated.");
        else
        {
            collisionLogger.RegisterCollision(Object, reporter.Object);
            SimulateCollision(message, reporter);
            reporter.Get<NetworkTransform>().OrNull()?.UnPause();
            Tell($"[Client] Simulated collision for {Name}. ");
        }
        Tell($"[Client] Sending proccesed message. Receiver: {Name}, instigator: {reporter.Name}.");
        reporter.HcNetworkIdentity.SendMessageToServer(CollisionMessageType.ClientProcessed,
            new CollisionProcessedMessage { VehicleNetId = NetworkObject.NetworkId });
    }

    void SimulateCollision(CollisionReplicationMessage message, Vehicle reporter)
    {
        if (Rigidbody.Exists()) (Rigidbody.Velocity, Rigidbody.AngularVelocity) = (message.Velocity, message.AngularVelocity);
        var impact = new CollisionDamageEvent
        {
            Receiver = this,
            Instigator = reporter,
            Causer = reporter.Object,
            Damage = message.Damage,
            Point = Transform.ToWorld(message.LocalImpactPoint),
            Velocity = Vector3.Transform(message.LocalImpactVelocity, Transform.Rotation),
            HasContactPoint = true,
            IsSimulation = true,
        };
        Hit(impact, reporter);
        TakeDamage(impact);
    }

    // ---- Back on the peer that reported

    void OnCollisionProcessedClient(CollisionProcessedMessage message)
    {
        if (NetworkTools.FindLocalObject<Vehicle>(message.VehicleNetId).OrNull() is not { } other) return;
        Tell($"[Client] Replicated collision processed for {Name}. Instigator: {other.Name}");
        other.Get<NetworkTransform>().OrNull()?.UnPause();
    }

    void OnCollisionRejectedClient(CollisionProcessedMessage message)
    {
        if (NetworkTools.FindLocalObject<Vehicle>(message.VehicleNetId).OrNull() is not { } other) return;
        Tell($"[Client] Replicated collision rejected for {Name}.");
        other.Get<NetworkTransform>().OrNull()?.UnPause();
    }

    void Tell(string step)
    {
        if (DebugNetworkCollisions) Log.Info(step, this);
    }
}

public delegate void CollisionReplicationEventHandler(Vehicle receiver, Vehicle instigator, DamageEvent receiverDamage, DamageEvent instigatorDamage);
