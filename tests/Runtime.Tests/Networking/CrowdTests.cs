/*
 * Checks how many matches, places and connections the match service grants to one address. The
 * service runs in this process, and each Player reaches it through two sockets and two threads
 * that pass packets on, so that the service sees an address such as 127.0.0.2. Come makes a
 * player, Open and Join send requests through Ask, and an empty answer means success. Players
 * receive only while someone asks through them or reads IsAnswered; left alone, they fall silent.
 */
using System.Net;
using System.Net.Sockets;
using Matchmaker;
using Runtime.Networking;

namespace Tests;

/// <summary>Many players from one address at the match service, each with a connection of their own.</summary>
public sealed class CrowdTests : RuntimeTest, IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose free ones; the players read the real port from the service.
    /// </summary>
    readonly MatchService service = new(port: 0, relayPort: 0);
    readonly List<Player> players = [];

    public void Dispose()
    {
        players.ForEach(player => player.Dispose());
        service.Dispose();
    }

    Player Come(string address)
    {
        var player = new Player(address, service.Port);
        // Kept so that Dispose can end its sockets and threads after the test.
        players.Add(player);
        return player;
    }

    /// <summary>What each of them is told.</summary>
    static List<string> Join(MatchInfo match, IEnumerable<Player> crowd, string password = "") => [.. crowd.Select(player => player.Ask(ServiceMessage.Join, request =>
    {
        request.Write(match.MatchId);
        request.Write(password);
    }))];

    static string Open(Player host, string password = "") => host.Ask(ServiceMessage.Create, request =>
    {
        request.Write("Open house");
        // Six places, the host's included. The casts decide how many bytes are written, so they
        // are part of the format.
        request.Write((ushort)6);
        request.Write(true);
        request.Write(password);
        request.Write((ushort)1);
    });

    /// <summary>Those who have fallen silent don't count.</summary>
    [Fact]
    public void One_address_has_four_places_where_strangers_meet()
    {
        Player[] home = [.. Enumerable.Range(0, 5).Select(_ => Come("127.0.0.2"))];
        Assert.Equal("", Open(home[0]));
        MatchInfo match = home[0].Place!;
        // The host takes the first of the four places and these three the rest, so the fifth
        // player is refused. One from another address still gets in.
        Assert.Equal(["", "", ""], Join(match, home[1..4]));
        Assert.Equal(["Too many players of this match are from your address."], Join(match, home[4..]));
        Assert.Equal([""], Join(match, [Come("127.0.0.3")]));
        // The others no longer receive anything, so they fall silent, and in time one of their
        // places goes to the fifth.
        RealFrames.PassUntil(() => Join(match, home[4..])[0] == "");
    }

    [Fact]
    public void One_address_opens_few_matches()
    {
        Player[] crowd = [.. Enumerable.Range(0, 17).Select(_ => Come("127.0.0.2"))];
        Assert.All(crowd[..16], host => Assert.Equal("", Open(host)));
        Assert.Equal("Too many matches are open from your address.", Open(crowd[16]));
        // Its new match replaces the old one, so the address stays at 16 and isn't refused.
        Assert.Equal("", Open(crowd[0])); // In place of its own.
        Assert.Equal("", Open(Come("127.0.0.3")));
    }

    [Fact]
    public void One_address_holds_few_places_that_nobody_has_let_in_and_not_for_long()
    {
        Player host = Come("127.0.0.1");
        Assert.Equal("", Open(host, "us"));
        MatchInfo match = host.Place!;
        Player[] crowd = [.. Enumerable.Range(0, 6).Select(_ => Come("127.0.0.2"))];
        // Here the host has another address, so the four places all go to guests who are still
        // waiting to be let in.
        Assert.Equal(["", "", "", ""], Join(match, crowd[..4], "us"));
        Assert.All(Join(match, crowd[4..], "us"), answer => Assert.StartsWith("Too many are joining", answer));
        Assert.Equal([""], Join(match, [Come("127.0.0.3")], "us"));
        Assert.Equal(["The match is full."], Join(match, [Come("127.0.0.4")], "us"));

        // Whoever is let in no longer counts as waiting. The fifth still needs a place in the full
        // match, so the next line asks until one has run out.
        host.Ask(ServiceMessage.LetIn, request => request.WriteProof(match, crowd[0].Place!.NodeId));
        RealFrames.PassUntil(() => Join(match, [crowd[4]], "us")[0] == "");
        // These three may get in again or be told that too many are joining, depending on what has
        // run out by now. Any other answer fails the test.
        Assert.Equal(["", "", ""], Join(match, crowd[1..4], "us").Select(answer => answer.StartsWith("Too many") ? "" : answer));
    }

    [Fact]
    public void One_address_has_so_many_connections_however_fast_they_are_asked_for()
    {
        // Each constructor already begins to connect, so all 80 requests are under way before the
        // first answer is read.
        Player[] crowd = [.. Enumerable.Range(0, 80).Select(_ => Come("127.0.0.2"))];
        RealFrames.PassUntil(() => crowd.All(player => player.IsAnswered));
        Assert.Equal(64, crowd.Count(player => player.IsIn));
    }

    sealed class Player : IDisposable
    {
        /// <summary>
        /// The service sees road, which has the chosen address; the player's own transport talks
        /// only to door.
        /// </summary>
        readonly Socket road = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp), door = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        readonly UdpTransport transport;
        readonly MessageWriter writer = new();
        Connection? server;
        string? answer;
        bool isRefused;

        /// <summary>Passes everything on, so that it comes from an address of our choice.</summary>
        public Player(string address, int port)
        {
            road.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
            door.Bind(new IPEndPoint(IPAddress.Loopback, 0));
            var handlers = new MessageHandlers();
            handlers.Set(ServiceMessage.Answer, Hear);
            transport = new(handlers, new SealedLayer(0, isServer: false)) { Connected = found => server = found, Disconnected = (_, _) => isRefused = true };
            // The transport has a port only once it is started, and the thread that brings the
            // answers back needs it.
            transport.Start();
            EndPoint self = new IPEndPoint(IPAddress.Loopback, transport.Port);
            new Thread(() => Pass(door, road, new IPEndPoint(IPAddress.Loopback, port))) { IsBackground = true }.Start();
            new Thread(() => Pass(road, door, self)) { IsBackground = true }.Start();
            // Goes to door rather than to the service, or the packets would come from the wrong
            // address.
            transport.Connect((IPEndPoint)door.LocalEndPoint!, []);
        }

        public MatchInfo? Place { get; private set; }
        /// <summary>
        /// A connection that was made and then closed doesn't count.
        /// </summary>
        public bool IsIn => server is not null && !isRefused;

        public bool IsAnswered
        {
            get
            {
                // Reading the property does work: nothing else receives for this player while it
                // waits for its connection.
                transport.Receive();
                return server is not null || isRefused;
            }
        }

        public void Dispose()
        {
            // Nobody waits for the end. Closing the sockets makes the blocked calls in both
            // threads throw, which ends them.
            _ = transport.StopAsync();
            road.Dispose();
            door.Dispose();
        }

        /// <returns>Why it was refused; empty if it wasn't.</returns>
        public string Ask(short message, Action<MessageWriter> write)
        {
            // Cleared first, or the answer to the last request would pass for the one to this.
            answer = null;
            RealFrames.PassUntil(() => IsAnswered);
            writer.Start(message);
            // These three values lead each request, before what the caller writes.
            writer.Write(1u);
            writer.Write(1);
            writer.Write(7ul);
            write(writer);
            // Only for a player that got a connection; for one refused at the start, server is
            // still null and this throws.
            server!.Send(writer.Finish());
            RealFrames.PassUntil(() =>
            {
                transport.Receive();
                return answer is not null;
            });
            return answer!;
        }

        void Hear(MessageReader received)
        {
            // These two values are read only to get to the text behind them.
            received.ReadUInt32();
            received.ReadBool();
            answer = received.ReadString();
            // The numbers of a place alone take 8 + 2 + 2 + 1 + 8 + 8 = 29 bytes, and its text
            // comes on top. A mere refusal is shorter and leaves Place as it was.
            if (received.Remaining < 30) return;
            // Arguments are evaluated from left to right, so their order is the order in the
            // message.
            Place = new(received.ReadUInt64(), received.ReadUInt16(), received.ReadString(), received.ReadUInt16(), received.ReadBool(), received.ReadUInt64(), received.ReadUInt64());
        }

        static void Pass(Socket from, Socket to, EndPoint target)
        {
            var buffer = new byte[2048];
            EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
            try
            {
                while (true) to.SendTo(buffer.AsSpan(0, from.ReceiveFrom(buffer, ref sender)), target);
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException) { } // the test is over
        }
    }
}

static class ProofExtensions
{
    /// <summary>What only a host can write.</summary>
    public static void WriteProof(this MessageWriter request, MatchInfo match, ushort node)
    {
        // The match has to be the host's own Place, as the token is taken from it.
        request.Write(match.MatchId);
        request.Write(match.AccessToken);
        request.Write(node);
    }
}
