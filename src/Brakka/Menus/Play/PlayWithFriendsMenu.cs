/*
 * Offers two ways to meet friends: hosting opens the host menu in its private mode, and joining
 * opens a menu of its own.
 */
using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Begins a match for friends, or joins theirs.</summary>
public sealed class PlayWithFriendsMenu : BrakkaMenu
{
    public HcButton HostMatchButton = null!, JoinButton = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        HostMatchButton.OnClick.Add(_ => HostMenu.Open(HostMenu.HostMode.Private));
        JoinButton.OnClick.Add(_ => MenuManager.ActivateMenu<JoinFriendMatchMenu>());
    }
}
