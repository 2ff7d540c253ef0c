using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Matchmaker;

/// <summary>
/// Passes packets between a match's host and its members. It reads only their trailer (see <see cref="RelayLayer"/>)
/// and ignores strangers. Both sides only ever send outwards, so home routers don't matter.
/// </summary>
sealed class Relay : IDisposable
{
    readonly ConcurrentDictionary<ulong, RelayNode> nodes = [];
    readonly Socket socket = new(SocketType.Dgram, ProtocolType.Udp); // IPv4 and IPv6 in one
    volatile bool isClosed;

    /// <param name="port">0 takes any free one.</param>
    public Relay(int port)
    {
        socket.ReceiveBufferSize = socket.SendBufferSize = 4 << 20;
        socket.Bind(new IPEndPoint(socket.AddressFamily == AddressFamily.InterNetworkV6 ? IPAddress.IPv6Any : IPAddress.Any, port));
        new Thread(Run) { IsBackground = true, Name = "Relay" }.Start();
    }

    public int Port => ((IPEndPoint)socket.LocalEndPoint!).Port;

    public void Add(RelayNode node) => nodes[node.Token] = node;

    public void Remove(RelayNode node) => nodes.TryRemove(node.Token, out _);

    public void Dispose()
    {
        isClosed = true;
        socket.Dispose();
    }

    void Run()
    {
        var buffer = new byte[2048];
        var from = new SocketAddress(socket.AddressFamily);
        while (!isClosed)
        {
            try
            {
                int length = socket.ReceiveFrom(buffer, SocketFlags.None, from);
                if (length >= RelayLayer.TrailerSize) Forward(buffer.AsSpan(0, length), from);
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
            {
                // Oversized, or for a member that is gone: this packet is lost.
            }
        }
    }

    void Forward(Span<byte> packet, SocketAddress from)
    {
        Span<byte> trailer = packet[^RelayLayer.TrailerSize..];
        ushort to = BinaryPrimitives.ReadUInt16LittleEndian(trailer);
        if (!nodes.TryGetValue(BinaryPrimitives.ReadUInt64LittleEndian(trailer[2..]), out RelayNode? sender)) return;
        sender.Hear(from);
        if (sender.FindPartner(to)?.Address is not { } address || !sender.MaySend(packet.Length)) return;
        BinaryPrimitives.WriteUInt16LittleEndian(trailer, sender.Id);
        trailer[2..].Clear(); // a token is never shown to others
        socket.SendTo(packet, SocketFlags.None, address);
    }
}
