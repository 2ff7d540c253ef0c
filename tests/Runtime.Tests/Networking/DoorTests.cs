/*
 * Checks who gets through the door of a match server, what arrives over a bad line, and when a
 * client counts as ready. Most tests get a ticket from FindTicket, then call Come, which starts
 * the server through the manager and lets a guest enter with it. The guest is a bare UdpTransport
 * behind a link that loses packets, and a Poller on the manager's object receives and flushes for
 * it each frame. Its callbacks fill guest and refusal, which the tests wait for with
 * RealFrames.PassUntil. Other tests turn this round: a bare transport is the server and the
 * manager the client.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Runtime.Networking;

namespace Tests;

/// <summary>A server of a match, and guests that come to it over real sockets.</summary>
public sealed class DoorTests : RuntimeTest
{
    /// <summary>
    /// The server's place holds HostToken itself, a guest's one derived from it. Secret goes into
    /// the sealed layer at both ends.
    /// </summary>
    const ulong HostToken = 5, Secret = 6;

    /// <summary>Of one that has never been told that it isn't ready.</summary>
    static readonly byte[] ReadyRequest = [1, 0, 35, 0, 0];

    readonly NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();
    readonly MessageHandlers guestHandlers = new();
    Connection? guest;
    /// <summary>
    /// Why a guest was turned away or cut off last. All guests of a test share it, and null means
    /// that nothing of the kind has happened yet.
    /// </summary>
    NetworkError? refusal;

    /// <summary>A ticket is the version of the game in 8 bytes, the node in 2, and the proof of its place in 8.</summary>
    [Theory]
    [InlineData(null, null, NetworkError.None)]
    [InlineData(0, null, NetworkError.OtherVersion)]
    [InlineData(null, 17, NetworkError.OtherVersion)]
    [InlineData(8, null, NetworkError.NoPlace)]
    [InlineData(10, null, NetworkError.NoPlace)]
    public void Only_members_with_the_same_game_are_let_in(int? changedByte, int? cutAt, NetworkError expected)
    {
        byte[] ticket = FindTicket();
        // Flips one bit: byte 0 belongs to the version, 8 to the node and 10 to the proof. Cut to
        // 17 bytes, the ticket lacks its last one.
        if (changedByte is { } changed) ticket[changed] ^= 4;
        Come(ticket[..(cutAt ?? ticket.Length)]);
        Assert.Equal(expected, refusal ?? NetworkError.None);
        // The server's own list must agree: node 2 alone, or nobody.
        Assert.Equal(expected == NetworkError.None ? [2] : [], NetworkServer.Connections.Select(connection => (int)connection.NodeId));
    }

    [Fact]
    public void A_ticket_opens_one_connection_and_none_after_that()
    {
        byte[] ticket = FindTicket();
        Come(ticket);
        Assert.Null(refusal);
        // The first guest is still connected while the second shows the same ticket.
        Enter(ticket);
        Assert.Equal(NetworkError.NoPlace, refusal);
        NetworkServer.Connections[0].Close(atOnce: true);
        // Waits for both ends. The refusal was NoPlace from the second guest, and the first
        // overwrites it with Closed when its connection ends.
        RealFrames.PassUntil(() => NetworkServer.Connections.Count == 0 && refusal == NetworkError.Closed);
        // Otherwise Enter would take the old value for an answer and return at once.
        refusal = null;
        Enter(ticket);
        Assert.Equal(NetworkError.NoPlace, refusal);
    }

    [Fact]
    public void All_that_was_sent_before_closing_arrives_in_order_however_many_packets_are_lost()
    {
        Come(FindTicket());
        // Lengths 0 to 49, then 65535, the most that the two bytes for a length can hold and far
        // more than one packet takes. The 1 behind it shows whether the order survives that.
        int[] lengths = [.. Enumerable.Range(0, 50), ushort.MaxValue, 1];
        var arrived = new List<int>();
        guestHandlers.Set(1000, message => arrived.Add(message.Remaining));
        var writer = new MessageWriter();
        foreach (int length in lengths)
        {
            writer.Start(1000);
            writer.Write(new byte[length]);
            NetworkServer.SendToAll(writer.Finish());
        }
        // Closed without atOnce, so what was sent before must still be delivered, lost packets
        // included.
        Assert.Single(NetworkServer.Connections).Close();
        RealFrames.PassUntil(() =>
        {
            // Two bytes of length and two of the id, low byte first: no content, and 0x03E8 =
            // 1000. If it arrived, a 0 would be added to the list.
            NetworkServer.SendToAll([0, 0, 0xE8, 3]); // too late
            return refusal is not null;
        });
        Assert.Equal(lengths, arrived);
        Assert.Equal(NetworkError.Closed, refusal);
    }

    [Fact]
    public void A_message_that_a_server_hook_sends_arrives_behind_its_new_object()
    {
        const short Spawned = 3, Started = 4, Named = 1000;
        Come(FindTicket());
        var heard = new List<short>();
        foreach (short id in (short[])[Spawned, Started, Named]) guestHandlers.Set(id, message => heard.Add(message.Id));
        guest!.Send(ReadyRequest);
        // The answer to the ready request has to be in before the object is made; it is the first
        // Started in the expected list.
        RealFrames.PassUntil(() => heard.Count > 0);
        Counter.Do = (what, _) =>
        {
            // Sent from inside Spawn, while the server side of the object starts. It must not
            // overtake the message that makes the object for the guest.
            if (what == "server") NetworkServer.SendToAll([0, 0, 0xE8, 3]);
        };
        SceneObject made = SceneObject.Create("Counter");
        made.Add<Counter>();
        NetworkServer.Spawn(made);
        // Do is static, so it is put back before anything else can trigger it.
        Counter.Do = (_, _) => { };
        // Three more are due after the first: Spawned, Started and Named.
        RealFrames.PassUntil(() => heard.Count > 3);
        Assert.Equal([Started, Spawned, Started, Named], heard);
    }

    [Fact]
    public void The_next_game_in_a_scene_begins_without_what_the_last_one_has_used_up()
    {
        DirectoryInfo folder = NewFolder();
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("Assets/Levels").FullName, "Yard.xml"), "<Object> <Object name=\"Crate\"> <Counter /> </Object> </Object>");
        Assets.Mount(folder.FullName);
        // Loading a scene would otherwise take the manager along with the old one.
        manager.Object.KeepForever();
        Scenes.Load("Yard");
        // The load is carried out in a frame, so the placed object can be found only after this.
        FrameLoop.Step(0.002);
        manager.Port = 0;
        manager.StartServer();
        var placed = new List<Counter>();
        Scenes.Active.FindAll(placed);
        // The first game spawns the placed crate and ends, which uses it up. The second game
        // begins in the same scene without loading it again.
        NetworkServer.Spawn(Assert.Single(placed).Object);
        manager.Stop();

        Come(FindTicket());
        var gone = new List<string>();
        guestHandlers.Set(9, message => gone.Add(message.ReadString()));
        guest!.Send(ReadyRequest);
        RealFrames.PassUntil(() => gone.Count > 0);
        // The guest loaded the scene with the crate in it, so it has to be told by scene and
        // number that this one is gone.
        Assert.Equal(["Yard 0"], gone);
    }

    [Fact]
    public void Who_asked_for_the_objects_of_the_last_scene_doesnt_get_those_of_the_next()
    {
        PrepareScene("Next");
        Come(FindTicket());
        bool hasHeard = false;
        guestHandlers.Set(36, _ => hasHeard = true); // that it isn't ready
        Scenes.Load("Next");
        FrameLoop.Step(0.002);
        // The request is sent after the server has changed scenes but before the guest has heard
        // of it, so it speaks of the old one.
        guest!.Send(ReadyRequest); // it still shows the last one
        // Messages arrive in order. Once the server has heard this one, it has dealt with the
        // request before it, and the empty list below means something.
        guest.Send([0, 0, 0xE8, 3]);
        bool hasAsked = false;
        NetworkServer.Handlers.Set(1000, _ => hasAsked = true);
        RealFrames.PassUntil(() => hasAsked && hasHeard);
        Assert.Empty(NetworkServer.ReadyConnections);
    }

    [Fact]
    public void A_client_gets_ready_only_in_a_scene_that_stays()
    {
        PrepareScene("Next");
        Connection? client = null;
        // A bare transport stands at the other end, so the test decides what the client is told
        // and when.
        UdpTransport server = new(new(), new SealedLayer(Secret, isServer: true)) { Connected = connection => client = connection };
        server.Start();
        manager.Object.Add<Poller>().Transport = server;
        manager.StartClient(PlaceOf(2, server.Port));
        RealFrames.PassUntil(() => client is not null && NetworkClient.IsReady);
        // No content, and the id 36.
        client!.Send([0, 0, 36, 0]); // it isn't ready any more
        RealFrames.PassUntil(() => !NetworkClient.IsReady);

        SceneLoad load = Scenes.LoadInBackground("Next");
        // The load is waiting for MayActivate, so the present scene is about to go, and getting
        // ready in it must have no effect.
        NetworkClient.SetReady();
        Assert.False(NetworkClient.IsReady);
        load.MayActivate = true;
        // Now the load can finish. The same call works in the new scene.
        FrameLoop.Step(0.002);
        NetworkClient.SetReady();
        Assert.True(NetworkClient.IsReady);
    }

    [Theory]
    [InlineData(5, 0, 0, 0xE8, 3, 7)] // has a byte more than it claims
    [InlineData(5, 0, 0, 0xE9, 3)] // makes its handler fail
    [InlineData(100, 0, 0, 0xEA, 3)] // means nothing
    public void Who_repeats_nonsense_is_cut_off_and_not_heard_any_more(int times, params int[] nonsense)
    {
        Come(FindTicket());
        int heard = 0;
        NetworkServer.Handlers.Set(1000, _ => heard++);
        NetworkServer.Handlers.Set(1001, _ => throw new InvalidOperationException("That was unexpected."));
        // The first two kinds are worth a cut-off after 5 times, an id without a handler after
        // 100.
        for (int i = 0; i < times; i++) guest!.Send([.. nonsense.Select(part => (byte)part)]);
        // This message is well formed and has a handler. It must go unheard because it comes after
        // the nonsense.
        guest!.Send([0, 0, 0xE8, 3]);
        RealFrames.PassUntil(() => refusal is not null && NetworkServer.Connections.Count == 0);
        Assert.Equal(0, heard);
    }

    /// <summary>Or it could begin as many as it likes, and the host would keep what there is of them.</summary>
    [Theory]
    [InlineData(5000, true)]
    [InlineData(20000, false)]
    public void A_guest_can_send_only_so_much_at_once(int length, bool isHeard)
    {
        Come(FindTicket());
        int heard = 0;
        NetworkServer.Handlers.Set(1000, message => heard = message.Remaining);
        var writer = new MessageWriter();
        writer.Start(1000);
        writer.Write(new byte[length]);
        guest!.Send(writer.Finish());
        RealFrames.PassUntil(() => heard > 0 || refusal is not null);
        // 5000 bytes arrive whole and the guest stays; 20000 get it cut off before the handler
        // sees any. The limit holds for guests only: the server sends 65535 in another test.
        Assert.Equal(isHeard ? (length, null) : (0, NetworkError.Closed), (heard, refusal));
    }

    [Fact]
    public void A_guest_whose_request_comes_many_times_is_let_in_once_and_heard()
    {
        int heard = 0;
        var handlers = new MessageHandlers();
        handlers.Set(1000, _ => heard++);
        UdpTransport server = new(handlers, new SealedLayer(Secret, isServer: true));
        server.Start();
        for (int guests = 1; guests <= 10; guests++)
        {
            server.MaxConnections = guests; // a repeated request must not find the last place taken by its own guest
            UdpTransport transport = new(guestHandlers, new SealedLayer(Secret, isServer: false))
            {
                Connected = connection => connection.Send([0, 0, 0xE8, 3]),
                Disconnected = (_, error) => refusal = error,
            };
            transport.Start();
            // Stands between guest and server. Its disposal at the end of each round makes Receive
            // in the thread throw, which ends that thread.
            using var road = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
            new Thread(() => Repeat(road, server.Port)) { IsBackground = true }.Start();
            transport.Connect((IPEndPoint)road.Client.LocalEndPoint!, []);
            var time = Stopwatch.StartNew();
            // Ends early once the guest is heard or refused. If time runs out instead, the
            // comparison below fails and shows how far it got.
            while (heard < guests && refusal is null && time.Elapsed < RealFrames.Patience)
            {
                server.Receive(); // without a pause, so that it decides while the copies still come in
                transport.Receive();
            }
            // The message of each guest is copied a hundred times as well, yet the count may grow
            // by one per guest only.
            Assert.Equal((guests, null), (heard, refusal));
        }
    }

    /// <summary>Opens the match and asks to be let in, until there is an answer.</summary>
    void Come(byte[] ticket)
    {
        // Port 0 takes any free one; Enter reads the real one from NetworkServer.
        Assert.True(manager.StartServer(PlaceOf(MatchInfo.HostNode, 0)));
        Enter(ticket);
    }

    void Enter(byte[] ticket)
    {
        // Only guest is cleared here. A caller that has seen a refusal must clear it first, or the
        // wait below ends at once.
        guest = null;
        UdpTransport transport = new(guestHandlers, new SealedLayer(Secret, isServer: false))
        {
            Connected = connection => guest = connection,
            Disconnected = (_, error) => refusal = error,
        };
        transport.Start();
        // The guest connects to the link, which passes packets on to the server and loses one in
        // ten.
        transport.Connect(new SlowLink(new(IPAddress.Loopback, NetworkServer.Port)) { LossPercent = 10 }.Address, ticket);
        // Each guest gets a poller of its own, so earlier ones still hear when they are closed.
        manager.Object.Add<Poller>().Transport = transport;
        // A refusal is enough by itself; success needs both ends, as the guest may know of its
        // connection before the server lists it or the other way round.
        RealFrames.PassUntil(() => refusal is not null || guest is not null && NetworkServer.Connections.Count > 0);
    }

    /// <summary>Makes an empty one, which the manager will outlive.</summary>
    void PrepareScene(string name)
    {
        DirectoryInfo folder = NewFolder();
        DirectoryInfo levels = folder.CreateSubdirectory("Assets/Levels");
        // The file's name is what Scenes.Load finds it by. This has to be done before the scene is
        // loaded.
        File.WriteAllText(Path.Combine(levels.FullName, $"{name}.xml"), $"""<Object name="{name}" />""");
        Assets.Mount(folder.FullName);
        manager.Object.KeepForever();
    }

    /// <summary>Passes packets between a guest and the server; each of the guest's arrives a hundred times.</summary>
    static void Repeat(UdpClient road, int port)
    {
        IPEndPoint server = new(IPAddress.Loopback, port), sender = server, guest = server;
        try
        {
            while (true)
            {
                byte[] packet = road.Receive(ref sender);
                // The port tells the direction: what comes from the server goes back once,
                // anything else comes from the guest and is multiplied.
                if (sender.Port == port)
                {
                    road.Send(packet, guest);
                    continue;
                }
                // Its port isn't known until its first packet comes. Until then guest holds the
                // server's address, which is never used, as the server only answers.
                guest = sender;
                for (int i = 0; i < 100; i++) road.Send(packet, server);
            }
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException) { } // closed: the guest was heard
    }

    /// <summary>What a client of this game shows at the door.</summary>
    byte[] FindTicket()
    {
        byte[]? found = null;
        UdpTransport door = new(new(), new SealedLayer(Secret, isServer: true))
        {
            Admit = (IPEndPoint _, ReadOnlySpan<byte> ticket, out ushort node) =>
            {
                (found, node) = (ticket.ToArray(), 0);
                // The refusal makes the manager give up as a client, so that it is free to start
                // the server afterwards.
                return NetworkError.Full;
            },
        };
        door.Start();
        manager.StartClient(PlaceOf(2, door.Port));
        manager.Object.Add<Poller>().Transport = door;
        // Having the ticket isn't enough: the manager must be idle again too, or Come couldn't
        // start a match with it.
        RealFrames.PassUntil(() => found is not null && !NetworkManager.IsActive);
        Assert.Contains("The connection failed: Full.", Complaints);
        return found!;
    }

    static MatchInfo PlaceOf(ushort node, int port) => new(1, node, "127.0.0.1", port, IsRelay: false,
        node == MatchInfo.HostNode ? HostToken : MatchInfo.TokenOf(HostToken, node), Secret);

    sealed class Poller : Component
    {
        /// <summary>
        /// Has to be set right after Add, before the next frame, as Tick doesn't expect null.
        /// </summary>
        public UdpTransport? Transport;

        protected override void Tick()
        {
            // Receiving comes first, so that what it gives rise to is sent in the same frame.
            Transport!.Receive();
            Transport.Flush();
        }
    }
}
