using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Against whom: the computer, strangers or friends.</summary>
public sealed class PlayMenu : BrakkaMenu
{
    public HcButton PlayOfflineButton = null!, PlayOnlineButton = null!, PlayWithFriendsButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        PlayOfflineButton.OnClick.Add(_ => HostMenu.Open(HostMenu.HostMode.Lan));
        PlayOnlineButton.OnClick.Add(_ => MenuManager.ActivateMenu<OnlineMatchMenu>());
        PlayWithFriendsButton.OnClick.Add(_ => MenuManager.ActivateMenu<PlayWithFriendsMenu>());
    }
}
