/*
 * Measures a long chain of logic gates, a crowd of idle devices, and a walk through the level that
 * shows such devices. The first two use bare scene objects; the gates of the chain stay and count
 * among the resting ones. VisitWorkshop then hosts the real level and moves the local player from
 * place to place.
 */
using System.Numerics;
using Halcyra.QuickLogic;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Drawing;

namespace Benchmarks;

/// <summary>What designers wire together in a level, and the hall that shows all of it.</summary>
static class QuickLogic
{
    const int Gates = 100, Resting = 300;

    public static void Run()
    {
        var plate = SceneObject.Create("Plate").Add<Button>();
        Halcyra.QuickLogic.Device last = plate;
        // Both inputs of each gate hear the same source. If every arrival were passed on
        // separately, the work would double at each gate, so the figure shows whether a change
        // goes through each only once.
        for (int i = 0; i < Gates; i++)
        {
            var gate = SceneObject.Create("Gate").Add<AndGate>();
            foreach (string input in (string[])["In1", "In2"]) gate.AddBinding("Out", input, last);
            last = gate;
        }
        FrameLoop.Step(0.02);
        Measure.Milliseconds("A change through 100 gates that hear the one before twice", 0.02, plate.TestToggle);
        // Tops the 100 gates up to 300.
        for (int i = Gates; i < Resting; i++) SceneObject.Create("Gate").Add<AndGate>();
        FrameLoop.Step(0.02);
        Measure.Milliseconds("A frame with 300 devices at rest", 0.02, () => FrameLoop.Step(0.001));
        VisitWorkshop();
    }

    static void VisitWorkshop()
    {
        HalcyraCore.KickStart();
        Log.Output = null;
        GameWindow.OpenBlank();
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode) = ("Workshop", SceneManager.Instance.GetSceneInfo("Workshop")!.SupportedGameModes.First());
        NetplayManager.Instance.StartHost(settings);
        while (!(GameState.Instance.OrNull()?.LocalPlayerPawn).Exists()) FrameLoop.Step(Clock.PhysicsStep);
        var walker = GameState.Instance!.LocalPlayerPawn!;
        int most = 0;
        // Stops along the z axis, the last one facing back. Each is held for 100 frames, and the
        // highest count of any frame is kept, so one expensive view is enough to show.
        foreach (var place in (Vector3[])[new(0, 0, -13), new(0, 0, -8), new(0, 0, -3), new(0, 0, 6), new(0, 0, 25)])
        {
            walker.Move(place, Maths.Rotation(0, place.Z > 20 ? 180 : 0, 0));
            for (int i = 0; i < 100; i++)
            {
                FrameLoop.Step(Clock.PhysicsStep);
                most = Math.Max(most, Picture.DrawCalls);
            }
        }
        Measure.Print("The workshop, most drawing calls", most, "calls", "under 150");
        Measure.Milliseconds("A frame of the workshop, own code", 2, () => FrameLoop.Step(Clock.PhysicsStep));
        GameWindow.Close();
    }
}
