using System.Diagnostics;
using Matchmaker;

namespace Tests;

/// <summary>Host and guests in processes of their own: see the program MatchPeer.</summary>
public sealed class TogetherTests : RuntimeTest, IDisposable
{
    const int Seconds = 14;

    readonly List<Process> peers = [];
    readonly Timer patience;

    /// <summary>Peers that wait in vain are ended, and what they haven't said fails the test.</summary>
    public TogetherTests() => patience = new(_ => peers.ForEach(peer => peer.Kill()), null, 180_000, Timeout.Infinite);

    public void Dispose()
    {
        patience.Dispose();
        foreach (var peer in peers)
        {
            peer.Kill();
            peer.Dispose();
        }
    }

    /// <summary>Over 100 ms of delay and 5 % of loss, with somebody who comes when half of the round is over.</summary>
    [Fact]
    public void Everybody_sees_the_same_match()
    {
        const int port = 23081;
        var (host, guest, late) = (Start(), Start(), Start());
        Say(host, "bk_preparationtime 3"); // Nobody chooses a team here.
        Say(host, $"host_match TeamDeathmatch {port} {Seconds}");
        Join(guest, port);
        WaitUntil(host, "running");
        Say(host, "kill");
        Thread.Sleep(Seconds * 1000 / 2);
        Join(late, port);
        WaitUntil(host, "over");
        Thread.Sleep(1500); // Points for the end of the round are still on their way.
        string seen = WaitUntil(host, "over");
        Assert.Matches("1:[0-9]+/0/1 ", seen); // The host's player was wrecked.
        Assert.Equal(seen, WaitUntil(guest, "over"));
        Assert.Equal(seen, WaitUntil(late, "over"));
    }

    [Fact]
    public void A_public_match_begins_once_there_are_two()
    {
        const int port = 23082;
        var (host, guest) = (Start(), Start());
        Say(host, $"host_lobby Deathmatch {port} {Seconds}");
        Thread.Sleep(8000);
        WaitUntil(host, "nothing");
        Join(guest, port);
        Assert.Contains(" 2:", WaitUntil(host, "running"));
        Assert.Contains(" 2:", WaitUntil(guest, "running"));
    }

    /// <summary>By the real menus, from the first name to the second match.</summary>
    [Fact]
    public void Strangers_meet_online_and_again_in_the_next_match()
    {
        using var service = new MatchService(port: 0, relayPort: 0);
        Process[] players = [StartFor(service), StartFor(service)];
        Say(players[0], "press ConfirmButton PlayButton PlayOnlineButton BlockingPanel"); // To be a host is explained.
        WaitFor(players[0], "menu", "BrakkaLobbyMenu");
        Say(players[1], "press ConfirmButton PlayButton PlayOnlineButton");
        foreach (var player in players) WaitUntil(player, "running");
        Assert.Equal(1, service.MatchCount);
        foreach (var player in players) Say(player, "sv_round_end");
        foreach (var player in players)
        {
            Say(player, "press ContinueButton ContinueButton NextMatchButton");
            WaitFor(player, "menu", "BrakkaLobbyMenu");
        }
        foreach (var player in players) WaitUntil(player, "running");
        Assert.Equal(1, service.MatchCount);
    }

    [Fact]
    public void Friends_meet_by_a_code_and_go_on_together()
    {
        using var service = new MatchService(port: 0, relayPort: 0);
        Process host = StartFor(service), guest = StartFor(service);
        Say(host, "sv_nextmatchdelay 8");
        Say(host, "press ConfirmButton PlayButton PlayWithFriendsButton HostMatchButton StartButton");
        string code = WaitFor(host, "code", "").Split(' ')[1];
        Say(guest, "press ConfirmButton PlayButton PlayWithFriendsButton JoinButton");
        WaitFor(guest, "menu", "JoinFriendMatchMenu");
        Say(guest, $"write {code.ToLowerInvariant()}");
        Say(guest, "press JoinButton BlockingPanel"); // The code is explained.
        WaitFor(guest, "menu", "BrakkaLobbyMenu");
        Say(host, "press BlockingPanel BlockingPanel StartButton"); // The host's part and the code are explained first.
        WaitUntil(host, "running");
        WaitUntil(guest, "running");
        Say(host, "sv_round_end");
        WaitUntil(host, "over");
        Thread.Sleep(1500); // Points for the end of the round are still on their way.
        Assert.Equal(WaitUntil(host, "over"), WaitUntil(guest, "over"));
        WaitUntil(host, "running");
        WaitUntil(guest, "running");
    }

    Process StartFor(MatchService service) => Start("-matchmaker", $"127.0.0.1:{service.Port}");

    Process Start(params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(MatchPeer.Commands).Assembly.Location, .. arguments]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        start.Environment["BRAKKA_DATA"] = NewFolder().FullName;
        var peer = Process.Start(start)!;
        peers.Add(peer);
        return peer;
    }

    static void Join(Process peer, int port)
    {
        Say(peer, "bad_road");
        Say(peer, $"connect localhost:{port}");
    }

    static void Say(Process peer, string line) => peer.StandardInput.WriteLine(line);

    /// <returns>What the peer sees in that phase of the round.</returns>
    static string WaitUntil(Process peer, string phase) => WaitFor(peer, "seen", phase);

    /// <summary>Asks until the answer begins like that.</summary>
    static string WaitFor(Process peer, string question, string answer)
    {
        while (true)
        {
            Say(peer, question);
            string line;
            do line = peer.StandardOutput.ReadLine() ?? throw new EndOfStreamException($"The peer never answered {question} with {answer}.");
            while (!line.StartsWith($"{question} "));
            if (line.StartsWith($"{question} {answer}") && line.Length > question.Length + 1) return line;
            Thread.Sleep(200);
        }
    }
}
