using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using LiteNetLib;

namespace Runtime.Networking;

/// <summary>Judges who asks to connect by the ticket it brings, which may also prove its place in a match.</summary>
public delegate NetworkError Admission(IPEndPoint guest, ReadOnlySpan<byte> ticket, out ushort node);

/// <summary>
/// Connections over UDP. The library answers pings and repeats lost packets on its own threads, so a peer may
/// load a scene for seconds; handlers and events run only inside <see cref="Receive"/>, on the caller's thread.
/// </summary>
public sealed class UdpTransport : INetEventListener
{
    const int Timeout = 10_000;
    const long UpkeepInterval = 3000;
    const int CookieSize = 8;

    /// <summary>What the library adds to two round trips before it repeats a message, in milliseconds.</summary>
    const float RepeatDelay = 25;

    /// <summary>The refusal of a guest who must come again with the cookie behind it.</summary>
    const byte ComeAgain = 255;

    readonly MessageHandlers handlers;
    readonly SealedLayer layer;
    readonly NetManager manager;
    readonly byte[] cookieKey = RandomNumberGenerator.GetBytes(16);

    /// <summary>Who has been let in and isn't gone yet.</summary>
    readonly HashSet<(IPAddress Address, int Port)> guests = [];

    byte[] ticket = [];
    int lastId;
    long keptUpAt, clockLead;
    volatile bool isStopped;

    static UdpTransport() => NetDebug.Logger = new LibraryLog();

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
            MaxFragmentsCount = 1, // we split ourselves: the library would keep hundreds of unfinished messages for each peer
            EnableStatistics = true,
            UnsyncedDeliveryEvent = true, // the last messages are confirmed while nobody calls Receive any more
        };
    }

    /// <summary>Without it everyone is welcome.</summary>
    public Admission? Admit { get; set; }

    public Action<Connection> Connected { get; set; } = _ => { };
    public Action<Connection, NetworkError> Disconnected { get; set; } = (_, _) => { };

    /// <summary>Hears messages without a connection, which anyone can send.</summary>
    public Action<IPEndPoint, byte[]>? Overheard
    {
        get;
        set => manager.UnconnectedMessagesEnabled = (field = value) is not null;
    }

    public int MaxConnections { get; set; } = 16;

    /// <summary>
    /// How often the round trip is measured, in milliseconds; longer ones aren't seen. A measurement that gets lost counts
    /// as one that took so long. Lost messages are repeated after two round trips, so wrong ones make the reliable channel slow.
    /// </summary>
    public int MeasuringInterval { set => manager.PingInterval = value; }

    /// <summary>In bytes: who begins a longer message is cut off, since so much memory could be held by each peer.</summary>
    public int LongestMessage { get; set; } = MessageWriter.HeaderSize + MessageWriter.LongestBody;

    /// <summary>Of one connection in a second: who sends more is cut off.</summary>
    public int MostMessages { get; set; } = int.MaxValue;

    public int Port => manager.LocalPort;

    /// <param name="port">0 takes any free one.</param>
    /// <returns>False when the port is taken.</returns>
    public bool Start(int port = 0) => manager.Start(port);

    public void Connect(IPEndPoint address, byte[] withTicket)
    {
        ticket = withTicket;
        ConnectWith(new byte[CookieSize], address);
    }

    public void SendUnconnected(IPEndPoint address, ReadOnlySpan<byte> message) => manager.SendUnconnectedMessage(message, address);

    /// <summary>"Network in": runs the handlers and events of all that has arrived.</summary>
    public void Receive() => manager.PollEvents();

    /// <summary>"Network out": sends now what otherwise waits for the library's next turn, up to 15 ms.</summary>
    public void Flush()
    {
        long now = Environment.TickCount64;
        bool isDue = now - keptUpAt > UpkeepInterval;
        if (layer is RelayLayer relay)
        {
            if (relay.TakeQuestion() || isDue) GreetRelay(relay);
            if (relay.TakeForgotten()) Matches.OnForgotten();
        }
        if (isDue)
        {
            keptUpAt = now;
            FollowClock(now);
        }
        manager.TriggerUpdate();
    }

    /// <summary>Frees the port once everyone has got all that was sent, at the latest after two seconds.</summary>
    public async Task StopAsync()
    {
        isStopped = true;
        var peers = new List<NetPeer>();
        manager.GetConnectedPeers(peers);
        foreach (NetPeer peer in peers)
        {
            if (peer.Tag is Connection connection) connection.Close();
            else peer.Disconnect();
        }
        for (int i = 0; i < 100 && manager.GetPeersCount(ConnectionState.Connected | ConnectionState.ShutdownRequested) > 0; i++)
            await Task.Delay(20).ConfigureAwait(false);
        manager.Stop();
    }

    /// <summary>Tells the relay where this peer is, or nobody can reach it.</summary>
    void GreetRelay(RelayLayer relay) => manager.SendUnconnectedMessage(relay.Answer, RelayLayer.AddressOf(RelayLayer.RelayNode));

    /// <summary>
    /// The library repeats lost messages by the system's clock. Once that is set back it would repeat none until the old
    /// time comes again, so for a while they are due as much earlier.
    /// </summary>
    void FollowClock(long now)
    {
        long lead = DateTime.UtcNow.Ticks / TimeSpan.TicksPerMillisecond - now;
        long setBack = clockLead - lead;
        clockLead = lead;
        foreach (NetPeer peer in manager) peer.ResendFixedDelay = RepeatDelay - (setBack > 100 ? setBack : 0);
    }

    void ConnectWith(ReadOnlySpan<byte> cookie, IPEndPoint address) => manager.Connect(address, [.. cookie, .. ticket]);

    /// <summary>
    /// A guest must first show that it hears us: invented addresses would soon fill all places. The relay has seen to
    /// that already.
    /// </summary>
    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        (IPAddress, int) guest = (request.RemoteEndPoint.Address, request.RemoteEndPoint.Port);
        ReadOnlySpan<byte> shown = request.Data.GetRemainingBytesSpan();
        byte[] cookie = CookieOf(request.RemoteEndPoint);
        ushort node = 0;
        byte[] refusal = [(byte)NetworkError.None];
        if (guests.Contains(guest)) refusal = []; // a late copy of its request: any answer would end the connection
        else if (isStopped) refusal = [(byte)NetworkError.Closed];
        else if (layer is not RelayLayer && !shown.StartsWith(cookie)) refusal = [ComeAgain, .. cookie];
        else if (manager.ConnectedPeersCount >= MaxConnections) refusal = [(byte)NetworkError.Full];
        else if (Admit is not null) refusal = [(byte)Admit(request.RemoteEndPoint, shown[Math.Min(CookieSize, shown.Length)..], out node)];
        if (refusal is [(byte)NetworkError.None])
        {
            guests.Add(guest);
            request.Accept().Tag = node;
        }
        else request.RejectForce(refusal); // unlike Reject, it keeps no record of the stranger
    }

    byte[] CookieOf(IPEndPoint guest) =>
        HMACSHA256.HashData(cookieKey, Encoding.ASCII.GetBytes(guest.ToString()))[..CookieSize];

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        if (isStopped) return;
        var connection = new UdpConnection(peer) { Id = ++lastId, Messages = new(MostMessages), NodeId = peer.Tag as ushort? ?? 0 };
        peer.Tag = connection;
        Guard(() => Connected(connection));
    }

    void INetEventListener.OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        guests.Remove((peer.Address, peer.Port));
        if (isStopped) return;
        NetworkError reason = info.Reason switch
        {
            _ when peer.Tag is UdpConnection { IsClosing: true } => NetworkError.Closed, // even if the other side was silent
            DisconnectReason.Timeout => NetworkError.TimedOut,
            DisconnectReason.ConnectionRejected when info.AdditionalData.TryGetByte(out byte refusal) => (NetworkError)refusal,
            DisconnectReason.ConnectionFailed or DisconnectReason.HostUnreachable or DisconnectReason.NetworkUnreachable => NetworkError.Unreachable,
            _ => NetworkError.Closed,
        };
        if ((byte)reason == ComeAgain) ConnectWith(info.AdditionalData.GetRemainingBytesSpan(), new(peer.Address, peer.Port));
        else Guard(() => Disconnected(peer.Tag as Connection ?? new UdpConnection(peer), reason));
    }

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method)
    {
        if (isStopped || peer.Tag is not UdpConnection { IsClosing: false } connection) return;
        ReadOnlySpan<byte> received = packet.RawData.AsSpan(packet.Position, packet.AvailableBytes);
        if (method == DeliveryMethod.ReliableOrdered) received = connection.Complete(received, LongestMessage);
        if (received.Length == 0) return;
        if (connection.Messages.Take(1, Environment.TickCount64)) handlers.Dispatch(received, connection);
        else connection.Close(atOnce: true);
    }

    void INetEventListener.OnNetworkReceiveUnconnected(IPEndPoint address, NetPacketReader packet, UnconnectedMessageType type)
    {
        if (!isStopped) Guard(() => Overheard?.Invoke(address, packet.GetRemainingBytes()));
    }

    void INetEventListener.OnMessageDelivered(NetPeer peer, object connection) => ((UdpConnection)connection).DropReasonToStay();
    void INetEventListener.OnNetworkError(IPEndPoint address, SocketError error) => LibraryLog.Say($"Network error: {error}");
    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    /// <summary>An exception that left an event would make the library forget all events behind it.</summary>
    static void Guard(Action action)
    {
        try { action(); }
        catch (Exception exception) { Log.Exception(exception); }
    }
}
