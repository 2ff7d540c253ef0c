using System.Net;
using System.Net.Sockets;

namespace Matchmaker;

/// <summary>Keeps one address from taking all places and all the service's time. This machine itself is free.</summary>
sealed class AddressLimits
{
    const int MaxConnections = 64;
    const int MaxRequests = 100;
    const long Window = 10_000;

    readonly Dictionary<IPAddress, AddressUsage> usages = [];

    /// <summary>Counts at once: many may ask in the same moment.</summary>
    public NetworkError Admit(IPEndPoint guest, ReadOnlySpan<byte> ticket, out ushort node)
    {
        node = 0;
        AddressUsage usage = Of(guest.Address);
        if (usage.Connections >= MaxConnections && !usage.IsFree) return NetworkError.Full;
        usage.Connections++;
        return NetworkError.None;
    }

    public void Remove(Connection client) => Of(client.RemoteAddress!).Connections--;

    public bool MayAsk(Connection client)
    {
        AddressUsage usage = Of(client.RemoteAddress!);
        return ++usage.Requests <= MaxRequests || usage.IsFree;
    }

    /// <summary>Starts a new count where the time is up, and forgets who is gone.</summary>
    public void Refresh(long now)
    {
        foreach (var (address, usage) in usages)
        {
            if (now - usage.Since < Window) continue;
            (usage.Since, usage.Requests) = (now, 0);
            if (usage is { Connections: <= 0, Places: 0 }) usages.Remove(address);
        }
    }

    public AddressUsage Of(IPAddress address)
    {
        IPAddress network = NetworkOf(address);
        if (usages.TryGetValue(network, out AddressUsage? usage)) return usage;
        bool isFree = network.Equals(IPAddress.Loopback) || network.Equals(NetworkOf(IPAddress.IPv6Loopback));
        return usages[network] = new(isFree) { Since = Environment.TickCount64 };
    }

    /// <summary>Whoever has one address of version 6 has 2^64 of them, which only differ in the second half.</summary>
    public static IPAddress NetworkOf(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) return address.MapToIPv4();
        if (address.AddressFamily == AddressFamily.InterNetwork) return address;
        byte[] bytes = address.GetAddressBytes();
        bytes.AsSpan(8).Clear();
        return new(bytes);
    }
}
