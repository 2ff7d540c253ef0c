using System.Diagnostics;
using System.Numerics;
using Halcyra.World;

namespace Benchmarks;

/// <summary>Ten cars of the game that drive about in an arena, with all that one would see and hear of them.</summary>
static class Driving
{
    public static void Run()
    {
        HalcyraCore.KickStart();
        var arena = SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/ParkingLot1-Day")!);
        string[] names = ["Crumb", "Auntie"];
        int count = 0;
        foreach (var place in arena.Find("SpawnPoints")!.Transform.Children.Take(10))
        {
            var car = SceneObject.Instantiate(Assets.Find<Car>("Cars/" + names[count % 2])!, place.Position, place.Rotation);
            car.ApplyAxes(1, 0.05f * ++count);
        }
        // It takes them a minute to have met each other and everything around.
        Measure.Milliseconds("A frame of ten cars that drive about", 0.5, () => FrameLoop.Step(Clock.PhysicsStep), warmUp: 1500, mostGarbage: 0);
        Dent();
    }

    /// <summary>Body, bonnet and bumper at once.</summary>
    static void Dent()
    {
        Audience.IsThere = true;
        var car = SceneObject.Instantiate(Assets.Find<Car>("Cars/Crumb")!, new(0, 50, 0), Quaternion.Identity);
        Audience.IsThere = false;
        FrameLoop.Step(Clock.PhysicsStep);
        foreach (var part in car.VehicleDamage!.VehicleParts) part.IsInvulnerable = true;
        var hit = new CollisionDamageEvent { Point = car.Transform.ToWorld(new(0.3f, 0.5f, 1.6f)), Velocity = new(0, 0, -12) };
        long start = Stopwatch.GetTimestamp();
        car.VehicleDamage.AddDamageFromPoint(hit, 0.9f);
        Measure.Print("The first dent of a car", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms", "under 2");
        Measure.Milliseconds("A hit that dents body and parts", 0.5, () => car.VehicleDamage.AddDamageFromPoint(hit, 0.9f));
    }
}
