/*
 * Holds the one Server and the one Client of the running game and ties their lives to the network
 * layer. A start method stores them first, because OnStartServer and OnStartClient read them back.
 * When the network stops, the callbacks notify these objects and put them in the ending list;
 * FinishStop destroys them later, from LateTick or when NetplayManager prepares the next start.
 * Until then both properties still return them.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Passes on what happens on the network to the server and the client of the running game.</summary>
public class HcNetworkManager : NetworkManager
{
    /// <summary>What ends with the game, at the end of the frame: listeners of the end still look at it.</summary>
    readonly List<SceneObject> ending = [];

    public static event Action? OnServerStarted;
    public static event Action? OnServerStopping;
    public static event Action? OnServerStopped;
    public static event Action? OnClientStarted;
    public static event Action? OnClientStopping;
    public static event Action? OnClientStopped;

    public static bool IsServer => NetworkServer.IsActive;
    public static bool IsClient => NetworkClient.IsActive;
    public static bool IsHost => IsServer && IsClient;

    public Server? Server { get; private set; }
    public Client? Client { get; private set; }

    public void SetServer(Server? server)
    {
        Server = server;
        // The network layer takes its limit from the server; clearing the server leaves the last
        // limit in place.
        if (server.Exists()) MaxConnections = server.MaxPlayers;
    }

    public void SetClient(Client? client) => Client = client;

    public bool StartHost(Server server, Client? client)
    {
        // Has to come before the setters, so that a refused start leaves the Server and Client of
        // the running game where they are.
        if (!CanStart("host")) return false;
        SetServer(server);
        SetClient(client);
        // GiveUp returns false, so the result is true only if the base class started; otherwise
        // both objects are gone again.
        return StartHost(server.MatchInfo) || GiveUp();
    }

    public bool StartServer(Server server)
    {
        if (!CanStart("server")) return false;
        SetServer(server);
        return StartServer(server.MatchInfo) || GiveUp();
    }

    /// <summary>Without a match it connects to the given address.</summary>
    public bool StartClient(Client client, string address, int port)
    {
        if (!CanStart("client")) return false;
        SetClient(client);
        return (client.MatchInfo is { } match ? StartClient(match) : StartClient(address, port)) || GiveUp();
    }

    /// <summary>Removes what the last game left, at the latest before the next one begins.</summary>
    public void FinishStop()
    {
        foreach (var ended in ending) ended.Destroy();
        // A property is cleared only if its own object was in the list, so a server or client that
        // was set in the meantime stays.
        if (ending.Contains(Server.OrNull()?.Object!)) Server = null;
        if (ending.Contains(Client.OrNull()?.Object!)) Client = null;
        ending.Clear();
    }

    protected override void LateTick() => FinishStop();

    protected override void OnStartServer()
    {
        if (Server.Exists()) Server.StartServer();
        else HcDebug.LogWarning("Started a server without a Halcyra server!");
        OnServerStarted.InvokeEach();
    }

    protected override void OnStartClient()
    {
        if (Client.Exists()) Client.StartClient();
        else HcDebug.LogWarning("Started a client without a Halcyra client!");
        OnClientStarted.InvokeEach();
    }

    protected override void OnStopServer()
    {
        OnServerStopping.InvokeEach();
        if (Server.Exists())
        {
            Server.OnStop();
            ending.Add(Server.Object);
        }
        if (GameMode.Instance.Exists())
        {
            // Destruction waits for FinishStop, so the mode is switched off at once instead of
            // staying enabled until then.
            GameMode.Instance.IsEnabled = false;
            ending.Add(GameMode.Instance.Object);
        }
        OnServerStopped.InvokeEach();
    }

    protected override void OnStopClient()
    {
        OnClientStopping.InvokeEach();
        if (Client.Exists())
        {
            Client.OnStop();
            ending.Add(Client.Object);
        }
        OnClientStopped.InvokeEach();
    }

    /// <summary>
    /// OnStartServer lets the network run without a Server, so each of these events has to allow
    /// for none.
    /// </summary>
    protected override void OnServerConnect(Connection client) => Server.OrNull()?.OnClientConnected(client);
    protected override void OnServerReady(Connection client) => Server.OrNull()?.OnClientReadyInternal(client);
    protected override void OnServerDisconnect(Connection client) => Server.OrNull()?.OnClientDisconnected(client);

    protected override void OnClientConnect(Connection server) => Client.OrNull()?.OnConnected();
    protected override void OnClientError(NetworkError error) => Client.OrNull()?.OnError(error);
    protected override void OnClientNotReady(Connection server) => Client.OrNull()?.OnNotReady();

    static bool CanStart(string what)
    {
        if (!IsActive) return true;
        HcDebug.LogError($"Can't start {what}: {(IsServer ? "server" : "client")} already running.");
        return false;
    }

    /// <summary>The network couldn't start, and has said why.</summary>
    bool GiveUp()
    {
        // Destroys directly instead of using the ending list, then clears both properties, so a
        // failed start leaves no object behind that a later one would find.
        if (Server.Exists()) Server.Object.Destroy();
        if (Client.Exists()) Client.Object.Destroy();
        (Server, Client) = (null, null);
        return false;
    }
}
