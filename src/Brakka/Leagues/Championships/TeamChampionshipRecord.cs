/*
 * Adds up one team's matches in one championship, and keeps for each team the list of such sums. A
 * TeamChampionshipRecord enters its team's list in its own constructor and leaves it only through
 * Remove. In between, AddMatchRecord feeds it match by match. Save writes the team's number and
 * none of the totals.
 */
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>What a team has reached in a championship: the sums over its matches.</summary>
public sealed class TeamChampionshipRecord
{
    const int TeamKey = 0;

    readonly List<MatchRecord> playedMatches = [];

    public TeamChampionshipRecord(ChampionshipRecord championshipRecord, Team team)
    {
        (ChampionshipRecord, Team) = (championshipRecord, team);
        team.Record.AddChampionshipRecord(this);
    }

    public ChampionshipRecord ChampionshipRecord { get; }
    public Team Team { get; }

    public int TotalWins { get; private set; }
    public int TotalDraws { get; private set; }
    public int TotalLosses { get; private set; }
    public int TotalWrecks { get; private set; }
    public int TotalDeaths { get; private set; }

    /// <summary>Points of the table.</summary>
    public int TotalScore { get; internal set; }

    public IReadOnlyList<MatchRecord> PlayedMatches => playedMatches;

    /// <summary>
    /// Call it once for a match, with this team's own half of it. Nothing here compares the two,
    /// and a match handed in twice counts twice.
    /// </summary>
    internal void AddMatchRecord(MatchRecord matchRecord, MatchTeamRecord matchTeamRecord)
    {
        playedMatches.Add(matchRecord);
        // The draw must be asked first: after that, whoever isn't the winner has lost, so a draw
        // would count as a loss.
        if (matchRecord.IsDraw) TotalDraws++;
        else if (matchRecord.WinningTeam == Team) TotalWins++;
        else TotalLosses++;
        TotalWrecks += matchTeamRecord.Wrecks;
        TotalDeaths += matchTeamRecord.Deaths;
        TotalScore += matchTeamRecord.Score;
    }

    public void Remove() => Team.Record.RemoveChampionshipRecord(this);

    public void Save(Node node) => node.GetIntAttributes().SetPackedUInt32(TeamKey, (uint)Team.NumId);
}

/// <summary>All championships of a team that the game still knows.</summary>
public sealed class TeamRecord
{
    readonly List<TeamChampionshipRecord> championshipRecords = [];

    public IReadOnlyList<TeamChampionshipRecord> ChampionshipRecords => championshipRecords;

    internal void AddChampionshipRecord(TeamChampionshipRecord record) => championshipRecords.Add(record);
    internal void RemoveChampionshipRecord(TeamChampionshipRecord record) => championshipRecords.Remove(record);
}
