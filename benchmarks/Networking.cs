/*
 * Measures what a host pays per frame to keep moving objects in step on real client processes. Run
 * takes the frame time of an idle scene, starts the host and the players, and subtracts the idle
 * time from the busy one. Each player is this same program, started with NetworkingPlayer as its
 * area and the port in an environment variable. Both sides register the same Mover template, whose
 * sending rhythm also sets the length of a measured round.
 */
using System.Diagnostics;
using Runtime.Networking;

namespace Benchmarks;

static class Networking
{
    const int Players = 8, Movers = 30, Rounds = 200;

    /// <summary>A host whose objects move all the time, with every player in a process of its own.</summary>
    public static void Run()
    {
        MedianFrame(out _); // warm
        double idle = MedianFrame(out _);
        NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();
        // The host picks the port itself; the real number is read from NetworkServer.Port once it
        // has started.
        manager.Port = 0;
        manager.StartHost();
        SceneObject template = Mover.MakeTemplate();
        for (int i = 0; i < Movers; i++) NetworkServer.Spawn(SceneObject.Instantiate(template));
        // ToList starts the processes now and only once. The loop below waits for one connection
        // more than there are players, since the host counts itself.
        var players = Enumerable.Range(0, Players).Select(_ => StartPlayer(NetworkServer.Port)).ToList();
        while (NetworkServer.ReadyConnections.Count < Players + 1) Frame();

        // Not measured: lets the work of joining and the first sends pass.
        MedianFrame(out _);
        Connection player = NetworkServer.ReadyConnections[^1];
        long sent = player.BytesOut;
        double busy = MedianFrame(out long garbage);
        Measure.Print($"A frame of a host with {Players} players and {Movers} moving objects", busy - idle, "ms", "under 0.1");
        Measure.Print("Its garbage", garbage, "bytes", "none");
        // Bytes over simulated seconds: with a step of 0.02 s, 200 rounds of 3 frames are 12 s, so
        // 120,000 bytes would be 10 KB/s. It is the figure of one connection.
        Measure.Print("Sent to each player", (player.BytesOut - sent) / (Rounds * Mover.SendsEvery * Clock.PhysicsStep) / 1000, "KB/s", "under 20");
        // Stopping comes first, as players leave their loop only when their network is no longer
        // active; waiting before it would not end.
        manager.Stop();
        foreach (Process process in players) process.WaitForExit();
    }

    /// <summary>
    /// A single argument makes Program run that class directly. The port cannot be a second
    /// argument, since every argument is taken as the name of an area.
    /// </summary>
    static Process StartPlayer(int port)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Networking).Assembly.Location, nameof(NetworkingPlayer)]);
        start.Environment[NetworkingPlayer.PortVariable] = $"{port}";
        return Process.Start(start)!;
    }

    /// <summary>In milliseconds, of frames that come at their real pace. Each round has one in which the objects are sent.</summary>
    static double MedianFrame(out long garbage)
    {
        var rounds = new double[Rounds];
        long before = GC.GetAllocatedBytesForCurrentThread();
        // Sums three frames into each round, since the median of single frames would miss the one
        // that sends: 0.1, 0.1 and 0.4 ms have a median of 0.1 but cost 0.2 each.
        for (int i = 0; i < Rounds * Mover.SendsEvery; i++) rounds[i / Mover.SendsEvery] += Frame();
        garbage = (GC.GetAllocatedBytesForCurrentThread() - before) / (Rounds * Mover.SendsEvery);
        Array.Sort(rounds);
        return rounds[Rounds / 2] / Mover.SendsEvery;
    }

    static double Frame()
    {
        long start = Stopwatch.GetTimestamp();
        FrameLoop.Step(Clock.PhysicsStep);
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // Sleeps for what is left of the step, outside the measured time. The lower bound of 0
        // matters when a frame overruns, because Sleep rejects most negative numbers and waits
        // forever on -1.
        Thread.Sleep((int)Math.Max(0, Clock.PhysicsStep * 1000 - milliseconds));
        return milliseconds;
    }
}

/// <summary>One of the players, started as a process by the benchmark above.</summary>
static class NetworkingPlayer
{
    public const string PortVariable = "BRAKKA_BENCHMARK_PORT";

    public static void Run()
    {
        // Program also runs this class when it runs all areas; without the variable it returns at
        // once.
        if (Environment.GetEnvironmentVariable(PortVariable) is not { } port) return;
        // Registered before connecting, so that the template is known when the host's objects
        // arrive.
        Mover.MakeTemplate();
        SceneObject.Create("Network").Add<NetworkManager>().StartClient("127.0.0.1", int.Parse(port));
        for (; NetworkManager.IsActive; Thread.Sleep(20)) FrameLoop.Step(Clock.PhysicsStep);
    }
}

/// <summary>As much to send as a car: time, place, turn, speeds and what its driver does.</summary>
sealed class Mover : NetworkBehaviour
{
    /// <summary>In physics steps.</summary>
    public const int SendsEvery = 3;

    /// <summary>
    /// Stays as it is; it only gives the message its size.
    /// </summary>
    readonly byte[] driving = new byte[14];
    int step;

    public override Channel Channel => Channel.NewestOnly;

    public static SceneObject MakeTemplate()
    {
        var template = new SceneObject("Mover");
        template.Add<Mover>();
        NetworkObjects.Register(template);
        return template;
    }

    /// <summary>
    /// Only the server moves the object. It changes place every step but is marked dirty at steps
    /// 3, 6, 9, so one frame in each round carries the sends.
    /// </summary>
    protected override void PhysicsTick()
    {
        if (!NetworkObject.IsServer) return;
        Transform.Position = new(++step, 0, 0);
        if (step % SendsEvery == 0) SetDirtyBit(1);
    }

    protected override bool OnSerialize(MessageWriter writer, bool isInitial)
    {
        writer.WritePacked(DirtyBits);
        writer.Write((float)Clock.Time);
        writer.Write(Transform.Position);
        writer.Write(driving);
        return true;
    }

    /// <summary>
    /// Must read in the order of OnSerialize. The bits and the time are read only to get to the
    /// position.
    /// </summary>
    protected override void OnDeserialize(MessageReader reader, bool isInitial)
    {
        reader.ReadPackedUInt32();
        reader.ReadFloat();
        Transform.Position = reader.ReadVector3();
    }
}
