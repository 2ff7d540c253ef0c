namespace Tests;

/// <summary>Host and guests in processes of their own: see the program MatchPeer.</summary>
public abstract class TogetherTest : RuntimeTest, IDisposable
{
    /// <summary>Longer than any test takes: it ends the round itself.</summary>
    protected const int Seconds = 900;

    readonly List<PeerProcess> peers = [];

    public void Dispose() => peers.ForEach(peer => peer.Dispose());

    private protected PeerProcess Start(params string[] arguments)
    {
        var peer = new PeerProcess(typeof(MatchPeer.Commands).Assembly, "MainMenu", NewFolder(), arguments);
        lock (peers) peers.Add(peer);
        return peer;
    }

    /// <summary>Guests may come then: nobody calls for long at a door that isn't there yet.</summary>
    private protected static void StartMatch(PeerProcess host, string mode, int port)
    {
        host.Say($"host_match {mode} {port} {Seconds}");
        PeerProcess.WaitUntil(() => host.Ask("seen") != "seen nothing", () => "The match never began.");
    }

    /// <returns>What the peer sees in that phase of the round.</returns>
    private protected static string WaitUntil(PeerProcess peer, string phase) => WaitFor(peer, "seen", phase);

    /// <summary>Asks until the answer begins like that, or at all.</summary>
    private protected static string WaitFor(PeerProcess peer, string question, string answer)
    {
        string said = "";
        PeerProcess.WaitUntil(() => (said = peer.Ask(question)).StartsWith($"{question} {answer}") && said.Length > question.Length + 1, () => $"Instead of {answer} it is: {said}");
        return said;
    }

    /// <summary>The same in that phase of the round, down to each point.</summary>
    private protected static string WaitUntilAllSee(string phase, params PeerProcess[] all) =>
        WaitUntilSame(peer => peer.Ask("seen") is var seen && seen.StartsWith($"seen {phase}") ? seen : "", all);

    /// <summary>Each change reaches them at another moment, so they are asked until nothing has changed in between.</summary>
    private protected static string WaitUntilSame(Func<PeerProcess, string> look, params PeerProcess[] all)
    {
        string[] seen = [];
        PeerProcess.WaitUntil(() => (seen = [.. all.Select(look)]).Distinct().Count() == 1 && seen[0] != "", () => string.Join('\n', seen));
        return seen[0];
    }
}
