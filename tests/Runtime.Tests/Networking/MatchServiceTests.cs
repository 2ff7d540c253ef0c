/*
 * Runs a real match service inside the test process and talks to it over the loopback address
 * through the static class Matches. Create, List and Refusal build requests or unpack answers, and
 * each goes through Ask, which lets real frames pass until the task is done. The address, the
 * access token and the search settings in Matches are shared by whatever runs in the process, so
 * the constructor points the address at this test's service, and tests that need another set it
 * before their first request. ComeAndGo plays a whole visit of a guest to a running host.
 */
using Matchmaker;
using Runtime.Networking;

namespace Tests;

public sealed class MatchServiceTests : RuntimeTest, IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose, so tests don't fight over a port. Field initializers run
    /// before the constructor's body, which can therefore read service.Port.
    /// </summary>
    readonly MatchService service = new(port: 0, relayPort: 0);

    public MatchServiceTests() => Matches.Address = $"127.0.0.1:{service.Port}";

    public void Dispose() => service.Dispose();

    [Fact]
    public void Private_matches_are_listed_for_their_exact_name_only()
    {
        // A public match is found by a part of its name, but only within its own domain.
        ulong open = Create("Friday night", password: "").MatchId;
        Assert.Equal([open], List("night"));
        Assert.Empty(List("saturday"));
        Assert.Empty(List("night", domain: 2));

        ulong secret = Create("ABCD", password: "ABCD").MatchId; // a host has one match, so the open one is gone
        Assert.Equal([secret], List("ABCD"));
        Assert.Empty(List("ABC"));
        Assert.Empty(List(""));
        Assert.Empty(List("ABCD", withPrivate: false));
    }

    [Fact]
    public void Refusals_say_why()
    {
        // Size 2 counts the host, so a single member fills the match.
        MatchInfo host = Create("Full house", password: "x", size: 2);
        Assert.Equal((1, true, service.RelayPort), (host.NodeId, host.IsRelay, host.Port));
        Assert.Equal("The password is wrong.", Refusal(Matches.Join(host.MatchId, "y", 1)));
        Assert.Equal("The match is played with another version of the game.", Refusal(Matches.Join(host.MatchId, "x", 2)));
        MatchInfo member = Ask(Matches.Join(host.MatchId, "x", 1)).Data!;
        Assert.Equal((2, host.Secret), (member.NodeId, member.Secret));
        Assert.Equal("The match is full.", Refusal(Matches.Join(host.MatchId, "x", 1)));

        // The token decides as whom the next requests are made: the same Drop and Destroy are
        // refused to the member and granted to the host.
        Matches.SetAccessToken(member);
        Assert.Equal("Only its host can drop someone from a match.", Refusal(Matches.Drop(host.MatchId, 2)));
        Assert.Equal("Only its host can end a match.", Refusal(Matches.Destroy(host.MatchId)));
        Matches.SetAccessToken(host);
        Assert.True(Ask(Matches.Drop(host.MatchId, 2)).IsSuccess);
        Assert.Equal(3, Ask(Matches.Join(host.MatchId, "x", 1)).Data!.NodeId); // a number isn't given twice
        Matches.SetAccessToken(host);
        Assert.True(Ask(Matches.Destroy(host.MatchId)).IsSuccess);
        Assert.Equal("The match is gone.", Refusal(Matches.Join(host.MatchId, "x", 1)));
    }

    [Fact]
    public void A_stranger_who_opens_many_matches_hides_nobodys()
    {
        UdpTransport[] strangers = [.. Enumerable.Range(0, 8).Select(_ => Stranger.OpenMatch(service.Port))];
        RealFrames.PassUntil(() =>
        {
            // Nothing else drives these transports, so each must be read here while the service
            // takes in its match.
            foreach (var stranger in strangers) stranger.Receive();
            return service.MatchCount == strangers.Length;
        });
        ulong honest = Create("Fair play", password: "").MatchId;
        Assert.Equal(strangers.Length + 1, List("").Count());
        // The newcomer must be near the front, not behind the eight. List asks for ten at most, so
        // all nine fit.
        Assert.Contains(honest, List("").Take(2));
        foreach (var stranger in strangers) _ = stranger.StopAsync();
    }

    /// <summary>A friend, who knows the code, finds it and hears at the door why he can't come in.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("ABCD")]
    public void A_match_that_takes_nobody_isnt_shown_to_strangers(string password)
    {
        MatchInfo host = Create("ABCD", password);
        NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();
        Assert.True(manager.StartHost(host));
        Matches.IsOpen = false;
        // Closed, the public match vanishes even from a search for its exact name, while the
        // private one is still found by it.
        Assert.Equal(password != "", List("ABCD").Any());
        Matches.IsOpen = true;
        Assert.Equal([host.MatchId], List("ABCD"));
        manager.Stop();
    }

    [Fact]
    public void However_often_someone_joins_nobody_gets_the_hosts_place()
    {
        MatchInfo host = Create("Revolving door", password: "");
        var answers = new List<Answer<MatchInfo>>();
        ushort node = MatchInfo.HostNode;
        // Runs until there are more answers than a ushort has values: 66 rounds of 1000 make
        // 66,000, so the numbering has to get past its end.
        while (answers.Count <= ushort.MaxValue)
        {
            Matches.SetAccessToken(host);
            var joins = new List<Task<Answer<MatchInfo>>>();
            for (int i = 0; i < 1000; i++)
            {
                joins.Add(Matches.Join(host.MatchId, "", 1));
                // Drops the number that the join before it should get, beginning with the one
                // after the host's. Without this the match of four would be full after three
                // joins.
                _ = Matches.Drop(host.MatchId, ++node);
            }
            RealFrames.PassUntil(() => joins.TrueForAll(join => join.IsCompleted));
            answers.AddRange(joins.Select(join => join.Result));
        }
        // A refused join has no Data; the ?. makes it null, which equals no number.
        Assert.DoesNotContain(answers, answer => answer.Data?.NodeId == MatchInfo.HostNode);
        Assert.True(answers[^1].IsSuccess); // and the match isn't full for ever
    }

    /// <summary>Each ticket opens the door once: whoever got the place of somebody who has left could never come in.</summary>
    [Fact]
    public void A_service_that_is_started_anew_gives_no_place_twice()
    {
        using MatchService first = new(port: 0), second = new(port: 0);
        Matches.Address = $"127.0.0.1:{first.Port}";
        MatchInfo host = Create("Long night", password: "");
        NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();
        Assert.True(manager.StartHost(host));
        MatchInfo place = Ask(Matches.Join(host.MatchId, "", 1)).Data!;
        // The host has to see this number used before the service changes, for the second service
        // never gave it out.
        ComeAndGo(place);

        Matches.Address = $"127.0.0.1:{second.Port}";
        first.Dispose();
        // Nobody calls Create again: the running host brings its match to the second service by
        // itself.
        RealFrames.PassUntil(() => second.MatchCount == 1);
        Assert.Equal(place.NodeId + 1, Ask(Matches.Join(host.MatchId, "", 1)).Data!.NodeId);
    }

    [Fact]
    public void Who_asks_again_on_hearing_of_a_failure_is_answered_too()
    {
        (Matches.Address, Matches.SearchesLan, Matches.SearchPort) = ("", false, FreePort());
        // ExecuteSynchronously asks again while the first failure is still being handed out, and
        // Unwrap makes the inner request the one that is waited for. If the second request got
        // lost there, Ask would wait in vain.
        var second = Matches.Destroy(1).ContinueWith(_ => Matches.Destroy(1), TaskContinuationOptions.ExecuteSynchronously).Unwrap();
        Assert.Equal("No match service was found.", Refusal(second));
    }

    [Fact]
    public void A_host_without_a_service_brings_its_own()
    {
        (Matches.Address, Matches.SearchesLan, Matches.SearchPort) = ("", false, FreePort());
        Matches.StartService = MatchService.StartWithinGame;
        // Without a service the list is empty, not null, or List would throw on Data.
        Assert.Empty(List(""));
        MatchInfo host = Create("At home", password: "");
        Assert.Equal(("127.0.0.1", false), (host.Address, host.IsRelay));
        Assert.Equal([host.MatchId], List("home"));

        NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();
        Assert.True(manager.StartHost(host));
        // The same match can't be served a second time while its host runs.
        Assert.False(manager.StartServer(host));
        manager.Stop();
        Assert.Empty(List("home"));
    }

    /// <summary>
    /// Connects to the running host with a ticket for this place, waits until the server lists the
    /// connection, has the server close it and waits until it is gone.
    /// </summary>
    static void ComeAndGo(MatchInfo place)
    {
        var ticket = new MessageWriter();
        // The order is what the host reads: version, number, token. Start and Finish aren't
        // called, so the ticket goes out as bare bytes.
        ticket.Write(Ticket.Version);
        ticket.Write(place.NodeId);
        ticket.Write(place.AccessToken);
        UdpTransport guest = new(new(), new SealedLayer(place.Secret, isServer: false));
        guest.Start();
        guest.Connect(new(System.Net.IPAddress.Loopback, place.Port), ticket.Bytes.ToArray());
        PassUntilIsHere(true);
        NetworkServer.Connections.Single(connection => connection.NodeId == place.NodeId).Close(atOnce: true);
        PassUntilIsHere(false);
        _ = guest.StopAsync();

        // The frames drive the host, but this guest belongs to no manager and has to be read and
        // flushed by hand.
        void PassUntilIsHere(bool isHere) => RealFrames.PassUntil(() =>
        {
            guest.Receive();
            guest.Flush();
            return NetworkServer.Connections.Any(connection => connection.NodeId == place.NodeId) == isHere;
        });
    }

    /// <summary>
    /// The probe gives the port back on return, so nobody listens there when the search begins;
    /// nothing reserves it, though.
    /// </summary>
    static int FreePort()
    {
        using var probe = new System.Net.Sockets.UdpClient(0);
        return ((System.Net.IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }

    /// <summary>
    /// Domain 1 matches the default of List and the joins that are meant to succeed. Data is null
    /// after a refusal, so this is only for matches that must come about.
    /// </summary>
    static MatchInfo Create(string name, string password, int size = 4) =>
        Ask(Matches.Create(name, size, isAdvertised: true, password, domain: 1)).Data!;

    static IEnumerable<ulong> List(string filter, bool withPrivate = true, int domain = 1) =>
        Ask(Matches.List(0, 10, filter, withPrivate, domain)).Data!.Select(match => match.MatchId);

    static string Refusal<T>(Task<Answer<T>> request)
    {
        Answer<T> answer = Ask(request);
        Assert.False(answer.IsSuccess);
        return answer.Text;
    }

    /// <summary>
    /// Result is read only once the task is done, so it never blocks the frames; a task that failed
    /// throws here.
    /// </summary>
    static Answer<T> Ask<T>(Task<Answer<T>> request)
    {
        RealFrames.PassUntil(() => request.IsCompleted);
        return request.Result;
    }
}
