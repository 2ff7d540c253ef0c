/*
 * Describes one fixture of a championship and saves it by numbers instead of references. Loading
 * takes two steps: Load finds the arena and the mode at once but only remembers the team numbers,
 * and ResolveReferences later turns them into teams, so Teams is empty in between. Whether it was
 * played isn't kept here; the record of the championship is asked for its NumId.
 */
using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.Storage;
using Halcyra.World;

namespace Brakka.Leagues;

/// <summary>Two teams, an arena and a mode. It is played once.</summary>
public sealed class Match(Championship championship, IEnumerable<Team> teams, SceneInfo? arena, BrakkaGameMode? gameMode) : IDatabaseRecord
{
    const int NumIdKey = 0, ArenaKey = 1, GameModeKey = 3, TeamCountKey = 100;

    readonly List<Team> teams = [.. teams];
    int[] teamIds = [];

    /// <summary>Within its championship.</summary>
    public int NumId { get; set; }

    public Championship Championship => championship;
    public SceneInfo? Arena { get; private set; } = arena;
    public BrakkaGameMode? GameMode { get; private set; } = gameMode;

    /// <summary>Seconds.</summary>
    public float Duration { get; init; } = championship.Template.OrNull()?.MatchDuration ?? 180;

    /// <summary>The one on the left comes first.</summary>
    public IReadOnlyList<Team> Teams => teams;

    public bool HasBeenPlayed => GetRecord() is not null;

    public MatchRecord? GetRecord() => championship.Record.GetMatchRecord(NumId);

    public bool InvolvesPlayerTeam() => teams.Contains(Career.Instance.Team);

    /// <summary>
    /// For a team that isn't in this match it gives the left one, not null.
    /// </summary>
    public Team? GetOpposingTeam(Team targetTeam) => teams.Find(team => team != targetTeam);

    public override string ToString() => $"ID {NumId}, Arena: {Arena.OrNull()?.FileName}, GameMode: {GameMode.OrNull()?.Name}, Duration: {Duration}s";

    public void Save(Node matchNode)
    {
        var attributes = matchNode.GetIntAttributes();
        attributes.SetPackedUInt32(NumIdKey, (uint)NumId);
        if (Arena.Exists()) attributes.SetPackedUInt32(ArenaKey, (uint)Arena.NumId);
        if (GameMode.Exists()) attributes.SetPackedUInt32(GameModeKey, (uint)GameMode.NumId);
        attributes.SetPackedUInt32s(TeamCountKey, teams.Select(team => team.NumId));
    }

    public static Match Load(Championship championship, Node matchNode)
    {
        var attributes = matchNode.GetIntAttributes();
        // Duration isn't saved, so a loaded match takes it from the template again, or 180 without
        // one.
        return new(championship, [], SceneManager.Instance.GetSceneInfo((int)attributes.GetPackedUInt32(ArenaKey, 0)),
            GameTypeManager.Instance.GetGameMode((int)attributes.GetPackedUInt32(GameModeKey, 0)) as BrakkaGameMode)
        {
            NumId = (int)attributes.GetPackedUInt32(NumIdKey, 0),
            teamIds = attributes.GetPackedUInt32s(TeamCountKey),
        };
    }

    /// <summary>
    /// This adds to the list, so it may run only once after Load. A number without a team is
    /// dropped and the rest move up: of 4 and 9 with 4 unknown, 9 becomes the left one.
    /// </summary>
    public void ResolveReferences(TeamDatabase teamDatabase) => teams.AddRange(teamIds.Select(teamDatabase.GetTeam).OfType<Team>());
}
