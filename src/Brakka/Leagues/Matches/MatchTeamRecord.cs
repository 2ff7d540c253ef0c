/*
 * Holds the totals of one team in a match and, below them, what its drivers did. Totals are either
 * given at once, as for a simulated match, or summed up player by player with AppendPlayerStats;
 * the points are set from outside and not touched by that. Teams and drivers are saved as numbers,
 * so after Load they are null until ResolveReferences has passed from the match record through the
 * team to its drivers.
 */
using Brakka.Rules;
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>What one team did in a match.</summary>
public sealed class MatchTeamRecord
{
    /// <summary>
    /// TeamKey and WrecksKey may both be 0 because they are written to different nodes: the team to
    /// the node itself, the numbers to its child "S".
    /// </summary>
    const int TeamKey = 0, WrecksKey = 0, DeathsKey = 1, ScoreKey = 2;
    const string StatsName = "S", DriversName = "DRIVER_RECORDS";

    readonly List<MatchDriverRecord> driverRecords = [];
    int teamId;

    public Team? Team { get; set; }

    /// <summary>Cars of the others that it wrecked, and its own that were wrecked.</summary>
    public int Wrecks { get; set; }
    public int Deaths { get; set; }

    /// <summary>Points of the table: 3, 1 or 0.</summary>
    public int Score { get; set; }

    public IReadOnlyList<MatchDriverRecord> DriverRecords => driverRecords;

    /// <summary>Adds what a driver did in the arena.</summary>
    public void AppendPlayerStats(BrakkaPlayerState player)
    {
        // Added to what is there: players with 3 and 1 kills bring a team from 0 to 4 wrecks.
        Wrecks += player.Kills;
        Deaths += player.Deaths;
        // A player without a driver still counts for the team but gets no entry of his own.
        if (player.Driver is { } driver) driverRecords.Add(new() { Driver = driver, Score = player.Score, Wrecks = player.Kills, Deaths = player.Deaths });
    }

    public void Save(Node node)
    {
        if (Team is not null) node.GetIntAttributes().SetPackedUInt32(TeamKey, (uint)Team.NumId);
        var stats = node.CreateNode(StatsName).GetIntAttributes();
        stats.SetPackedUInt32(WrecksKey, (uint)Wrecks);
        stats.SetPackedUInt32(DeathsKey, (uint)Deaths);
        stats.SetPackedUInt32(ScoreKey, (uint)Score);
        // The totals are written by now, so leaving out the drivers costs a loaded record only its
        // DriverRecords.
        if (!ChampionshipManager.SavesMatchDriverRecords) return;
        var drivers = node.CreateNode(DriversName);
        for (int i = 0; i < driverRecords.Count; i++) driverRecords[i].Save(drivers.CreateNode(i.ToString()));
    }

    public static MatchTeamRecord Load(Node node)
    {
        // Without the child node an empty set of attributes stands in, and the numbers below read
        // as 0.
        var stats = node.FindNode(StatsName)?.GetIntAttributes() ?? new();
        var record = new MatchTeamRecord
        {
            teamId = (int)node.GetIntAttributes().GetPackedUInt32(TeamKey, 0),
            Wrecks = (int)stats.GetPackedUInt32(WrecksKey, 0),
            Deaths = (int)stats.GetPackedUInt32(DeathsKey, 0),
            Score = (int)stats.GetPackedUInt32(ScoreKey, 0),
        };
        record.driverRecords.AddRange(node.FindNodes(DriversName).Select(MatchDriverRecord.Load));
        return record;
    }

    /// <summary>
    /// Only for loaded records: one made during play has a teamId of 0, and this would replace its
    /// team with whatever that number finds.
    /// </summary>
    internal void ResolveReferences()
    {
        Team = TeamDatabase.Instance.GetTeam(teamId);
        foreach (var record in driverRecords) record.ResolveReferences();
    }
}

/// <summary>What one driver did in a match.</summary>
public sealed class MatchDriverRecord
{
    const int DriverKey = 0, ScoreKey = 1, WrecksKey = 100, DeathsKey = 101;
    const string StatsName = "S";

    int driverId;

    public Driver? Driver { get; set; }
    public int Score { get; set; }
    public int Wrecks { get; set; }
    public int Deaths { get; set; }

    public void Save(Node node)
    {
        // Without a driver no number is written, and Load reads 0.
        if (Driver is not null) node.GetIntAttributes().SetPackedUInt32(DriverKey, (uint)Driver.NumId);
        var stats = node.CreateNode(StatsName).GetIntAttributes();
        stats.SetPackedUInt32(ScoreKey, (uint)Score);
        stats.SetPackedUInt32(WrecksKey, (uint)Wrecks);
        stats.SetPackedUInt32(DeathsKey, (uint)Deaths);
    }

    public static MatchDriverRecord Load(Node node)
    {
        var stats = node.FindNode(StatsName)?.GetIntAttributes() ?? new();
        return new()
        {
            driverId = (int)node.GetIntAttributes().GetPackedUInt32(DriverKey, 0),
            Score = (int)stats.GetPackedUInt32(ScoreKey, 0),
            Wrecks = (int)stats.GetPackedUInt32(WrecksKey, 0),
            Deaths = (int)stats.GetPackedUInt32(DeathsKey, 0),
        };
    }

    /// <summary>
    /// Needs the driver database to be filled; a driver that isn't found leaves null here, but his
    /// numbers stay.
    /// </summary>
    internal void ResolveReferences() => Driver = DriverDatabase.Instance.GetDriver(driverId);
}
