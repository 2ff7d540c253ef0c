using Halcyra.Sessions;

namespace Brakka.Rules;

public sealed class BrakkaLobbyGameState : LobbyGameState
{
    /// <summary>Strangers don't wait for machines that sleep.</summary>
    protected override void OnPauseChanged(bool isPaused)
    {
        if (isPaused && Client.Exists() && Client.ServerInfo is { IsPrivate: false }) NetplayManager.DisconnectImmediate();
    }
}
