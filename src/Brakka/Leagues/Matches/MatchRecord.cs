/*
 * Keeps the winner of a match and a record for each team. WinningTeam has to be set before
 * AddTeamMatchRecord is called, because the points are worked out there and then. Load needs the
 * matches of the championship to be there already and keeps the winner only as a number;
 * ResolveReferences then looks up the teams and drivers.
 */
using System.Globalization;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>How a match ended. Its number is that of the match.</summary>
public sealed class MatchRecord(Match match) : IDatabaseRecord
{
    const int WinnerKey = 0, MatchKey = 50;
    const string TeamsName = "T";

    readonly List<MatchTeamRecord> matchTeamRecords = [];
    int winnerId;

    /// <summary>
    /// Copied once, so the match needs its final number before its record is made.
    /// </summary>
    public int NumId { get; set; } = match.NumId;
    public Match Match => match;
    public IReadOnlyList<MatchTeamRecord> MatchTeamRecords => matchTeamRecords;

    /// <summary>None for a draw.</summary>
    public Team? WinningTeam { get; set; }
    public bool IsDraw => WinningTeam is null;

    public MatchTeamRecord? GetMatchTeamRecord(Team team) => matchTeamRecords.Find(record => record.Team == team);

    /// <summary>The points follow from who has won.</summary>
    public MatchTeamRecord AddTeamMatchRecord(Team team, int wrecks, int deaths)
    {
        // With a winner it gets 3 and the other 0; with none both get 1. A winner set later leaves
        // these points as they are.
        var record = new MatchTeamRecord { Team = team, Wrecks = wrecks, Deaths = deaths, Score = IsDraw ? 1 : WinningTeam == team ? 3 : 0 };
        matchTeamRecords.Add(record);
        return record;
    }

    /// <summary>The wrecks of both teams in a text like "{0} - {1}".</summary>
    public string FormatScoreText(string scoreTextFormat, string fallback) => matchTeamRecords is [var left, var right, ..]
        ? string.Format(CultureInfo.CurrentCulture, scoreTextFormat, left.Wrecks, right.Wrecks) : fallback;

    public void Save(Node node)
    {
        var attributes = node.GetIntAttributes();
        // A draw writes no winner, which Load reads as 0.
        if (WinningTeam is not null) attributes.SetPackedUInt32(WinnerKey, (uint)WinningTeam.NumId);
        attributes.SetPackedUInt32(MatchKey, (uint)NumId);
        for (int i = 0; i < matchTeamRecords.Count; i++) matchTeamRecords[i].Save(node.CreateNode($"{TeamsName}/{i}"));
    }

    /// <summary>None when its match is gone.</summary>
    public static MatchRecord? Load(Championship championship, Node node)
    {
        var attributes = node.GetIntAttributes();
        if (championship.GetMatch((int)attributes.GetPackedUInt32(MatchKey, 0)) is not { } match) return null;
        var record = new MatchRecord(match) { winnerId = (int)attributes.GetPackedUInt32(WinnerKey, 0) };
        record.matchTeamRecords.AddRange(node.FindNodes(TeamsName).Select(MatchTeamRecord.Load));
        return record;
    }

    internal void ResolveReferences()
    {
        // Until this has run, a loaded record looks like a draw. If no team is found it stays one,
        // while the saved points don't change.
        WinningTeam = TeamDatabase.Instance.GetTeam(winnerId);
        foreach (var record in matchTeamRecords) record.ResolveReferences();
    }
}
