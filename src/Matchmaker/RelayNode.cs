using System.Collections.Concurrent;
using System.Net;

namespace Matchmaker;

/// <summary>One place in a match, as the relay sees it.</summary>
sealed class RelayNode(ConcurrentDictionary<ushort, RelayNode> match, ushort id, ulong token)
{
    const int MaxBytesPerSecond = 512 * 1024;

    long second;
    int sentThisSecond;

    public ushort Id => id;

    /// <summary>Its owner's only proof.</summary>
    public ulong Token => token;

    /// <summary>Where its packets last came from. A changed address is simply followed.</summary>
    public SocketAddress? Address { get; private set; }

    /// <summary>For the service, which frees the places of the silent.</summary>
    public long HeardAt { get; private set; } = Environment.TickCount64;

    public void Hear(SocketAddress from)
    {
        HeardAt = Environment.TickCount64;
        if (from.Equals(Address)) return;
        var copy = new SocketAddress(from.Family, from.Size);
        from.Buffer[..from.Size].CopyTo(copy.Buffer);
        Address = copy;
    }

    /// <summary>Members talk only to the host, the host to all of them.</summary>
    public RelayNode? FindPartner(ushort to) =>
        (id == MatchInfo.HostNode) != (to == MatchInfo.HostNode) && match.TryGetValue(to, out RelayNode? partner) ? partner : null;

    public bool MaySend(int bytes)
    {
        long now = HeardAt / 1000;
        if (now != second) (second, sentThisSecond) = (now, 0);
        return (sentThisSecond += bytes) <= MaxBytesPerSecond;
    }
}
