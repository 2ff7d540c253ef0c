using Halcyra.Commerce;
using Halcyra.Devices;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.Storage;
using Runtime.Sound;

namespace Brakka.Menus;

/// <summary>Shows what the player has to see before the main menu, one after another, and then that. Each visit to the scene has a new one.</summary>
public class MainMenuManager : Manager<MainMenuManager>
{
    public SoundClip[] MusicClips = [];

    readonly QueuedMenuDisplay queuedMenuDisplay = new();

    public override bool IsPersistentManager => false;

    protected override void AwakeManager()
    {
        if (MusicClips.Length > 0) MusicManager.Instance.Play(Chance.Pick(MusicClips));
    }

    /// <summary>In a lobby, which lies in the same scene, there is nothing to show.</summary>
    protected override void StartManager()
    {
        if (NetplayManager.IsConnected) return;
        queuedMenuDisplay.AddMenuHandler(() => DisconnectedMenu.ShouldShow ? MenuManager.ActivateMenu<DisconnectedMenu>() : null);
        queuedMenuDisplay.AddMenuHandler(() => LoginMenu.ShouldShow ? MenuManager.ActivateMenu<LoginMenu>() : null);
        queuedMenuDisplay.AddMenuHandler(() => ChangeNameMenu.HasValidName ? null : MenuManager.ActivateMenu<ChangeNameMenu>());
        queuedMenuDisplay.AddMenuHandler(AdMenu.ShowUnlessFirst);
        queuedMenuDisplay.AddMenuHandler(() => MenuManager.ActivateMenu<MainMenu>());
        PrivacyManager.Instance.ShowPrompts(PrivacyOption.OptionType.Personalization, () =>
        {
            if (this.Exists()) queuedMenuDisplay.ShowMenus();
        });
    }
}
