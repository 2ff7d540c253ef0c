using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

public delegate void PawnPossessionChangedHandler(PlayerState player, Pawn? newPawn, Pawn? oldPawn);

/// <summary>
/// What everybody knows about one player or bot. A game derives its own: its fields take the dirty bits from
/// <see cref="FreeBitIndex"/> on, and it decides what a player's profile tells the server.
/// </summary>
public class PlayerState : NetworkBehaviour
{
    public const uint IdBitMask = 1, NumIdBitMask = 2, ControllerIdBitMask = 4, NameBitMask = 8;
    public const uint IsBotBitMask = 16, IsHostBitMask = 32, HasFinishedJoiningBitMask = 64, PawnNetIdBitMask = 128;
    public const int FreeBitIndex = 8;

    string id = "", name = "";
    uint numId, pawnNetId;
    short controllerId;
    bool isBot, isHost, hasFinishedJoining, hasInitialized, hasFiredFinishedJoining;

    /// <summary>That of the player's profile, or the bot's name.</summary>
    public new string Id { get => id; set => SetId(value, isReplication: false); }

    /// <summary>Given by the server, counted from 1.</summary>
    public uint NumId { get => numId; set => SetNumId(value, isReplication: false); }

    public short ControllerId { get => controllerId; set => SetControllerId(value, isReplication: false); }

    /// <summary>What others call the player. It may have colours between carets.</summary>
    public override string Name { get => name; set => SetName(value, isReplication: false); }

    public bool IsBot { get => isBot; set => SetIsBot(value, isReplication: false); }
    public bool IsHost { get => isHost; set => SetIsHost(value, isReplication: false); }

    /// <summary>The server has the player's profile.</summary>
    public bool HasFinishedJoining { get => hasFinishedJoining; set => SetHasFinishedJoining(value, isReplication: false); }

    /// <summary>The network id of the player's pawn; 0 for none.</summary>
    public uint PawnNetId { get => pawnNetId; set => SetPawnNetId(value, isReplication: false); }

    /// <summary>The player of this device.</summary>
    public bool IsLocalPlayer { get; private set; }

    /// <summary>This peer drives the player: its own, or a bot on the server.</summary>
    public bool IsLocallyControlled { get; private set; }

    /// <summary>The server's records; none elsewhere.</summary>
    public PlayerInfo? PlayerInfo { get; private set; }
    public ClientInfo? ClientInfo => PlayerInfo?.ClientInfo;

    public PlayerController? Controller { get; private set; }

    public event PawnPossessionChangedHandler? OnPawnChanged;
    public event Action<PlayerState>? OnFinishedJoining;

    protected override void OnCreate() => CreateController();

    /// <summary>Copies what the server knows about the player.</summary>
    internal void TakeOver(PlayerInfo player)
    {
        PlayerInfo = player;
        Id = player.Id;
        NumId = player.NumId;
        Name = player.Name;
        ControllerId = player.ControllerId;
        IsBot = player.IsBot;
        IsHost = player.ClientInfo.IsLocalClient && !player.IsBot;
        Object.Name = player.Name;
    }

    void CreateController()
    {
        var mode = NetworkServer.IsActive ? GameMode.Instance : GameTypeManager.GetGameMode(Client.Instance.OrNull()?.ServerInfo?.GameModeId ?? "");
        if (!mode.Exists())
        {
            Log.Warning("Could not create controller because the game mode could not be determined.", this);
            return;
        }
        Controller = mode.CreatePlayerController(this);
        if (Controller.Exists()) Controller.OnPossessionChanged += OnPossessPawn;
    }

    // ---- Start and end

    protected override void OnStartServer() => InitializeInternal();

    protected override void OnStartClient()
    {
        if (!NetworkServer.IsActive) InitializeInternal();
    }

    void InitializeInternal()
    {
        Object.Name = $"Player_{numId}_{name}";
        IsLocalPlayer = id == Client.Instance.OrNull()?.PlayerId;
        IsLocallyControlled = IsLocalPlayer || isBot && NetworkServer.IsActive;
        if (GameState.Instance.OrNull() is { } game) game.AddPlayerState(this);
        else Log.Warning($"Could not register player \"{name}\" because no GameState could be found.", this);
        Initialize();
        hasInitialized = true;
        if (pawnNetId != 0) SetPawnNetId(pawnNetId, isReplication: false);
        if (hasFinishedJoining) FireHasFinishedJoining();
    }

    /// <summary>Once on every peer, when the player is known there.</summary>
    protected virtual void Initialize() { }

    protected override void OnNetworkDestroy()
    {
        if (!HalcyraCore.IsShuttingDown) GameState.Instance.OrNull()?.RemovePlayerState(this);
    }

    void FireHasFinishedJoining()
    {
        if (!hasInitialized || hasFiredFinishedJoining) return;
        hasFiredFinishedJoining = true;
        OnFinishedJoining.InvokeEach(this);
    }

    // ---- The pawn

    void OnPossessPawn(Pawn? newPawn, Pawn? oldPawn)
    {
        if (NetworkServer.IsActive) Server.Instance.OrNull()?.SetPlayerPawn(this, newPawn, oldPawn);
        OnPawnChanged?.Invoke(this, newPawn, oldPawn);
    }

    public void SetPawnNetId(uint value, bool isReplication)
    {
        pawnNetId = value;
        if (!isReplication) SetDirtyBit(PawnNetIdBitMask);
        if (!hasInitialized && !NetworkServer.IsActive) return;
        if (NetworkTools.FindLocalObject<Pawn>(value).OrNull() is { } pawn) Controller.OrNull()?.Possess(pawn);
    }

    // ---- Values

    public virtual void SetId(string value, bool isReplication) => Set(ref id, value, IdBitMask, isReplication);
    public virtual void SetNumId(uint value, bool isReplication) => Set(ref numId, value, NumIdBitMask, isReplication);
    public virtual void SetControllerId(short value, bool isReplication) => Set(ref controllerId, value, ControllerIdBitMask, isReplication);
    public virtual void SetName(string value, bool isReplication) => Set(ref name, value, NameBitMask, isReplication);
    public virtual void SetIsBot(bool value, bool isReplication) => Set(ref isBot, value, IsBotBitMask, isReplication);
    public virtual void SetIsHost(bool value, bool isReplication) => Set(ref isHost, value, IsHostBitMask, isReplication);

    public void SetHasFinishedJoining(bool value, bool isReplication)
    {
        if (hasFinishedJoining == value) return;
        Set(ref hasFinishedJoining, value, HasFinishedJoiningBitMask, isReplication);
        if (value && !isReplication) FireHasFinishedJoining();
    }

    void Set<T>(ref T field, T value, uint bit, bool isReplication)
    {
        field = value;
        if (!isReplication) SetDirtyBit(bit);
    }

    // ---- Replication

    public bool HasDirtyBit(uint bit) => HasDirtyBit(DirtyBits, bit);
    public static bool HasDirtyBit(uint mask, uint bit) => (mask & bit) != 0;

    protected sealed override bool OnSerialize(MessageWriter writer, bool isInitial)
    {
        writer.WritePacked(DirtyBits);
        return OnSerializeInternal(writer, isInitial);
    }

    protected sealed override void OnDeserialize(MessageReader reader, bool isInitial)
    {
        uint dirtyBits = reader.ReadPackedUInt32();
        bool hadFinishedJoining = hasFinishedJoining;
        OnDeserializeInternal(reader, isInitial, dirtyBits);
        if (hasFinishedJoining && !hadFinishedJoining) FireHasFinishedJoining();
    }

    /// <summary>Derived classes write their fields behind those of the base.</summary>
    /// <returns>False when nothing had to be written.</returns>
    protected virtual bool OnSerializeInternal(MessageWriter writer, bool isInitial)
    {
        uint written = isInitial ? uint.MaxValue : DirtyBits;
        if (HasDirtyBit(written, IdBitMask)) writer.Write(id);
        if (HasDirtyBit(written, NumIdBitMask)) writer.WritePacked(numId);
        if (HasDirtyBit(written, ControllerIdBitMask)) writer.Write(controllerId);
        if (HasDirtyBit(written, NameBitMask)) writer.Write(name);
        if (HasDirtyBit(written, IsBotBitMask)) writer.Write(isBot);
        if (HasDirtyBit(written, IsHostBitMask)) writer.Write(isHost);
        if (HasDirtyBit(written, HasFinishedJoiningBitMask)) writer.Write(hasFinishedJoining);
        if (HasDirtyBit(written, PawnNetIdBitMask)) writer.WritePacked(pawnNetId);
        return (written & ((1 << FreeBitIndex) - 1)) != 0;
    }

    protected virtual void OnDeserializeInternal(MessageReader reader, bool isInitial, uint dirtyBits)
    {
        uint read = isInitial ? uint.MaxValue : dirtyBits;
        if (HasDirtyBit(read, IdBitMask)) SetId(reader.ReadString(), isReplication: true);
        if (HasDirtyBit(read, NumIdBitMask)) SetNumId(reader.ReadPackedUInt32(), isReplication: true);
        if (HasDirtyBit(read, ControllerIdBitMask)) SetControllerId(reader.ReadInt16(), isReplication: true);
        if (HasDirtyBit(read, NameBitMask)) SetName(reader.ReadString(), isReplication: true);
        if (HasDirtyBit(read, IsBotBitMask)) SetIsBot(reader.ReadBool(), isReplication: true);
        if (HasDirtyBit(read, IsHostBitMask)) SetIsHost(reader.ReadBool(), isReplication: true);
        if (HasDirtyBit(read, HasFinishedJoiningBitMask)) hasFinishedJoining = reader.ReadBool();
        if (HasDirtyBit(read, PawnNetIdBitMask)) SetPawnNetId(reader.ReadPackedUInt32(), isReplication: true);
    }

    // ---- Profiles

    /// <summary>On the player's device: what the server must know of the profile.</summary>
    public virtual void SerializePlayerProfile(MessageWriter writer) { }

    /// <summary>On the server: reads exactly what the other side wrote. Trust nothing in it.</summary>
    public virtual void DeserializePlayerProfile(MessageReader reader) { }

    /// <summary>On the server: makes up a profile for a bot.</summary>
    public virtual void DeserializeBotPlayerProfile() { }
}
