using System.Net;

namespace Matchmaker;

/// <summary>Keeps one address from taking all places and all the service's time. This machine itself is free.</summary>
sealed class AddressLimits
{
    const int MaxConnections = 64;
    const int MaxRequests = 100;
    const long Window = 10_000;

    readonly Dictionary<IPAddress, Usage> usages = [];

    public NetworkError Admit(IPEndPoint guest, ReadOnlySpan<byte> ticket, out ushort node)
    {
        node = 0;
        return usages.TryGetValue(guest.Address, out Usage? usage) && usage.Connections >= MaxConnections && !IPAddress.IsLoopback(guest.Address)
            ? NetworkError.Full
            : NetworkError.None;
    }

    public void Add(Connection client) => Of(client).Connections++;

    public void Remove(Connection client) => Of(client).Connections--;

    public bool MayAsk(Connection client) => ++Of(client).Requests <= MaxRequests || IPAddress.IsLoopback(client.RemoteAddress!);

    /// <summary>Starts a new count where the time is up, and forgets who is gone.</summary>
    public void Refresh(long now)
    {
        foreach (var (address, usage) in usages)
        {
            if (now - usage.Since < Window) continue;
            (usage.Since, usage.Requests) = (now, 0);
            if (usage.Connections <= 0) usages.Remove(address);
        }
    }

    Usage Of(Connection client)
    {
        IPAddress address = client.RemoteAddress!;
        return usages.TryGetValue(address, out Usage? usage) ? usage : usages[address] = new() { Since = Environment.TickCount64 };
    }

    sealed class Usage
    {
        public int Connections, Requests;
        public long Since;
    }
}
