using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Also shows who plays, above the menus that want it.</summary>
public sealed class BrakkaMenuManager : MenuManager
{
    public PlayerProfileBar PlayerProfileBarTemplate = null!;

    public static new BrakkaMenuManager Instance => (BrakkaMenuManager)MenuManager.Instance;

    /// <summary>There is one at most.</summary>
    public void ShowPlayerProfileBar()
    {
        if (!PlayerProfileBar.Instance.Exists()) GetMainWindow()!.View.ActivateComponent(PlayerProfileBarTemplate);
        PlayerProfileBar.Instance!.Show = true;
    }

    public static void HidePlayerProfileBar() => PlayerProfileBar.Instance.OrNull()?.Object.Destroy();
}
