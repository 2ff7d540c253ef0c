using System.Globalization;
using System.Text.RegularExpressions;
using Matchmaker;

namespace Tests;

/// <summary>Host and guests in processes of their own: see the program MatchPeer.</summary>
public sealed class TogetherTests : RuntimeTest, IDisposable
{
    /// <summary>Longer than any test takes: it ends the round itself.</summary>
    const int Seconds = 900;

    /// <summary>In seconds, of clocks that were set over a bad road.</summary>
    const double MostDifference = 0.2;

    static readonly Regex hostWasWrecked = new(" 1:-?[0-9]+/[0-9]+/[1-9]");

    readonly List<PeerProcess> peers = [];

    public void Dispose() => peers.ForEach(peer => peer.Dispose());

    /// <summary>Over 100 ms of delay and 5 % of loss, with somebody who comes in the middle of the round.</summary>
    [Fact]
    public async Task Everybody_sees_the_same_match_in_every_mode()
    {
        string[] modes = ["Deathmatch", "TeamDeathmatch", "Sumo", "FlagHunt", "Race"];
        await Task.WhenAll(modes.Select(mode => Task.Run(() => Play(mode, PeerProcess.FindFreePort()))));
    }

    void Play(string mode, int port)
    {
        PeerProcess host = Start(), guest = Start(), late = Start();
        host.Say("bk_preparationtime 3"); // Nobody chooses a team here.
        host.Say("sv_nextmatchdelay 600"); // It would drop the cards of this one.
        StartMatch(host, mode, port);
        guest.Say("own_car");
        guest.Say($"join {port}");
        WaitUntil(host, "running");
        host.Say("kill");
        PeerProcess.WaitUntil(() => hostWasWrecked.IsMatch(host.Ask("seen")), () => host.Ask("seen"));
        if (mode == "FlagHunt") WaitUntilSame(peer => peer.Ask("seen").Split("; flag ") is [_, var carrier] ? carrier : "", host, guest);
        if (mode.EndsWith("Deathmatch")) AssertSameTimer(host, guest);
        late.Say($"join {port}");
        WaitUntilSame(peer => peer.Ask("cars") is var cars && cars.Contains("BREADBIN") && cars.Contains("UPGRADE_006/7") ? cars : "", host, guest, late); // The guest may be without a car for a moment.

        host.Say("sv_round_end");
        Assert.Matches(hostWasWrecked, WaitUntilAllSee("over", host, guest, late));
        foreach (var peer in (PeerProcess[])[host, guest, late]) AssertPaid(peer);

        late.Say("disconnect");
        WaitUntil(late, "nothing");
        late.Say($"join {port}");
        WaitUntilSame(peer => peer.Ask("podium")["podium".Length..].Trim(), host, late); // Though it stood there before he came.
    }

    /// <summary>No two machines see the same crash, and some see none: they are told.</summary>
    [Fact]
    public void A_crash_of_two_guests_is_noticed_by_everybody_and_costs_the_same()
    {
        int port = PeerProcess.FindFreePort();
        PeerProcess host = Start(), rammer = Start(), victim = Start();
        PeerProcess[] all = [host, rammer, victim];
        StartMatch(host, "Deathmatch", port);
        host.Say("bot_quota 0"); // Four have been there.
        host.Say("sv_maxcontacttime 900");
        rammer.Say($"join {port}");
        WaitUntilSame(peer => peer.Ask("cars") is var cars && cars.Contains(" 6: ") && !cars.Contains("none") ? cars : "", host, rammer);
        victim.Say($"join {port}");
        WaitUntilSame(peer => peer.Ask("cars") is var cars && cars.Contains(" 7: ") && !cars.Contains("none") ? cars : "", all);
        WaitUntilAllSee("running", all);
        foreach (var peer in all) peer.Say("watch 7");
        rammer.Say("ram 7");
        WaitUntilSame(peer => peer.Ask("crashes") is var said && said != "crashes" ? said : "", all);
    }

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
        using var service = new MatchService(port: 0, relayPort: 0);
        PeerProcess[] players = [StartFor(service), StartFor(service)];
        players[0].Say("press ConfirmButton PlayButton PlayOnlineButton BlockingPanel"); // To be a host is explained.
        WaitFor(players[0], "menu", "BrakkaLobbyMenu");
        players[1].Say("press ConfirmButton PlayButton PlayOnlineButton");
        foreach (var player in players) WaitUntil(player, "running");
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
    public void Players_meet_online_among_many_invented_matches()
    {
        using var service = new MatchService(port: 0, relayPort: 0);
        var strangers = Enumerable.Range(0, 8).Select(_ => Stranger.OpenMatch(service.Port)).ToList();
        PeerProcess.WaitUntil(() => Receive() && service.MatchCount == strangers.Count, () => $"There are {service.MatchCount} matches.");
        PeerProcess first = StartFor(service), second = StartFor(service);
        first.Say("press ConfirmButton PlayButton PlayOnlineButton BlockingPanel");
        PeerProcess.WaitUntil(() => Receive() && first.Ask("menu") == "menu BrakkaLobbyMenu", () => first.Ask("menu")); // Having tried some in vain.
        second.Say("press ConfirmButton PlayButton PlayOnlineButton");
        PeerProcess.WaitUntil(() => Receive() && second.Ask("seen").StartsWith("seen running"), () => second.Ask("seen"));
        Assert.Equal(strangers.Count + 1, service.MatchCount); // He has opened none of his own.
        strangers.ForEach(stranger => _ = stranger.StopAsync());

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
        string code = WaitFor(host, "code", "").Split(' ')[1];
        guest.Say("press ConfirmButton PlayButton PlayWithFriendsButton JoinButton");
        WaitFor(guest, "menu", "JoinFriendMatchMenu");
        guest.Say($"write {code.ToLowerInvariant()}");
        guest.Say("press JoinButton BlockingPanel"); // The code is explained.
        WaitFor(guest, "menu", "BrakkaLobbyMenu");
        host.Say("press BlockingPanel BlockingPanel StartButton"); // The host's part and the code are explained first.
        WaitUntil(host, "running");
        WaitUntil(guest, "running");
        host.Say("turn_tables");
        WaitUntilAllSee("over", host, guest);
        WaitUntil(host, "running");
        WaitUntil(guest, "running");
    }

    [Fact]
    public void What_a_guest_buys_between_two_matches_is_on_his_car_although_the_next_one_begins_meanwhile()
    {
        int port = PeerProcess.FindFreePort();
        PeerProcess host = Start(), guest = Start();
        host.Say("sv_nextmatchdelay 25");
        guest.Say("own_car");
        StartMatch(host, "Deathmatch", port);
        guest.Say($"connect localhost:{port}");
        WaitUntil(guest, "running");
        host.Say("sv_round_end");
        WaitUntil(guest, "over");
        guest.Say("press ContinueButton ContinueButton");
        WaitFor(guest, "menu", "GarageMenu");
        guest.Say("shop HAT_001");
        guest.WaitFor("bought HAT_001");
        WaitUntil(guest, "running");
        PeerProcess.WaitUntil(() => host.Ask("cars").Contains("HAT_001"), () => host.Ask("cars"));
        Assert.Equal("menu ", guest.Ask("menu"));
    }

    [Fact]
    public void Whoever_loses_the_host_has_won_and_goes_on_over_the_podium()
    {
        int port = PeerProcess.FindFreePort();
        PeerProcess host = Start(), guest = Start();
        StartMatch(host, "Deathmatch", port);
        guest.Say($"connect localhost:{port}");
        WaitUntil(guest, "running");
        host.Say("disconnect");
        string seen = WaitUntil(guest, "over");
        Assert.StartsWith("seen over; 6:", seen); // The host and four bots came first, but now he is the best of all,
        Assert.Contains("; Player ", seen); // and alone on the podium.
        AssertPaid(guest);
        guest.Say("press ContinueButton ContinueButton");
        WaitFor(guest, "menu", "GarageMenu");
    }

    [Fact]
    public void Whoever_loses_the_host_before_the_round_or_is_thrown_out_of_it_hears_why_in_the_menu()
    {
        int port = PeerProcess.FindFreePort();
        PeerProcess host = Start(), guest = Start();
        guest.Say("press ConfirmButton");
        host.Say("bk_preparationtime 600");
        StartMatch(host, "TeamDeathmatch", port);
        guest.Say($"connect localhost:{port}");
        WaitUntil(guest, "waiting");
        host.Say("disconnect");
        host.WaitFor("[Core] Scene changed to \"MainMenu\"");
        WaitFor(guest, "menu", "DisconnectedMenu");

        StartMatch(host, "Deathmatch", port);
        guest.Say($"connect localhost:{port}");
        WaitUntil(guest, "running");
        host.Say("kick 6"); // The host and four bots came first.
        WaitFor(guest, "menu", "DisconnectedMenu");
    }

    /// <summary>Exactly what his cards will show.</summary>
    static void AssertPaid(PeerProcess peer)
    {
        string[] books = WaitFor(peer, "books", "")["books ".Length..].Split(" = ");
        Assert.Equal(books[0], books[1]);
    }

    PeerProcess StartFor(MatchService service) => Start("-matchmaker", $"127.0.0.1:{service.Port}");

    PeerProcess Start(params string[] arguments)
    {
        var peer = new PeerProcess(typeof(MatchPeer.Commands).Assembly, "MainMenu", NewFolder(), arguments);
        lock (peers) peers.Add(peer);
        return peer;
    }

    /// <summary>Guests may come then: nobody calls for long at a door that isn't there yet.</summary>
    static void StartMatch(PeerProcess host, string mode, int port)
    {
        host.Say($"host_match {mode} {port} {Seconds}");
        PeerProcess.WaitUntil(() => host.Ask("seen") != "seen nothing", () => "The match never began.");
    }

    /// <returns>What the peer sees in that phase of the round.</returns>
    static string WaitUntil(PeerProcess peer, string phase) => WaitFor(peer, "seen", phase);

    /// <summary>Asks until the answer begins like that, or at all.</summary>
    static string WaitFor(PeerProcess peer, string question, string answer)
    {
        string said = "";
        PeerProcess.WaitUntil(() => (said = peer.Ask(question)).StartsWith($"{question} {answer}") && said.Length > question.Length + 1, () => $"Instead of {answer} it is: {said}");
        return said;
    }

    /// <summary>The same in that phase of the round, down to each point.</summary>
    static string WaitUntilAllSee(string phase, params PeerProcess[] all) =>
        WaitUntilSame(peer => peer.Ask("seen") is var seen && seen.StartsWith($"seen {phase}") ? seen : "", all);

    /// <summary>Each change reaches them at another moment, so they are asked until nothing has changed in between.</summary>
    static string WaitUntilSame(Func<PeerProcess, string> look, params PeerProcess[] all)
    {
        string[] seen = [];
        PeerProcess.WaitUntil(() => (seen = [.. all.Select(look)]).Distinct().Count() == 1 && seen[0] != "", () => string.Join('\n', seen));
        return seen[0];
    }

    /// <summary>That of the guest, who knows no other.</summary>
    static void AssertSameTimer(PeerProcess host, PeerProcess guest)
    {
        var (hosts, guests) = (TimersOf(host), TimersOf(guest));
        PeerProcess.WaitUntil(IsSame, () => $"The host says {string.Join(' ', hosts)}, the guest {string.Join(' ', guests)}.");

        bool IsSame()
        {
            (hosts, guests) = (TimersOf(host), TimersOf(guest));
            return guests.Count == 1 && Math.Abs(hosts.GetValueOrDefault(guests.Keys.Single()) - guests.Values.Single()) <= MostDifference;
        }
    }

    /// <summary>When they run out, by the number of the player.</summary>
    static Dictionary<string, double> TimersOf(PeerProcess peer) =>
        peer.Ask("timers").Split(' ')[1..].Select(timer => timer.Split(':')).Where(timer => timer.Length == 2)
            .ToDictionary(timer => timer[0], timer => double.Parse(timer[1], CultureInfo.InvariantCulture));
}
