/*
 * Builds a new league: teams first, then a calendar in which they all meet, then the first step of
 * progress, and last its entry in the player's career. The calendar is made of cycles, one for
 * each time that two teams are to meet, and each cycle adds its own weeks to the end.
 */
using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Leagues;

public sealed partial class League
{
    /// <summary>A new season, which the player takes part in from now on.</summary>
    public static League Generate(LeagueTemplate template)
    {
        var league = new League(template);
        ChampionshipDatabase.Instance.AddChampionship(league);
        foreach (var team in ChampionshipManager.Instance.GetRandomTeams(template.TotalTeams, mustIncludePlayerTeam: true, createTeamsIfRequired: true))
            league.AddTeam(team);
        league.GenerateCalendar(template);
        // Needs the finished calendar: it simulates what stands before the player's first match,
        // and with no matches the league would count as completed at once.
        league.ResetProgress();
        Career.Instance.AddChampionship(league);
        Career.Instance.SetChampionshipActive(league, true);
        return league;
    }

    void GenerateCalendar(LeagueTemplate template)
    {
        // With an odd number one team would be left without an opponent each week.
        if (Teams.Count % 2 != 0) throw new ArgumentException("The amount of teams must always be even.");
        if (template.GameModes.Length == 0) Log.Warning($"Can't pick a match game mode for league \"{template.Name}\" because its template has no game modes.");
        SceneInfo[] levels = template.Levels.Length > 0 ? template.Levels : GameTypeManager.GetLevels<TeamDeathmatchGameMode>();
        var blocks = new List<MatchBlock>();
        for (int cycle = 0; cycle < template.TotalMatchesBetweenTeams; cycle++) GenerateCycle(blocks, template, levels);
        if (template.ShuffleMatches)
            foreach (var block in blocks.Skip(1)) block.ShuffleMatches();
        // Set after the shuffle, so the matches are added below in the order of the calendar. The
        // first week is never shuffled.
        Roster = blocks;
        foreach (var block in blocks)
            foreach (var match in block.Matches) AddMatch(match);
    }

    /// <summary>Each pair once, each team once a week.</summary>
    void GenerateCycle(List<MatchBlock> blocks, LeagueTemplate template, SceneInfo[] levels)
    {
        int weeks = Teams.Count - 1, first = blocks.Count;
        for (int week = 0; week < weeks; week++) blocks.Add(new(first + week));
        // With 4 teams there are 3 weeks: 0-1 and 2-3, then 0-2 and 1-3, then 0-3 and 1-2.
        for (int one = 0; one < weeks; one++)
            for (int other = one + 1; other <= weeks; other++)
            {
                // Two teams meet in the week that their numbers add up to; the last team takes whom that leaves alone.
                int week = (other < weeks ? one + other - 1 : 2 * one - 1 + weeks) % weeks;
                Team[] sides = Chance.Is(0.5f) ? [Teams[one], Teams[other]] : [Teams[other], Teams[one]];
                blocks[first + week].AddMatch(new(this, sides, levels.Length > 0 ? Chance.Pick(levels) : null, template.GameModes.Length > 0 ? Chance.Pick(template.GameModes) : null));
            }
    }
}
