/*
 * Starts the match service as a separate process, loads it through thousands of polled connections
 * and prints relay delay and processor use. Run first has every guest open a match, then lets some
 * of them join the first few matches. Relay then sends raw UDP packets through the service's
 * second port, using the tokens from those answers, while a side thread keeps polling the guests.
 * Guests have no threads of their own, so nothing arrives at them unless Update is called, and
 * only one thread at a time does so.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Matchmaker;
using Runtime.Networking;

namespace Benchmarks;

/// <summary>The match service on one core: many open matches, and players whose packets it passes on.</summary>
static class Matchmaking
{
    /// <summary>
    /// RelayedPlayers counts the hosts too: 200 less 20 hosts leaves 180 members, so nine join each
    /// relayed match.
    /// </summary>
    const int OpenMatches = 2000, RelayedMatches = 20, RelayedPlayers = 200;
    const int Seconds = 5, RoundsPerSecond = 50;

    public static void Run()
    {
        // The relay gets the number after this one, and Relay is later given the same port + 1.
        int port = FreePort();
        string[] arguments = [typeof(MatchService).Assembly.Location, "-port", $"{port}", "-relayport", $"{port + 1}"];
        using Process service = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        // Blocks until the service prints its first line, so that no guest connects before the
        // process is up.
        service.StandardOutput.ReadLine();
        // The value is a bit mask: 1 allows the first core only, which makes processor time
        // comparable with one core's wall time. Other systems do not support the setting.
        if (OperatingSystem.IsLinux() || OperatingSystem.IsWindows()) service.ProcessorAffinity = 1;
        var guests = Enumerable.Range(0, OpenMatches).Select(_ => new MatchmakingGuest(port)).ToList();
        // Asks in groups of 100 and waits for each group, so at most 100 requests are open at
        // once.
        foreach (MatchmakingGuest[] few in guests.Chunk(100)) Await(few, guest => guest.Create());
        MatchInfo[] hosts = [.. guests.Take(RelayedMatches).Select(guest => guest.Place!)];
        // The next 180 guests opened matches as well, but the answer to Join replaces their Place.
        var others = guests.Skip(RelayedMatches).Take(RelayedPlayers - RelayedMatches).ToArray();
        // The remainder spreads members evenly: members 0, 20, 40 and so on join host 0, members
        // 1, 21, 41 join host 1.
        Await(others, guest => guest.Join(hosts[Array.IndexOf(others, guest) % RelayedMatches].MatchId));

        using var done = new CancellationTokenSource();
        // The main thread is busy in Relay for seconds, so another must poll the connections or
        // they would fall silent and time out. It starts only after the last Await, and is joined
        // before the service is killed, so that guests do not try to reconnect.
        var linger = new Thread(() => { while (!done.IsCancellationRequested) Update(guests); });
        linger.Start();
        TimeSpan used = service.TotalProcessorTime;
        double[] delays = Relay(port + 1, hosts, [.. others.Select(guest => guest.Place!)]);
        // Process keeps the figures it has read, so without a refresh the second reading could
        // equal the first.
        service.Refresh();
        // Processor seconds over wall seconds: 1.5 s used during the 5 s gives 30 %.
        double share = (service.TotalProcessorTime - used).TotalSeconds / Seconds * 100;
        done.Cancel();
        linger.Join();
        service.Kill();

        string load = $"with {OpenMatches} matches and {RelayedPlayers} relayed players";
        Measure.Print($"Delay through the relay {load}", delays[delays.Length / 2], "ms", "under 2");
        // The delays come back sorted, so of 1000 this picks index 990, the fastest of the slowest
        // ten.
        Measure.Print("The slowest hundredth", delays[delays.Length * 99 / 100], "ms", "");
        Measure.Print($"One core {load}", share, "%", "under 100");
    }

    /// <summary>Every member sends to its host in every third round, and gets two packets of snapshots.</summary>
    static double[] Relay(int port, MatchInfo[] hosts, MatchInfo[] members)
    {
        // Both listener threads add to it at the same time, hence a concurrent collection.
        var delays = new ConcurrentBag<double>();
        using Socket hostSide = Listen(delays), memberSide = Listen(delays);
        var relay = new IPEndPoint(IPAddress.Loopback, port);
        // Each player sends one packet without a body before the timed rounds, from the socket on
        // which its side listens.
        foreach (MatchInfo place in hosts) Send(hostSide, relay, place, 0, 0);
        foreach (MatchInfo place in members) Send(memberSide, relay, place, 0, 0);
        var clock = Stopwatch.StartNew();
        // 250 rounds of 180 packets. Round r does not end before r / 50 seconds have passed, so
        // round 100 lasts until second 2; a late round is followed by shorter waits until the pace
        // is caught up.
        for (int round = 0; round < Seconds * RoundsPerSecond; round++)
        {
            foreach (MatchInfo member in members)
            {
                // Rounds 0, 3, 6 carry 60 bytes up from each member; the two rounds between carry
                // 1000 bytes down, sent by the host whose MatchId is the member's.
                if (round % 3 == 0) Send(memberSide, relay, member, MatchInfo.HostNode, 60);
                else Send(hostSide, relay, Array.Find(hosts, host => host.MatchId == member.MatchId)!, member.NodeId, 1000);
            }
            while (clock.Elapsed.TotalSeconds * RoundsPerSecond < round) Thread.Sleep(1);
        }
        // Gives the last packets time to arrive before the delays are copied and the sockets
        // closed.
        Thread.Sleep(100);
        return [.. delays.Order()];
    }

    /// <summary>
    /// The caller owns the socket. Disposing it makes the blocked Receive throw, which is how the
    /// listener thread ends.
    /// </summary>
    static Socket Listen(ConcurrentBag<double> delays)
    {
        // Four megabytes of buffer, so that a burst of a whole round is not dropped while the
        // listener is behind.
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { ReceiveBufferSize = 4 << 20 };
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        var listener = new Thread(() =>
        {
            // Only the first eight bytes are read back: the sender's timestamp. Sender and
            // listener share one process, so their Stopwatch values can be subtracted.
            var packet = new byte[2048];
            try
            {
                while (socket.Receive(packet) > 0) delays.Add(Stopwatch.GetElapsedTime(BitConverter.ToInt64(packet)).TotalMilliseconds);
            }
            catch (SocketException) { } // closed: the measurement is over
        });
        listener.IsBackground = true;
        listener.Start();
        return socket;
    }

    /// <summary>
    /// Layout: eight bytes of timestamp, the body, two bytes for the receiving node, then the
    /// sender's token. The timestamp must stay in front, where Listen reads it.
    /// </summary>
    static void Send(Socket from, IPEndPoint relay, MatchInfo place, ushort to, int size)
    {
        byte[] packet = [.. BitConverter.GetBytes(Stopwatch.GetTimestamp()), .. new byte[size], .. BitConverter.GetBytes(to), .. BitConverter.GetBytes(place.AccessToken)];
        from.SendTo(packet, relay);
    }

    /// <summary>
    /// Sends every request first and then polls until all are answered, so the waits overlap. Ask
    /// clears IsAnswered, so an earlier answer cannot end the wait. There is no time limit.
    /// </summary>
    static void Await(MatchmakingGuest[] guests, Action<MatchmakingGuest> ask)
    {
        foreach (MatchmakingGuest guest in guests) ask(guest);
        while (!Array.TrueForAll(guests, guest => guest.IsAnswered)) Update(guests);
    }

    static void Update(IReadOnlyList<MatchmakingGuest> guests)
    {
        foreach (MatchmakingGuest guest in guests) guest.Update();
        Thread.Sleep(10);
    }

    /// <summary>
    /// Binding to port 0 makes the system choose a free one. The probe is closed on return, which
    /// releases the number for the service.
    /// </summary>
    static int FreePort()
    {
        using var probe = new UdpClient(0);
        return ((IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }
}

/// <summary>A connection to the service without threads of its own, so that there can be thousands.</summary>
sealed class MatchmakingGuest
{
    readonly EventBasedNetListener events = new();
    readonly NetManager manager;
    /// <summary>
    /// Keeps the last request after it is sent, because the connected event sends whatever is in
    /// here.
    /// </summary>
    readonly MessageWriter message = new();
    readonly MessageHandlers handlers = new();
    /// <summary>
    /// Time of the last Update in milliseconds; ManualUpdate needs the time passed since then.
    /// </summary>
    long updatedAt = Environment.TickCount64;

    public MatchmakingGuest(int port)
    {
        // AutoRecycle takes each packet back after its event, so handlers must read all they need
        // before they return.
        manager = new(events, new SealedLayer(0, isServer: false)) { AutoRecycle = true, ChannelsCount = 3, DisconnectTimeout = 60_000 };
        handlers.Set(ServiceMessage.Answer, OnAnswer);
        events.PeerConnectedEvent += peer => peer.Send(message.Bytes, DeliveryMethod.ReliableOrdered);
        events.NetworkReceiveEvent += (_, packet, _, _) => handlers.Dispatch(packet.RawData.AsSpan(packet.Position, packet.AvailableBytes));
        // Refused at first, it comes again with the cookie behind the refusal.
        events.PeerDisconnectedEvent += (peer, info) => manager.Connect(new(peer.Address, peer.Port), info.AdditionalData.GetRemainingBytesSpan()[1..]);
        // Manual mode starts no threads, and port 0 lets the system pick one for each guest.
        manager.StartInManualMode(0);
        manager.Connect(new IPEndPoint(IPAddress.Loopback, port), new byte[8]);
    }

    public MatchInfo? Place { get; private set; }
    public bool IsAnswered { get; private set; }

    public void Create() => Ask(ServiceMessage.Create, () =>
    {
        message.Write("A match");
        message.Write((ushort)10);
        message.Write(true);
        message.Write("");
        message.Write((ushort)1);
    });

    public void Join(ulong match) => Ask(ServiceMessage.Join, () =>
    {
        message.Write(match);
        message.Write("");
    });

    /// <summary>
    /// Raises events on the calling thread, so OnAnswer and any exception from it run there.
    /// </summary>
    public void Update()
    {
        long now = Environment.TickCount64;
        manager.PollEvents();
        manager.ManualUpdate(now - updatedAt);
        updatedAt = now;
    }

    /// <summary>
    /// Builds the request and sends it if connected. Before that the send reaches nobody, and the
    /// connected event sends the same bytes later, so a guest may ask right after its construction.
    /// A second request overwrites the first, so wait for the answer in between.
    /// </summary>
    void Ask(short request, Action writeBody)
    {
        IsAnswered = false;
        message.Start(request);
        message.Write(1u); // the number of the request, the domain and the version
        message.Write(1);
        message.Write(1ul);
        writeBody();
        message.Finish();
        manager.FirstPeer?.Send(message.Bytes, DeliveryMethod.ReliableOrdered);
    }

    /// <summary>
    /// Fields must be read in the order they were sent, even those that are dropped. After false
    /// comes the reason, which becomes the exception's message. C# evaluates arguments from left to
    /// right, so the reads for Place follow the order of its constructor's parameters.
    /// </summary>
    void OnAnswer(MessageReader answer)
    {
        answer.ReadUInt32();
        if (!answer.ReadBool()) throw new InvalidOperationException(answer.ReadString());
        answer.ReadString();
        Place = new(answer.ReadUInt64(), answer.ReadUInt16(), answer.ReadString(), answer.ReadUInt16(), answer.ReadBool(), answer.ReadUInt64(), answer.ReadUInt64());
        IsAnswered = true;
    }
}
