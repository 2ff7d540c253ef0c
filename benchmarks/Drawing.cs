/*
 * Draws ten wrecked cars and a HUD in two ways. Build and AddHud set the scene up once; Run times
 * frames of it in a blank window for the share of our own code, and DrawBySoftware then times
 * whole frames in a real window at low and high quality. Each way opens its own window and closes
 * it, and both draw the same objects.
 */
using System.Diagnostics;
using System.Numerics;
using Halcyra.World;
using Runtime.Drawing;
using Runtime.Ui;

namespace Benchmarks;

/// <summary>Ten cars in the arena, with effects and a busy HUD: our own share of a frame, and a whole frame drawn by software as in CI.</summary>
static class Drawing
{
    /// <summary>
    /// The texts "1:00" to "1:59" are made beforehand, so that the clock can change in each frame
    /// without new strings adding to the measure.
    /// </summary>
    static readonly string[] times = [.. Enumerable.Range(0, 60).Select(second => $"1:{second:00}")];

    public static void Run()
    {
        HalcyraCore.KickStart();
        Build();
        var clock = AddHud();
        GameWindow.OpenBlank();
        Measure.Milliseconds("draw ten cars in the arena and 500 elements, own code", 2, () =>
        {
            clock.Text = times[Clock.Frame % times.Length];
            FrameLoop.Step(0.02);
        });
        Measure.Print("drawing calls", Picture.DrawCalls, "calls", "under 300");
        GameWindow.Close();
        DrawBySoftware();
    }

    static void DrawBySoftware()
    {
        // Where no such window can be opened, only this half is skipped; the figures of the first
        // half are printed by then.
        try { GameWindow.Open("Benchmark", 960, 540, isSeen: false); }
        catch (InvalidOperationException exception)
        {
            Console.WriteLine("drawing by software is left out: " + exception.Message);
            return;
        }
        var times = new List<double>();
        foreach (var quality in new[] { Quality.Low, Quality.High })
        {
            Quality.Current = quality;
            times.Clear();
            for (int i = 0; i < 40; i++)
            {
                long start = Stopwatch.GetTimestamp();
                FrameLoop.Step(0.02);
                // Presenting and finishing lie within the timed span, so that the figure covers
                // the whole picture and not just the step before it.
                GameWindow.Present();
                GameWindow.Finish();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            times.Sort();
            bool isLow = quality == Quality.Low;
            // The list is sorted, so index 20 of 40 is the median. High quality is printed without
            // a goal, for information only.
            Measure.Print($"frame of 960 x 540 by software, {(isLow ? "low" : "high")} quality {Picture.Triangles}", times[times.Count / 2], "ms", isLow ? "under 50" : "");
        }
        GameWindow.Close();
    }

    /// <summary>A hundred buttons of five elements each, and a clock that never stands still.</summary>
    static Label AddHud()
    {
        var canvas = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Canvas")!).Transform;
        for (int i = 0; i < 100; i++)
        {
            // Twenty to a row: button 47 gets Left 47 % 20 * 95 = 665 and Bottom 47 / 20 * 40 =
            // 80. A size of 90 x 36 leaves gaps of 5 and 4 between neighbours.
            var button = SceneObject.Instantiate(Assets.Find<Button>("UI/Button")!, canvas);
            (button.Get<Rect>()!.Left, button.Get<Rect>()!.Bottom, button.Get<Rect>()!.Size) = (i % 20 * 95, i / 20 * 40, new(90, 36));
        }
        return SceneObject.Instantiate(Assets.Find<Label>("UI/Number")!, canvas);
    }

    static void Build()
    {
        SceneObject.Instantiate(Assets.Find<SceneObject>("Levels/ParkingLot1-Day")!);
        string[] names = ["Strut", "Plank", "Crumb", "Auntie", "Hobnail"];
        // Has to be set before the cars are made and hit, or Wreck would find neither parts nor
        // anything to dent.
        Audience.IsThere = true;
        // Two rows of five: car 7 stands at x = 7 % 5 * 5 - 10 = 0 and z = 7 / 5 * 9 - 36 = -27,
        // turned by 7 * 40 = 280 degrees.
        for (int i = 0; i < 10; i++) Wreck(names[i % names.Length], new(i % 5 * 5 - 10, 0, i / 5 * 9 - 36), i * 40);
        Audience.IsThere = false;
        var camera = SceneObject.Create("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 2.4f, -47);
        camera.Transform.LookAt(new(0, 1.2f, -36));
        camera.FieldOfView = 53;
    }

    /// <summary>Hit everywhere, with parts in the air, smoke and fire.</summary>
    static void Wreck(string name, Vector3 place, float heading)
    {
        var car = SceneObject.Instantiate(Assets.Find<Car>("Cars/" + name)!, place, Maths.Rotation(0, heading, 0));
        var damage = car.VehicleDamage!;
        for (int side = 0; side < 4; side++)
        {
            // Points from one side to the middle of the car. The hit lies 1.8 back along it and
            // moves 16 forwards along it, so the blow lands from outside; with heading 0, side 0
            // strikes at z - 1.8 towards +z.
            var inwards = Vector3.Transform(Vector3.UnitZ, Maths.Rotation(0, heading + side * 90, 0));
            damage.AddDamageFromPoint(new() { Point = place + 0.6f * Vector3.UnitY - 1.8f * inwards, Velocity = 16 * inwards }, 1);
        }
        // ToArray fixes the choice of two parts before any comes off, so the loop doesn't walk a
        // collection that its own body may change.
        foreach (var part in damage.VehicleParts.Where(part => part.CanDetach && !part.IsInvulnerable).Take(2).ToArray())
        {
            // Cleared before the health drops to 0, so that the part is still there to be drawn
            // once it has come off.
            part.DestroyAfterDetach = false;
            part.SetHealth(0);
        }
        SceneObject.Instantiate(Assets.Find<ParticleEffect>("FX/WreckFire")!, car.Transform);
        SceneObject.Instantiate(Assets.Find<ParticleEffect>("FX/TyreSmoke")!, car.Transform).Play();
    }
}
