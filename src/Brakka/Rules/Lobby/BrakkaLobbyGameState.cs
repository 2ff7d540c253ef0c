using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Brakka.Rules;

public sealed class BrakkaLobbyGameState : LobbyGameState
{
    protected override LobbyMenu? ActivateLobbyMenu() => BrakkaGameState.ShowMenu<BrakkaLobbyMenu>();

    /// <summary>Strangers don't wait for machines that sleep.</summary>
    protected override void OnPauseChanged(bool isPaused)
    {
        if (isPaused && Client.Exists() && Client.ServerInfo is { IsPrivate: false }) NetplayManager.DisconnectImmediate();
    }
}
