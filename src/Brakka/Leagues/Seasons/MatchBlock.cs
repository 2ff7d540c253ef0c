/*
 * Keeps one week's matches and saves them as ids only. Loading takes two steps: Load makes a block
 * that holds just the ids, and ResolveReferences later turns them into matches of the league.
 * Matches is empty between the two.
 */
using Halcyra.Storage;

namespace Brakka.Leagues;

/// <summary>The matches of a week: each team has one.</summary>
public sealed class MatchBlock(int index)
{
    const int IndexKey = 0, MatchKey = 1;
    const string MatchesName = "A";

    readonly List<Match> matches = [];
    int[] matchIds = [];

    /// <summary>The week, counted from 0.</summary>
    public int Index => index;
    public IReadOnlyList<Match> Matches => matches;

    public void AddMatch(Match match) => matches.Add(match);
    public void ShuffleMatches() => matches.Shuffle();

    public bool HasBeenCompleted() => matches.TrueForAll(match => match.HasBeenPlayed);

    /// <summary>None in a week without him.</summary>
    public Match? GetPlayerMatch() => matches.Find(match => match.InvolvesPlayerTeam());

    public void Save(Node node)
    {
        // One byte holds the week, so the index has to stay within 0 to 255.
        node.GetIntAttributes().SetByte(IndexKey, (byte)index);
        for (int i = 0; i < matches.Count; i++) node.CreateNode($"{MatchesName}/{i}").GetIntAttributes().SetPackedUInt32(MatchKey, (uint)matches[i].NumId);
    }

    public static MatchBlock Load(Node node) => new(node.GetIntAttributes().GetByte(IndexKey, 0))
    {
        matchIds = [.. node.FindNodes(MatchesName).Select(match => (int)match.GetIntAttributes().GetPackedUInt32(MatchKey, 0))],
    };

    /// <summary>
    /// Ids for which the league gives null are dropped. It appends, so call it once for a loaded
    /// block.
    /// </summary>
    public void ResolveReferences(League league) => matches.AddRange(matchIds.Select(league.GetMatch).OfType<Match>());
}
