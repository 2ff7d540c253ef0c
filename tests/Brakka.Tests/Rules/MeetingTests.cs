/*
 * Runs several copies of the game as separate processes and lets them find each other, directly by
 * port, through a match service or by a friend's code. The tests steer them with console commands
 * and presses of named buttons, then wait for a menu or a state such as "running". Players are
 * brought in one after the other, because a host must have its lobby open before the next one
 * searches. The service's match count tells whether somebody joined or opened a match of their
 * own.
 */
using Matchmaker;

namespace Tests;

/// <summary>How players find each other.</summary>
public sealed class MeetingTests : TogetherTest
{
    [Fact]
    public void A_public_match_begins_once_there_are_two()
    {
        int port = PeerProcess.FindFreePort();
        PeerProcess host = Start(), guest = Start();
        host.Say($"host_lobby Deathmatch {port} {Seconds}");
        WaitFor(host, "menu", "MessageBox"); // He is in the lobby: to be a host is explained.
        guest.Say($"join {port}");
        Assert.Contains(" 2:", WaitUntil(host, "running"));
        Assert.Contains(" 2:", WaitUntil(guest, "running"));
    }

    /// <summary>By the real menus, from the first name to the second match.</summary>
    [Fact]
    public void Strangers_meet_online_and_again_in_the_next_match()
    {
        // Port 0 lets the system pick a free one, so tests do not get in each other's way;
        // StartFor passes on the port that was chosen.
        using var service = new MatchService(port: 0, relayPort: 0);
        PeerProcess[] players = [StartFor(service), StartFor(service)];
        players[0].Say("press ConfirmButton PlayButton PlayOnlineButton BlockingPanel"); // To be a host is explained.
        WaitFor(players[0], "menu", "BrakkaLobbyMenu");
        players[1].Say("press ConfirmButton PlayButton PlayOnlineButton");
        foreach (var player in players) WaitUntil(player, "running");
        // A count of 1 proves that the second player joined; two separate hosts would make 2.
        Assert.Equal(1, service.MatchCount);
        foreach (var player in players) player.Say("sv_round_end");
        foreach (var player in players)
        {
            player.Say("press ContinueButton ContinueButton NextMatchButton");
            WaitFor(player, "menu", "BrakkaLobbyMenu");
        }
        foreach (var player in players) WaitUntil(player, "running");
        Assert.Equal(1, service.MatchCount);
    }

    [Fact]
    public void Whoever_loses_the_line_finds_the_way_back_into_the_running_match()
    {
        using var service = new MatchService(port: 0, relayPort: 0);
        PeerProcess host = StartFor(service), guest = StartFor(service);
        host.Say("press ConfirmButton PlayButton PlayOnlineButton BlockingPanel");
        WaitFor(host, "menu", "BrakkaLobbyMenu");
        guest.Say("press ConfirmButton PlayButton PlayOnlineButton");
        foreach (var player in (PeerProcess[])[host, guest]) WaitUntil(player, "running");
        host.Say("cut_lines");
        // The guest must have noticed the loss before the presses, which begin on the menus that
        // follow it.
        guest.WaitFor("Disconnected from server. Reason: TimedOut");
        guest.Say("press ContinueButton ContinueButton MainMenuButton PlayButton PlayOnlineButton");
        WaitUntilAllSee("running", host, guest);
        Assert.Equal(1, service.MatchCount);
    }

    /// <summary>One after the other: two who search in the same moment may miss each other.</summary>
    [Fact]
    public void A_host_who_never_begins_keeps_nobody_from_playing()
    {
        using var service = new MatchService(port: 0, relayPort: 0);
        PeerProcess idler = StartFor(service), first = StartFor(service), second = StartFor(service);
        idler.Say("never_begin");
        idler.Say("press ConfirmButton PlayButton PlayOnlineButton BlockingPanel");
        WaitFor(idler, "menu", "BrakkaLobbyMenu");
        foreach (var player in (PeerProcess[])[first, second])
        {
            player.Say("press ConfirmButton PlayButton PlayOnlineButton");
            WaitFor(player, "menu", "BrakkaLobbyMenu");
        }
        // Speeds up the fruitless wait in the idler's lobby. Normal speed returns before the next
        // player searches, so that they meet at the same pace.
        first.Say("timescale 20");
        WaitFor(first, "menu", "MessageBox"); // To be a host is explained: he has opened a match of his own.
        first.Say("timescale 1");
        second.Say("timescale 20");
        WaitFor(second, "menu", "OnlineMatchMenu");
        second.Say("timescale 1");
        WaitUntilAllSee("running", first, second);
        // The idler must still be sitting in the lobby, or the two might have met only because it
        // had gone.
        Assert.Equal("menu BrakkaLobbyMenu", idler.Ask("menu"));
    }

    [Fact]
    public void Players_meet_online_among_many_invented_matches()
    {
        using var service = new MatchService(port: 0, relayPort: 0);
        var strangers = Enumerable.Range(0, 8).Select(_ => Stranger.OpenMatch(service.Port)).ToList();
        // Receive stands in the condition because the strangers live in this process and answer
        // only when it is called. An ordinary wait would leave them silent while players try to
        // join them.
        PeerProcess.WaitUntil(() => Receive() && service.MatchCount == strangers.Count, () => $"There are {service.MatchCount} matches.");
        PeerProcess first = StartFor(service), second = StartFor(service);
        first.Say("press ConfirmButton PlayButton PlayOnlineButton BlockingPanel");
        PeerProcess.WaitUntil(() => Receive() && first.Ask("menu") == "menu BrakkaLobbyMenu", () => first.Ask("menu")); // Having tried some in vain.
        second.Say("press ConfirmButton PlayButton PlayOnlineButton");
        PeerProcess.WaitUntil(() => Receive() && second.Ask("seen").StartsWith("seen running"), () => second.Ask("seen"));
        // Eight invented matches and the first player's own make 9; a tenth would mean that the
        // second found nobody.
        Assert.Equal(strangers.Count + 1, service.MatchCount); // He has opened none of his own.
        strangers.ForEach(stranger => _ = stranger.StopAsync());

        // Returns true so that it can stand before && in a condition and run at each try.
        bool Receive()
        {
            strangers.ForEach(stranger => stranger.Receive());
            return true;
        }
    }

    [Fact]
    public void Friends_meet_by_a_code_and_go_on_together()
    {
        using var service = new MatchService(port: 0, relayPort: 0);
        PeerProcess host = StartFor(service), guest = StartFor(service);
        host.Say("sv_nextmatchdelay 20");
        host.Say("press ConfirmButton PlayButton PlayWithFriendsButton HostMatchButton StartButton");
        // The answer is the word "code", a space and the code itself, so the second part is taken.
        string code = WaitFor(host, "code", "").Split(' ')[1];
        guest.Say("press ConfirmButton PlayButton PlayWithFriendsButton JoinButton");
        WaitFor(guest, "menu", "JoinFriendMatchMenu");
        // Written in small letters to show that case does not matter.
        guest.Say($"write {code.ToLowerInvariant()}");
        guest.Say("press JoinButton BlockingPanel"); // The code is explained.
        WaitFor(guest, "menu", "BrakkaLobbyMenu");
        host.Say("press BlockingPanel BlockingPanel StartButton"); // The host's part and the code are explained first.
        WaitUntil(host, "running");
        WaitUntil(guest, "running");
        host.Say("turn_tables");
        // Seeing the end on both sides first keeps the waits below from being met by the match
        // that was already running.
        WaitUntilAllSee("over", host, guest);
        WaitUntil(host, "running");
        WaitUntil(guest, "running");
    }

    PeerProcess StartFor(MatchService service) => Start("-matchmaker", $"127.0.0.1:{service.Port}");
}
