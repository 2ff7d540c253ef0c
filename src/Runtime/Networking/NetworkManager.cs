using System.Net;
using System.Net.Sockets;

namespace Runtime.Networking;

/// <summary>
/// Starts and stops the network game of this process, as a host, a server without a player or a client, and hears what
/// happens to it. A game derives from it to replace the simple answers.
/// </summary>
public class NetworkManager : Component
{
    /// <summary>Room for those who come too many, so that the game can tell them why they must go.</summary>
    const int PlacesAtTheDoor = 4;

    /// <summary>The port that servers listen on, 0 for any free one.</summary>
    public int Port = 7777;

    public int MaxConnections = 16;

    /// <summary>A host then opens no port: nobody else can join.</summary>
    public bool IsOffline;

    bool isStopping;
    Task closing = Task.CompletedTask;

    public static bool IsActive => NetworkServer.IsActive || NetworkClient.IsActive;

    /// <summary>Starts a server with a client of its own.</summary>
    public bool StartHost() => StartServer(hasOwnClient: true);

    /// <summary>Starts a server without a player.</summary>
    public bool StartServer() => StartServer(hasOwnClient: false);

    /// <summary>Starts a client and connects it to a server.</summary>
    public bool StartClient(string address, int port)
    {
        if (!CanStart()) return false;
        var transport = new UdpTransport(NetworkClient.Handlers, new SealedLayer(0));
        if (!transport.Start()) return Fail("Can't start a client: no UDP port is free.");
        NetworkClient.Start(this, transport, FindAddress(address, port), Ticket.Create());
        OnStartClient();
        return true;
    }

    /// <summary>
    /// Ends whatever runs, also from inside a handler: nothing more is read, and what has been sent still arrives. Objects
    /// that are still on the network are removed.
    /// </summary>
    public void Stop()
    {
        if (isStopping || !IsActive) return;
        isStopping = true;
        if (NetworkServer.IsActive) Lifecycle.Guard(this, OnStopServer);
        if (NetworkClient.IsActive) Lifecycle.Guard(this, OnStopClient);
        NetworkObjects.DestroyAll();
        closing = Task.WhenAll(NetworkServer.Stop(), NetworkClient.Stop());
        isStopping = false;
    }

    protected internal virtual void OnStartServer() { }
    protected internal virtual void OnStartClient() { }

    /// <summary>Everyone is still connected.</summary>
    protected internal virtual void OnStopServer() { }
    protected internal virtual void OnStopClient() { }

    protected internal virtual void OnServerConnect(Connection client) { }

    /// <summary>The connection still knows its player objects.</summary>
    protected internal virtual void OnServerDisconnect(Connection client) => NetworkServer.DestroyPlayerObjects(client);

    /// <summary>A client asks for the objects.</summary>
    protected internal virtual void OnServerReady(Connection client) => NetworkServer.SetReady(client);

    protected internal virtual void OnClientConnect(Connection server) => NetworkClient.SetReady();
    protected internal virtual void OnClientDisconnect(Connection server) => Stop();

    /// <summary>Comes before the disconnection that it causes.</summary>
    protected internal virtual void OnClientError(NetworkError error) => Log.Error($"The connection failed: {error}.");

    protected internal virtual void OnClientNotReady(Connection server) { }

    /// <summary>For the game's own messages about scenes: the layer never loads any.</summary>
    public virtual void OnServerSceneChanged(string scene) { }
    public virtual void OnClientSceneChanged(Connection server) { }

    protected internal override void OnRemoved() => Stop();

    bool StartServer(bool hasOwnClient)
    {
        if (!CanStart()) return false;
        UdpTransport? transport = null;
        if (!IsOffline || !hasOwnClient)
        {
            closing.Wait(TimeSpan.FromSeconds(3)); // the last game may still hold the port
            transport = new UdpTransport(NetworkServer.Handlers, new SealedLayer(0))
            {
                MaxConnections = MaxConnections + PlacesAtTheDoor,
                Admit = request => Ticket.Judge(request.Data.GetRemainingBytesSpan()),
            };
            if (!transport.Start(Port)) return Fail($"Can't start a server: UDP port {Port} is taken.");
        }
        NetworkServer.Start(this, transport, hasOwnClient);
        OnStartServer();
        if (!hasOwnClient || !NetworkServer.IsActive) return NetworkServer.IsActive;
        NetworkClient.Start(this);
        OnStartClient();
        return true;
    }

    static bool CanStart() => !IsActive || Fail($"Can't start: a {(NetworkServer.IsActive ? "server" : "client")} is running already.");

    static bool Fail(string problem)
    {
        Log.Error(problem);
        return false;
    }

    static async Task<IPEndPoint?> FindAddress(string name, int port)
    {
        IPAddress[] found = await Dns.GetHostAddressesAsync(name).ConfigureAwait(false);
        return found.OrderBy(address => address.AddressFamily != AddressFamily.InterNetwork).FirstOrDefault() is { } best ? new(best, port) : null;
    }
}
