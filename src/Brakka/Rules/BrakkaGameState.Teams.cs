/*
 * Keeps the teams of the match and works out from their player counts and scores which one to join
 * and which has won. Teams enter through AddTeam, which also passes on their score changes. A wish
 * to change teams only sends a message to the host and leaves the lists of players alone; they
 * change in OnPlayerChangedTeamInternal, which tells the listeners last.
 */
using System.Diagnostics.CodeAnalysis;
using Halcyra.Sessions;

namespace Brakka.Rules;

public abstract partial class BrakkaGameState
{
    static readonly ConCommand changeTeam = new("changeteam", ChangeTeam, "<team number>", "Joins the specified team.", ConFlags.Cheat);

    readonly List<Team> teams = [];

    public IReadOnlyList<Team> Teams => teams;

    public event Action<Team>? OnTeamAdded;
    public event Action<Team, int>? OnTeamScoreChanged;
    public event Action<BrakkaPlayerState, Team>? OnPlayerChangedTeam;

    /// <summary>Each team comes by itself. A number counts once.</summary>
    public void AddTeam(Team team)
    {
        // Leaving before the subscription keeps a repeated number from being listed or having its
        // scores passed on.
        if (GetTeamByNumber(team.Number).Exists()) return;
        teams.Add(team);
        team.OnScoreChanged += (changed, score) => OnTeamScoreChanged.InvokeEach(changed, score);
        OnTeamAdded.InvokeEach(team);
    }

    public Team? GetTeamByNumber(int number)
    {
        foreach (var team in teams)
            if (team.Number == number) return team;
        return null;
    }

    /// <summary>Those with the fewest players.</summary>
    public List<Team> GetBestTeamsForJoining()
    {
        // Min throws on an empty list, so without teams 0 stands in and the result is an empty
        // list.
        int fewest = teams.Count == 0 ? 0 : teams.Min(team => team.Players.Count);
        return teams.FindAll(team => team.Players.Count == fewest);
    }

    /// <summary>Whoever comes first is thrown anywhere.</summary>
    public Team? GetBestTeamForJoining()
    {
        var best = GetBestTeamsForJoining();
        if (best.Count == 0) return null;
        // Chance decides only while all teams are empty. With 0 and 0 players either may come,
        // with 1 and 1 the first, with 1 and 0 the second.
        return best.Count == teams.Count && best[0].Players.Count == 0 ? Chance.Pick(best) : best[0];
    }

    /// <summary>False for a draw: all have the same score. Of several at the top the last one wins.</summary>
    public bool GetWinningTeam([NotNullWhen(true)] out Team? winningTeam)
    {
        // Scores no longer count here: the local player's team wins, and without one the result is
        // false.
        if (HasHostLeft) return (winningTeam = (LocalPlayerState as BrakkaPlayerState).OrNull()?.Team).Exists();
        int best = teams.Count == 0 ? 0 : teams.Max(team => team.Score);
        // Scores of 5, 5 and 3 give the second team, 5 and 5 give null. An empty list also passes
        // TrueForAll and so ends as a draw.
        winningTeam = teams.TrueForAll(team => team.Score == best) ? null : teams.FindLast(team => team.Score == best);
        return winningTeam.Exists();
    }

    /// <summary>The first other one; without another the team itself.</summary>
    public Team GetOpposingTeam(Team team) => teams.Find(other => other != team).OrNull() ?? team;

    public void ChangeTeam(Team team)
    {
        if (LocalPlayerState is BrakkaPlayerState local) ChangeTeam(local, team);
    }

    /// <summary>Asks the host, who may refuse.</summary>
    public void ChangeTeam(BrakkaPlayerState player, Team team) =>
        ServerTransport.Send(MatchMessage.ChangeTeam, new ChangeTeamMessage { ControllerId = player.ControllerId, TeamNumber = (byte)team.Number });

    void OnPlayerChangedTeamInternal(BrakkaPlayerState player, Team team, Team? previousTeam)
    {
        // Null for a player who had no team yet. Both lists are up to date before the event, so
        // listeners can count players.
        previousTeam.OrNull()?.RemovePlayer(player);
        team.AddPlayer(player);
        Log.Info($"{player.Name} joined team {team.Name}.");
        OnPlayerChangedTeam.InvokeEach(player, team);
    }

    /// <summary>
    /// Success means only that the request has gone to the host. Without a running game state the
    /// command does nothing.
    /// </summary>
    static void ChangeTeam(string[] arguments)
    {
        if (arguments.Length != 1) changeTeam.PrintSyntaxError();
        else if (!Instance.Exists()) return;
        else if (!int.TryParse(arguments[0], out int number)) HcDebug.LogWarning($"Invalid team number \"{arguments[0]}\".");
        else if (Instance.GetTeamByNumber(number).OrNull() is { } team) Instance.ChangeTeam(team);
        else HcDebug.LogWarning($"Could not find a team with team number \"{number}\".");
    }
}
