using Halcyra.World;

namespace Halcyra.Sessions;

/// <summary>
/// The rules of a game. There is one only where the server runs: clients learn everything from the <see cref="GameState"/>
/// and the <see cref="PlayerState"/>s. A game derives its modes from it, and lists their templates in the mode database.
/// </summary>
[InitialisedAtStart]
public abstract partial class GameMode : Component, IDatabaseRecord
{
    static readonly ConCommand kill = new("kill", KillPlayer, "Kills the player", ConFlags.ServerOnly);
    static readonly ConCommand god = new("god", ToggleGodMode, "Toggles god mode", ConFlags.Cheat);
    static readonly BoolConVar cheats = new("sv_cheats", false, "Toggles cheating.", ConFlags.ServerOnly, onChanged: (_, isOn) => RefuseCheats(isOn));

    [Setting, PermanentId] int numId;

    /// <summary>By which settings and messages name the mode.</summary>
    public new string Id = "NewGameMode";

    public string DisplayName = "New game mode";

    public GameModeAccessibility Accessibility = new();
    public int MinPlayers = 1;

    /// <summary>In a running mode: that of the server's settings.</summary>
    public int MaxPlayers = 8;

    public GameState? GameStateTemplate;

    /// <summary>None: those of the netplay manager.</summary>
    public PlayerState? PlayerStateTemplate;
    public PlayerController? PlayerControllerTemplate;

    /// <summary>The running mode.</summary>
    public static GameMode? Instance { get; private set; }

    /// <summary>What players call it.</summary>
    public override string Name { get => DisplayName; set => DisplayName = value; }

    /// <summary>By which levels and saved matches know the mode.</summary>
    public virtual int NumId { get => numId; set => numId = value; }

    public bool HasInitialized { get; private set; }
    public Server Server { get; private set; } = null!;
    public GameState GameState { get; private set; } = null!;

    /// <summary>What the level says about itself, and what it says to this mode.</summary>
    public WorldSettings GlobalWorldSettings { get; private set; } = null!;
    public GameModeWorldSettings? WorldSettings { get; private set; }

    public IReadOnlyList<ClientInfo> ClientInfos => Server.ClientInfos;
    public IReadOnlyList<PlayerInfo> PlayerInfos => Server.PlayerInfos;
    public IReadOnlyList<PlayerState> Players => GameState.Players;
    public IReadOnlyList<PlayerState> LocalPlayers => GameState.LocalPlayers;
    public IReadOnlyList<PlayerState> BotPlayers => GameState.BotPlayers;
    public IReadOnlyList<PlayerState> HumanPlayers => GameState.HumanPlayers;

    public static bool AreCheatsEnabled { get => cheats; set => cheats.Value = value; }

    public static double SyncedRealTime => Clock.RealTime;

    protected override void OnCreate()
    {
        Instance = this;
        GlobalWorldSettings = World.WorldSettings.Instance.OrNull() ?? SceneObject.Create("World").Add<WorldSettings>();
        SetGameModeWorldSettings(GetGameModeWorldSettings(GlobalWorldSettings));
        Server = Server.Instance!;
        MaxPlayers = Server.MaxPlayers;
        AreCheatsEnabled = false;
        RegisterMessageHandlers();
        Initialize();
        GameState = CreateGameState();
        ConfigureGameState();
        Server.OnStopping += Stop;
    }

    /// <summary>Before the game state is made.</summary>
    protected virtual void Initialize() { }

    /// <summary>The settings that the level has for this mode, if any.</summary>
    protected abstract GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings settings);

    protected virtual void SetGameModeWorldSettings(GameModeWorldSettings? settings) => WorldSettings = settings;

    protected virtual GameState CreateGameState() => SceneObject.Instantiate(GameStateTemplate!, NetplayManager.Instance.NetworkRoot);

    protected virtual void ConfigureGameState()
    {
        GameState.MinPlayers = MinPlayers;
        GameState.MaxPlayers = MaxPlayers;
        GameState.OnPawnAdd += OnPawnCreatedInternal;
        GameState.OnPawnRemoved += OnPawnDestroyedInternal;
    }

    protected override void OnStart()
    {
        GameState.Object.IsActive = true;
        Runtime.Networking.NetworkServer.Spawn(GameState.Object);
        HasInitialized = true;
        Server.OnClientJoined += OnClientJoined;
        Server.OnClientReady += OnClientReady;
        Server.OnClientLeft += OnClientLeft;
        Server.OnPlayerJoined += OnPlayerJoined;
        Server.OnPlayerLeft += OnPlayerLeft;
        Server.OnPlayerReady += OnPlayerReady;
        TakeInPlayers();
    }

    /// <summary>Those who came with the server from the scene before.</summary>
    void TakeInPlayers()
    {
        foreach (var player in PlayerInfos.ToArray())
        {
            if (player.PlayerState.Exists()) continue;
            OnPlayerJoined(player);
            if (player.ClientInfo.IsReady) OnPlayerReady(player);
        }
    }

    protected override void Tick() => UpdateBotQuota();

    /// <summary>The server stops.</summary>
    protected virtual void Stop() { }

    protected override void OnRemoved()
    {
        if (Instance == this) Instance = null;
        if (Server.Exists())
        {
            Server.OnStopping -= Stop;
            Server.OnClientJoined -= OnClientJoined;
            Server.OnClientReady -= OnClientReady;
            Server.OnClientLeft -= OnClientLeft;
            Server.OnPlayerJoined -= OnPlayerJoined;
            Server.OnPlayerLeft -= OnPlayerLeft;
            Server.OnPlayerReady -= OnPlayerReady;
        }
        UnregisterMessageHandlers();
    }

    /// <summary>Changes damage before it counts.</summary>
    public virtual void ModifyDamage(DamageEvent damage) { }

    static void RefuseCheats(bool isOn)
    {
        if (!isOn || HalcyraCore.IsDevelopmentBuild) return;
        Console.Print(LogMessageType.Warning, "Cheating disallowed in non-development build.");
        AreCheatsEnabled = false;
    }

    static void KillPlayer() => GetLocalPawn().OrNull()?.Die();

    static void ToggleGodMode()
    {
        if (GetLocalPawn().OrNull() is { } pawn) pawn.IsGodModeEnabled = !pawn.IsGodModeEnabled;
    }

    static Pawn? GetLocalPawn() => Instance.OrNull()?.LocalPlayers.FirstOrDefault().OrNull()?.Controller.OrNull()?.Pawn.OrNull();
}
