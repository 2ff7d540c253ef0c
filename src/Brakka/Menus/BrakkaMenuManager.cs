using Halcyra.Commerce;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Menus;

/// <summary>Also shows who plays, above the menus that want it.</summary>
public sealed partial class BrakkaMenuManager : MenuManager
{
    /// <summary>Read when it is first shown.</summary>
    public PlayerProfileBar PlayerProfileBarTemplate => ResourcesManager.Load<PlayerProfileBar>("UI/PlayerProfileBar")!;

    public static new BrakkaMenuManager Instance => (BrakkaMenuManager)MenuManager.Instance;

    protected override void AwakeManager()
    {
        base.AwakeManager();
        ListenToTheShop();
        PlayFabManager.IsPlayerAtRest = () => TopMenu.OrNull() is MainMenu && !NetplayManager.IsConnected && !BillingManager.Instance.PendingProduct.Exists();
        PlayFabManager.OnQuestion += ProfileChoiceMenu.Show;
        PlayFabManager.OnProfileReplaced += ShowNewProfile;
    }

    protected override void OnRemoved()
    {
        LeaveTheShop();
        PlayFabManager.OnQuestion -= ProfileChoiceMenu.Show;
        PlayFabManager.OnProfileReplaced -= ShowNewProfile;
        base.OnRemoved();
    }

    /// <summary>Nothing of what the old profile showed may stay.</summary>
    static void ShowNewProfile() => SceneManager.Instance.LoadMainMenuScene();

    /// <summary>There is one at most. That of a window which is closing goes with it.</summary>
    public void ShowPlayerProfileBar()
    {
        var view = GetMainWindow()!.View;
        if (PlayerProfileBar.Instance.OrNull() is not { } bar || !bar.Transform.IsBelow(view.Transform)) view.ActivateComponent(PlayerProfileBarTemplate);
        PlayerProfileBar.Instance!.Show = true;
    }

    /// <summary>Whoever presses once too often doesn't press what has come in the same place.</summary>
    public void PauseInput(float seconds) => StartRoutine(HoldMenus(seconds));

    static IEnumerator<Wait> HoldMenus(float seconds)
    {
        var holder = new object();
        Restraint.Menus.Hold(holder);
        yield return Wait.UnscaledSeconds(seconds);
        Restraint.Menus.Release(holder);
    }

    public static void HidePlayerProfileBar() => PlayerProfileBar.Instance.OrNull()?.Object.Destroy();
}
