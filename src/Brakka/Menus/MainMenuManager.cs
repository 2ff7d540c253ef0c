using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Shows what the player has to see before the main menu, one after another, and then that.</summary>
public class MainMenuManager : Manager<MainMenuManager>
{
    readonly QueuedMenuDisplay queuedMenuDisplay = new();

    public override bool IsPersistentManager => false;

    protected override void StartManager()
    {
        queuedMenuDisplay.AddMenuHandler(() => MenuManager.ActivateMenu<MainMenu>());
        queuedMenuDisplay.ShowMenus();
    }
}
