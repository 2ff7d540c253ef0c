using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Rules;

public sealed class BrakkaLobbyGameState : LobbyGameState
{
    /// <summary>Seconds after which strangers look for another host. With two who are ready, every honest one begins long before.</summary>
    const double LongestWait = 60;

    double? waitingSince;

    /// <summary>A guest of strangers is kept from playing. Once the server goes to the match, he isn't ready any more.</summary>
    bool IsKeptWaiting => !NetworkServer.IsActive && NetworkClient.IsReady && Client.OrNull() is { MatchInfo: not null, ServerInfo.IsPrivate: false }
        && HumanPlayers.Count(player => player.HasFinishedJoining) >= BrakkaLobbyGameMode.PlayersForStart;

    protected override LobbyMenu? ActivateLobbyMenu() => BrakkaGameState.ShowMenu<BrakkaLobbyMenu>();

    /// <summary>Whatever the host says of his countdown.</summary>
    protected override void Tick()
    {
        base.Tick();
        waitingSince = IsKeptWaiting ? waitingSince ?? Clock.Time : null;
        if (Clock.Time - waitingSince >= LongestWait) OnlineMatchMenu.LeaveIdleMatch(Client!.MatchInfo!.MatchId);
    }

    /// <summary>Strangers don't wait for machines that sleep.</summary>
    protected override void OnPauseChanged(bool isPaused)
    {
        if (isPaused && Client.Exists() && Client.ServerInfo is { IsPrivate: false }) NetplayManager.DisconnectImmediate();
    }
}
