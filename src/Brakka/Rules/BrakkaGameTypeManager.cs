using Halcyra.Sessions;

namespace Brakka.Rules;

/// <summary>Also knows through which levels matches go. On a machine without a player it opens one by itself.</summary>
[InitialisedAtStart]
public sealed class BrakkaGameTypeManager : GameTypeManager
{
    /// <summary>Seconds from the command, or from the end of a match, to the next one.</summary>
    const float DedicatedStartDelay = 10;

    static readonly ConCommand dedicatedStart = new("bk_dedicated_start", () => keeper ??= HalcyraCore.Instance.StartRoutine(KeepMatchOpen()));

    static Routine? keeper;

    public LevelRotation? LevelRotation;

    public static new BrakkaGameTypeManager Instance => (BrakkaGameTypeManager)GameTypeManager.Instance;

    /// <summary>Those of a match that goes on through all levels, with bots in every free place.</summary>
    public BrakkaGameRules GetGameRules() =>
        new() { BotQuota = -1, UseRandomGameMode = true, UseLevelRotation = true, LevelRotation = [.. LevelRotation.OrNull()?.Levels ?? []] };

    /// <summary>Anywhere in the rotation. None if there is nothing to play.</summary>
    public CreateMatchCommand? CreateMatch()
    {
        var settings = ServerSettings.GetDefault();
        var rules = GetGameRules();
        rules.LevelRotationIndex = Chance.Int(rules.LevelRotation.Count);
        if (!rules.AdvanceLevelRotation(null, out var level, out var mode))
        {
            LogError($"No level rotation available in {Object.Name}.");
            return null;
        }
        (settings.IsDedicated, settings.Scene, settings.GameMode, settings.GameRules) = (true, level.FileName, mode, rules);
        return CreateMatch(settings);
    }

    static CreateMatchCommand CreateMatch(ServerSettings settings) => NetplayManager.CreateMatch(settings, created =>
    {
        Log("Match created successfully. Starting host...");
        NetplayManager.Instance.StartDedicatedServer(created);
    }, reason => LogWarning($"Failed to create match: {reason}"));

    /// <summary>A public match ends with its round, and the server must not stand idle then.</summary>
    static IEnumerator<Wait> KeepMatchOpen()
    {
        while (true)
        {
            yield return Wait.RealSeconds(DedicatedStartDelay);
            var creation = Instance.CreateMatch();
            yield return Wait.Until(() => creation is not { IsRunning: true } && !NetplayManager.IsConnected);
        }
    }
}
