using System.Diagnostics;
using System.Numerics;
using Halcyra.World;

namespace Benchmarks;

/// <summary>Five cars are rammed to scrap within a second, and nobody was wrecked before them.</summary>
static class Wrecks
{
    const int Count = 5;

    public static void Run()
    {
        HalcyraCore.KickStart();
        SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/ParkingLot1-Day")!);
        Audience.IsThere = true;
        string[] names = ["Strut", "Plank", "Crumb", "Auntie", "Hobnail"];
        var rammers = Enumerable.Range(0, Count).Select(i => Pair(names[i], names[(i + 1) % Count], new(i * 7 - 14, 0, -44))).ToArray();
        Thread.Sleep(5000); // Nobody is in a match sooner after the start.
        for (int i = 0; i < 150; i++) FrameLoop.Step(Clock.PhysicsStep);

        double longest = 0;
        for (int step = 0; step < 75; step++)
        {
            if (step % 10 == 0 && step / 10 < Count) rammers[step / 10].Rigidbody!.Velocity = 24 * Vector3.UnitZ;
            long start = Stopwatch.GetTimestamp();
            FrameLoop.Step(Clock.PhysicsStep);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Audience.IsThere = false;
        Measure.Print("The longest step with five wrecks in a second, the first of the run", longest, "ms", "under 7");
    }

    /// <returns>The one that will ram the other to scrap.</returns>
    static Car Pair(string name, string other, Vector3 place)
    {
        var (rammer, victim) = (Car(name, place, 0), Car(other, place + 8 * Vector3.UnitZ, 90));
        victim.OnHit += hit =>
        {
            if (victim.IsAlive && hit.Instigator == rammer) victim.TakeDamage(new() { IsReplication = true, IsDeathEvent = true, Damage = victim.Health, Instigator = rammer });
        };
        return rammer;
    }

    static Car Car(string name, Vector3 place, float yaw) => SceneObject.Instantiate(Assets.Find<Car>("Cars/" + name)!, place, Maths.Rotation(0, yaw, 0));
}
