using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Menus;

/// <summary>Looks for a match and enters it. Who goes back gives up whatever is under way.</summary>
public abstract class MatchSearchMenu : BrakkaMenu
{
    Client? client;

    /// <summary>Ends the request that is under way.</summary>
    protected Action? StopCommand { get; set; }

    protected void Run<T>(MatchmakerCommand<T> command)
    {
        StopCommand = command.Stop;
        command.Start();
    }

    /// <param name="kind">Which kind of match it is, for statistics.</param>
    protected void Join(ulong matchId, string password, string kind)
    {
        var command = new JoinMatchCommand(matchId, password);
        command.OnJoinSuccessful += joined => Enter(joined, kind);
        command.OnJoinFailed += OnJoinFailed;
        Run(command);
    }

    protected abstract void OnJoinFailed(ulong matchId, string reason);

    /// <summary>The match was found, but its host didn't let this player in.</summary>
    protected virtual void OnEnteringFailed(ulong matchId, string reason) => OnJoinFailed(matchId, reason);

    void Enter(MatchInfo match, string kind)
    {
        AnalyticsManager.TrackEvent($"match.joined.{kind}");
        NetplayManager.Instance.StartClient(match);
        client = Client.Instance;
        if (client.Exists()) client.OnStopping += OnClientStopping;
    }

    void OnClientStopping(DisconnectReason reason) => OnEnteringFailed(client!.MatchInfo!.MatchId, $"{reason}");

    public override void Close()
    {
        Forget();
        base.Close();
        if (NetplayManager.IsConnected) NetplayManager.Disconnect();
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        Forget();
    }

    void Forget()
    {
        StopCommand?.Invoke();
        StopAllRoutines();
        if (client.Exists()) client.OnStopping -= OnClientStopping;
    }
}
