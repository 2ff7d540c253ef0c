using System.Net;
using System.Net.Sockets;

namespace Runtime.Networking;

/// <summary>
/// A worse road on purpose, in release builds too: who connects to <see cref="Address"/> reaches the target through
/// it, with delay, jitter and loss both ways.
/// </summary>
public sealed class SlowLink : IDisposable
{
    readonly Socket near = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly Socket far = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    readonly Queue<(byte[] Packet, long Due)> towardsTarget = new(), towardsClient = new();
    readonly IPEndPoint target;
    EndPoint client = new IPEndPoint(IPAddress.Any, 0);
    volatile bool isClosed;

    public SlowLink(IPEndPoint target)
    {
        this.target = target;
        near.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        far.Bind(new IPEndPoint(IPAddress.Any, 0));
        new Thread(Run) { IsBackground = true, Name = "Slow link" }.Start();
    }

    public IPEndPoint Address => (IPEndPoint)near.LocalEndPoint!;
    public int RoundTripMilliseconds { get; set; }
    public int JitterMilliseconds { get; set; }
    public double LossPercent { get; set; }

    public void Dispose() => isClosed = true;

    void Run()
    {
        var buffer = new byte[2048];
        EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
        while (!isClosed)
        {
            try
            {
                near.Poll(1000, SelectMode.SelectRead);
                while (near.Poll(0, SelectMode.SelectRead))
                    Hold(towardsTarget, buffer.AsSpan(0, near.ReceiveFrom(buffer, ref client)));
                while (far.Poll(0, SelectMode.SelectRead))
                    Hold(towardsClient, buffer.AsSpan(0, far.ReceiveFrom(buffer, ref sender)));
                SendDue(towardsTarget, far, target);
                SendDue(towardsClient, near, client);
            }
            catch (SocketException)
            {
                // One side is gone. What it was sent is lost, as on a real road.
            }
        }
        near.Dispose();
        far.Dispose();
    }

    void Hold(Queue<(byte[], long)> lane, ReadOnlySpan<byte> packet)
    {
        if (Random.Shared.NextDouble() * 100 >= LossPercent)
            lane.Enqueue((packet.ToArray(), Environment.TickCount64 + RoundTripMilliseconds / 2 + Random.Shared.Next(JitterMilliseconds + 1)));
    }

    /// <summary>In their order: one that is held up holds up those behind it, as on most roads.</summary>
    static void SendDue(Queue<(byte[] Packet, long Due)> lane, Socket exit, EndPoint to)
    {
        while (lane.TryPeek(out var next) && next.Due <= Environment.TickCount64) exit.SendTo(lane.Dequeue().Packet, to);
    }
}
