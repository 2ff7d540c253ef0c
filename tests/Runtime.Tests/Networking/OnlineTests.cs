using System.Diagnostics;
using Matchmaker;

namespace Tests;

/// <summary>Several processes with real sockets: see the program NetworkPeer.</summary>
public sealed class OnlineTests : RuntimeTest, IDisposable
{
    MatchService service = new(port: 0, relayPort: 0);
    readonly List<Process> peers = [];
    readonly Timer patience;

    /// <summary>Peers that wait for each other in vain are ended, and what they haven't said fails the test.</summary>
    public OnlineTests() => patience = new(_ => peers.ForEach(peer => peer.Kill()), null, 180_000, Timeout.Infinite);

    public void Dispose()
    {
        patience.Dispose();
        foreach (Process peer in peers)
        {
            peer.Kill();
            peer.Dispose();
        }
        service.Dispose();
    }

    /// <summary>
    /// Through the relay, with 100 ms of delay and 5 % of loss: objects, ownership, a remote call, a change of scene and a
    /// late joiner. Damaged, repeated and invented packets and a member that sends nonsense change none of it, and neither
    /// does a match service that is started anew: the late one finds the match there.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void All_peers_of_a_match_see_the_same(bool isUnderAttack, bool isServiceRestarted)
    {
        string[] road = isUnderAttack ? ["-damaged"] : [];
        Process host = Start("host", "-seconds", isUnderAttack ? "2" : "0.5");
        WaitFor(host, "match");
        Process[] clients = [Start("client", road), Start("client", road)];
        WaitFor(host, "second scene");
        if (isUnderAttack) Start("vandal");
        if (isServiceRestarted) RestartService();
        clients = [.. clients, Start("client", road)];
        string[] seen = WaitFor(host, "end");
        Assert.Equal(["calls 7", "objects 60"], seen[1..3]);
        foreach (Process client in clients)
            Assert.Equal(["road slow", "mine 1", seen[0], "calls 7", "objects 60", "hooks filled client start ", "end the host goes home"], WaitFor(client, "end"));
        host.WaitForExit();
        RealFrames.PassUntil(() => service.MatchCount == 0);
    }

    void RestartService()
    {
        var (port, relayPort) = (service.Port, service.RelayPort);
        service.Dispose();
        RealFrames.PassUntil(() =>
        {
            try { service = new(port, relayPort); }
            catch (Exception exception) when (exception is IOException or System.Net.Sockets.SocketException) { return false; } // the old one still has it
            return true;
        });
        RealFrames.PassUntil(() => service.MatchCount == 1);
    }

    Process Start(string role, params string[] more)
    {
        string[] arguments = [typeof(NetworkPeer.Peer).Assembly.Location, role, "-matchmaker", $"127.0.0.1:{service.Port}", .. more];
        Process started = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        peers.Add(started);
        return started;
    }

    /// <summary>What the peer says up to a line that begins so.</summary>
    static string[] WaitFor(Process peer, string beginning)
    {
        var lines = new List<string>();
        while (peer.StandardOutput.ReadLine() is { } line)
        {
            lines.Add(line);
            if (line.StartsWith(beginning, StringComparison.Ordinal)) return [.. lines];
        }
        throw new InvalidOperationException($"The peer ended without \"{beginning}\": {string.Join('\n', lines)}");
    }
}
