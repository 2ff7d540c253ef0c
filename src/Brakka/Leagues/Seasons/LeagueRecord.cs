using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>How a season stands: the week, the next match, and the table.</summary>
public sealed class LeagueRecord(League league) : ChampionshipRecord(league)
{
    const int WeekKey = 50, MatchKey = 51;

    TeamChampionshipRecord[] standings = [];

    /// <summary>Both counted from 0; below 0 before the first match is chosen.</summary>
    public int WeekIndex { get; private set; } = -1;
    public int MatchIndex { get; private set; } = -1;

    /// <summary>None before the start and at the end.</summary>
    public Match? NextMatch { get; private set; }

    /// <summary>The best first.</summary>
    public IReadOnlyList<TeamChampionshipRecord> Standings => standings;

    /// <summary>The first of the calendar that wasn't played.</summary>
    internal Match? SelectNextMatch()
    {
        NextMatch = null;
        for (int week = 0; week < league.Roster.Count; week++)
            for (int match = 0; match < league.Roster[week].Matches.Count; match++)
            {
                if (league.Roster[week].Matches[match].HasBeenPlayed) continue;
                (WeekIndex, MatchIndex, NextMatch) = (week, match, league.Roster[week].Matches[match]);
                return NextMatch;
            }
        return null;
    }

    /// <summary>By points, then by wrecks. Whoever is equal in both stays in the order of the teams.</summary>
    public void UpdateStandings() => standings = [.. TeamRecords.OrderByDescending(record => record.TotalScore).ThenByDescending(record => record.TotalWrecks)];

    /// <summary>For developers who want to see a cup.</summary>
    internal void MaxOutScore(Team team)
    {
        GetTeamRecord(team)!.TotalScore = 999999;
        UpdateStandings();
    }

    public override bool TryGetRankingPosition(Team team, out int position)
    {
        position = Array.FindIndex(standings, record => record.Team == team) + 1;
        return position > 0;
    }

    public override void Save(Node node)
    {
        base.Save(node);
        node.GetIntAttributes().SetByte(WeekKey, (byte)Math.Max(WeekIndex, 0));
        node.GetIntAttributes().SetByte(MatchKey, (byte)Math.Max(MatchIndex, 0));
    }

    public override void Load(Node node)
    {
        base.Load(node);
        WeekIndex = node.GetIntAttributes().GetByte(WeekKey, 0);
        MatchIndex = node.GetIntAttributes().GetByte(MatchKey, 0);
    }
}
