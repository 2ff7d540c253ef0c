/*
 * Adds the ways out of the round end page: arrows to and from the scores, and buttons to leave, go
 * on or look for another match. The scores open as a menu of their own, so the focus of this one
 * decides which arrow is seen: the left while it has focus, the right once it has lost it. Which
 * way on is offered depends on the game state, on whether a next match is planned and on whether a
 * server runs here.
 */
using Brakka.Commerce;
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Commerce;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Brakka.Menus;

/// <summary>Also leads to the scores and back, and on from there.</summary>
public sealed class MatchOverviewMenu : RoundEndMenu
{
    public HcButton ArrowLeft = null!, ArrowRight = null!, QuitButton = null!, LobbyButton = null!, FindNewMatchButton = null!;
    public SceneObject ButtonsRoot = null!, WaitingForServerText = null!;

    /// <summary>What stays on the screen while the scores cover this menu.</summary>
    public SceneObject StaysOverScores = null!;

    bool isNavigationEnabled = true;

    public bool IsNavigationEnabled
    {
        get => isNavigationEnabled;
        set
        {
            isNavigationEnabled = value;
            // Applied at once, with the focus telling which of the two pages is in front;
            // otherwise the arrows would only change with the next change of focus.
            UpdateNavigation(HasFocus);
        }
    }

    static BrakkaGameState? State => BrakkaGameState.Instance.OrNull();

    /// <summary>A match goes on from here by itself, or waits for this player.</summary>
    static bool IsNextMatchPlanned => State.OrNull() is { NextMatchTime: > 0 };

    protected override void OnCreate()
    {
        base.OnCreate();
        ArrowLeft.OnClick.Add(_ => ShowScoreMenu());
        ArrowRight.OnClick.Add(_ => CloseScoreMenu());
        QuitButton.OnClick.Add(_ => Leave());
        LobbyButton.OnClick.Add(_ => GoOn());
        FindNewMatchButton.OnClick.Add(_ => FindNewMatch());
        WaitingForServerText.IsActive = false;
        var state = State;
        // Without a game state the left side is null, which isn't true, so the button stays
        // visible.
        LobbyButton.Object.IsActive = state.OrNull()?.IsAutoDisconnecting != true;
        FindNewMatchButton.Object.IsActive = state.Exists() && IsNextMatchPlanned && !Server.Instance.Exists();
        // The label is replaced only when no next match is planned. Rules with level rotation
        // turned off give "Restart"; other rules, or no state at all, give "Continue".
        if (!IsNextMatchPlanned) LobbyButton.Text!.Text = state.OrNull()?.ServerSettings.GameRules is BrakkaGameRules { UseLevelRotation: false } ? "Restart" : "Continue";
        // An ad is shown here only in a LAN game with exactly one human player, and only if a main
        // placement is set.
        if (GameState.Client.OrNull() is { IsLanGame: true } && state.OrNull() is { HumanPlayers.Count: 1 } && BrakkaAdManager.Instance.OrNull()?.DefaultAdPlacements.Main.OrNull() is { } placement)
            AdManager.Instance.ShowAd(placement);
    }

    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        UpdateNavigation(isOverview: true);
    }

    protected override void OnLostFocus()
    {
        base.OnLostFocus();
        UpdateNavigation(isOverview: false);
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        // ShowScoreMenu may have moved this object out of the menu to its parent, where it would
        // outlive the menu, so it is destroyed by hand.
        StaysOverScores.OrNull()?.Destroy();
    }

    /// <summary>The left arrow leads to the scores, the right one back.</summary>
    void UpdateNavigation(bool isOverview)
    {
        bool canGo = isNavigationEnabled && !TutorialManager.IsTutorialInProgress && State.OrNull()?.GetScoreMenuTemplate().Exists() == true;
        ArrowLeft.Object.IsActive = canGo && isOverview;
        ArrowRight.Object.IsActive = canGo && !isOverview;
    }

    /// <summary>None in a mode without scores. Keys and gamepads go back from there as from any other menu.</summary>
    public Menu? ShowScoreMenu()
    {
        if (State.OrNull()?.GetScoreMenuTemplate().OrNull() is not { } template) return null;
        // Scores that are already in front are returned as they are, so a second call doesn't
        // stack another copy on top.
        if (MenuManager.MainWindow.OrNull()?.ActiveMenu.OrNull() is { } active && active.GetType() == template.GetType()) return active;
        var scores = MenuManager.ActivateMenu(template)!;
        scores.SupportsBackButton = scores.UseBackToClose = true;
        // Moved beside the menus and made the last sibling only after the scores were activated,
        // so that it comes behind none of them in the order.
        StaysOverScores.Transform.SetParent(Transform.Parent);
        StaysOverScores.Transform.SiblingIndex = int.MaxValue;
        return scores;
    }

    public void CloseScoreMenu()
    {
        // With the focus here, the active menu could be this one, and closing it would end the
        // overview instead of the scores.
        if (!HasFocus) MenuManager.MainWindow.OrNull()?.ActiveMenu.OrNull()?.Close();
    }

    static void Leave()
    {
        if (NetplayManager.IsConnected) NetplayManager.Disconnect();
        else Halcyra.World.SceneManager.Instance.LoadMainMenuScene();
    }

    static void FindNewMatch()
    {
        // Kept in a static member and set before leaving, because this menu doesn't last into the
        // main menu.
        MainMenu.Redirection = MainMenuRedirection.OnlineMatch;
        Leave();
    }

    /// <summary>After practice the game on the network is over, and a new one begins; otherwise the host decides.</summary>
    void GoOn()
    {
        if (State.OrNull() is not { } state) return;
        // The order matters: a planned match needs only waiting, even where a server runs. Next a
        // local server changes its settings, then valid settings start another match, and if none
        // of this applies the player is sent to look for one.
        if (IsNextMatchPlanned) (ButtonsRoot.IsActive, WaitingForServerText.IsActive) = (false, true);
        else if (Server.Instance.OrNull() is { } server) server.ChangeSettings(BrakkaGameMode.Instance!.GetNextSettings());
        else if (state.ServerSettings.IsValid) state.PlayNextMatch();
        else FindNewMatch();
    }
}
