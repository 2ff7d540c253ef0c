using System.Collections.Concurrent;
using System.Net;

namespace Matchmaker;

/// <summary>A match on the list.</summary>
sealed class Match
{
    /// <summary>The silent lose their place after this time.</summary>
    const long Patience = 15_000;

    readonly ConcurrentDictionary<ushort, RelayNode> nodes = new(concurrencyLevel: 1, capacity: 4);
    readonly Dictionary<ushort, Place> places = [];
    ushort lastNode;

    public required ulong Id { get; init; }
    public required ulong HostToken { get; init; }
    public required ulong Secret { get; init; }
    public required string Name { get; init; }
    public required string Password { get; init; }
    public required int Size { get; init; }
    public required bool IsAdvertised { get; init; }

    /// <summary>Domain and game version: others can't play here.</summary>
    public required (int Domain, ulong Version) Kind { get; init; }

    /// <summary>The relay's address, or for a direct match the host's. None is where the service itself is.</summary>
    public required IPAddress? Address { get; init; }
    public required int Port { get; init; }
    public required Relay? Relay { get; init; }

    public int Players => places.Count;
    public bool IsPrivate => Password != "";

    /// <summary>Also when the numbers are used up: they would start again with the host's.</summary>
    public bool IsFull => Players >= Size || lastNode == ushort.MaxValue;

    /// <summary>None when it has fallen silent.</summary>
    public Connection? Host => places.GetValueOrDefault(MatchInfo.HostNode)?.Owner;

    /// <summary>The first place is the host's. Numbers are never given twice, since old members know the proof of theirs.</summary>
    public MatchInfo AddPlace(Connection owner)
    {
        ushort node = ++lastNode;
        ulong token = node == MatchInfo.HostNode ? HostToken : MatchInfo.TokenOf(HostToken, node);
        var relayed = new RelayNode(nodes, node, token);
        places[node] = new(owner, relayed);
        if (Relay is not null)
        {
            nodes[node] = relayed;
            Relay.Add(relayed);
        }
        return new(Id, node, $"{Address}", Port, Relay is not null, token, Secret);
    }

    public void RemovePlace(ushort node)
    {
        if (!places.Remove(node, out Place? place)) return;
        nodes.TryRemove(node, out _);
        Relay?.Remove(place.Node);
    }

    /// <summary>For a client that asks again: it can only use one.</summary>
    public void RemovePlaceOf(Connection owner)
    {
        foreach (var (node, place) in places)
            if (place.Owner == owner) RemovePlace(node);
    }

    public void RemoveSilent()
    {
        long now = Environment.TickCount64;
        foreach (var (node, place) in places)
        {
            // The relay hears the members. In a direct match, and for any host, the open link to the service counts too.
            bool isLinked = place.Owner.IsOpen && (Relay is null || node == MatchInfo.HostNode);
            if (!isLinked && now - place.Node.HeardAt > Patience) RemovePlace(node);
        }
    }

    public void Close()
    {
        foreach (ushort node in places.Keys) RemovePlace(node);
    }

    sealed record Place(Connection Owner, RelayNode Node);
}
