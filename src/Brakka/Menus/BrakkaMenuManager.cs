using Halcyra.Menus;

namespace Brakka.Menus;

/// <summary>Also shows who plays, above the menus that want it.</summary>
public sealed class BrakkaMenuManager : MenuManager
{
    /// <summary>Read when it is first shown.</summary>
    public PlayerProfileBar PlayerProfileBarTemplate => ResourcesManager.Load<PlayerProfileBar>("UI/PlayerProfileBar")!;

    public static new BrakkaMenuManager Instance => (BrakkaMenuManager)MenuManager.Instance;

    /// <summary>There is one at most. That of a window which is closing goes with it.</summary>
    public void ShowPlayerProfileBar()
    {
        var view = GetMainWindow()!.View;
        if (PlayerProfileBar.Instance.OrNull() is not { } bar || !bar.Transform.IsBelow(view.Transform)) view.ActivateComponent(PlayerProfileBarTemplate);
        PlayerProfileBar.Instance!.Show = true;
    }

    public static void HidePlayerProfileBar() => PlayerProfileBar.Instance.OrNull()?.Object.Destroy();
}
