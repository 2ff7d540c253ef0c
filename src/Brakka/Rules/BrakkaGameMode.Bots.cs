using Brakka.Bots;
using Halcyra.Sessions;

namespace Brakka.Rules;

public abstract partial class BrakkaGameMode
{
    /// <summary>Who drives the bots of this mode.</summary>
    public AiPlayer? AiPlayerTemplate;

    protected override string GetBotName() => BrakkaAiManager.Instance.GetFreeName([.. Players.Select(player => player.Name)]);

    /// <summary>Without a driver its car stands still.</summary>
    protected virtual void AddAiToPlayer(PlayerState player)
    {
        if (!AiPlayerTemplate.Exists() || player.Controller is not BrakkaPlayerController controller) return;
        controller.AiPlayer = SceneObject.Instantiate(AiPlayerTemplate, controller.Transform);
        controller.AiPlayer.SetController(controller);
    }

    /// <summary>Drivers get down from the podium.</summary>
    void SwitchDriversOn()
    {
        foreach (var player in BotPlayers)
            if ((player.Controller as BrakkaPlayerController).OrNull()?.AiPlayer.OrNull() is { } driver) driver.IsEnabled = true;
    }
}
