/*
 * Throws a ragdoll driver at the arena's pins twenty times and reports the median cost of a
 * physics step while they fall. Run loads the arena and keeps one set of pins for all throws;
 * Throw puts them back, waits for the first to fall, then measures 40 steps. The times of all
 * throws gather in one list, 800 in all, while garbage is one average per throw.
 */
using System.Diagnostics;
using System.Numerics;
using Brakka.Rules;
using Brakka.World;
using Halcyra.World;

namespace Benchmarks;

/// <summary>A thrown driver among ten pins, again and again.</summary>
static class Bowling
{
    const int Throws = 20;

    public static void Run()
    {
        HalcyraCore.KickStart();
        var load = Scenes.Load("Bowling1-Day");
        while (!load.IsDone) FrameLoop.Step(Clock.PhysicsStep);
        var template = Assets.Find<BowlingPin>("Bowling/Pin")!;
        var pins = WorldSettings.Instance!.GetGameModeSettings<BowlingWorldSettings>()!.PinSpawnPoints.Children.Select(place =>
        {
            var pin = SceneObject.Instantiate(template, place.Position, place.Rotation);
            pin.SpawnPoint = place;
            return pin;
        }).ToList();
        var times = new List<double>();
        var garbage = new List<long>();
        for (int i = 0; i < Throws; i++) garbage.Add(Throw(pins, times));
        times.Sort();
        garbage.Sort();
        Measure.Print("A step with a driver and ten pins in the air", times[times.Count / 2], "ms", "under 0.4");
        Measure.Print("A step with a driver and ten pins in the air, garbage", garbage[Throws / 2], "bytes", "under 10");
    }

    /// <returns>Bytes that a step leaves.</returns>
    static long Throw(List<BowlingPin> pins, List<double> times)
    {
        foreach (var pin in pins) pin.Reposition();
        var driver = SceneObject.Instantiate(Assets.Find<DriverRagdoll>("Characters/ThrownDriver")!, new Vector3(0, 1.4f, 50), Maths.Rotation(90, 0, 0));
        driver.Launch(new(0, 0, 30));
        while (!pins.Exists(pin => pin.HasFallenOver)) FrameLoop.Step(Clock.PhysicsStep);
        // Counting starts with the first fallen pin, so making the driver and his flight stay out
        // of both figures.
        long before = GC.GetAllocatedBytesForCurrentThread();
        const int steps = 40;
        for (int i = 0; i < steps; i++)
        {
            long start = Stopwatch.GetTimestamp();
            FrameLoop.Step(Clock.PhysicsStep);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        // The shared list of times grows in here now and then, which the median over the throws
        // keeps out of the result.
        long garbage = (GC.GetAllocatedBytesForCurrentThread() - before) / steps;
        driver.Object.Destroy();
        FrameLoop.Step(Clock.PhysicsStep);
        return garbage;
    }
}
