using System.Net;

namespace NetworkPeer;

/// <summary>
/// Joins the first match on the list over a bad road, with -damaged over a worse one, follows the host, and says what it
/// saw at the end.
/// </summary>
sealed class ClientPeer : Peer
{
    const int Delay = 100;

    string farewell = "none";
    double startedAt, reportAt;

    protected override void OnStart()
    {
        (AddedDelayMilliseconds, AddedJitterMilliseconds, AddedLossPercent) = (Delay, 10, 5);
        NetworkClient.Handlers.Set(SceneChange, message => Scenes.Load(message.ReadString()));
        NetworkClient.Handlers.Set(Farewell, message => farewell = message.ReadString());
        Scenes.Loaded += _ => NetworkClient.SetReady();
        StartRoutine(FindPlace(Join));
    }

    protected override void Tick()
    {
        if (!NetworkClient.IsReady || Clock.UnscaledTime < reportAt) return;
        reportAt = Clock.UnscaledTime + 0.2;
        Message.Start(Outcome);
        Message.Write(State);
        NetworkClient.Connection!.Send(Message.Finish());
    }

    /// <summary>It gets ready later, in the host's scene.</summary>
    protected override void OnClientConnect(Connection server) =>
        Console.WriteLine($"road {((Clock.RealTime - startedAt) * 1000 > Delay * 0.9 ? "slow" : "fast")}");

    protected override void OnStopClient()
    {
        Console.WriteLine($"mine {NetworkObjects.All.Count(one => one.IsLocalPlayer && one.HasAuthority)}");
        Finish(farewell);
        App.Quit();
    }

    void Join(MatchInfo match)
    {
        if (App.Arguments.Contains("-damaged")) match = match with { Port = new DamagedRoad(new(IPAddress.Parse(match.Address), match.Port)).Port };
        startedAt = Clock.RealTime;
        StartClient(match);
    }
}
