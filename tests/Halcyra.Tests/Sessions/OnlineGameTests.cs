/*
 * Plays whole games with several real processes, steered by console commands and watched through
 * their output. Start launches a peer and remembers it for Dispose, Join sends it to the host's
 * port, and AssertAllSee waits until the given peers describe the same players and pawns. The host
 * must have reported its own player before anybody joins, so each test waits for that line first.
 * Since everything runs in real time, the tests wait for states and lines rather than for fixed
 * spans.
 */
using System.Globalization;
using Matchmaker;
using SessionPeer;

namespace Tests.Sessions;

/// <summary>Whole games between processes, over a road with 100 ms of delay and 5 % of loss.</summary>
public sealed class OnlineGameTests : RuntimeTest, IDisposable
{
    /// <summary>
    /// Holds every process started, also those killed or replaced, so that none outlives a test
    /// that fails halfway.
    /// </summary>
    readonly List<PeerProcess> peers = [];
    readonly int port = PeerProcess.FindFreePort();

    public void Dispose() => peers.ForEach(peer => peer.Dispose());

    [Fact]
    public void Guests_come_follow_and_hear_why_it_ends()
    {
        PeerProcess host = Start(), guest = Start(), late = Start();
        host.Say($"starthost {port}");
        host.WaitFor("Adding new player");
        host.Say("bot_quota 2");
        Join(guest);
        // The host, one guest and two bots make four.
        AssertAllSee(4, host, guest);

        host.Say("scene_change SecondTrial");
        Join(late); // in the middle of the change
        AssertAllSee(5, host, guest, late);
        Assert.Contains("SecondTrial", host.Seen);

        host.Say("kick 5");
        // The late guest came fifth and has to be the one who hears of the kick.
        late.WaitFor("Disconnected from server. Reason: PlayerKicked");
        AssertAllSee(4, host, guest);

        guest = Restart(guest); // long before the host notices that it is gone
        Join(guest);
        // Still four, not five: the guest comes back from the same data folder and takes over its
        // old place instead of adding a player.
        AssertAllSee(4, host, guest);

        host.Say("disconnect");
        guest.WaitFor("Disconnected from server. Reason: ServerClosing");
        host.WaitFor("[Core] Scene changed to \"MainMenu\"");
        host.Say("scene_change FirstTrial");
        host.WaitFor("[Core] Scene changed to \"FirstTrial\"");
        // The same process hosts again on the same port, which therefore must have been given up
        // by the first game.
        host.Say($"starthost {port}");
        host.WaitFor("Adding new player");
        Join(guest);
        Join(late);
        AssertAllSee(5, host, guest, late); // the bots too

        host.Say("scene_change SecondTrial");
        // The host dies while the guest is between two scenes, so no word of the end comes; both
        // guests have to notice the silence themselves and get back to the menu.
        guest.WaitFor("[Core] Scene changed to \"Transition\"");
        host.Kill();
        foreach (var left in new[] { guest, late })
        {
            left.WaitFor("Disconnected from server. Reason: TimedOut");
            left.WaitFor("[Core] Scene changed to \"MainMenu\"");
        }
    }

    [Fact]
    public void One_mode_hands_over_to_the_next()
    {
        PeerProcess host = Start(), guest = Start();
        host.Say($"starthost {port}");
        host.WaitFor("Adding new player");
        Join(guest);
        AssertAllSee(2, host, guest);
        // Trial follows trial as well, so that a mode is also replaced by another of its own kind.
        foreach (string mode in (string[])["lobby", "trial", "trial", "trial", "lobby", "trial"])
        {
            host.Say($"sv_gamemode {mode}");
            host.WaitFor("[Core] Scene changed to \"FirstTrial\"");
            // Nobody has a pawn in the lobby, but both players stay.
            AssertAllSee(2, mode == "trial" ? 2 : 0, host, guest);
            // The numbers are the same after each trial: two profiles and two requests, one for
            // each player, so nothing piles up from the modes before.
            Assert.Equal(mode == "trial" ? "games 1 1, 2 profiles, 2 requests" : "games 1 1", host.Ask("games"));
            Assert.Equal("games 0 1", guest.Ask("games"));
            // Shows that the connection still carries messages after each change.
            guest.Say("say I'm here");
            host.WaitFor("Player: I'm here");
        }
        guest.Say("move 77");
        // Waits until both agree again, so the host's view below is the one the guest has too.
        AssertAllSee(2, 2, host, guest);
        Assert.Contains("@77", host.Seen);
    }

    /// <summary>By match service and relay.</summary>
    [Fact]
    public void A_lobby_counts_down_for_everybody_alike_and_whoever_comes_later_finds_none()
    {
        // Port 0 lets the system choose free ports; the peers are then told the one that was
        // chosen.
        using var service = new MatchService(port: 0, relayPort: 0);
        PeerProcess[] peers = [.. Enumerable.Range(0, 3).Select(_ => Start(NewFolder(), "-matchmaker", $"127.0.0.1:{service.Port}"))];
        PeerProcess host = peers[0], guest = peers[1], late = peers[2];
        host.Say("open_lobby");
        host.WaitFor("Adding new player");
        // The delay is only on the guest's side, so its countdown would lag behind the host's if
        // it were simply started on arrival.
        guest.Say("bad_road");
        guest.Say("join_first");
        AssertAllSee(2, 0, host, guest);
        host.Say("sv_cheats 1");
        host.Say("lobby_startcountdown");
        double hosts = 0, guests = 0;
        // The condition also stores both times, so a failure can name the last pair that was
        // compared.
        PeerProcess.WaitUntil(() => Math.Abs((hosts = BeginningFor(host)) - (guests = BeginningFor(guest))) <= 0.1, () => $"It begins at {hosts} for the host, at {guests} for the guest.");
        AssertAllSee(2, host, guest);
        Assert.Contains("SecondTrial", host.Seen);
        late.Say("join_first");
        late.WaitFor("There is no match.");

        // The time is the second word of the answer; the invariant culture keeps its decimal point
        // from depending on the machine.
        static double BeginningFor(PeerProcess peer) => double.Parse(peer.Ask("begins").Split(' ')[1], CultureInfo.InvariantCulture);
    }

    /// <summary>Whatever a guest hears first: who is ready, where the server is going, or that it has arrived.</summary>
    [Fact]
    public void Whoever_comes_while_the_scene_changes_gets_one_pawn()
    {
        const int rounds = 2;
        PeerProcess host = Start();
        PeerProcess[] guests = [Start(), Start(), Start()];
        host.Say($"starthost {port}");
        host.WaitFor("Adding new player");
        for (int round = 0; round < rounds; round++)
        {
            // Even rounds go to the second scene and odd ones back to the first, so each round
            // really changes it.
            host.Say($"scene_change {(round % 2 == 0 ? "SecondTrial" : "FirstTrial")}");
            foreach (var guest in guests)
            {
                // Up to 0.4 s of chance before each guest spreads the arrivals over the change, so
                // runs differ in what a guest meets.
                Thread.Sleep(Random.Shared.Next(400));
                Join(guest);
            }
            AssertAllSee(1 + guests.Length, [host, .. guests]);
            // With three guests this reads "games 1 1, 4 profiles, 4 requests"; a second request
            // from anybody would make it five.
            string expected = $"games 1 1, {1 + guests.Length} profiles, {1 + guests.Length} requests";
            Assert.Equal(expected, host.Ask("games"));
            foreach (var guest in guests) guest.Say("disconnect");
            // The host must be alone again before the next round, or those who are leaving would
            // be counted with the newcomers.
            AssertAllSee(1, host);
        }
    }

    PeerProcess Start() => Start(NewFolder());

    PeerProcess Start(DirectoryInfo data, params string[] arguments)
    {
        var peer = new PeerProcess(typeof(Trial).Assembly, "FirstTrial", data, arguments);
        peers.Add(peer);
        return peer;
    }

    /// <summary>Without a word to anybody, and as the same player.</summary>
    PeerProcess Restart(PeerProcess peer)
    {
        // The data folder is what makes the new process the same player, so it is handed on.
        peer.Kill();
        return Start(peer.Data);
    }

    void Join(PeerProcess guest)
    {
        // Comes before connecting, so that joining itself meets the delay and loss too.
        guest.Say("bad_road");
        guest.Say($"connect 127.0.0.1:{port}");
    }

    /// <summary>The same players on all of them, each with a pawn.</summary>
    static void AssertAllSee(int players, params PeerProcess[] all) => AssertAllSee(players, players, all);

    static void AssertAllSee(int players, int pawns, params PeerProcess[] all)
    {
        // Lives outside the check so that the message of a failure shows what was seen last.
        string[] seen = [];
        PeerProcess.WaitUntil(AreThere, () => $"There should be {players} players, but: {string.Join('\n', seen)}");

        bool AreThere()
        {
            seen = [.. all.Select(peer => peer.Seen)];
            // The peers agree if their texts are equal; then one is enough to count in. Each
            // player adds a colon and each pawn an @, so two players in a lobby need two colons,
            // no @ and the ending " of 0, ready True".
            return seen.Distinct().Count() == 1 && seen[0].EndsWith($" of {pawns}, ready True") && seen[0].Count(':') == players && seen[0].Count('@') == pawns;
        }
    }
}
