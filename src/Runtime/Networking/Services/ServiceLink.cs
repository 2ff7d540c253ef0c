using System.Net;

namespace Runtime.Networking;

/// <summary>Finds the match service and keeps a connection to it.</summary>
sealed class ServiceLink
{
    public const string NoneNearby = "No match service was found.";

    const double SearchSeconds = 0.6, SearchInterval = 0.1;

    /// <summary>For a game that has just brought the service: it opens a match at once, which the others shall see.</summary>
    const double HeadStart = 0.3;

    readonly UdpTransport transport;
    readonly double startedAt = Clock.RealTime;
    Task<IPEndPoint?>? target;
    IPEndPoint? found;
    double searchesAt, connectsAt;
    bool isConnecting;

    /// <param name="address">"host:port", or empty to look for a service nearby.</param>
    public ServiceLink(string address, MessageHandler onAnswer)
    {
        var handlers = new MessageHandlers();
        handlers.Set(ServiceMessage.Answer, onAnswer);
        transport = new(handlers, new SealedLayer(0, isServer: false))
        {
            Connected = server => Server = server,
            Disconnected = (_, error) => Problem = error == NetworkError.Full ? "The match service is full." : "The match service doesn't answer.",
            Overheard = OnOverheard,
        };
        if (!transport.Start()) Problem = "There is no network.";
        else if (address != "") target = FindSet(address);
        else Search();
    }

    public Connection? Server { get; private set; }

    /// <summary>Why there is no service to talk to.</summary>
    public string? Problem { get; private set; }

    public void Receive(bool mayStartService)
    {
        transport.Receive();
        if (target is { IsCompleted: true })
        {
            if (target.IsCompletedSuccessfully && target.Result is { } known) Connect(known);
            else Problem = "The match service's address is unknown.";
            target = null;
        }
        if (isConnecting || target is not null || Problem is not null) return;
        if (found is not null)
        {
            if (Clock.RealTime >= connectsAt) Connect(found);
        }
        else if (Clock.RealTime < startedAt + SearchSeconds) Search();
        else if (mayStartService && Matches.StartService is { } start)
        {
            start(Matches.SearchPort); // If it can't, another game of this machine was faster.
            Connect(new(IPAddress.Loopback, Matches.SearchPort));
        }
        else Problem = NoneNearby;
    }

    public void Flush() => transport.Flush();

    public void Stop() => _ = transport.StopAsync();

    static Task<IPEndPoint?> FindSet(string address)
    {
        int colon = address.LastIndexOf(':');
        return int.TryParse(address[(colon + 1)..], out int port) && colon > 0
            ? Addresses.Find(address[..colon], port)
            : Addresses.Find(address, Matches.DefaultPort);
    }

    /// <summary>Again and again: another game may bring a service at this moment.</summary>
    void Search()
    {
        if (Clock.RealTime < searchesAt) return;
        searchesAt = Clock.RealTime + SearchInterval;
        transport.SendUnconnected(new(IPAddress.Loopback, Matches.SearchPort), ServiceMessage.Search);
        if (!Matches.SearchesLan) return;
        foreach (IPAddress everyone in Addresses.Broadcasts())
            transport.SendUnconnected(new(everyone, Matches.SearchPort), ServiceMessage.Search);
    }

    void OnOverheard(IPEndPoint sender, byte[] message)
    {
        if (found is not null || !message.AsSpan().SequenceEqual(ServiceMessage.Found)) return;
        bool wasThereBefore = Clock.RealTime < startedAt + SearchInterval;
        (found, connectsAt) = (sender, Clock.RealTime + (wasThereBefore ? 0 : HeadStart));
    }

    void Connect(IPEndPoint address)
    {
        isConnecting = true;
        transport.Connect(address, []);
    }
}
