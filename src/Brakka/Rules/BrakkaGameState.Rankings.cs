using Halcyra.Sessions;

namespace Brakka.Rules;

public abstract partial class BrakkaGameState
{
    const int WinnerCount = 3;

    readonly List<BrakkaPlayerState> rankings = [], rankingsBefore = [];
    Comparison<BrakkaPlayerState>? comparison;

    /// <summary>Everybody in the match, best first. Once the round has ended it stays as it is.</summary>
    public IReadOnlyList<BrakkaPlayerState> Rankings => rankings;

    /// <summary>Counted from 1; -1 without a local player.</summary>
    public int LocalPlayerRanking { get; private set; } = -1;

    public event Action? OnRankingOrderChanged;

    /// <summary>The player, the old score and the new one.</summary>
    public event Action<BrakkaPlayerState, int, int>? OnScoreChanged;

    /// <summary>The best three of the round that ended last, best first.</summary>
    public ListSyncVar<WinningPlayerInfo> Winners { get; } = new("Winners", WinningPlayerInfo.Write, WinningPlayerInfo.Read);

    /// <summary>Counted from 1; -1 for somebody who isn't in the match.</summary>
    public virtual int GetRankingPosition(BrakkaPlayerState player) => rankings.IndexOf(player) is var index and >= 0 ? index + 1 : -1;

    public void UpdateRankings()
    {
        if (RoundManager.HasRoundEnded) return;
        rankingsBefore.Clear();
        rankingsBefore.AddRange(rankings);
        SortRankings();
        if (!rankings.SequenceEqual(rankingsBefore)) OnRankingOrderChanged.InvokeEach();
    }

    /// <summary>
    /// Below 0 when the first player is the better one. Equals are in the reverse order of their names, and namesakes in that of
    /// their numbers, so that every peer has the same ranking.
    /// </summary>
    protected virtual int CompareRankings(BrakkaPlayerState first, BrakkaPlayerState second)
    {
        if (first.Score != second.Score) return second.Score.CompareTo(first.Score);
        int byName = string.CompareOrdinal(second.Name, first.Name);
        return byName != 0 ? byName : first.NumId.CompareTo(second.NumId);
    }

    /// <summary>The podium, as things stand now.</summary>
    public void CacheWinners()
    {
        UpdateRankings();
        SetWinners(rankings.Take(WinnerCount));
    }

    void SetWinners(IEnumerable<BrakkaPlayerState> winners)
    {
        Winners.Clear();
        Winners.AddRange(winners.Select(winner => new WinningPlayerInfo(winner)));
    }

    void AddRanking(BrakkaPlayerState player)
    {
        rankings.Add(player);
        OnRankedPlayersChanged();
    }

    void RemoveRanking(BrakkaPlayerState player)
    {
        rankings.Remove(player);
        OnRankedPlayersChanged();
    }

    /// <summary>Whoever comes after the end finds everybody in the order of their numbers.</summary>
    void OnRankedPlayersChanged()
    {
        if (!RoundManager.HasRoundEnded || RoundManager.JoinedAfterRoundEnded) SortRankings();
        OnRankingOrderChanged.InvokeEach();
    }

    void SortRankings()
    {
        rankings.Sort(comparison ??= CompareRankings);
        var local = LocalPlayerState as BrakkaPlayerState;
        if (HasHostLeft && local.Exists() && rankings.Remove(local)) rankings.Insert(0, local);
        LocalPlayerRanking = local.Exists() ? GetRankingPosition(local) : -1;
    }

    /// <summary>A change that can't be true is neither told nor ranked.</summary>
    void OnPlayerScoreChanged(BrakkaPlayerState player, int oldScore, int newScore)
    {
        if (RoundManager.HasRoundEnded) player.ScoreAtWhistle ??= oldScore;
        if (!CheatDetector.EvaluateScoreChange(oldScore, newScore)) return;
        OnScoreChanged.InvokeEach(player, oldScore, newScore);
        UpdateRankings();
    }

    void OnPlayerKillsChanged(BrakkaPlayerState player, int oldKills, int newKills)
    {
        if (player == LocalPlayerState) CheatDetector.EvaluateKills(newKills);
    }

    void OnPlayerDeathsChanged(BrakkaPlayerState player, int oldDeaths, int newDeaths)
    {
        if (player == LocalPlayerState) CheatDetector.EvaluateDeaths(newDeaths);
    }
}
