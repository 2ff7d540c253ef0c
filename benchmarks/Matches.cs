/*
 * Plays a ten-bot deathmatch four times and reports speed and garbage of the last. Play starts a
 * server, steps until the round is under way, and counts from there to its end. It then clears the
 * match away, so that the next can start in the same process.
 */
using System.Diagnostics;
using Brakka.Rules;
using Halcyra.Sessions;

namespace Benchmarks;

/// <summary>A deathmatch of ten bots from GO to the end, as a server plays it.</summary>
static class Matches
{
    const int Bots = 10;

    public static void Run()
    {
        HalcyraCore.KickStart();
        Log.Output = null;
        for (int i = 0; i < 3; i++) Play(); // Loads the arena and the cars, and lets the compiler see everything.
        var (seconds, garbage, frames) = Play();
        // Simulated time divided by real time: with a step of 0.02 s, 9000 frames played in 2 s
        // would give 180 / 2 = 90.
        Measure.Print("A deathmatch of ten bots", frames * Clock.PhysicsStep / seconds, "times real time", "at least 70");
        Measure.Print("Garbage of one of its frames, new cars and crashes in all", (double)garbage / frames, "bytes", "under 600");
    }

    static (double Seconds, long Garbage, int Frames) Play()
    {
        // Each match starts from the same seed, so that chance doesn't make the counted one differ
        // from those that warmed up.
        Chance.Seed(1);
        var mode = GameTypeManager.GetGameMode("Deathmatch")!;
        mode.MaxPlayers = Bots;
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.MaxPlayers) = ("ParkingLot1-Day", mode, Bots);
        settings.GameRules = new BrakkaGameRules { BotQuota = Bots };
        NetplayManager.Instance.StartDedicatedServer(settings);
        while (BrakkaGameState.Instance.OrNull() is not { RoundManager.HasGo: true }) FrameLoop.Step(Clock.PhysicsStep);
        // Kept in a local, as it is still needed for clearing up after the disconnect.
        var match = BrakkaGameState.Instance!;
        long garbage = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
        int frames = 0;
        for (; !match.RoundManager.HasRoundEnded; frames++) FrameLoop.Step(Clock.PhysicsStep);
        var result = (Stopwatch.GetElapsedTime(start).TotalSeconds, GC.GetAllocatedBytesForCurrentThread() - garbage, frames);
        NetplayManager.DisconnectImmediate();
        match.DestroyRetainedSpawnedObjects();
        FrameLoop.Step(Clock.PhysicsStep);
        return result;
    }
}
