using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Tests.Sessions;

/// <summary>Whole games between processes, over a road with 100 ms of delay and 5 % of loss.</summary>
public sealed class OnlineGameTests : RuntimeTest, IDisposable
{
    readonly List<PeerProcess> peers = [];
    readonly int port = FindFreePort();

    public void Dispose() => peers.ForEach(peer => peer.Dispose());

    [Fact]
    public void Guests_come_follow_and_hear_why_it_ends()
    {
        PeerProcess host = Start(), guest = Start(), late = Start();
        host.Say($"starthost {port}");
        host.WaitFor("Adding new player");
        host.Say("bot_quota 2");
        Join(guest);
        AssertAllSee(4, host, guest);

        host.Say("scene_change SecondTrial");
        Join(late); // in the middle of the change
        AssertAllSee(5, host, guest, late);
        Assert.Contains("SecondTrial", host.Seen);

        host.Say("kick 5");
        late.WaitFor("Disconnected from server. Reason: PlayerKicked");
        AssertAllSee(4, host, guest);

        host.Say("disconnect");
        guest.WaitFor("Disconnected from server. Reason: ServerClosing");
        host.WaitFor("[Core] Scene changed to \"MainMenu\"");
        host.Say("scene_change FirstTrial");
        host.WaitFor("[Core] Scene changed to \"FirstTrial\"");
        host.Say($"starthost {port}");
        host.WaitFor("Adding new player");
        Join(guest);
        Join(late);
        AssertAllSee(5, host, guest, late); // the bots too

        host.Say("scene_change SecondTrial");
        guest.WaitFor("[Core] Scene changed to \"Transition\"");
        host.Kill();
        foreach (var left in new[] { guest, late })
        {
            left.WaitFor("Disconnected from server. Reason: TimedOut");
            left.WaitFor("[Core] Scene changed to \"MainMenu\"");
        }
    }

    PeerProcess Start()
    {
        var peer = new PeerProcess(NewFolder());
        peers.Add(peer);
        return peer;
    }

    void Join(PeerProcess guest)
    {
        guest.Say("bad_road");
        guest.Say($"connect 127.0.0.1:{port}");
    }

    /// <summary>The same players on all of them, each with a pawn.</summary>
    static void AssertAllSee(int players, params PeerProcess[] all)
    {
        string[] seen = [];
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < TimeSpan.FromSeconds(30); Thread.Sleep(100))
        {
            seen = [.. all.Select(peer => peer.Seen)];
            if (seen.Distinct().Count() == 1 && seen[0].EndsWith($" of {players}, ready True") && !seen[0].Contains(": ")) return;
        }
        Assert.Fail($"There should be {players} players, but: {string.Join('\n', seen)}");
    }

    static int FindFreePort()
    {
        using var probe = new UdpClient(0);
        return ((IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }
}
