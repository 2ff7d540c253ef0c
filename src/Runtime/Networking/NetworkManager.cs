using System.Net;

namespace Runtime.Networking;

/// <summary>
/// Starts and stops the network game of this process, as a host, a server without a player or a client, and hears what
/// happens to it. A game derives from it to replace the simple answers.
/// </summary>
public class NetworkManager : Component
{
    /// <summary>Room for those who come too many, so that the game can tell them why they must go.</summary>
    const int PlacesAtTheDoor = 4;

    /// <summary>In milliseconds. Nobody plays with a longer round trip.</summary>
    const int MeasuringInterval = 400;

    /// <summary>In bytes. The longest thing that guests have to say is what their car is made of.</summary>
    const int LongestFromGuests = 8000;

    /// <summary>Honest guests send some 25 a second, and those of ten seconds may come at once after the host has been busy.</summary>
    const int MostFromGuests = 1000;

    static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(3);

    /// <summary>The port that servers without a match listen on, 0 for any free one.</summary>
    public int Port = 7777;

    public int MaxConnections = 16;

    /// <summary>Without a match a server then opens no port: nobody else can join.</summary>
    public bool IsOffline;

    /// <summary>A worse road on purpose, for clients of this process.</summary>
    public int AddedDelayMilliseconds, AddedJitterMilliseconds;
    public float AddedLossPercent;

    SlowLink? slowLink;
    Task closing = Task.CompletedTask;
    bool isStopping;

    public static bool IsActive => NetworkServer.IsActive || NetworkClient.IsActive;

    /// <summary>Starts a server with a client of its own.</summary>
    public bool StartHost(MatchInfo? match = null) => StartServer(match, hasOwnClient: true);

    /// <summary>Starts a server without a player.</summary>
    public bool StartServer(MatchInfo? match = null) => StartServer(match, hasOwnClient: false);

    /// <summary>Starts a client and connects it to the host of a match.</summary>
    public bool StartClient(MatchInfo match) => StartClient(match, Task.FromResult<IPEndPoint?>(match.EndPoint));

    /// <summary>Starts a client and connects it to a server without a match.</summary>
    public bool StartClient(string address, int port) => StartClient(null, Addresses.Find(address, port));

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
        closing = Close(NetworkServer.Stop(), NetworkClient.Stop(), slowLink);
        slowLink = null;
        Matches.Leave();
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
    protected internal virtual void OnClientDisconnect(Connection? server) => Stop();

    /// <summary>Comes before the disconnection that it causes.</summary>
    protected internal virtual void OnClientError(NetworkError error) => Log.Error($"The connection failed: {error}.");

    protected internal virtual void OnClientNotReady(Connection server) { }

    protected internal override void OnRemoved() => Stop();

    /// <summary>The others shall hear that we leave, and not wait for us.</summary>
    protected internal override void OnQuit()
    {
        Stop();
        Network.Send();
        closing.Wait(LongestFarewell);
    }

    bool StartServer(MatchInfo? match, bool hasOwnClient)
    {
        if (!CanStart()) return false;
        UdpTransport? transport = null;
        if (match is not null || !IsOffline)
        {
            transport = new UdpTransport(NetworkServer.Handlers, LayerFor(match, match?.EndPoint, isServer: true))
            {
                MaxConnections = MaxConnections + PlacesAtTheDoor,
                MeasuringInterval = MeasuringInterval,
                LongestMessage = LongestFromGuests,
                MostMessages = MostFromGuests,
                Admit = new Door(match).Admit,
            };
            int port = match is null ? Port : match.IsRelay ? 0 : match.Port;
            // The last game may still hold the port.
            if (!transport.Start(port) && !(closing.Wait(LongestFarewell) && transport.Start(port)))
                return Fail($"Can't start a server: UDP port {port} is taken.");
        }
        Matches.Enter(match);
        NetworkServer.Start(this, transport, hasOwnClient);
        Lifecycle.Guard(this, OnStartServer);
        if (!hasOwnClient || !NetworkServer.IsActive) return NetworkServer.IsActive;
        NetworkClient.Start(this);
        Lifecycle.Guard(this, OnStartClient);
        return true;
    }

    bool StartClient(MatchInfo? match, Task<IPEndPoint?> address)
    {
        if (!CanStart()) return false;
        if (AddedDelayMilliseconds > 0 || AddedJitterMilliseconds > 0 || AddedLossPercent > 0) address = Worsen(address);
        var transport = new UdpTransport(NetworkClient.Handlers, LayerFor(match, address.IsCompletedSuccessfully ? address.Result : null, isServer: false))
        {
            MeasuringInterval = MeasuringInterval,
        };
        if (!transport.Start()) return Fail("Can't start a client: no UDP port is free.");
        if (match is { IsRelay: true }) address = Task.FromResult<IPEndPoint?>(RelayLayer.AddressOf(MatchInfo.HostNode));
        Matches.Enter(match);
        NetworkClient.Start(this, transport, address, Ticket.For(match));
        Lifecycle.Guard(this, OnStartClient);
        return true;
    }

    static SealedLayer LayerFor(MatchInfo? match, IPEndPoint? road, bool isServer) =>
        match is { IsRelay: true } ? new RelayLayer(road!, match) : new SealedLayer(match?.Secret ?? 0, isServer);

    async Task<IPEndPoint?> Worsen(Task<IPEndPoint?> target)
    {
        if (await target.ConfigureAwait(false) is not { } address) return null;
        slowLink = new SlowLink(address)
        {
            RoundTripMilliseconds = AddedDelayMilliseconds,
            JitterMilliseconds = AddedJitterMilliseconds,
            LossPercent = AddedLossPercent,
        };
        return slowLink.Address;
    }

    /// <summary>Done when everyone has got what was sent, and the port is free again.</summary>
    static async Task Close(Task server, Task client, SlowLink? road)
    {
        await Task.WhenAll(server, client).ConfigureAwait(false);
        road?.Dispose();
    }

    static bool CanStart() => !IsActive || Fail($"Can't start: a {(NetworkServer.IsActive ? "server" : "client")} is running already.");

    static bool Fail(string problem)
    {
        Log.Error(problem);
        return false;
    }
}
