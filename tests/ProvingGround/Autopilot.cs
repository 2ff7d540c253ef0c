using Brakka.Rules;
using Halcyra.Controls;

namespace ProvingGround;

/// <summary>The computer drives for the player of this machine, so that one can look on.</summary>
static class Autopilot
{
    /// <summary>Before each frame: every new car gets a driver.</summary>
    public static void Steer()
    {
        InputManager.ProcessPlayerInput = false; // Or the idle keyboard would let go of the pedal.
        if (BrakkaGameState.Instance.OrNull() is not { } match) return;
        foreach (var player in match.Players)
        {
            if (!player.IsLocalPlayer || player.Controller is not BrakkaPlayerController controller || controller.AiPlayer.Exists()) continue;
            controller.AiPlayer = SceneObject.Instantiate(((BrakkaGameMode)match.GameModeTemplate!).AiPlayerTemplate!, controller.Transform);
            controller.AiPlayer.SetController(controller);
        }
    }
}
