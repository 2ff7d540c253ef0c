using System.Net;
using System.Security.Cryptography;

namespace Matchmaker;

/// <summary>
/// Keeps the list of open matches and answers the requests about them. It runs on a thread of its own, so that a game
/// can have one inside itself.
/// </summary>
public sealed class MatchService : IDisposable
{
    const int MaxMatches = 5000;
    const int MaxMatchesOfOne = 16;
    const int MaxPlayers = 250;
    const int LongestName = 64;
    const int LongestPage = 100;

    /// <summary>What a host says last still has to reach everyone through the relay.</summary>
    const long FarewellTime = 5000;

    const int Pause = 2;

    /// <summary>In bytes, of what players send: mostly a host's list of its members.</summary>
    const int LongestRequest = 4000;

    readonly MessageHandlers handlers = new();
    readonly MessageWriter answer = new(), data = new();
    readonly UdpTransport transport;
    readonly Relay? relay;
    readonly IPAddress? relayAddress;
    readonly AddressLimits limits = new();
    readonly Dictionary<ulong, Match> matches = [];
    readonly List<(Match Match, long Since)> closing = [];
    long refreshedAt;
    volatile bool isStopping;

    /// <param name="port">0 takes any free one.</param>
    /// <param name="relayPort">None for a service within a game: its matches are near, and members connect to the host directly.</param>
    /// <param name="relayAddress">Where players reach the relay, if it isn't where they reach the service.</param>
    /// <exception cref="IOException">A port is taken.</exception>
    public MatchService(int port, int? relayPort = null, IPAddress? relayAddress = null)
    {
        this.relayAddress = relayAddress;
        transport = new(handlers, new SealedLayer(0, isServer: true))
        {
            MaxConnections = MaxMatches * 2,
            Admit = limits.Admit,
            Disconnected = (client, _) => limits.Remove(client),
            Overheard = Introduce,
            LongestMessage = LongestRequest,
        };
        Handle(ServiceMessage.Create, Create);
        Handle(ServiceMessage.List, List);
        Handle(ServiceMessage.Join, Join);
        Handle(ServiceMessage.Destroy, Destroy);
        Handle(ServiceMessage.Drop, Drop);
        Handle(ServiceMessage.LetIn, LetIn);
        Handle(ServiceMessage.Restore, Restore);
        Handle(ServiceMessage.OpenDoor, OpenDoor);
        if (!transport.Start(port)) throw new IOException($"UDP port {port} is taken.");
        relay = relayPort is { } wanted ? new Relay(wanted) : null;
        new Thread(Run) { IsBackground = true, Name = "Match service" }.Start();
    }

    public int Port => transport.Port;
    public int RelayPort => relay?.Port ?? 0;
    public int MatchCount => matches.Count;

    /// <summary>For a game that finds no service: the same one, inside itself.</summary>
    public static bool StartWithinGame(int port)
    {
        try
        {
            _ = new MatchService(port);
            return true;
        }
        catch (IOException problem)
        {
            Log.Warning($"The match service can't start: {problem.Message}");
            return false;
        }
    }

    public void Dispose() => isStopping = true;

    void Run()
    {
        while (!isStopping)
        {
            transport.Receive();
            if (Environment.TickCount64 - refreshedAt > 1000) Refresh(Environment.TickCount64);
            transport.Flush();
            Thread.Sleep(Pause);
        }
        relay?.Dispose();
        _ = transport.StopAsync();
    }

    void Refresh(long now)
    {
        refreshedAt = now;
        limits.Refresh(now);
        foreach (Match match in matches.Values)
        {
            match.RemoveSilent();
            if (match.Host is null) Remove(match);
        }
        foreach (var (match, since) in closing)
            if (now - since > FarewellTime) match.Close();
        closing.RemoveAll(entry => now - entry.Since > FarewellTime);
    }

    /// <summary>Answers a game that looks for a service in its neighbourhood.</summary>
    void Introduce(IPEndPoint asker, byte[] question)
    {
        if (question.AsSpan().SequenceEqual(ServiceMessage.Search)) transport.SendUnconnected(asker, ServiceMessage.Found);
    }

    /// <summary>
    /// Every request begins with its number and with what parts players from each other. A handler writes the data of the
    /// answer, or returns why it refuses.
    /// </summary>
    void Handle(short message, Func<MessageReader, (int Domain, ulong Version), string> handler) => handlers.Set(message, request =>
    {
        uint number = request.ReadUInt32();
        data.Clear();
        string refusal = limits.MayAsk(request.Sender!) ? handler(request, (request.ReadInt32(), request.ReadUInt64())) : "Too many requests.";
        answer.Start(ServiceMessage.Answer);
        answer.Write(number);
        answer.Write(refusal == "");
        answer.Write(refusal);
        if (refusal == "") answer.Write(data.Bytes);
        request.Sender!.Send(answer.Finish());
    });

    string Create(MessageReader request, (int, ulong) kind) => Open(request, kind, NewNumber(), NewNumber());

    /// <summary>A host whom the service has forgotten, be it another service by now, tells it all again.</summary>
    string Restore(MessageReader request, (int, ulong) kind)
    {
        ulong token = request.ReadUInt64();
        string refusal = Open(request, kind, token, request.ReadUInt64());
        if (refusal != "") return refusal;
        Match match = matches[MatchInfo.IdOf(token)];
        match.IsOpen = request.ReadBool();
        match.SkipPlaces(request.ReadUInt16(), request.ReadUInt16());
        for (int left = request.ReadCount(); left > 0 && !match.IsFull; left--)
            match.RestorePlace(request.ReadUInt16(), request.ReadUInt16(), request.Sender!, limits.Of(request.Sender!.RemoteAddress!));
        return "";
    }

    string Open(MessageReader request, (int, ulong) kind, ulong token, ulong secret)
    {
        string name = request.ReadString(LongestName);
        int size = Math.Clamp((int)request.ReadUInt16(), 1, MaxPlayers);
        bool isAdvertised = request.ReadBool();
        string password = request.ReadString(LongestName);
        int hostPort = request.ReadUInt16();
        matches.TryGetValue(MatchInfo.IdOf(token), out Match? known);
        foreach (Match former in matches.Values)
            if (former.Host == request.Sender && former != known) Remove(former); // a host has one match
        if (known is not null)
        {
            known.Follow(request.Sender!); // only its link was lost
            return "";
        }
        if (matches.Count >= MaxMatches) return "The match service is full.";

        IPAddress host = request.Sender!.RemoteAddress!;
        AddressUsage usage = limits.Of(host);
        if (!usage.IsFree && matches.Values.Count(match => match.HostUsage == usage) >= MaxMatchesOfOne) return "Too many matches are open from your address.";

        var created = new Match
        {
            Id = MatchInfo.IdOf(token),
            HostToken = token,
            Secret = secret,
            Name = name,
            Password = password,
            Size = size,
            IsAdvertised = isAdvertised,
            Kind = kind,
            Address = relay is not null ? relayAddress : IPAddress.IsLoopback(host) ? null : host,
            Port = relay?.Port ?? hostPort,
            Relay = relay,
        };
        matches.Add(created.Id, created);
        WritePlace(created.AddPlace(request.Sender!, usage));
        return "";
    }

    string List(MessageReader request, (int, ulong) kind)
    {
        int page = request.ReadUInt16();
        int pageSize = Math.Min((int)request.ReadUInt16(), LongestPage);
        string filter = request.ReadString(LongestName);
        bool withPrivate = request.ReadBool();
        AddressUsage asker = limits.Of(request.Sender!.RemoteAddress!);
        // The name of a private match is its password too: only who knows it may find it, and hears at its door why he can't come in.
        var suitable = matches.Values
            .Where(match => match.IsAdvertised && match.Kind == kind)
            .Where(match => match.IsPrivate ? withPrivate && match.Name == filter : match.TakesStranger(asker) && match.Name.Contains(filter, StringComparison.OrdinalIgnoreCase));
        var found = Shuffle(suitable, request.Sender!).Skip(page * pageSize).Take(pageSize).ToList();
        data.WritePacked((uint)found.Count);
        foreach (Match match in found)
        {
            data.Write(match.Id);
            data.Write((ushort)match.Players);
            data.Write((ushort)match.Size);
        }
        return "";
    }

    /// <summary>
    /// One match of each address before anybody's second: a stranger who opens many can't hide the others. Every asker has a
    /// random order of his own, which lasts from page to page.
    /// </summary>
    static IEnumerable<Match> Shuffle(IEnumerable<Match> found, Connection asker) => found
        .GroupBy(match => AddressLimits.NetworkOf(match.Host!.RemoteAddress!))
        .SelectMany(matches => matches.OrderBy(match => match.Id).Select((match, turn) => (match, turn, Place: HashCode.Combine(matches.Key, asker.Id))))
        .OrderBy(entry => entry.turn).ThenBy(entry => entry.Place).Select(entry => entry.match);

    string Join(MessageReader request, (int, ulong) kind)
    {
        ulong id = request.ReadUInt64();
        string password = request.ReadString(LongestName);
        if (!matches.TryGetValue(id, out Match? match)) return "The match is gone.";
        if (match.Kind != kind) return "The match is played with another version of the game.";
        if (match.Password != password) return "The password is wrong.";
        if (match.Host != request.Sender) match.RemovePlaceOf(request.Sender!);
        if (match.IsFull) return "The match is full.";
        AddressUsage usage = limits.Of(request.Sender!.RemoteAddress!);
        if (!match.HasRoomFor(usage)) return "Too many players of this match are from your address.";
        if (!usage.MayWaitForMore) return "Too many are joining from your address. Try again in a moment.";
        match.ReplaceSilent(usage);
        WritePlace(match.AddPlace(request.Sender!, usage));
        return "";
    }

    string Destroy(MessageReader request, (int, ulong) kind)
    {
        if (FindOwn(request) is not { } match) return "Only its host can end a match.";
        Remove(match);
        return "";
    }

    string Drop(MessageReader request, (int, ulong) kind)
    {
        if (FindOwn(request) is not { } match) return "Only its host can drop someone from a match.";
        ushort node = request.ReadUInt16();
        if (node != MatchInfo.HostNode) match.RemovePlace(node);
        return "";
    }

    string LetIn(MessageReader request, (int, ulong) kind)
    {
        if (FindOwn(request) is not { } match) return "Only its host can let someone into a match.";
        match.LetIn(request.ReadUInt16());
        return "";
    }

    string OpenDoor(MessageReader request, (int, ulong) kind)
    {
        if (FindOwn(request) is not { } match) return "Only its host can open or close a match.";
        match.IsOpen = request.ReadBool();
        return "";
    }

    Match? FindOwn(MessageReader request) =>
        matches.TryGetValue(request.ReadUInt64(), out Match? match) && match.HostToken == request.ReadUInt64() ? match : null;

    void Remove(Match match)
    {
        matches.Remove(match.Id);
        closing.Add((match, Environment.TickCount64));
    }

    void WritePlace(MatchInfo place)
    {
        data.Write(place.MatchId);
        data.Write(place.NodeId);
        data.Write(place.Address);
        data.Write((ushort)place.Port);
        data.Write(place.IsRelay);
        data.Write(place.AccessToken);
        data.Write(place.Secret);
    }

    /// <summary>Can't be guessed, and is never 0 or all ones.</summary>
    static ulong NewNumber()
    {
        ulong number = BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(sizeof(ulong)));
        return number is 0 or ulong.MaxValue ? NewNumber() : number;
    }
}
