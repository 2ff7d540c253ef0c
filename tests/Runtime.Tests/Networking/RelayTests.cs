using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Matchmaker;
using Runtime.Networking;

namespace Tests;

/// <summary>Members of a match who know its secret, but not each other's tokens, and what they can do with plain packets.</summary>
public sealed class RelayTests : RuntimeTest, IDisposable
{
    readonly MatchService service = new(port: 0, relayPort: 0);
    readonly MatchInfo host, member;
    readonly UdpClient hostSide = Open("127.0.0.1"), memberSide = Open("127.0.0.1"), elsewhere = Open("127.0.0.2");

    public RelayTests()
    {
        Matches.Address = $"127.0.0.1:{service.Port}";
        host = Ask(Matches.Create("Match", 4, isAdvertised: true, "", domain: 1)).Data!;
        member = Ask(Matches.Join(host.MatchId, "", domain: 1)).Data!;
        Matches.SetAccessToken(host);
        Send(hostSide, host, to: 0);
        Send(memberSide, member, to: 0);
    }

    public void Dispose()
    {
        service.Dispose();
        foreach (UdpClient side in new[] { hostSide, memberSide, elsewhere }) side.Dispose();
    }

    static UdpClient Open(string address) => new(new IPEndPoint(IPAddress.Parse(address), 0));

    static Answer<T> Ask<T>(Task<Answer<T>> request)
    {
        RealFrames.PassUntil(() => request.IsCompleted);
        return request.Result;
    }

    /// <summary>A packet as the relay reads it, with 16 bytes in front of the trailer: an answer, and a seal that it can't check.</summary>
    void Send(UdpClient from, MatchInfo place, ushort to, byte[]? answer = null)
    {
        byte[] packet = [7, .. answer ?? new byte[8], .. new byte[8], .. BitConverter.GetBytes(to), .. BitConverter.GetBytes(place.AccessToken)];
        from.Send(packet, new IPEndPoint(IPAddress.Loopback, service.RelayPort));
    }

    /// <summary>The next packet, or none within a moment. One that must come may take its time.</summary>
    static byte[]? Receive(UdpClient side, bool mustCome = false)
    {
        side.Client.ReceiveTimeout = mustCome ? (int)RealFrames.Patience.TotalMilliseconds : 300;
        try
        {
            IPEndPoint? sender = null;
            return side.Receive(ref sender);
        }
        catch (SocketException) { return null; }
    }

    [Fact]
    public void It_sends_nowhere_but_to_who_has_answered()
    {
        Send(elsewhere, member, MatchInfo.HostNode); // with a false sender, this could be anybody's address
        byte[] question = Receive(elsewhere, mustCome: true)!;
        Assert.Equal(18, question.Length);
        Send(hostSide, host, member.NodeId);
        Assert.NotNull(Receive(memberSide, mustCome: true));
        Assert.Null(Receive(elsewhere));

        Send(elsewhere, member, to: 0, question[..8]);
        Send(hostSide, host, member.NodeId);
        Assert.NotNull(Receive(elsewhere, mustCome: true));
        Assert.Null(Receive(memberSide));
    }

    [Fact]
    public void It_carries_little_for_those_whom_the_host_has_not_let_in()
    {
        int Arrived(int sent, int atLeast)
        {
            int arrived = 0;
            for (int i = 0; i < sent; i++)
            {
                Send(memberSide, member, MatchInfo.HostNode);
                if (i % 100 == 99) Thread.Sleep(10);
                while (hostSide.Available > 0 && Receive(hostSide) is not null) arrived++;
            }
            while (Receive(hostSide, mustCome: arrived < atLeast) is not null) arrived++;
            return arrived;
        }
        Assert.InRange(Arrived(2000, atLeast: 500), 500, 1300);
        Assert.Equal(0, Arrived(10, atLeast: 0));
        Ask(LetIn());
        Assert.Equal(10, Arrived(10, atLeast: 10));
    }

    /// <summary>As a host does when it accepts a ticket.</summary>
    Task<Answer<bool>> LetIn()
    {
        typeof(Matches).GetMethod("LetIn", System.Reflection.BindingFlags.Static | System.Reflection.BindingFlags.NonPublic)!.Invoke(null, [host, member.NodeId, member.AccessToken]);
        return Matches.Drop(host.MatchId, 99); // answered after it
    }

    [Fact]
    public void Nobody_can_speak_as_the_host()
    {
        var relay = new IPEndPoint(IPAddress.Loopback, service.RelayPort);
        Assert.Equal(0, Heard(BitConverter.GetBytes(0ul)));
        Assert.Equal(0, Heard(BitConverter.GetBytes(MatchInfo.TokenOf(1, 3))));
        Assert.Equal(4, Heard(BitConverter.GetBytes(member.AccessToken)));

        // Sealed by one who knows the match's secret, with the host's number on it.
        int Heard(byte[] token)
        {
            byte[] packet = [1, 2, 3, 4, .. new byte[26]];
            int start = 0, length = 4;
            IPEndPoint sender = relay;
            new SealedLayer(host.Secret, isServer: true).ProcessOutBoundPacket(ref sender, ref packet, ref start, ref length);
            BinaryPrimitives.WriteUInt16LittleEndian(packet.AsSpan(length), MatchInfo.HostNode);
            token.CopyTo(packet, length + 2);
            length += RelayLayer.TrailerSize;
            new RelayLayer(relay, member).ProcessInboundPacket(ref sender, ref packet, ref length);
            return length;
        }
    }
}
