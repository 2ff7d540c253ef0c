/*
 * Measures a host's cost and traffic for replicating cars, without real connections. Run first
 * compares frames of ten drifting cars before and after they are spawned for seven guests, then
 * plays a real match with bots and counts the bytes for one guest. The guests are
 * CountingConnection objects that add up sizes and send nothing. The first host is stopped and
 * destroyed before PlayMatch starts another in the same process.
 */
using System.Numerics;
using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Networking;
using Runtime.Physics;

namespace Benchmarks;

/// <summary>What it costs a host to tell seven others of ten cars: all but the transport, which has figures of its own.</summary>
static class Replication
{
    const int Guests = 7, Cars = 10, Seconds = 20;

    public static void Run()
    {
        HalcyraCore.KickStart();
        var cars = Enumerable.Range(0, Cars).Select(_ => MakeCar()).ToList();
        MedianFrame(out _);
        // The cars already exist and move here, so the difference to the busy figure is the
        // replication and not their physics.
        double idle = MedianFrame(out long idleGarbage);
        NetworkManager manager = SceneObject.Create("Network").Add<NetworkManager>();
        manager.IsOffline = true;
        manager.StartHost();
        // Spawned before the guests are ready, and the frames that follow are thrown away, so the
        // first full state for each guest is not in the figure.
        cars.ForEach(car => car.Spawn());
        Invite();
        MedianFrame(out _);
        double busy = MedianFrame(out long garbage);
        Measure.Print($"Ten cars in a frame of a host with {Guests} guests", busy - idle, "ms", "under 0.2");
        Measure.Print("Its garbage", garbage - idleGarbage, "bytes", "none");
        manager.Stop();
        manager.Object.Destroy();
        FrameLoop.Step(Clock.PhysicsStep);
        PlayMatch();
    }

    /// <summary>With nine bots who drive, crash and come again.</summary>
    static void PlayMatch()
    {
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode) = ("ParkingLot1-Day", GameTypeManager.GetGameMode("Deathmatch")!);
        settings.GameMode!.MaxPlayers = settings.MaxPlayers = Cars;
        // Nine bots and the host make the ten cars.
        settings.GameRules = new BrakkaGameRules { BotQuota = Cars - 1 };
        NetplayManager.Instance.StartHost(settings);
        while (BrakkaGameState.Instance.OrNull() is not { RoundManager.HasGo: true }) FrameLoop.Step(Clock.PhysicsStep);
        // All seven are served, but one stands for the rest. Its count is taken before and after,
        // so what it got on becoming ready is left out.
        var guest = Invite()[0];
        long before = guest.Bytes;
        for (int i = 0; i < Seconds / Clock.PhysicsStep; i++) FrameLoop.Step(Clock.PhysicsStep);
        Measure.Print("Sent to each guest of a match with ten cars", (guest.Bytes - before) / (double)Seconds / 1000, "KB/s", "under 10");
        NetplayManager.DisconnectImmediate();
    }

    /// <summary>
    /// ToList matters: without it each pass over the sequence would make new connections, and those
    /// returned would not be the ones set ready.
    /// </summary>
    static List<CountingConnection> Invite()
    {
        var guests = Enumerable.Range(0, Guests).Select(_ => new CountingConnection()).ToList();
        guests.ForEach(NetworkServer.SetReady);
        return guests;
    }

    /// <summary>All that travels of a car, without its wheels and looks.</summary>
    static Pawn MakeCar()
    {
        // Without gravity the car needs no ground, and its random speed keeps it moving, so there
        // is something new to send.
        var template = new SceneObject("Car");
        template.Add<RigidBody>().UsesGravity = false;
        template.Add<NetworkTransform>().SyncMode = SyncMode.Rigidbody;
        template.Add<Pawn>().InputSetup = Assets.Find<Pawn>("Cars/Crumb")!.InputSetup;
        Pawn car = SceneObject.Instantiate(template.Get<Pawn>()!);
        car.Rigidbody!.Velocity = new Vector3(Chance.Float(-20, 20), 0, Chance.Float(-20, 20));
        return car;
    }

    /// <summary>
    /// Times groups of three frames, so that each sample holds one that sends, and returns the
    /// median per frame. With a step of 0.02 s, 20 s are about 1000 frames or 333 groups. It does
    /// not wait between frames.
    /// </summary>
    static double MedianFrame(out long garbage)
    {
        var frames = new double[(int)(Seconds / Clock.PhysicsStep) / 3];
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < frames.Length; i++) // updates go out in every third frame
        {
            long start = System.Diagnostics.Stopwatch.GetTimestamp();
            for (int step = 0; step < 3; step++) FrameLoop.Step(Clock.PhysicsStep);
            frames[i] = System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds / 3;
        }
        garbage = (GC.GetAllocatedBytesForCurrentThread() - before) / (frames.Length * 3);
        Array.Sort(frames);
        return frames[frames.Length / 2];
    }

    /// <summary>
    /// Counts as remote and open, so the server serializes for it as for a real guest.
    /// </summary>
    sealed class CountingConnection : Connection
    {
        /// <summary>What the transport and UDP put around each packet.</summary>
        const int Around = 60;

        public long Bytes { get; private set; }

        public override bool IsLocal => false;
        public override bool IsOpen => true;
        public override string Address => "guest";
        public override int RoundTripMilliseconds => 0;

        /// <summary>
        /// Adds 60 for every call, so many small frames cost more than one large one: ten of 20
        /// bytes count 800, one of 200 counts 260.
        /// </summary>
        public override void Send(ReadOnlySpan<byte> frame, Channel channel = Channel.Reliable) => Bytes += frame.Length + Around;
        public override void Close(bool atOnce = false) { }
    }
}
