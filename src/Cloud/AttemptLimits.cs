using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Cloud;

/// <summary>Counts what one address does, and says when that is enough for an hour.</summary>
sealed class AttemptLimits
{
    const int MostPerHour = 50;

    readonly ConcurrentDictionary<(IPAddress, long Hour), int> counts = new();

    static long Hour => DateTime.UtcNow.Ticks / TimeSpan.TicksPerHour;

    public bool IsReached(IPAddress from) => counts.GetValueOrDefault((NetworkOf(from), Hour)) >= MostPerHour;

    public void Count(IPAddress from)
    {
        foreach (var old in counts.Keys)
            if (old.Hour != Hour) counts.TryRemove(old, out _);
        counts.AddOrUpdate((NetworkOf(from), Hour), 1, (_, count) => count + 1);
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
