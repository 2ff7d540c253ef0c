using System.Net;

namespace Runtime.Networking;

/// <summary>
/// Asks the match service, the one that is set or else one on this machine or the LAN. Every request is answered on the
/// main thread, after a few seconds even when nobody is there.
/// </summary>
public static class Matches
{
    /// <summary>Where a match service listens unless told otherwise.</summary>
    public const int DefaultPort = 7780;

    const double PatienceInSeconds = 5;

    /// <summary>An unused link to the service ends after this time, unless it shows that a match is alive.</summary>
    const double IdleSeconds = 20;

    static readonly List<Request> requests = [];
    static readonly Dictionary<ulong, ulong> tokens = [];
    static readonly MessageWriter writer = new();
    static ServiceLink? link;
    static uint lastNumber;
    static double usedAt;
    static MatchInfo? played;

    /// <summary>How the last match was created, and who was let in since, each with the turn of its place.</summary>
    static byte[] creation = [];
    static readonly Dictionary<ushort, ushort> members = [];

    /// <summary>The newest place that was ever let in.</summary>
    static (ushort Turn, ushort Node) lastMember;
    static bool isOpen;

    static int createdDomain;
    static double? restoresAt;

    /// <summary>"host:port" of the service to use; the program's argument -matchmaker comes first. Empty looks for one nearby.</summary>
    public static string Address { get; set; } = "";

    /// <summary>Where a service without a set address is looked for and started.</summary>
    public static int SearchPort { get; set; } = DefaultPort;

    /// <summary>Off: only a service on this machine is found.</summary>
    public static bool SearchesLan { get; set; } = true;

    /// <summary>Starts a match service in this process, on the port that it is given. Used when no service is found and a match is created, or about to be.</summary>
    public static Func<int, bool>? StartService { get; set; }

    public static Task<Answer<MatchInfo>> Create(string name, int size, bool isAdvertised, string password, int domain)
    {
        int port = FindFreePort();
        Begin(ServiceMessage.Create, domain);
        int settings = writer.Length;
        writer.Write(name);
        writer.Write((ushort)size);
        writer.Write(isAdvertised);
        writer.Write(password);
        writer.Write((ushort)port);
        (creation, createdDomain) = (writer.Bytes[settings..].ToArray(), domain);
        return Ask(ReadMatch, mayStartService: true);
    }

    /// <summary>
    /// One page of the matches whose name has the filter in it. Private ones are found by their exact name only. Where nobody
    /// nearby runs a service, nobody has opened a match.
    /// </summary>
    /// <param name="mayStartService">For whoever is about to open one.</param>
    public static Task<Answer<List<MatchListing>>> List(int page, int pageSize, string nameFilter, bool withPrivate, int domain, bool mayStartService = false)
    {
        Begin(ServiceMessage.List, domain);
        writer.Write((ushort)page);
        writer.Write((ushort)pageSize);
        writer.Write(nameFilter);
        writer.Write(withPrivate);
        return Ask(ReadList, mayStartService).ContinueWith(static asked => asked.Result is { IsSuccess: false, Text: ServiceLink.NoneNearby } ? new(true, "", []) : asked.Result,
            TaskContinuationOptions.ExecuteSynchronously);
    }

    public static Task<Answer<MatchInfo>> Join(ulong matchId, string password, int domain)
    {
        Begin(ServiceMessage.Join, domain);
        writer.Write(matchId);
        writer.Write(password);
        return Ask(ReadMatch);
    }

    /// <summary>Takes the match off the list. Only its host can.</summary>
    public static Task<Answer<bool>> Destroy(ulong matchId)
    {
        Begin(ServiceMessage.Destroy, 0);
        writer.Write(matchId);
        writer.Write(tokens.GetValueOrDefault(matchId));
        return Ask(_ => tokens.Remove(matchId));
    }

    /// <summary>Takes a member's place in the match. Only its host can.</summary>
    public static Task<Answer<bool>> Drop(ulong matchId, ushort nodeId)
    {
        Begin(ServiceMessage.Drop, 0);
        writer.Write(matchId);
        writer.Write(tokens.GetValueOrDefault(matchId));
        writer.Write(nodeId);
        return Ask(_ => true);
    }

    /// <summary>Whether the match that this peer hosts lets newcomers in: only then do strangers find it.</summary>
    public static bool IsOpen
    {
        get => isOpen;
        set
        {
            if (isOpen == value) return;
            isOpen = value;
            if (played is not { NodeId: MatchInfo.HostNode } match) return;
            Begin(ServiceMessage.OpenDoor, 0);
            writer.Write(match.MatchId);
            writer.Write(match.AccessToken);
            writer.Write(value);
            _ = Ask(_ => true);
        }
    }

    /// <summary>A member has shown its ticket to the host: from now on its place counts.</summary>
    internal static void LetIn(MatchInfo match, ushort nodeId, ulong itsToken)
    {
        ushort turn = members[nodeId] = (ushort)(itsToken >> 48);
        if ((turn, nodeId).CompareTo(lastMember) > 0) lastMember = (turn, nodeId);
        Begin(ServiceMessage.LetIn, 0);
        writer.Write(match.MatchId);
        writer.Write(match.AccessToken);
        writer.Write(nodeId);
        _ = Ask(_ => true);
    }

    /// <summary>And when it has gone, its place is free at once.</summary>
    internal static void LetGo(ushort nodeId)
    {
        if (members.Remove(nodeId) && played is not null) _ = Drop(played.MatchId, nodeId);
    }

    /// <summary>The service doesn't know our match any more.</summary>
    internal static void OnForgotten()
    {
        if (played is { NodeId: MatchInfo.HostNode }) restoresAt ??= Clock.RealTime;
    }

    /// <summary>Opens the match of this host again after the service was started anew, here or elsewhere. Guests notice nothing.</summary>
    static void Restore()
    {
        restoresAt = null;
        if (played is not { NodeId: MatchInfo.HostNode } match) return;
        link?.Stop();
        link = null; // it may not know yet that nobody is there any more
        Begin(ServiceMessage.Restore, createdDomain);
        writer.Write(match.AccessToken);
        writer.Write(match.Secret);
        writer.Write(creation);
        writer.Write(isOpen);
        writer.Write(lastMember.Turn);
        writer.Write(lastMember.Node);
        writer.WritePacked((uint)members.Count);
        foreach (var (node, turn) in members)
        {
            writer.Write(node);
            writer.Write(turn);
        }
        Ask(_ => true, mayStartService: true).ContinueWith(static restored =>
        {
            if (!restored.Result.IsSuccess) RestoreSoon();
        }, TaskContinuationOptions.ExecuteSynchronously);
    }

    /// <summary>Not all hosts at the same moment: the first one may bring the service that the others need.</summary>
    static void RestoreSoon() => restoresAt ??= Clock.RealTime + Chance.Float(0.2f, 2);

    /// <summary>Remembers the proof that later requests about this match need.</summary>
    public static void SetAccessToken(MatchInfo match) => tokens[match.MatchId] = match.AccessToken;

    /// <summary>While a match is played, the link to the service stays open: it shows that this peer is still there.</summary>
    internal static void Enter(MatchInfo? match)
    {
        (played, isOpen, lastMember) = (match, true, default);
        members.Clear();
    }

    internal static void Leave()
    {
        if (played is { NodeId: MatchInfo.HostNode } hosted && tokens.ContainsKey(hosted.MatchId)) _ = Destroy(hosted.MatchId);
        played = null;
    }

    /// <summary>"Network in".</summary>
    internal static void Receive()
    {
        if (Clock.RealTime >= restoresAt) Restore();
        if (link is null) return;
        link.Receive(mayStartService: requests.Exists(request => request.MayStartService));
        SendWaiting();
        string? problem = link.Problem;
        if (problem is not null || requests.Count == 0 && played is null && Clock.RealTime >= usedAt + IdleSeconds)
        {
            link.Stop();
            link = null; // before anyone hears of the problem: who then asks again gets a new one
            if (played is { NodeId: MatchInfo.HostNode }) RestoreSoon();
        }
        for (int i = requests.Count - 1; i >= 0; i--)
        {
            if (problem is null && Clock.RealTime < requests[i].Deadline) continue;
            Request failed = requests[i];
            requests.RemoveAt(i);
            failed.Fail(problem ?? "The match service doesn't answer.");
        }
    }

    /// <summary>"Network out".</summary>
    internal static void Send() => link?.Flush();

    static void SendWaiting()
    {
        foreach (Request request in requests)
        {
            if (request.IsSent || link!.Server is null) continue;
            link.Server.Send(request.Frame);
            request.IsSent = true;
        }
    }

    static void Begin(short message, int domain)
    {
        writer.Start(message);
        writer.Write(++lastNumber);
        writer.Write(domain);
        writer.Write(Ticket.Version);
    }

    static Task<Answer<T>> Ask<T>(Func<MessageReader, T> read, bool mayStartService = false)
    {
        var answered = new TaskCompletionSource<Answer<T>>();
        requests.Add(new(lastNumber, writer.Finish().ToArray(), Clock.RealTime + PatienceInSeconds, mayStartService)
        {
            Succeed = (text, data) => answered.SetResult(new(true, text, read(data))),
            Fail = text => answered.SetResult(new(false, text, default)),
        });
        usedAt = Clock.RealTime;
        link ??= new(App.Argument("-matchmaker") ?? Address, OnAnswer);
        SendWaiting();
        return answered.Task;
    }

    static void OnAnswer(MessageReader answer)
    {
        uint number = answer.ReadUInt32();
        bool isSuccess = answer.ReadBool();
        string text = answer.ReadString(200);
        if (requests.Find(request => request.Number == number) is not { } asked) return; // it came too late
        if (isSuccess) asked.Succeed(text, answer);
        else asked.Fail(text);
        requests.Remove(asked);
    }

    static MatchInfo ReadMatch(MessageReader answer)
    {
        ulong id = answer.ReadUInt64();
        ushort node = answer.ReadUInt16();
        string address = answer.ReadString(100);
        // A host on the service's own machine is where the service is.
        if (address == "") address = link!.Server!.RemoteAddress!.ToString();
        var match = new MatchInfo(id, node, address, answer.ReadUInt16(), answer.ReadBool(), answer.ReadUInt64(), answer.ReadUInt64());
        if (!IPAddress.TryParse(address, out _)) throw new BadMessageException("an address is none");
        SetAccessToken(match);
        return match;
    }

    static List<MatchListing> ReadList(MessageReader answer)
    {
        var found = new List<MatchListing>();
        for (int left = answer.ReadCount(); left > 0; left--)
            found.Add(new(answer.ReadUInt64(), answer.ReadUInt16(), answer.ReadUInt16()));
        return found;
    }

    /// <summary>For a host that is reached directly. Behind a relay any port will do.</summary>
    static int FindFreePort()
    {
        using var probe = new System.Net.Sockets.UdpClient(0);
        return ((IPEndPoint)probe.Client.LocalEndPoint!).Port;
    }

    sealed class Request(uint number, byte[] frame, double deadline, bool mayStartService)
    {
        public uint Number => number;
        public byte[] Frame => frame;
        public double Deadline => deadline;
        public bool MayStartService => mayStartService;
        public required Action<string, MessageReader> Succeed { get; init; }
        public required Action<string> Fail { get; init; }
        public bool IsSent { get; set; }
    }
}
