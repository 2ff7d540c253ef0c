using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace NetworkPeer;

/// <summary>
/// Sends nonsense for a while: datagrams at the service and the relay, messages to the service, and, as a member of the
/// match, both to its host. Whenever it is thrown out it comes back.
/// </summary>
sealed class VandalPeer : NetworkManager
{
    readonly Random random = new(2);
    readonly UdpClient raw = new(0, AddressFamily.InterNetwork);
    readonly IPEndPoint service = IPEndPoint.Parse(App.Argument("-matchmaker")!);
    UdpTransport? toService;
    Connection? serviceConnection;
    MatchInfo? match;
    double end;
    int datagrams, messages, thrownOut;

    protected override void OnStart()
    {
        Log.Output = null; // what it breaks on its own side is no news
        StartRoutine(Peer.FindPlace(Join));
    }

    protected override void OnClientConnect(Connection server) { }
    protected override void OnClientError(NetworkError error) { }
    protected override void OnStopClient() => thrownOut++;

    protected override void Tick()
    {
        if (match is null) return;
        SendDatagrams(new(IPAddress.Loopback, match.Port));
        if (!IsActive) StartClient(match);
        SendMessage(NetworkClient.Connection);
        if (toService is null) ConnectToService();
        toService!.Receive();
        SendMessage(serviceConnection);
        toService?.Flush();
        if (Clock.UnscaledTime < end) return;
        Console.WriteLine($"end of {datagrams} datagrams and {messages} messages, thrown out {thrownOut} times");
        App.Quit();
    }

    void Join(MatchInfo found)
    {
        match = found;
        end = Clock.UnscaledTime + double.Parse(App.Argument("-seconds") ?? "2", CultureInfo.InvariantCulture);
    }

    /// <summary>Half of them carry a proof of our place, so that the relay passes them to the host.</summary>
    void SendDatagrams(IPEndPoint relay)
    {
        for (int i = 0; i < 10; i++)
        {
            raw.Send(Noise(1400), i % 2 == 0 ? relay : service);
            byte[] toHost = [.. Noise(1000), .. BitConverter.GetBytes(MatchInfo.HostNode), .. BitConverter.GetBytes(match!.AccessToken)];
            raw.Send(toHost, relay);
            datagrams += 2;
        }
    }

    /// <summary>Some are well-formed outside, some aren't even that.</summary>
    void SendMessage(Connection? victim)
    {
        if (victim is not { IsOpen: true }) return;
        byte[] body = Noise(random.Next(50) == 0 ? 60_000 : 60);
        short id = (short)(random.Next(2) == 0 ? random.Next(50) : Peer.FirstMessage + random.Next(10));
        int length = body.Length + (random.Next(10) == 0 ? random.Next(-5, 5) : 0);
        victim.Send([.. BitConverter.GetBytes((ushort)length), .. BitConverter.GetBytes(id), .. body], random.Next(3) == 0 ? Channel.NewestOnly : Channel.Reliable);
        messages++;
    }

    void ConnectToService()
    {
        toService = new(new(), new SealedLayer(0, isServer: false))
        {
            Connected = connection => serviceConnection = connection,
            Disconnected = (_, _) =>
            {
                (toService, serviceConnection) = (null, null);
                thrownOut++;
            },
        };
        toService.Start();
        toService.Connect(service, []);
    }

    byte[] Noise(int longest)
    {
        var bytes = new byte[random.Next(longest)];
        random.NextBytes(bytes);
        return bytes;
    }
}
