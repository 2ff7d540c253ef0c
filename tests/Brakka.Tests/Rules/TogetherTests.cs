using System.Globalization;
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>What they see of the same match.</summary>
public sealed class TogetherTests : TogetherTest
{
    /// <summary>In seconds, of clocks that were set over a bad road.</summary>
    const double MostDifference = 0.2;

    static readonly Regex hostWasWrecked = new(" 1:-?[0-9]+/[0-9]+/[1-9]");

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
