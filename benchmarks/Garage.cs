using System.Diagnostics;
using System.Numerics;
using Brakka.Garage;
using Brakka.World;
using Runtime.Drawing;

namespace Benchmarks;

/// <summary>Ten cars with the parts that bots choose, as they come at the start of a round.</summary>
static class Garage
{
    public static void Run()
    {
        HalcyraCore.KickStart();
        typeof(App).GetProperty(nameof(App.IsHeadless))!.SetValue(null, false); // Cars have parts only where somebody sees them.
        GameWindow.OpenBlank();
        var camera = SceneObject.Create("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 3, -30);
        Measure.Print("The first ten fitted cars with their first frame", Start(), "ms", "");
        Measure.Milliseconds("Ten fitted cars with their first frame", 10, () => Start(), runs: 40, warmUp: 20);
        GameWindow.Close();
        typeof(App).GetProperty(nameof(App.IsHeadless))!.SetValue(null, true);
    }

    static double Start()
    {
        long start = Stopwatch.GetTimestamp();
        var cars = CarManager.Instance.Cars;
        var made = Enumerable.Range(0, 10).Select(i => Make(cars[i % cars.Count], new(i % 5 * 5 - 10, 1, i / 5 * 9))).ToArray();
        long built = Stopwatch.GetTimestamp();
        FrameLoop.Step(0.02);
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        if (Environment.GetEnvironmentVariable("DETAIL") != null) Console.WriteLine($"built {Stopwatch.GetElapsedTime(start, built).TotalMilliseconds:0.0} all {time:0.0}");
        foreach (var car in made) car.Object.Destroy();
        FrameLoop.Step(0.02);
        return time;
    }

    static BrakkaCar Make(BrakkaCar template, Vector3 place)
    {
        var car = SceneObject.Instantiate(template, place, Quaternion.Identity);
        car.AutoSpawn = false;
        car.Body!.SetModifications(GarageManager.Instance.GetRandomModifications(template));
        return car;
    }
}
