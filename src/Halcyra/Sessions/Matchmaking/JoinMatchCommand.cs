/*
 * Asks the service for a place in the match with the given id; success hands on the MatchInfo,
 * final failure the id and the service's text.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Takes a place in a match.</summary>
public sealed class JoinMatchCommand(ulong matchId, string? password) : MatchmakerCommand<MatchInfo>
{
    public JoinMatchCommand(MatchListing match, string? password) : this(match.MatchId, password) { }

    public ulong NetworkId => matchId;
    /// <summary>
    /// Read anew at each attempt, so a change counts from the next one.
    /// </summary>
    public string Password { get; set; } = password ?? "";

    public event Action<MatchInfo>? OnJoinSuccessful;
    public event Action<ulong, string>? OnJoinFailed;

    protected override Task<Answer<MatchInfo>> StartAttempt() => Matches.Join(matchId, Password, RequestDomain);
    protected override void OnSuccess(MatchInfo match) => OnJoinSuccessful.InvokeEach(match);
    protected override void OnFailed() => OnJoinFailed.InvokeEach(matchId, LastResponseExtendedInfo);
}
