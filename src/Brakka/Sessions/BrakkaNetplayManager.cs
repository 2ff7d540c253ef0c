using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Networking;

namespace Brakka.Sessions;

/// <summary>Also tells the player that he is on his way into a match, and lets him turn back if it takes long.</summary>
public sealed class BrakkaNetplayManager : NetplayManager
{
    const float DisconnectButtonDelay = 5;

    protected override void OnSceneChanged()
    {
        base.OnSceneChanged();
        if (NetworkClient.IsActive)
            MenuManager.ActivateMenu<ConnectionStatusMenu>().OrNull()?.ShowMessage("Connecting...", showDisconnectButton: true, DisconnectButtonDelay);
    }
}
