/*
 * Puts the season and the league's name in the title and hands the league to the table at each
 * focus.
 */
using Brakka.Leagues;

namespace Brakka.Menus;

/// <summary>The whole table of the running league.</summary>
public sealed class LeagueStandingsMenu : LeagueMenu
{
    public LeagueStandingsDisplay StandingsDisplay = null!;

    protected override void UpdateUi(League league)
    {
        Title = $"Season {league.Template.OrNull()?.NumId} - {league.Name}";
        StandingsDisplay.League = league;
    }
}
