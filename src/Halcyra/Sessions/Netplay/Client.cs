using Halcyra.Storage;
using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>
/// The client's half of a game, a host's own player included: introduces the player, follows the server from scene to
/// scene, and knows in the end why it ended.
/// </summary>
public sealed partial class Client : Component
{
    static readonly MessageWriter message = new();

    /// <summary>A client that shows the server's scene already keeps it, instead of loading it once more.</summary>
    public bool SkipInitialSceneLoad;

    SceneLoadCommand? sceneLoadCommand;
    bool initialSceneLoaded, hasBeenAcceptedByServer, isReplaced;

    /// <summary>Why the last game ended. Whoever tells the player sets it back to none.</summary>
    public static DisconnectReason DisconnectReason { get; set; }

    /// <summary>What last went wrong on the way to the server.</summary>
    public static NetworkError Error { get; set; }

    /// <summary>The public match that the player lost the line to: once it has begun, no list shows it. He forgets it when he begins another game.</summary>
    public static ulong? LostMatch { get; private set; }

    public static Client? Instance => NetplayManager.Instance.OrNull()?.Client;

    /// <summary>None for direct and offline games.</summary>
    public MatchInfo? MatchInfo { get; private set; }

    public ServerInfo? ServerInfo { get; private set; }
    /// <summary>By which the server knows the player of this device.</summary>
    public string PlayerId { get; private set; } = "";

    public bool HasStarted { get; private set; }
    public bool IsLanGame => MatchInfo is null;

    /// <summary>None until the server answers.</summary>
    public Connection? Connection => NetworkClient.Connection;

    /// <summary>Milliseconds to the server and back.</summary>
    public int Ping => Connection.GetRttMs();
    public int TickRate => NetplayManager.Instance.Tickrate;

    public event Action<DisconnectReason>? OnStopping;
    public event Action<ServerInfo>? OnServerInfoUpdated;

    /// <summary>Sets the handler of a message from the server. It may come before there is a client.</summary>
    public static void RegisterMessageHandler(short id, MessageHandler handler) => NetworkClient.Handlers.Set(id, handler);

    /// <summary>Nothing happens when the message has another handler by now.</summary>
    public static void UnregisterMessageHandler(short id, MessageHandler handler) => NetworkClient.Handlers.Remove(id, handler);

    public void Setup(MatchInfo? match) => MatchInfo = match;

    protected override void OnCreate() => (DisconnectReason, LostMatch) = (DisconnectReason.None, null);

    internal void StartClient()
    {
        if (HasStarted)
        {
            Log.Warning(this.Tagged("Tried to start client but the client has already started!"), this);
            return;
        }
        HasStarted = true;
        RegisterMessageHandler(MessageType.ClientAccepted, _ => OnAcceptedByServer());
        RegisterMessageHandler(MessageType.ClientDisconnected, OnDisconnectedWithReason);
        RegisterMessageHandler(MessageType.ServerInfo, OnServerInfoReceived);
        RegisterMessageHandler(MessageType.SceneChangeStarted, OnServerSceneChangeStarted);
        RegisterMessageHandler(MessageType.SceneChangeFinished, OnServerSceneChangeFinished);
        RegisterMessageHandler(MessageType.SyncTime, OnServerTimeReceived);
        this.LogNetwork(NetworkLogLevel.Full, "Started.");
    }

    // ---- Joining

    internal void OnConnected()
    {
        this.LogNetwork(NetworkLogLevel.Informational, "Connected to server.");
        StartRoutine(Introduce());
    }

    /// <summary>The profile of a player who joins at the start of the program may still be on its way.</summary>
    IEnumerator<Wait> Introduce()
    {
        while (PlayerProfile.Main is null) yield return Wait.Frame;
        var introduction = new ClientInfoMessage { MatchNodeId = MatchInfo?.NodeId ?? 0, Tickrate = (byte)TickRate };
        PlayerId = PlayerProfile.Main.PlayerId;
        introduction.Players.Add((0, PlayerId, PlayerProfile.Main.PlayerName));
        Send(MessageType.ClientInfo, introduction);
    }

    void OnAcceptedByServer()
    {
        hasBeenAcceptedByServer = true;
        this.LogNetwork(NetworkLogLevel.Full, "Accepted by server.");
        RequestServerInfo();
    }

    void RequestServerInfo()
    {
        this.LogNetwork(NetworkLogLevel.Full, "Requesting server info...");
        Send(MessageType.ServerInfo, new EmptyMessage());
    }

    void OnServerInfoReceived(MessageReader received)
    {
        ServerInfo = new(received.Read<ServerInfoMessage>());
        OnServerInfoUpdated.InvokeEach(ServerInfo);
        if (!hasBeenAcceptedByServer)
        {
            Log.Warning(this.Tagged("Received server info before being accepted by the server."), this);
            return;
        }
        string scene = SceneManager.ActiveScene.Name;
        this.LogNetwork(NetworkLogLevel.Full, $"Server info updated. Server scene is \"{ServerInfo.Scene}\", client scene is \"{scene}\".");
        bool mustLoad = !initialSceneLoaded && !SkipInitialSceneLoad && !NetworkServer.IsActive;
        if (sceneLoadCommand is not null || Server.Instance.OrNull() is { IsChangingScenes: true }) return; // It asks again in the new scene.
        if (scene == ServerInfo.Scene && !mustLoad) SetReady();
        else if (!NetworkServer.IsActive) ChangeScene(ServerInfo.Scene);
    }

    void SetReady()
    {
        if (NetworkClient.IsReady) return;
        NetworkClient.SetReady();
        if (!NetworkClient.IsReady) return; // Another scene is about to come.
        this.LogNetwork(NetworkLogLevel.Full, "Connection set to ready.");
        if (!NetworkServer.IsActive) PollTime();
        GameState.Instance.OrNull()?.DelayFireClientReadyEvent();
    }

    // ---- Following the server

    void OnServerSceneChangeStarted(MessageReader received)
    {
        string scene = received.Read<StringMessage>().Value;
        if (NetworkServer.IsActive) return;
        if (scene == "") Log.Warning(this.Tagged("Received a scene change message but the scene name is empty."), this);
        else if (SceneManager.Instance.GetSceneInfo(scene).OrNull() is { } info) ChangeScene(new SceneLoadCommand(info) { AutoActivateScene = false });
        else Log.Warning(this.Tagged($"Can't load server scene \"{scene}\" because it does not exist on this client."), this);
    }

    void OnServerSceneChangeFinished(MessageReader received)
    {
        string scene = received.Read<StringMessage>().Value;
        if (NetworkServer.IsActive) return;
        if (sceneLoadCommand is null)
        {
            ChangeScene(scene);
            return;
        }
        string loading = sceneLoadCommand.SceneInfo.FileName;
        if (loading != scene)
            Log.Warning(this.Tagged($"The server finished switching to scene \"{scene}\" but this client is switching to scene \"{loading}\". "
                + $"Scene mismatch will be fixed after scene \"{loading}\" is activated."), this);
        sceneLoadCommand.AutoActivateScene = true;
    }

    public void ChangeScene(string scene)
    {
        if (SceneManager.Instance.GetSceneInfo(scene).OrNull() is { } info) ChangeScene(new SceneLoadCommand(info));
        else Log.Warning(this.Tagged($"Unable to change scene to \"{scene}\" because no scene info could be found."), this);
    }

    public void ChangeScene(SceneLoadCommand command)
    {
        initialSceneLoaded = true;
        if (sceneLoadCommand is not null)
        {
            Log.Warning(this.Tagged("Scene change invoked but a scene is already loading. Ignoring."), this);
            return;
        }
        sceneLoadCommand = command;
        command.OnSceneChangeFinished += OnSceneChangeFinished;
        SceneManager.Instance.LoadScene(command);
    }

    void OnSceneChangeFinished(SceneLoadCommand command)
    {
        sceneLoadCommand = null;
        if (Connection is not null) OnSceneChangedByServer();
    }

    internal void OnSceneChangedByServer()
    {
        this.LogNetwork(NetworkLogLevel.Full, $"Client scene changed to \"{SceneManager.ActiveScene.Name}\" by server.");
        if (hasBeenAcceptedByServer) RequestServerInfo();
    }

    internal void OnNotReady() => this.LogNetwork(NetworkLogLevel.Full, "Connection set to not-ready by the server.");

    // ---- The end

    /// <summary>The player leaves.</summary>
    public void Stop()
    {
        DisconnectReason = DisconnectReason.ManualStop;
        NetplayManager.DisconnectImmediate();
    }

    /// <summary>The player joins another game at once, so there is no need to go back to the menu.</summary>
    internal void StopForAnother()
    {
        isReplaced = true;
        Stop();
    }

    /// <summary>A host knows by itself why it ends, also when it does so before its own player was let in.</summary>
    void OnDisconnectedWithReason(MessageReader received)
    {
        if (NetworkServer.IsActive) return;
        var reason = (DisconnectReason)received.Read<IntegerMessage>().Value;
        DisconnectReason = Enum.IsDefined(reason) ? reason : DisconnectReason.Unknown;
        NetplayManager.DisconnectImmediate();
    }

    internal void OnError(NetworkError error)
    {
        Log.Error($"Disconnected due to a network error. Error code: {(int)error}");
        Error = error;
        DisconnectReason = error switch
        {
            NetworkError.TimedOut or NetworkError.Unreachable => DisconnectReason.TimedOut,
            NetworkError.Full => DisconnectReason.ServerFull,
            _ => DisconnectReason.Error,
        };
        if (DisconnectReason == DisconnectReason.TimedOut && ServerInfo is { IsPrivate: false }) LostMatch = MatchInfo?.MatchId;
    }

    internal void OnStop()
    {
        if (DisconnectReason == DisconnectReason.None) DisconnectReason = DisconnectReason.Unknown;
        Log.Info($"Disconnected from server. Reason: {(DisconnectReason == DisconnectReason.Error ? $"Error ({Error})" : DisconnectReason)}");
        OnStopping.InvokeEach(DisconnectReason);
        if (!NetworkServer.IsActive && !isReplaced && !HalcyraCore.IsShuttingDown) LoadFallbackScene();
    }

    public void LoadFallbackScene()
    {
        if (!initialSceneLoaded && SceneManager.ActiveScene.Name == SceneManager.Instance.MainMenuScene.OrNull()?.FileName) return;
        if (GameState.Instance.Exists() && sceneLoadCommand is null) GameState.Instance.LoadExitScene();
        else SceneManager.Instance.LoadMainMenuScene();
    }

    static void Send(short id, INetworkMessage told) => NetworkClient.Connection?.Send(message.Frame(id, told));
}
