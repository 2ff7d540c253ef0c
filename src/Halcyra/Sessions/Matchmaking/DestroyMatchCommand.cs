/*
 * Asks the service to destroy the match by its id; the base class repeats failed requests, and the
 * outcome becomes one of two events, without the bool that came back.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Takes a match of this host off the list.</summary>
public sealed class DestroyMatchCommand(MatchInfo match) : MatchmakerCommand<bool>
{
    public MatchInfo MatchInfo => match;

    public event Action? OnMatchDestroyedSuccessfully;
    public event Action? OnMatchDestroyFailed;

    protected override Task<Answer<bool>> StartAttempt() => Matches.Destroy(match.MatchId);
    protected override void OnSuccess(bool data) => OnMatchDestroyedSuccessfully.InvokeEach();
    protected override void OnFailed() => OnMatchDestroyFailed.InvokeEach();
}
