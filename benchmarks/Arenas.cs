using System.Diagnostics;
using Brakka.Commerce;
using Halcyra.Commerce;
using Halcyra.World;
using Runtime.Drawing;

namespace Benchmarks;

/// <summary>How long each arena takes from its files to the first picture, and what it gives the graphics card to do without any car.</summary>
static class Arenas
{
    public static void Run()
    {
        HalcyraCore.KickStart();
        GameWindow.OpenBlank();
        foreach (string arena in (string[])["ParkingLot1-Day", "ScrapYard1-Day", "Quarry1-Day", "Sumo1-Day", "Race1-Day", "Bowling1-Day"]) Visit(arena);
        GameWindow.Close();
    }

    static void Visit(string arena)
    {
        var watch = Stopwatch.StartNew();
        var load = Scenes.Load(arena);
        while (!load.IsDone) FrameLoop.Step(0.02);
        FrameLoop.Step(0.02);
        Measure.Print($"{arena} loaded and drawn", watch.Elapsed.TotalMilliseconds, "ms", "under 1000");
        HangPosters();
        int most = 0;
        var eye = Camera.Main!.Transform;
        foreach (var start in WorldSettings.Instance!.SpawnPoints)
        {
            eye.SetPose(start.Position + 2.8f * System.Numerics.Vector3.UnitY, start.Rotation);
            FrameLoop.Step(0.02);
            most = Math.Max(most, Picture.DrawCalls);
        }
        Measure.Print($"{arena}, most drawing calls", most, "calls", "under 70");
    }

    /// <summary>In a match the boards are lit.</summary>
    static void HangPosters()
    {
        InPlayAdsController.Instance.OrNull()?.SetActiveInPlayAds(true);
        SceneObject.Create("Boards").Add<HouseBoards>().Start("benchmark", BoardPlatform.Desktop, restrictPersonalData: true, new());
        for (int frame = 0; frame < 50; frame++)
        {
            FrameLoop.Step(0.02);
            Thread.Sleep(10); // They are printed on another thread.
        }
    }
}
