using System.Numerics;
using Brakka.World;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

/// <summary>A mode with flags: it makes them, gives them to who asks first, and takes lost ones back to their base.</summary>
public abstract class FlagGameMode : BrakkaGameMode
{
    /// <summary>Lower down a flag is lost.</summary>
    public float FlagKillY = -100;

    /// <summary>Seconds that a flag may lie around.</summary>
    public float FlagIdleRespawnTime = 10;

    /// <summary>Metres from where the host sees a flag that a player's car may be, who says that he touched it.</summary>
    public float MaxPickupDistance = 15;

    readonly List<Flag> flags = [];

    public static new FlagGameMode? Instance => GameMode.Instance as FlagGameMode;

    public FlagGameState FlagGameState => (FlagGameState)GameState;
    public IReadOnlyList<Flag> Flags => flags;

    public Flag? GetFlag(BrakkaCar? carrier) => carrier.Exists() ? flags.Find(flag => flag.Carrier == carrier) : null;

    /// <summary>The first one to ask gets it.</summary>
    public void TryPickUp(Flag flag, BrakkaCar car)
    {
        if (RoundManager.IsRoundInProgress && !flag.IsCarried && car.IsAlive) flag.PickUp(car);
    }

    protected abstract void SpawnFlags();

    protected Flag? SpawnFlag(Flag? template, Transform? spawnPoint)
    {
        if (!template.Exists() || !spawnPoint.Exists())
        {
            Log.Warning("Could not spawn a flag: its template or its place is missing.", this);
            return null;
        }
        var flag = SceneObject.Instantiate(template, spawnPoint.Position, spawnPoint.Rotation, NetplayManager.Instance.NetworkRoot);
        flag.SpawnPoint = spawnPoint;
        flags.Add(flag);
        flag.OnPickedUp += OnFlagPickedUp;
        NetworkServer.Spawn(flag.Object);
        return flag;
    }

    /// <summary>Who needs help leaves his flag to the others: otherwise it would be the best way to keep it.</summary>
    protected override void RepositionPlayer(PlayerInfo player)
    {
        GetFlag((player.PlayerState as BrakkaPlayerState).OrNull()?.Car).OrNull()?.Drop();
        base.RepositionPlayer(player);
    }

    protected virtual void OnFlagPickedUp(Flag flag, BrakkaCar carrier) { }

    /// <summary>Its flag has just been dropped.</summary>
    protected virtual void OnFlagCarrierKilled(Flag flag, BrakkaPlayerState carrier, BrakkaPlayerState? instigator) { }

    protected override void OnRoundStartedInternal()
    {
        base.OnRoundStartedInternal();
        foreach (var flag in flags)
            if (flag.Exists()) NetworkServer.Destroy(flag.Object);
        flags.Clear();
        SpawnFlags();
    }

    /// <summary>Nobody takes one onto the podium. By then the network game may be over, and nobody would hear of it.</summary>
    protected override void OnRoundEndedInternal()
    {
        base.OnRoundEndedInternal();
        flags.ForEach(flag => flag.Drop());
    }

    protected override void Tick()
    {
        base.Tick();
        foreach (var flag in flags)
        {
            if (flag.IsCarried && !flag.Carrier.Exists()) flag.Drop(); // The car is gone.
            if (flag.IdleTime > FlagIdleRespawnTime || flag.Transform.Position.Y < FlagKillY) flag.Respawn();
        }
    }

    protected override void OnPlayerKilled(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags)
    {
        base.OnPlayerKilled(receiver, instigator, flags);
        if (GetFlag(receiver.Car).OrNull() is not { } flag) return;
        flag.Drop();
        OnFlagCarrierKilled(flag, receiver, instigator);
    }

    protected override void RegisterMessageHandlers()
    {
        base.RegisterMessageHandlers();
        Server.RegisterMessageHandler(MatchMessage.FlagPickedUp, OnFlagPickedUpRemotely);
        Server.RegisterMessageHandler(MatchMessage.DropFlag, OnFlagDroppedRemotely);
    }

    protected override void UnregisterMessageHandlers()
    {
        base.UnregisterMessageHandlers();
        Server.UnregisterMessageHandler(MatchMessage.FlagPickedUp, OnFlagPickedUpRemotely);
        Server.UnregisterMessageHandler(MatchMessage.DropFlag, OnFlagDroppedRemotely);
    }

    /// <summary>Counts only for the sender's own car, and near the flag.</summary>
    void OnFlagPickedUpRemotely(MessageReader received)
    {
        var message = received.Read<FlagPickedUpMessage>();
        var (flag, car) = (NetworkTools.FindLocalObject<Flag>(message.Flag), NetworkTools.FindLocalObject<BrakkaCar>(message.Car));
        if (!flag.Exists() || !car.Exists() || !car.Player.Exists() || car.Player.ClientInfo != Server.GetClientInfo(received.Sender)) return;
        if (Vector3.Distance(flag.Transform.Position, car.Transform.Position) <= MaxPickupDistance) TryPickUp(flag, car);
    }

    void OnFlagDroppedRemotely(MessageReader received)
    {
        var message = received.Read<DropFlagMessage>();
        var player = Server.GetClientInfo(received.Sender)?.GetPlayerInfoByControllerId(message.ControllerId)?.PlayerState as BrakkaPlayerState;
        GetFlag(player.OrNull()?.Car).OrNull()?.Drop();
    }
}
