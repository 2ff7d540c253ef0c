using System.Net;

namespace Runtime.Networking;

/// <summary>Finds the match service and keeps a connection to it.</summary>
sealed class ServiceLink
{
    public const string NoneNearby = "No match service was found.";

    const double SearchSeconds = 0.6;

    readonly UdpTransport transport;
    readonly double startedAt = Clock.RealTime;
    Task<IPEndPoint?>? target;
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
            if (target.IsCompletedSuccessfully && target.Result is { } found) Connect(found);
            else Problem = "The match service's address is unknown.";
            target = null;
        }
        if (isConnecting || target is not null || Problem is not null || Clock.RealTime < startedAt + SearchSeconds) return;
        if (mayStartService && Matches.StartService is { } start && start(Matches.SearchPort)) Connect(new(IPAddress.Loopback, Matches.SearchPort));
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

    void Search()
    {
        transport.SendUnconnected(new(IPAddress.Loopback, Matches.SearchPort), ServiceMessage.Search);
        if (!Matches.SearchesLan) return;
        foreach (IPAddress everyone in Addresses.Broadcasts())
            transport.SendUnconnected(new(everyone, Matches.SearchPort), ServiceMessage.Search);
    }

    void OnOverheard(IPEndPoint sender, byte[] message)
    {
        if (!isConnecting && message.AsSpan().SequenceEqual(ServiceMessage.Found)) Connect(sender);
    }

    void Connect(IPEndPoint address)
    {
        isConnecting = true;
        transport.Connect(address, []);
    }
}
