using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>A match against bots without a menu before it.</summary>
public static class QuickMatch
{
    /// <param name="modeId">None: the first one that the arena offers.</param>
    /// <returns>False for a scene in which nothing can be played, or not this.</returns>
    public static bool Start(string scene, string? modeId)
    {
        var level = SceneManager.Instance.GetSceneInfo(scene);
        var mode = modeId is null ? level.OrNull()?.SupportedGameModes.FirstOrDefault() : GameTypeManager.GetGameMode(modeId);
        if (!mode.Exists()) return false;
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode) = (scene, mode);
        settings.GameRules = new BrakkaGameRules { BotQuota = -1 };
        if (App.IsHeadless) NetplayManager.Instance.StartDedicatedServer(settings);
        else NetplayManager.Instance.StartHost(settings);
        return true;
    }
}
