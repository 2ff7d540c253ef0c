using System.Net;
using LiteNetLib;

namespace Runtime.Networking;

sealed class UdpConnection(NetPeer peer) : Connection
{
    static readonly byte[] Farewell = [0, 0, 0, 0];

    public override bool IsLocal => false;
    public override bool IsOpen => peer.ConnectionState == ConnectionState.Connected;
    public override IPAddress? RemoteAddress { get; } = peer.Address.Equals(RelayLayer.Nowhere) ? null : peer.Address;
    public override string Address => RemoteAddress is null ? $"node {peer.Port}" : $"{RemoteAddress}:{peer.Port}";
    public override int RoundTripMilliseconds => peer.RoundTripTime;
    public override long PacketsIn => peer.Statistics.PacketsReceived;
    public override long PacketsOut => peer.Statistics.PacketsSent;
    public override long BytesOut => peer.Statistics.BytesSent;

    /// <remarks>The newest-only channel never splits a message, so a large one takes the other.</remarks>
    public override void Send(ReadOnlySpan<byte> frame, Channel channel)
    {
        if (channel == Channel.NewestOnly && frame.Length <= peer.GetMaxSinglePacketSize(DeliveryMethod.Sequenced))
            peer.Send(frame, (byte)channel, DeliveryMethod.Sequenced);
        else
            peer.Send(frame, (byte)Channel.Reliable, DeliveryMethod.ReliableOrdered);
    }

    /// <remarks>
    /// Disconnecting would drop what is still on its way. So an empty last message goes ahead; when the other side
    /// has confirmed it, everything before it has arrived too, and <see cref="UdpTransport"/> disconnects.
    /// </remarks>
    public override void Close(bool atOnce)
    {
        if (atOnce) peer.Disconnect();
        else peer.SendWithDeliveryEvent(Farewell, (byte)Channel.Reliable, DeliveryMethod.ReliableOrdered, Farewell);
    }
}
