/*
 * Times the arrival of ten cars with bots' parts. Run loads the arena, sets up a camera and steps
 * a frame, then times BeginRound once cold and many times warm. BeginRound destroys the cars of
 * its previous call, so the warm figure includes their removal.
 */
using System.Diagnostics;
using System.Numerics;
using Brakka.Garage;
using Brakka.World;
using Halcyra.World;
using Runtime.Drawing;

namespace Benchmarks;

/// <summary>Ten cars with the parts that bots choose, as they come at the start of a round.</summary>
static class Garage
{
    /// <summary>
    /// Filled at random in the first BeginRound and kept, one list for each place, so that later
    /// rounds fit the same parts and their times can be compared.
    /// </summary>
    static readonly List<Modification>?[] modifications = new List<Modification>?[10];

    public static void Run()
    {
        Audience.IsThere = true;
        HalcyraCore.KickStart();
        GameWindow.OpenBlank();
        var loading = SceneManager.Instance.LoadScene(SceneManager.Instance.GetSceneInfo("ParkingLot1-Day")!);
        while (!loading.IsDone) FrameLoop.Step(0.02);
        SceneObject.Create("Camera").Add<Camera>().Transform.Position = new(0, 3, -30);
        FrameLoop.Step(0.02);
        long start = Stopwatch.GetTimestamp();
        BeginRound();
        Measure.Print("The first ten fitted cars with their first frame", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms", "");
        Measure.Milliseconds("Ten fitted cars with their first frame, and the end of those before", 10, BeginRound, runs: 300, warmUp: 60);
        GameWindow.Close();
        Audience.IsThere = false;
    }

    static void BeginRound()
    {
        // Walks a copy, because destroying a root may change the collection of roots.
        foreach (var root in Scenes.Active.Roots.ToArray())
            if (root.Get<BrakkaCar>().Exists()) root.Destroy();
        var cars = CarManager.Instance.Cars;
        for (int i = 0; i < 10; i++)
        {
            var car = SceneObject.Instantiate(cars[i % cars.Count], new(i % 5 * 5 - 10, 1, i / 5 * 9 - 20), Quaternion.Identity);
            car.AutoSpawn = false;
            // Place i gets model i % cars.Count each time, so the kept parts always go to the
            // model they were chosen for.
            car.Body!.SetModifications(modifications[i] ??= GarageManager.Instance.GetRandomModifications(cars[i % cars.Count]));
        }
        FrameLoop.Step(0.02);
    }
}
