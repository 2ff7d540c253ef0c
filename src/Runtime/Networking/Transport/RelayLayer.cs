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

    /// <summary>The relay asks an address that it doesn't know, and the answer is the question itself.</summary>
    public const int QuestionSize = 8;

    /// <summary>The relay's own number, and the one that it answers with to those whom it doesn't know.</summary>
    public const ushort RelayNode = 0, NobodyNode = ushort.MaxValue;

    /// <summary>The library's name for every peer behind the relay; the port is its node.</summary>
    public static readonly IPAddress Nowhere = IPAddress.None;

    readonly IPEndPoint relay = new FixedAddress(relay.Address, relay.Port);
    readonly Dictionary<ushort, IPEndPoint> nodes = [];
    volatile byte[] answer = [];
    volatile bool isAsked, isForgotten;

    public static IPEndPoint AddressOf(ushort node) => new FixedAddress(Nowhere, node);

    /// <summary>What a greeting has to say to the relay.</summary>
    public byte[] Answer => answer;

    /// <summary>Where the relay finds it in a greeting, in front of seal and trailer.</summary>
    public static ReadOnlySpan<byte> AnswerIn(ReadOnlySpan<byte> greeting) =>
        greeting.Length < QuestionSize + SealSize + TrailerSize ? [] : greeting[^(QuestionSize + SealSize + TrailerSize)..^(SealSize + TrailerSize)];

    /// <summary>Once for each question.</summary>
    public bool TakeQuestion()
    {
        bool wasAsked = isAsked;
        isAsked = false;
        return wasAsked;
    }

    /// <summary>The relay was started anew, and knows nothing of our match. Once for each time that it says so.</summary>
    public bool TakeForgotten()
    {
        bool wasForgotten = isForgotten;
        isForgotten = false;
        return wasForgotten;
    }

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
        if (length == QuestionSize && endPoint.Equals(relay))
        {
            if (node == RelayNode) (answer, isAsked) = (data[..QuestionSize], true);
            else if (node == NobodyNode) isForgotten = true;
        }
        // Only the relay knows our token. Any member could write the host's number on a packet.
        if (BinaryPrimitives.ReadUInt64LittleEndian(data.AsSpan(length + 2)) != match.AccessToken) length = 0;
        if (length == 0) return;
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
