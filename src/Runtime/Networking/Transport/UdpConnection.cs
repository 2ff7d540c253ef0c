using System.Buffers.Binary;
using System.Net;
using LiteNetLib;

namespace Runtime.Networking;

sealed class UdpConnection(NetPeer peer) : Connection
{
    /// <summary>A hostile peer need not confirm anything, and must go all the same.</summary>
    static readonly TimeSpan longestFarewell = TimeSpan.FromSeconds(10);

    /// <summary>One until <see cref="Close"/>, and one for every reliable message that the other side hasn't confirmed.</summary>
    int reasonsToStay = 1;

    /// <summary>The beginning of a message that takes several packets. They come one after another.</summary>
    readonly MessageWriter arriving = new();

    /// <summary>That it may still send.</summary>
    public Allowance Messages { get; init; } = new(int.MaxValue);

    /// <summary>We have said goodbye: whatever it still sends isn't heard.</summary>
    public bool IsClosing { get; private set; }

    public override bool IsLocal => false;
    public override bool IsOpen => peer.ConnectionState == ConnectionState.Connected;
    public override IPAddress? RemoteAddress { get; } = peer.Address.Equals(RelayLayer.Nowhere) ? null : peer.Address;
    public override string Address => RemoteAddress is null ? $"node {peer.Port}" : $"{RemoteAddress}:{peer.Port}";
    public override int RoundTripMilliseconds => peer.RoundTripTime;
    public override float SilentSeconds => peer.TimeSinceLastPacket / 1000;
    public override long PacketsIn => peer.Statistics.PacketsReceived;
    public override long PacketsOut => peer.Statistics.PacketsSent;
    public override long BytesIn => peer.Statistics.BytesReceived;
    public override long BytesOut => peer.Statistics.BytesSent;

    /// <remarks>The newest-only channel never splits a message, so a large one takes the other.</remarks>
    public override void Send(ReadOnlySpan<byte> frame, Channel channel)
    {
        if (IsClosing) return; // or there would always be something left to confirm
        if (channel == Channel.NewestOnly && frame.Length <= peer.GetMaxSinglePacketSize(DeliveryMethod.Sequenced))
        {
            peer.Send(frame, (byte)channel, DeliveryMethod.Sequenced);
            return;
        }
        if (Held is not null)
        {
            Held.Add(frame.ToArray());
            return;
        }
        int room = peer.GetMaxSinglePacketSize(DeliveryMethod.ReliableOrdered);
        for (int start = 0; start < frame.Length; start += room)
        {
            Interlocked.Increment(ref reasonsToStay);
            peer.SendWithDeliveryEvent(frame[start..Math.Min(start + room, frame.Length)], (byte)Channel.Reliable, DeliveryMethod.ReliableOrdered, this);
        }
    }

    /// <returns>The whole message once its last packet is there, until then nothing.</returns>
    internal ReadOnlySpan<byte> Complete(ReadOnlySpan<byte> packet, int longestMessage)
    {
        if (arriving.Length == 0 && packet.Length >= SizeOf(packet)) return packet;
        arriving.Write(packet);
        ReadOnlySpan<byte> message = arriving.Bytes;
        if (SizeOf(message) > longestMessage) Close(atOnce: true);
        if (message.Length < SizeOf(message)) return [];
        arriving.Clear();
        return message;
    }

    /// <summary>What a message says of its length. One too short to say it is handled as it is.</summary>
    static int SizeOf(ReadOnlySpan<byte> beginning) => beginning.Length < MessageWriter.HeaderSize
        ? beginning.Length
        : MessageWriter.HeaderSize + BinaryPrimitives.ReadUInt16LittleEndian(beginning);

    /// <remarks>Disconnecting drops what is still on its way, so it waits for that.</remarks>
    public override void Close(bool atOnce)
    {
        if (atOnce) peer.Disconnect();
        else if (!IsClosing)
        {
            DropReasonToStay();
            Task.Delay(longestFarewell).ContinueWith(_ => peer.Disconnect());
        }
        IsClosing = true;
    }

    /// <remarks>Confirmations come on the library's thread.</remarks>
    internal void DropReasonToStay()
    {
        if (Interlocked.Decrement(ref reasonsToStay) == 0) peer.Disconnect();
    }
}
