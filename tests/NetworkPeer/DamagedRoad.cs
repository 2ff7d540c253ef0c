/*
 * Stands as a UDP relay on the loopback address between one client and the target. Two threads run
 * Pass, one for each direction, and send every packet on unchanged before Spoil may add a bad one.
 * They share the random numbers and the old packets, which the lock guards.
 */
using System.Net;
using System.Net.Sockets;

namespace NetworkPeer;

/// <summary>
/// Passes every packet on, and behind many of them sends what no honest road would: damaged, cut off, extended, repeated
/// and invented ones.
/// </summary>
sealed class DamagedRoad
{
    readonly Socket near = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly Socket far = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly Random random = new(1);
    readonly List<byte[]> old = [];
    /// <summary>
    /// ReceiveFrom fills in whoever sent last, and answers go there.
    /// </summary>
    EndPoint client = new IPEndPoint(IPAddress.Any, 0);

    public DamagedRoad(IPEndPoint target)
    {
        // Port 0 lets the system choose a free one, which Port then reports.
        near.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        far.Connect(target);
        // Pass never returns, so only background threads let the process end.
        new Thread(() => Pass(near, packet => far.Send(packet))) { IsBackground = true }.Start();
        new Thread(() => Pass(far, packet => near.SendTo(packet, client))) { IsBackground = true }.Start();
    }

    public int Port => ((IPEndPoint)near.LocalEndPoint!).Port;

    void Pass(Socket entry, Action<byte[]> send)
    {
        var buffer = new byte[2048];
        while (true)
        {
            try
            {
                int length = entry == near ? near.ReceiveFrom(buffer, ref client) : far.Receive(buffer);
                // A copy, since the buffer is used again while old packets are kept.
                byte[] packet = buffer[..length];
                send(packet);
                lock (old) if (random.Next(2) == 0) send(Spoil(packet));
            }
            catch (SocketException)
            {
                // The other side is gone or not there yet.
            }
        }
    }

    byte[] Spoil(byte[] packet)
    {
        var copy = (byte[])packet.Clone();
        // Added before the switch, so that the list is never empty when a packet is repeated.
        if (old.Count < 1000) old.Add(packet);
        switch (random.Next(5))
        {
            case 0:
                // Never xors with 0, which would change nothing.
                for (int i = 0; i < 3 && copy.Length > 0; i++) copy[random.Next(copy.Length)] ^= (byte)random.Next(1, 256);
                return copy;
            case 1:
                return copy[..random.Next(copy.Length + 1)];
            case 2:
                return [.. copy, .. copy[..random.Next(Math.Min(copy.Length, 100))]];
            case 3:
                return old[random.Next(old.Count)];
            default:
                // Packets shorter than the trailer stay as they are.
                random.NextBytes(copy.AsSpan(0, Math.Max(0, copy.Length - RelayLayer.TrailerSize))); // the trailer lets it through the relay
                return copy;
        }
    }
}
