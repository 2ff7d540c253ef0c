using System.Net;
using System.Security.Cryptography;
using LiteNetLib.Layers;

namespace Runtime.Networking;

/// <summary>
/// Ends every packet with a seal that only the peers of one match can make, and drops packets without it. The
/// library itself believes any packet from the right address: a single forged or damaged one can jump the
/// newest-only channel so far ahead that it stays silent for minutes. Servers and clients seal differently, or a peer
/// would believe its own packets when they are thrown back at it.
/// </summary>
public class SealedLayer(ulong secret, bool isServer, int extraSize = 0) : PacketLayerBase(SealSize + extraSize)
{
    protected const int SealSize = 8;

    /// <summary>
    /// The kind of packet that says "I don't know you", in the low bits of the first byte. A busy server says so even to a
    /// guest whom it is just letting in, and the guest would leave. It is never worth believing: who is really forgotten
    /// hears nothing, and that ends the connection as well.
    /// </summary>
    const int UnknownPeer = 15, KindBits = 31;

    readonly byte[] ownKey = KeyOf(secret, isServer), othersKey = KeyOf(secret, !isServer);

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        BitConverter.TryWriteBytes(data.AsSpan(offset + length), Seal(ownKey, data.AsSpan(offset, length)));
        length += SealSize;
    }

    /// <remarks>Runs on the library's receiving thread. A length of 0 drops the packet.</remarks>
    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        length = Math.Max(0, length - SealSize);
        if (BitConverter.ToUInt64(data, length) != Seal(othersKey, data.AsSpan(0, length)) || (data[0] & KindBits) == UnknownPeer) length = 0;
    }

    static byte[] KeyOf(ulong secret, bool isServer) => [.. BitConverter.GetBytes(secret), isServer ? (byte)1 : (byte)0];

    static ulong Seal(byte[] key, ReadOnlySpan<byte> packet)
    {
        Span<byte> hash = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(key, packet, hash);
        return BitConverter.ToUInt64(hash);
    }
}
