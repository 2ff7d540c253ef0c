using System.Net;
using System.Security.Cryptography;
using LiteNetLib.Layers;

namespace Runtime.Networking;

/// <summary>
/// Ends every packet with a seal that only the peers of one match can make, and drops packets without it. The
/// library itself believes any packet from the right address: a single forged or damaged one can jump the
/// newest-only channel so far ahead that it stays silent for minutes.
/// </summary>
public class SealedLayer(ulong secret, int extraSize = 0) : PacketLayerBase(SealSize + extraSize)
{
    const int SealSize = 8;

    readonly byte[] key = BitConverter.GetBytes(secret);

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        Span<byte> seal = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(key, data.AsSpan(offset, length), seal);
        seal[..SealSize].CopyTo(data.AsSpan(offset + length));
        length += SealSize;
    }

    /// <remarks>Runs on the library's receiving thread. A length of 0 drops the packet.</remarks>
    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        length = Math.Max(0, length - SealSize);
        Span<byte> seal = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(key, data.AsSpan(0, length), seal);
        if (!seal[..SealSize].SequenceEqual(data.AsSpan(length, SealSize)))
            length = 0;
    }
}
