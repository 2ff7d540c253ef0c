/*
 * Remembers one championship of the player and, once it is over, his place and team. Saving writes
 * numbers instead of the objects, and the result goes to a node of its own. After LoadFromNode the
 * championship and the team are still missing, so ResolveReferences must run before they are read;
 * it passes the call on to the result.
 */
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>The player took part in a championship, and may still do so. It is kept when the championship itself is forgotten.</summary>
public sealed class CareerChampionshipRecord
{
    const int ChampionshipKey = 0, TemplateKey = 1;
    const string ResultName = "R";

    /// <summary>
    /// Matters only between loading and ResolveReferences; saving takes the number from the
    /// championship itself.
    /// </summary>
    int championshipId;

    public CareerChampionshipRecord(Championship championship) => (Championship, Template) = (championship, championship.Template);

    CareerChampionshipRecord() { }

    /// <summary>None for one of the past.</summary>
    public Championship? Championship { get; private set; }
    public ChampionshipTemplate? Template { get; private set; }

    /// <summary>None until the end.</summary>
    public CareerChampionshipResult? Result { get; set; }
    public bool IsActive => Result is null;

    public void Save(Node recordNode)
    {
        var attributes = recordNode.GetIntAttributes();
        // Once the championship is gone no number is written, and the next load reads 0.
        if (Championship is not null) attributes.SetPackedUInt32(ChampionshipKey, (uint)Championship.NumId);
        if (Template.Exists()) attributes.SetPackedUInt32(TemplateKey, (uint)Template.NumId);
        // No node means that the championship still runs, since loading then leaves the result
        // null.
        Result?.Save(recordNode.CreateNode(ResultName));
    }

    public static CareerChampionshipRecord LoadFromNode(Node recordNode)
    {
        var attributes = recordNode.GetIntAttributes();
        return new()
        {
            championshipId = (int)attributes.GetPackedUInt32(ChampionshipKey, 0),
            Template = ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.GetTemplate((int)attributes.GetPackedUInt32(TemplateKey, 0)),
            Result = recordNode.FindNode(ResultName) is { } result ? CareerChampionshipResult.LoadFromNode(result) : null,
        };
    }

    public void ResolveReferences()
    {
        // May find nothing. The template remains, and by it Career still counts the result for the
        // league.
        Championship = ChampionshipDatabase.Instance.GetChampionship(championshipId);
        Result?.ResolveReferences();
    }
}

/// <summary>Where the player ended up, and with whom.</summary>
public sealed class CareerChampionshipResult(Team? team, int rankingPosition)
{
    const int TeamKey = 0, PositionKey = 1;

    /// <summary>
    /// Set by LoadFromNode alone, for ResolveReferences to look up.
    /// </summary>
    int teamId;

    public Team? Team { get; private set; } = team;

    /// <summary>1 for the winner.</summary>
    public int RankingPosition => rankingPosition;

    public void Save(Node resultNode)
    {
        if (Team is not null) resultNode.GetIntAttributes().SetPackedUInt32(TeamKey, (uint)Team.NumId);
        resultNode.GetIntAttributes().SetPackedUInt32(PositionKey, (uint)rankingPosition);
    }

    /// <summary>
    /// The team is passed as null and comes later, while the place is complete at once.
    /// </summary>
    public static CareerChampionshipResult LoadFromNode(Node node) => new(null, (int)node.GetIntAttributes().GetPackedUInt32(PositionKey, 0))
    {
        teamId = (int)node.GetIntAttributes().GetPackedUInt32(TeamKey, 0),
    };

    /// <summary>
    /// Replaces whatever team was there, so it belongs after loading and not after the constructor.
    /// </summary>
    public void ResolveReferences() => Team = TeamDatabase.Instance.GetTeam(teamId);
}
