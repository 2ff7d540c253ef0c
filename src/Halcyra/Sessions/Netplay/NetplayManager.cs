using Halcyra.World;
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>
/// Starts and ends every game: also one against bots alone, which is a host that nobody else can join. Knows the templates
/// of what a game needs, and the clock that all its peers share.
/// </summary>
[InitialisedAtStart]
public partial class NetplayManager : Manager<NetplayManager>
{
    public static readonly LogCategory Lc = new("netplay", "Netplay");

    public NetworkLogLevel LogLevel;

    public HcNetworkManager? NetworkManagerTemplate;
    public Server? ServerTemplate;
    public Client? ClientTemplate;

    /// <summary>For modes that name none of their own.</summary>
    public PlayerState? DefaultPlayerStateTemplate;
    public PlayerController? DefaultPlayerControllerTemplate;

    public string ServerName = "Game server";
    public int DefaultPort = 7777;
    public string DefaultIp = "localhost";

    /// <summary>Separates the matches of this game from those of others on the same service.</summary>
    public int MatchmakingRequestDomain = 1;

    /// <summary>Network ticks a second.</summary>
    [Setting] int tickrate = 20;

    /// <summary>How many ticks other players are shown late, if the time isn't set by hand.</summary>
    public int InterpolationBufferSize = 2;
    public bool AutoConfigureInterpolationTime = true;
    [Setting] float interpolationTime = 0.1f;

    public static event Action? OnServerStarted;
    public static event Action? OnServerStopped;
    public static event Action? OnClientStarted;
    public static event Action? OnClientStopped;

    public HcNetworkManager NetworkManager { get; private set; } = null!;

    /// <summary>Holds the networked objects of the scene, and goes with it.</summary>
    public Transform NetworkRoot { get; private set; } = null!;

    public Server? Server => NetworkManager.OrNull()?.Server;
    public Client? Client => NetworkManager.OrNull()?.Client;

    public int Tickrate => tickrate;
    public float TickrateSec => 1f / tickrate;

    /// <summary>How late received states are shown, in seconds.</summary>
    public float InterpolationTime { get => interpolationTime; set => interpolationTime = Math.Max(value, 0); }

    public static bool IsConnected => Runtime.Networking.NetworkManager.IsActive;

    /// <summary>The clock of the network game in seconds: the server's, which clients follow.</summary>
    public static double Time { get; set; }

    /// <summary>The same in whole milliseconds.</summary>
    public static ulong TimeStamp => (ulong)(Time * 1000);

    protected override void AwakeManager()
    {
        WarnOfMissing(NetworkManagerTemplate, ServerTemplate, ClientTemplate, DefaultPlayerControllerTemplate, DefaultPlayerStateTemplate);
        if (AutoConfigureInterpolationTime) interpolationTime = TickrateSec * InterpolationBufferSize;
        NetworkManager = NetworkManagerTemplate.Exists()
            ? SceneObject.Instantiate(NetworkManagerTemplate, Transform)
            : SceneObject.Create("NetworkManager", Transform).Add<HcNetworkManager>();
        HcNetworkManager.OnServerStarted += static () => OnServerStarted.InvokeEach();
        HcNetworkManager.OnServerStopped += static () => OnServerStopped.InvokeEach();
        HcNetworkManager.OnClientStarted += static () => OnClientStarted.InvokeEach();
        HcNetworkManager.OnClientStopped += static () => OnClientStopped.InvokeEach();
    }

    protected override void OnSceneChanged() =>
        NetworkRoot = HalcyraCore.Instance.TransientRoot.CreateChild("Networking", skipIfAlreadyExists: true);

    /// <param name="isOpen">Others can join directly, without a match of the match service.</param>
    public void StartHost(ServerSettings settings, bool isOpen = false)
    {
        if (!CanStart() || CreateServer(settings).OrNull() is not { } server) return;
        HcDebug.Log(Lc, $"Starting host {PlaceOf(settings, isOpen)}...");
        (NetworkManager.Port, NetworkManager.IsOffline) = (settings.Port, !isOpen);
        NetworkManager.StartHost(server, CreateClient(settings.MatchInfo));
    }

    /// <inheritdoc cref="StartHost"/>
    public void StartDedicatedServer(ServerSettings settings, bool isOpen = false)
    {
        if (!CanStart() || CreateServer(settings).OrNull() is not { } server) return;
        HcDebug.Log(Lc, $"Starting dedicated server {PlaceOf(settings, isOpen)}...");
        (NetworkManager.Port, NetworkManager.IsOffline) = (settings.Port, !isOpen);
        NetworkManager.StartServer(server);
    }

    public void StartClient(MatchInfo match) => StartClient(match, match.Address, match.Port);

    public void StartClient(string address, int port) => StartClient(null, address, port);

    /// <summary>Asks the match service for a match, and hands over the settings that begin it.</summary>
    public static CreateMatchCommand CreateMatch(ServerSettings settings, Action<ServerSettings>? onSuccess, Action<string>? onFailure = null)
    {
        var command = new CreateMatchCommand(settings);
        command.OnMatchCreationFailed += onFailure;
        command.OnMatchCreationSuccessful += onSuccess;
        command.Start();
        return command;
    }

    /// <summary>For trying out the scene that is open.</summary>
    public static ServerSettings GenerateTestServerSettings()
    {
        var settings = ServerSettings.GetDefault();
        settings.Scene = SceneManager.ActiveScene.Name;
        var mode = WorldSettings.Instance.OrNull()?.DefaultGameMode.OrNull()
            ?? SceneManager.Instance.ActiveSceneInfo.OrNull()?.GetSupportedGameModes().FirstOrDefault();
        if (mode.Exists()) settings.GameMode = mode;
        return settings;
    }

    /// <summary>Ends the game because the player wants it. Guests of a host are told first.</summary>
    public static void Disconnect()
    {
        if (Instance.Server.OrNull() is { } server) server.Stop(DisconnectReason.ManualStop);
        else if (Instance.Client.OrNull() is { } client) client.Stop();
    }

    /// <summary>Ends at once whatever runs.</summary>
    public static void DisconnectImmediate() => Instance.NetworkManager.Stop();

    public void KickPlayer(PlayerState player) => Server.OrNull()?.DisconnectPlayer(player, DisconnectReason.PlayerKicked);

    void StartClient(MatchInfo? match, string address, int port)
    {
        if (NetworkServer.IsActive)
        {
            LogError("Can't start client: server already running.");
            return;
        }
        HcDebug.Log(Lc, $"Connecting as client to {address}:{port}...");
        Client.OrNull()?.StopForAnother();
        NetworkManager.FinishStop();
        if (CreateClient(match).OrNull() is { } client) NetworkManager.StartClient(client, address, port);
    }

    static string PlaceOf(ServerSettings settings, bool isOpen) =>
        settings.MatchInfo is { } match ? $"on {match.Address}:{match.Port}" : isOpen ? $"on port {settings.Port}" : "that nobody can join";

    /// <summary>Asked before anything is made: a refused start must leave the running game alone.</summary>
    bool CanStart()
    {
        if (IsConnected) LogError($"Can't start {(NetworkServer.IsActive ? "host: server" : "client: client")} already running.");
        else NetworkManager.FinishStop();
        return !IsConnected;
    }

    Server? CreateServer(ServerSettings settings)
    {
        if (Create(ServerTemplate, "server").OrNull() is not { } server) return null;
        server.Setup(settings);
        return server;
    }

    Client? CreateClient(MatchInfo? match)
    {
        if (Create(ClientTemplate, "client").OrNull() is not { } client) return null;
        client.Setup(match);
        return client;
    }

    T? Create<T>(T? template, string what) where T : Component
    {
        if (template.Exists()) return SceneObject.Instantiate(template, Transform);
        HcDebug.LogWarning(Lc, $"The {what} template has not been set.");
        return null;
    }

    static void WarnOfMissing(params Component?[] templates)
    {
        string[] names = ["network manager", "server", "client", "default player controller", "default player state"];
        for (int i = 0; i < templates.Length; i++)
            if (!templates[i].Exists()) HcDebug.LogWarning(Lc, $"The {names[i]} template has not been set.");
    }
}
