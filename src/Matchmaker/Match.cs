using System.Collections.Concurrent;
using System.Net;

namespace Matchmaker;

/// <summary>A match on the list.</summary>
sealed class Match
{
    /// <summary>The silent lose their place after this time.</summary>
    const long Patience = 15_000;

    /// <summary>And those whom the host doesn't let in, after this.</summary>
    const long LongestWait = 8000;

    /// <summary>The line of whoever is silent for so long is lost, and he may be on his way back.</summary>
    const long LongestSilence = 5000;

    /// <summary>For one address, where strangers meet. The host behind the relay can't tell who comes from where.</summary>
    const int MostPlacesOfOne = 4;

    readonly ConcurrentDictionary<ushort, RelayNode> nodes = new(concurrencyLevel: 1, capacity: 4);
    readonly Dictionary<ushort, Place> places = [];
    ushort lastNode, turn;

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

    public bool IsFull => Players >= Size;

    /// <summary>Its host lets newcomers in.</summary>
    public bool IsOpen { get; set; } = true;

    public bool TakesStranger(AddressUsage from) => IsOpen && !IsFull && Host is not null && HasRoomFor(from);

    /// <summary>None when it has fallen silent.</summary>
    public Connection? Host => places.GetValueOrDefault(MatchInfo.HostNode)?.Owner;

    /// <summary>It has lost its link to the service, and comes over another.</summary>
    public void Follow(Connection host) => places[MatchInfo.HostNode].Owner = host;

    /// <summary>Who opened it.</summary>
    public AddressUsage? HostUsage => places.GetValueOrDefault(MatchInfo.HostNode)?.Usage;

    public bool HasRoomFor(AddressUsage from) => LimitedPlacesOf(from).Count(place => !place.Value.IsSilent) < MostPlacesOfOne;

    /// <summary>A newcomer gets the place of whoever has been silent longest. Else all those could speak again, beside the new ones.</summary>
    public void ReplaceSilent(AddressUsage from)
    {
        var theirs = LimitedPlacesOf(from).ToList();
        if (theirs.Count < MostPlacesOfOne) return;
        var silent = theirs.Where(place => place.Value.IsSilent && place.Key != MatchInfo.HostNode).OrderBy(place => place.Value.Node.HeardAt);
        foreach (var (node, _) in silent.Take(1)) RemovePlace(node);
    }

    IEnumerable<KeyValuePair<ushort, Place>> LimitedPlacesOf(AddressUsage from) =>
        IsPrivate || Relay is null || from.IsFree ? [] : places.Where(place => place.Value.Usage == from && !place.Value.IsRestored);

    /// <summary>The first place is the host's.</summary>
    public MatchInfo AddPlace(Connection owner, AddressUsage usage)
    {
        ushort node = NextNode();
        return AddPlace(node, node == MatchInfo.HostNode ? HostToken : MatchInfo.TokenOf(HostToken, node, turn), owner, usage, owner.RemoteAddress);
    }

    /// <summary>For a member whom the host had let in before the service forgot about it.</summary>
    public void RestorePlace(ushort node, ushort itsTurn, Connection host, AddressUsage usage)
    {
        if (places.ContainsKey(node)) return;
        AddPlace(node, MatchInfo.TokenOf(HostToken, node, itsTurn), host, usage, home: null);
        LetIn(node);
    }

    /// <summary>The next numbers are those that nobody has had yet, not even who has left.</summary>
    public void SkipPlaces(ushort itsTurn, ushort node)
    {
        if ((itsTurn, node).CompareTo((turn, lastNode)) > 0) (turn, lastNode) = (itsTurn, node);
    }

    MatchInfo AddPlace(ushort node, ulong token, Connection owner, AddressUsage usage, IPAddress? home)
    {
        var relayed = new RelayNode(nodes, node, token, home, usage.Relayed);
        places[node] = new(owner, relayed, usage) { IsRestored = home is null };
        usage.Places++;
        if (!relayed.IsLetIn) usage.WaitingPlaces++;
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
        place.Usage.Places--;
        if (!place.Node.IsLetIn) place.Usage.WaitingPlaces--;
        nodes.TryRemove(node, out _);
        Relay?.Remove(place.Node);
    }

    /// <summary>The host has let its owner in.</summary>
    public void LetIn(ushort node)
    {
        if (!places.TryGetValue(node, out Place? place) || place.Node.IsLetIn) return;
        place.Node.IsLetIn = true;
        place.Usage.WaitingPlaces--;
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
            // The relay hears the members, and the host of a direct match tells when they leave. For any host the open link counts too.
            bool isLinked = node == MatchInfo.HostNode ? place.Owner.IsOpen : Relay is null;
            if (place.Node.IsLetIn ? !isLinked && now - place.Node.HeardAt > Patience : now - place.Since > LongestWait) RemovePlace(node);
        }
    }

    public void Close()
    {
        foreach (ushort node in places.Keys) RemovePlace(node);
    }

    /// <summary>Numbers come round again once all were used, but never the host's.</summary>
    ushort NextNode()
    {
        do
        {
            if (++lastNode == 0) (lastNode, turn) = (MatchInfo.HostNode + 1, (ushort)(turn + 1));
        }
        while (places.ContainsKey(lastNode));
        return lastNode;
    }

    sealed class Place(Connection owner, RelayNode node, AddressUsage usage)
    {
        public Connection Owner { get; set; } = owner;
        public RelayNode Node => node;
        public AddressUsage Usage => usage;
        public long Since { get; } = Environment.TickCount64;
        public bool IsSilent => Environment.TickCount64 - node.HeardAt > LongestSilence;

        /// <summary>By the host, who doesn't know where its owner is.</summary>
        public bool IsRestored { get; init; }
    }
}
