using System.Globalization;
using System.Numerics;

namespace NetworkPeer;

/// <summary>
/// Opens a match, moves sixty balls for two clients, takes everyone to another scene, waits for a late third one, and
/// leaves when all of them have the same as itself.
/// </summary>
sealed class HostPeer : Peer
{
    const int Balls = 59, Clients = 3;

    /// <summary>Those that have told what they see, and those that see the same as the host in the end.</summary>
    readonly HashSet<Connection> playing = [], agreeing = [];
    int step;
    bool isMoving = true;

    protected override void OnStart()
    {
        NetworkServer.Handlers.Set(Outcome, message =>
        {
            string seen = message.ReadString();
            if (!seen.StartsWith(State.Split(':')[0])) return; // still in the other scene, or lying
            playing.Add(message.Sender!);
            if (!isMoving && seen == State) agreeing.Add(message.Sender!);
        });
        StartRoutine(Play());
    }

    protected override void PhysicsTick()
    {
        if (!NetworkServer.IsActive || ++step % 3 != 0) return;
        foreach (NetworkObject one in NetworkObjects.All)
        {
            // States that stand still are sent again too: their last packet may be lost.
            one.Get<Ball>()!.MoveTo(isMoving ? new Vector3(step * 0.1f, one.NetworkId, MathF.Sin(step)) : one.Transform.Position);
            if (isMoving) one.Get<Score>().OrNull()?.Set(step);
        }
    }

    protected override void OnServerConnect(Connection client) => SendScene(client);

    protected override void OnServerReady(Connection client)
    {
        NetworkServer.SetReady(client);
        if (!client.IsLocal) NetworkServer.SetPlayerObject(client, NetworkObjects.All.Last(one => one.Owner is null));
    }

    /// <summary>The ball of one that was thrown out stays.</summary>
    protected override void OnServerDisconnect(Connection client) { }

    IEnumerator<Wait> Play()
    {
        yield return Wait.For(OpenMatch());
        yield return Wait.For(ChangeScene());
        yield return Wait.For(PlayOn());
        Message.Start(Farewell);
        Message.Write("the host goes home");
        NetworkServer.SendToAll(Message.Finish());
        Finish("left");
        Stop();
        App.Quit();
    }

    IEnumerator<Wait> OpenMatch()
    {
        var created = Matches.Create("Trial", Clients + 2, isAdvertised: true, "", domain: 1);
        yield return Wait.For(created);
        Console.WriteLine($"match {created.Result.Text}{created.Result.Data}");
        yield return Wait.Until(() => Scenes.Active.Name == "FirstTrial");
        StartHost(created.Result.Data!);
        Populate();
        yield return Wait.Until(() => playing.Count == Clients - 1);
        yield return Wait.Seconds(0.5f);
    }

    IEnumerator<Wait> ChangeScene()
    {
        foreach (Connection client in NetworkServer.Connections) NetworkServer.SetNotReady(client);
        playing.Clear();
        Scenes.Load("SecondTrial");
        yield return Wait.Until(() => Scenes.Active.Name == "SecondTrial");
        Populate();
        NetworkServer.Destroy(FindObjects().Find(one => one.Name == "Barrel")!.Object);
        foreach (Connection client in NetworkServer.Connections) SendScene(client);
        NetworkClient.SetReady();
        yield return Wait.Until(() => playing.Count == Clients - 1);
        Console.WriteLine("second scene");
    }

    /// <summary>With the late one too, until everything stands still and is the same everywhere.</summary>
    IEnumerator<Wait> PlayOn()
    {
        yield return Wait.Until(() => playing.Count == Clients);
        MessageWriter call = NetworkServer.StartCall(NetworkObjects.All[^1], 1);
        call.Write(7);
        NetworkServer.SendCall();
        yield return Wait.Seconds(float.Parse(App.Argument("-seconds") ?? "0.5", CultureInfo.InvariantCulture));
        isMoving = false;
        yield return Wait.Until(() => agreeing.Count == Clients);
    }

    static void Populate()
    {
        foreach (NetworkObject placed in FindObjects()) NetworkServer.Spawn(placed.Object);
        for (int i = 0; i < Balls; i++) NetworkServer.Spawn(SceneObject.Instantiate(Assets.Find<SceneObject>("Peer/Ball")!));
    }

    static void SendScene(Connection client)
    {
        Message.Start(SceneChange);
        Message.Write(Scenes.Active.Name);
        client.Send(Message.Finish());
    }
}
