using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Matchmaker;

/// <summary>One place in a match, as the relay sees it.</summary>
/// <param name="home">The address that its owner has shown to have; none if that was before the service started.</param>
sealed class RelayNode(ConcurrentDictionary<ushort, RelayNode> match, ushort id, ulong token, IPAddress? home, Allowance allowanceOfHome)
{
    const int MaxBytesPerSecond = 512 * 1024;

    /// <summary>Enough to ask the host to be let in.</summary>
    const int MostBytesBefore = 32 * 1024;

    readonly Allowance allowance = new(MaxBytesPerSecond);
    int bytesBefore;

    public ushort Id => id;

    /// <summary>Its owner's only proof.</summary>
    public ulong Token => token;

    /// <summary>Where its owner certainly is.</summary>
    public SocketAddress? Address { get; private set; }

    /// <summary>For the service, which frees the places of the silent.</summary>
    public long HeardAt { get; private set; } = Environment.TickCount64;

    /// <summary>By the host. Others can only ask.</summary>
    public bool IsLetIn { get; set; } = id == MatchInfo.HostNode;

    /// <returns>False for an address that still has to answer: anyone can write any sender on a packet.</returns>
    public bool Hear(SocketAddress from, bool hasAnswered)
    {
        if (!from.Equals(Address))
        {
            if (!hasAnswered && !IsHome(from)) return false;
            var copy = new SocketAddress(from.Family, from.Size);
            from.Buffer[..from.Size].CopyTo(copy.Buffer);
            Address = copy;
        }
        HeardAt = Environment.TickCount64;
        return true;
    }

    /// <summary>Members talk only to the host, the host to all of them.</summary>
    public RelayNode? FindPartner(ushort to) =>
        (id == MatchInfo.HostNode) != (to == MatchInfo.HostNode) && match.TryGetValue(to, out RelayNode? partner) ? partner : null;

    public bool MaySend(int bytes) =>
        (IsLetIn || (bytesBefore += bytes) <= MostBytesBefore) && allowance.Take(bytes, HeardAt) && allowanceOfHome.Take(bytes, HeardAt);

    bool IsHome(SocketAddress from)
    {
        if (home is null) return false;
        var any = new IPEndPoint(from.Family == AddressFamily.InterNetworkV6 ? IPAddress.IPv6Any : IPAddress.Any, 0);
        return ((IPEndPoint)any.Create(from)).Address.MapToIPv6().Equals(home.MapToIPv6());
    }
}
