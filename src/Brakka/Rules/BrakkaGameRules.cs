using System.Diagnostics.CodeAnalysis;
using Brakka.Leagues;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>What whoever starts a match has chosen. All copies of its settings share these rules, and so the place in the rotation.</summary>
public class BrakkaGameRules : GameRules
{
    /// <summary>Below 0 bots fill the match up.</summary>
    public int BotQuota;

    /// <summary>Seconds; 0 leaves it to the mode.</summary>
    public float TimeLimit;

    /// <summary>The match of a championship that is played; none for all others.</summary>
    public Match? Match;

    /// <summary>Each level of the rotation draws a mode, instead of keeping the one before.</summary>
    public bool UseRandomGameMode;

    public bool UseLevelRotation;
    public List<SceneInfo> LevelRotation = [];

    /// <summary>The level that is played now.</summary>
    public int LevelRotationIndex;

    /// <summary>Steps to the next level that offers a mode to play. Without one everything stays as it is.</summary>
    public bool AdvanceLevelRotation(GameMode? current, [NotNullWhen(true)] out SceneInfo? level, [NotNullWhen(true)] out GameMode? mode)
    {
        (level, mode) = (null, null);
        if (!UseLevelRotation) return false;
        for (int step = 1; step <= LevelRotation.Count; step++)
        {
            int index = IsInRotation(LevelRotationIndex) ? (LevelRotationIndex + step) % LevelRotation.Count : step - 1;
            if (ChooseMode(LevelRotation[index], current).OrNull() is not { } chosen) continue;
            (level, mode, LevelRotationIndex) = (LevelRotation[index], chosen, index);
            return true;
        }
        return false;
    }

    bool IsInRotation(int index) => index >= 0 && index < LevelRotation.Count;

    GameMode? ChooseMode(SceneInfo level, GameMode? current)
    {
        var offered = level.GetSupportedGameModes();
        if (current.Exists() && !UseRandomGameMode) return offered.Contains(current) ? current : null;
        var drawn = offered.Where(mode => mode is not BrakkaGameMode { IncludeInGameModeRotation: false }).ToList();
        return drawn.Count > 0 ? Chance.Pick(drawn) : null;
    }
}
