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
    }
}
