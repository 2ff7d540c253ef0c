using System.Buffers.Binary;
using System.Net;

namespace Runtime.Networking;

/// <summary>
/// Sends a transport's packets through the relay. The library sees one address for each node of the match; on the
/// wire a packet ends with the node it is for and the sender's token, and arrives with the node it came from.
/// Connecting, repeating, measuring and time-outs thus work end to end, as if there were no relay.
/// </summary>
public sealed class RelayLayer(IPEndPoint relay, MatchInfo match)
    : SealedLayer(match.Secret, isServer: match.NodeId == MatchInfo.HostNode, TrailerSize)
{
    public const int TrailerSize = 10;

    /// <summary>The library's name for every peer behind the relay; the port is its node.</summary>
    public static readonly IPAddress Nowhere = IPAddress.None;

    readonly IPEndPoint relay = new FixedAddress(relay.Address, relay.Port);
    readonly Dictionary<ushort, IPEndPoint> nodes = [];

    public static IPEndPoint AddressOf(ushort node) => new FixedAddress(Nowhere, node);

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        base.ProcessOutBoundPacket(ref endPoint, ref data, ref offset, ref length);
        Span<byte> trailer = data.AsSpan(offset + length, TrailerSize);
        BinaryPrimitives.WriteUInt16LittleEndian(trailer, (ushort)endPoint.Port);
        BinaryPrimitives.WriteUInt64LittleEndian(trailer[2..], match.AccessToken);
        length += TrailerSize;
        endPoint = relay;
    }

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        length = Math.Max(0, length - TrailerSize);
        ushort node = BinaryPrimitives.ReadUInt16LittleEndian(data.AsSpan(length));
        base.ProcessInboundPacket(ref endPoint, ref data, ref length);
        if (length == 0) return;
        if (!nodes.TryGetValue(node, out IPEndPoint? address)) nodes[node] = address = AddressOf(node);
        endPoint = address;
    }

    /// <summary>Converts itself for the socket once, not for every packet.</summary>
    sealed class FixedAddress(IPAddress address, int port) : IPEndPoint(address, port)
    {
        readonly SocketAddress converted = new IPEndPoint(address, port).Serialize();

        public override SocketAddress Serialize() => converted;
    }
}
