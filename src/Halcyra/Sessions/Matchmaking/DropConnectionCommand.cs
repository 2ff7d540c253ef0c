/*
 * Asks the service to drop one node from a match, and turns the final outcome of the base class's
 * attempts into an event.
 */
using Runtime.Networking;

namespace Halcyra.Sessions;

/// <summary>Frees a member's place in a match of this host.</summary>
public sealed class DropConnectionCommand(MatchInfo match, ushort nodeId) : MatchmakerCommand<bool>
{
    /// <summary>
    /// Without a node id, the one in the match info is taken.
    /// </summary>
    public DropConnectionCommand(MatchInfo match) : this(match, match.NodeId) { }

    public MatchInfo MatchInfo => match;
    public ushort NodeId => nodeId;

    public event Action? OnConnectionDroppedSuccessfully;
    public event Action? OnConnectionDropFailed;

    protected override Task<Answer<bool>> StartAttempt() => Matches.Drop(match.MatchId, nodeId);
    protected override void OnSuccess(bool data) => OnConnectionDroppedSuccessfully.InvokeEach();
    protected override void OnFailed() => OnConnectionDropFailed.InvokeEach();
}
