using System.Globalization;
using Brakka.Rules;
using Halcyra.Controls;
using Halcyra.Sessions;
using Runtime.Drawing;

namespace ProvingGround;

/// <summary>A match as one of its players sees it, while the computer drives his car: a picture every few seconds.</summary>
static class WatchedMatch
{
    public static void Play(string arena, GameMode mode, int seed, string folder, float interval, float seconds)
    {
        Chance.Seed(seed);
        GameWindow.Open("Proving ground", isSeen: false);
        QuickMatch.Start(arena, mode.Id);
        double next = 0;
        while (Clock.Time < seconds)
        {
            bool isPictured = Clock.Time >= next && BrakkaGameState.Instance.OrNull() is { RoundManager.IsRoundInProgress: true };
            if (Camera.Main.OrNull() is { } camera) (camera.Layers, camera.Clear) = isPictured ? (LayerMask.All, Clear.Sky) : (LayerMask.None, Clear.None); // Drawing takes the most time by far.
            InputManager.ProcessPlayerInput = false; // or the idle keyboard would let go of the pedal
            FrameLoop.Step(Clock.PhysicsStep);
            TakeWheel();
            if (!isPictured) continue;
            next = Clock.Time + interval;
            GameWindow.SavePicture(Path.Combine(folder, $"{arena}-{Clock.Time.ToString("000.0", CultureInfo.InvariantCulture)}.png"));
            System.Console.WriteLine($"{arena} {Clock.Time:0.0}: {Picture.DrawCalls} drawing calls, {Picture.Triangles} triangles");
        }
        GameWindow.Close();
    }

    static void TakeWheel()
    {
        if (BrakkaGameState.Instance.OrNull() is not { } match) return;
        foreach (var player in match.Players)
        {
            if (!player.IsLocalPlayer || player.Controller is not BrakkaPlayerController controller || controller.AiPlayer.Exists()) continue;
            controller.AiPlayer = SceneObject.Instantiate(((BrakkaGameMode)match.GameModeTemplate!).AiPlayerTemplate!, controller.Transform);
            controller.AiPlayer.SetController(controller);
        }
    }
}
