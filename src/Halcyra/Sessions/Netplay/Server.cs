using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>
/// The server's half of a game: lets clients in, knows who plays, and takes everybody from scene to scene. What the game's
/// rules say about players is the affair of the <see cref="GameMode"/>.
/// </summary>
public sealed partial class Server : Component
{
    /// <summary>What a guest may take to introduce itself.</summary>
    const float PatienceInSeconds = 10;

    /// <summary>Whoever hasn't been heard for so long has lost the line, and may come back on a new one.</summary>
    const float LongestSilence = 2, SilenceCheckInterval = 0.1f;

    const float FarewellSeconds = 0.2f, MatchFarewellSeconds = 0.3f, LongestFarewellSeconds = 1;

    ServerSettings settings;
    SceneLoadCommand? sceneChange;

    /// <summary>None once the game is over.</summary>
    public static Server? Instance { get; private set; }

    /// <summary>A value: to change it, set it whole, which begins the mode anew.</summary>
    public ServerSettings Settings { get => settings; set => ChangeSettings(value); }

    public string GameModeId => settings.GameModeId;
    public string Scene => settings.Scene;
    public int MaxPlayers => settings.MaxPlayers;
    public MatchInfo? MatchInfo => settings.MatchInfo;
    public bool IsLanGame => MatchInfo is null;
    public int TickRate => NetplayManager.Instance.Tickrate;
    public bool IsChangingScenes { get; private set; }

    /// <summary>Set, it keeps out who hasn't been here before, and off the list of matches. Whoever has lost the line may always come back.</summary>
    public DisconnectReason ReasonToRefuse
    {
        get;
        set
        {
            field = value;
            if (MatchInfo is not null) Matches.IsOpen = value == DisconnectReason.None;
        }
    }

    public bool IsStopping { get; private set; }

    public event Action? OnStopping;

    /// <summary>Sets the handler of a message from clients. It may come before there is a server.</summary>
    public static void RegisterMessageHandler(short id, MessageHandler handler) => NetworkServer.Handlers.Set(id, handler);

    /// <summary>Nothing happens when the message has another handler by now.</summary>
    public static void UnregisterMessageHandler(short id, MessageHandler handler) => NetworkServer.Handlers.Remove(id, handler);

    public void Setup(ServerSettings newSettings) => settings = newSettings;

    protected override void OnCreate()
    {
        Instance = this;
        GameTypeManager.OnGameModeStarted += OnGameModeStarted;
    }

    protected override void OnRemoved()
    {
        GameTypeManager.OnGameModeStarted -= OnGameModeStarted;
        if (Instance == this) Instance = null;
    }

    protected override void Tick() => NetplayManager.Time = Clock.Time;

    internal void StartServer()
    {
        NetplayManager.Time = Clock.Time;
        RegisterMessageHandler(MessageType.ClientInfo, OnClientInfoReceived);
        RegisterMessageHandler(MessageType.ServerInfo, OnServerInfoRequested);
        RegisterMessageHandler(MessageType.SyncTime, OnTimeRequested);
        SafeStartGameMode();
        this.LogNetwork(NetworkLogLevel.Full, "Started.");
    }

    // ---- Modes and scenes

    /// <summary>Loads the scene again, with the mode of the new settings.</summary>
    public void ChangeSettings(ServerSettings newSettings)
    {
        settings = newSettings with { MatchInfo = settings.MatchInfo };
        SafeStartGameMode(forceSceneLoad: true);
    }

    public void ChangeGameMode(GameMode mode)
    {
        settings.GameMode = mode;
        SafeStartGameMode(forceSceneLoad: true);
    }

    /// <summary>Goes to the scene of the settings first, if the server isn't there.</summary>
    public void SafeStartGameMode(bool forceSceneLoad = false)
    {
        if (SceneManager.ActiveScene.Name == Scene && !forceSceneLoad)
        {
            StartGameMode();
            return;
        }
        this.LogNetwork(NetworkLogLevel.Informational, $"Transitioning to start scene \"{Scene}\"...");
        ChangeScene(Scene);
    }

    void StartGameMode()
    {
        if (GameTypeManager.GetGameMode(GameModeId).OrNull() is not { } template)
        {
            Log.Error(this.Tagged($"Could not start GameMode because no GameMode could be found for GameModeID \"{GameModeId}\"."), this);
            return;
        }
        this.LogNetwork(NetworkLogLevel.Full, $"Starting GameMode \"{template.Name}\"...");
        GameTypeManager.Instance.ActivateGameMode(template);
        this.LogNetwork(NetworkLogLevel.Full, $"GameMode \"{template.Name}\" started.");
    }

    public SceneLoadCommand? ChangeScene(string sceneName)
    {
        if (sceneName == "") Log.Error(this.Tagged("Can't change server scene because the provided scene name is empty."), this);
        else if (SceneManager.Instance.GetSceneInfo(sceneName).OrNull() is { } info) return ChangeScene(info);
        else Log.Error(this.Tagged($"Couldn't change to scene \"{sceneName}\" because it could not be found."), this);
        return null;
    }

    /// <summary>Takes every client along.</summary>
    public SceneLoadCommand? ChangeScene(SceneInfo? info)
    {
        if (!info.Exists())
        {
            Log.Error(this.Tagged("Could not change scenes because the provided scene info is null."), this);
            return null;
        }
        if (!info.IsAvailable)
        {
            Log.Error(this.Tagged($"Could not change scenes because \"{info.FileName}\" has no level."), this);
            return null;
        }
        IsChangingScenes = true;
        settings.Scene = info.FileName; // From now on clients are told where we are going.
        SetClientsNotReady();
        sceneChange = new(info);
        sceneChange.OnSceneChangeFinished += OnSceneChangeFinished;
        SceneManager.Instance.LoadScene(sceneChange);
        SendToAll(MessageType.SceneChangeStarted, new StringMessage(info.FileName));
        return sceneChange;
    }

    void OnSceneChangeFinished(SceneLoadCommand command)
    {
        if (command != sceneChange || !NetworkServer.IsActive) return;
        sceneChange = null;
        settings.Scene = SceneManager.ActiveScene.Name;
        IsChangingScenes = false;
        if (!GameMode.Instance.Exists()) SafeStartGameMode();
        if (NetworkClient.Connection is not null) NetplayManager.Instance.Client.OrNull()?.OnSceneChangedByServer();
        SendToAll(MessageType.SceneChangeFinished, new StringMessage(Scene));
    }

    // ---- The end

    /// <summary>Ends the game for everybody. Guests are told before.</summary>
    public void Stop(DisconnectReason reason)
    {
        if (IsStopping) return;
        IsStopping = true;
        Client.DisconnectReason = reason;
        if (MatchInfo is not null || clientInfos.Exists(client => !client.IsLocalClient)) StartRoutine(StopLater());
        else NetplayManager.DisconnectImmediate();
    }

    /// <remarks>On real time: a paused game must end too.</remarks>
    IEnumerator<Wait> StopLater()
    {
        this.LogNetwork(NetworkLogLevel.Full, "Disconnecting clients...");
        DisconnectClients(DisconnectReason.ServerClosing, excludeLocalClients: true);
        yield return Wait.UnscaledSeconds(FarewellSeconds);
        if (MatchInfo is not null)
        {
            DestroyMatch();
            yield return Wait.UnscaledSeconds(MatchFarewellSeconds);
        }
        NetplayManager.DisconnectImmediate();
    }

    public void DestroyMatch()
    {
        if (MatchInfo is null) return;
        this.LogNetwork(NetworkLogLevel.Full, "Destroying match...");
        var command = new DestroyMatchCommand(MatchInfo);
        command.OnMatchDestroyedSuccessfully += () => this.LogNetwork(NetworkLogLevel.Full, "Successfully destroyed match.");
        command.OnMatchDestroyFailed += () => this.LogNetwork(NetworkLogLevel.Full, "Failed to destroy match.");
        command.Start();
    }

    /// <summary>Everyone is still connected.</summary>
    internal void OnStop()
    {
        this.LogNetwork(NetworkLogLevel.Informational, "Stopping...");
        IsStopping = true;
        OnStopping.InvokeEach();
        DisconnectClients(DisconnectReason.ServerClosing, excludeLocalClients: true);
        UnregisterMessageHandler(MessageType.ClientInfo, OnClientInfoReceived);
        UnregisterMessageHandler(MessageType.ServerInfo, OnServerInfoRequested);
        UnregisterMessageHandler(MessageType.SyncTime, OnTimeRequested);
        if (!HalcyraCore.IsShuttingDown) LoadExitScene();
    }

    public void LoadExitScene()
    {
        if (GameState.Instance.Exists()) GameState.Instance.LoadExitScene();
        else SceneManager.Instance.LoadMainMenuScene();
    }

    // ---- Questions of clients

    void OnServerInfoRequested(MessageReader request) => Reply(request, new ServerInfoMessage
    {
        Name = settings.Name,
        Scene = Scene,
        GameModeId = GameModeId,
        MinPlayers = (byte)(settings.GameMode.OrNull()?.MinPlayers ?? 0),
        MaxPlayers = (byte)MaxPlayers,
        Tickrate = (byte)TickRate,
        IsPrivate = settings.IsPrivate,
    });

    void OnTimeRequested(MessageReader request) => Reply(request, new SyncTimeMessage { TimeStamp = NetplayManager.TimeStamp });

    static void Reply(MessageReader request, INetworkMessage answer) => request.Sender?.Send(message.Frame(request.Id, answer));
    static void SendToAll(short id, INetworkMessage told) => NetworkServer.SendToAll(message.Frame(id, told));
}
