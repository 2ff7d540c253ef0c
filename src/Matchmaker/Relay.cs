using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace Matchmaker;

/// <summary>
/// Passes packets between a match's host and its members. It reads only their trailer (see <see cref="RelayLayer"/>)
/// and ignores strangers. Both sides only ever send outwards, so home routers don't matter. It sends only to addresses
/// that have answered, or it could be turned on anyone.
/// </summary>
sealed class Relay : IDisposable
{
    readonly ConcurrentDictionary<ulong, RelayNode> nodes = [];
    readonly Socket socket = new(SocketType.Dgram, ProtocolType.Udp); // IPv4 and IPv6 in one
    readonly byte[] questionKey = RandomNumberGenerator.GetBytes(16);
    volatile bool isClosed;

    /// <param name="port">0 takes any free one.</param>
    /// <exception cref="IOException">It is taken.</exception>
    public Relay(int port)
    {
        socket.ReceiveBufferSize = socket.SendBufferSize = 4 << 20;
        try { socket.Bind(new IPEndPoint(socket.AddressFamily == AddressFamily.InterNetworkV6 ? IPAddress.IPv6Any : IPAddress.Any, port)); }
        catch (SocketException) { throw new IOException($"UDP port {port} is taken."); }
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
                if (length >= RelayLayer.QuestionSize + RelayLayer.TrailerSize) Forward(buffer.AsSpan(0, length), from);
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
        if (!nodes.TryGetValue(BinaryPrimitives.ReadUInt64LittleEndian(trailer[2..]), out RelayNode? sender))
        {
            Answer(from, RelayLayer.NobodyNode);
            return;
        }
        if (!sender.Hear(from, hasAnswered: to == RelayLayer.RelayNode && RelayLayer.AnswerIn(packet).SequenceEqual(QuestionFor(from))))
        {
            Answer(from, RelayLayer.RelayNode);
            return;
        }
        if (sender.FindPartner(to) is not { Address: { } address } partner || !sender.MaySend(packet.Length)) return;
        BinaryPrimitives.WriteUInt16LittleEndian(trailer, sender.Id);
        // The other side's own token: by this it knows that the packet came this way. That of the sender is never shown.
        BinaryPrimitives.WriteUInt64LittleEndian(trailer[2..], partner.Token);
        socket.SendTo(packet, SocketFlags.None, address);
    }

    /// <summary>Asks whether somebody is there, or says that it doesn't know who it is. Never longer than what it answers.</summary>
    void Answer(SocketAddress from, ushort node)
    {
        Span<byte> question = stackalloc byte[RelayLayer.QuestionSize + RelayLayer.TrailerSize];
        question.Clear();
        QuestionFor(from).CopyTo(question);
        BinaryPrimitives.WriteUInt16LittleEndian(question[RelayLayer.QuestionSize..], node);
        socket.SendTo(question, SocketFlags.None, from);
    }

    ReadOnlySpan<byte> QuestionFor(SocketAddress from) =>
        HMACSHA256.HashData(questionKey, from.Buffer.Span[..from.Size]).AsSpan(0, RelayLayer.QuestionSize);
}
