/*
 * Decides whether a league is open to the player and, if not, names one reason. Both IsUnlocked
 * overloads go through GetRequirement, which tests the preceding league, then the level, then the
 * garage, and stops at the first that fails.
 */
using Brakka.Storage;
using Runtime.Ui;

namespace Brakka.Leagues;

/// <summary>Why a league is still locked.</summary>
public enum LeagueUnlockRequirement { None, LeaguePosition, PlayerLevel, CarClass }

public sealed class LeagueTemplate : ChampionshipTemplate
{
    public Sprite? RoadmapSprite;

    /// <summary>The league before it, and the place that opens this one.</summary>
    public LeagueTemplate? PrecedingLeague;
    public int MinPrecedingLeaguePosition = 3;

    /// <summary>Of each week but the first.</summary>
    public bool ShuffleMatches = true;

    public bool IsUnlocked() => IsUnlocked(out _);

    public bool IsUnlocked(out LeagueUnlockRequirement requirement)
    {
        requirement = GetRequirement(ChampionshipSystemModule.Instance.PlayerProfile);
        return requirement == LeagueUnlockRequirement.None;
    }

    LeagueUnlockRequirement GetRequirement(BrakkaPlayerProfile profile)
    {
        // Without a recorded best place the league stays locked too. With the default of 3, a best
        // place of 3 opens it and 4 doesn't.
        if (PrecedingLeague.Exists() && !(Career.Instance.TryGetBestRankingPosition(PrecedingLeague, out int position) && position <= MinPrecedingLeaguePosition))
            return LeagueUnlockRequirement.LeaguePosition;
        if (profile.Level < LevelRequirement) return LeagueUnlockRequirement.PlayerLevel;
        return CarClass.Exists() && profile.Garage.CarSlots.GetCarSlots(CarClass).Count == 0 ? LeagueUnlockRequirement.CarClass : LeagueUnlockRequirement.None;
    }
}
