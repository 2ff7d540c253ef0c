using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Runtime.Networking;

/// <summary>
/// Connections over UDP. The library answers pings and repeats lost packets on its own threads, so a peer may
/// load a scene for seconds; handlers and events run only inside <see cref="Receive"/>, on the caller's thread.
/// </summary>
public sealed class UdpTransport : INetEventListener
{
    const int Timeout = 10_000;
    const int FragmentsOfLongestMessage = 72;
    const long GreetingInterval = 3000;

    readonly MessageHandlers handlers;
    readonly SealedLayer layer;
    readonly NetManager manager;
    int lastId;
    long greetedAt;
    volatile bool isStopped;

    /// <param name="layer">Seals the packets and, as a <see cref="RelayLayer"/>, sends them through the relay.</param>
    public UdpTransport(MessageHandlers handlers, SealedLayer layer)
    {
        this.handlers = handlers;
        this.layer = layer;
        manager = new NetManager(this, layer)
        {
            AutoRecycle = true,
            ChannelsCount = 3,
            DisconnectTimeout = Timeout,
            MaxFragmentsCount = FragmentsOfLongestMessage,
            EnableStatistics = true,
            UnsyncedDeliveryEvent = true, // farewells are confirmed while nobody calls Receive any more
        };
    }

    /// <summary>Judges who asks to connect, by what it brought to <see cref="Connect"/>.</summary>
    public Func<ConnectionRequest, NetworkError> Admit { get; set; } = _ => NetworkError.None;

    public Action<Connection> Connected { get; set; } = _ => { };
    public Action<Connection, NetworkError> Disconnected { get; set; } = (_, _) => { };

    public int MaxConnections { get; set; } = 16;
    public int Port => manager.LocalPort;

    /// <param name="port">0 takes any free one.</param>
    /// <returns>False when the port is taken.</returns>
    public bool Start(int port = 0) => manager.Start(port);

    public void Connect(IPEndPoint address, ReadOnlySpan<byte> ticket) => manager.Connect(address, ticket);

    /// <summary>"Network in": runs the handlers and events of all that has arrived.</summary>
    public void Receive() => manager.PollEvents();

    /// <summary>"Network out": sends now what otherwise waits for the library's next turn, up to 15 ms.</summary>
    public void Flush()
    {
        if (layer is RelayLayer && Environment.TickCount64 - greetedAt > GreetingInterval) GreetRelay();
        manager.TriggerUpdate();
    }

    /// <summary>Tells the relay where this peer is, or nobody can reach it.</summary>
    void GreetRelay()
    {
        greetedAt = Environment.TickCount64;
        manager.SendUnconnectedMessage(ReadOnlySpan<byte>.Empty, RelayLayer.AddressOf(0));
    }

    /// <summary>Frees the port once everyone has got all that was sent, at the latest after two seconds.</summary>
    public async Task StopAsync()
    {
        isStopped = true;
        var peers = new List<NetPeer>();
        manager.GetConnectedPeers(peers);
        foreach (NetPeer peer in peers) (peer.Tag as Connection)?.Close();
        for (int i = 0; i < 100 && manager.GetPeersCount(ConnectionState.Connected | ConnectionState.ShutdownRequested) > 0; i++)
            await Task.Delay(20).ConfigureAwait(false);
        manager.Stop();
    }

    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        NetworkError refusal = isStopped ? NetworkError.Closed
            : manager.ConnectedPeersCount >= MaxConnections ? NetworkError.Full
            : Admit(request);
        if (refusal == NetworkError.None) request.Accept();
        else request.RejectForce([(byte)refusal]); // unlike Reject, it keeps no record of the stranger
    }

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        if (isStopped) return;
        var connection = new UdpConnection(peer) { Id = ++lastId, NodeId = UdpConnection.NodeOf(peer) };
        peer.Tag = connection;
        Guard(() => Connected(connection));
    }

    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (isStopped) return;
        NetworkError reason = info.Reason switch
        {
            DisconnectReason.Timeout => NetworkError.TimedOut,
            DisconnectReason.ConnectionRejected when info.AdditionalData.TryGetByte(out byte refusal) => (NetworkError)refusal,
            DisconnectReason.ConnectionFailed or DisconnectReason.HostUnreachable or DisconnectReason.NetworkUnreachable => NetworkError.Unreachable,
            _ => NetworkError.Closed,
        };
        Guard(() => Disconnected(peer.Tag as Connection ?? new UdpConnection(peer), reason));
    }

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method)
    {
        if (!isStopped && peer.Tag is Connection connection)
            handlers.Dispatch(packet.RawData.AsSpan(packet.Position, packet.AvailableBytes), connection);
    }

    void INetEventListener.OnMessageDelivered(NetPeer peer, object farewell) => peer.Disconnect();
    void INetEventListener.OnNetworkError(IPEndPoint address, SocketError error) => Log.Warning($"Network error: {error}");
    void INetEventListener.OnNetworkReceiveUnconnected(IPEndPoint address, NetPacketReader packet, UnconnectedMessageType type) { }
    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    /// <summary>An exception that left an event would make the library forget all events behind it.</summary>
    static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Log.Error($"A connection event failed: {exception}");
        }
    }
}
