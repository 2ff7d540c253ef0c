using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>Matches against bots, one after the other, without a menu.</summary>
public static class QuickMatch
{
    /// <summary>Seconds among the wrecks, before it goes on.</summary>
    const float LookAround = 4;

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
        GameTypeManager.OnGameStateStarted += PlayOn;
        if (App.IsHeadless) NetplayManager.Instance.StartDedicatedServer(settings);
        else NetplayManager.Instance.StartHost(settings);
        return true;
    }

    static void PlayOn(GameState started)
    {
        if (started is BrakkaGameState state) state.OnMatchOver += () => state.StartRoutine(PlayNext(state));
    }

    static IEnumerator<Wait> PlayNext(BrakkaGameState over)
    {
        yield return Wait.Seconds(LookAround);
        over.PlayNextMatch();
    }
}
