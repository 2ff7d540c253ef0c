/*
 * Offers a break with resume, options and quit, and stops time and sound while the player is alone
 * in a local game. Being stacked, each tick and being unstacked all lead to SetFrozen, which holds
 * or releases the same restraints in the name of this menu. Quitting asks first where it would end
 * a tutorial or the match of others, and every way ends in Quit.
 */
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>A break. The match stands still only if nobody else plays in it.</summary>
public sealed class PauseMenu : BrakkaMenu
{
    public HcButton ResumeButton = null!, OptionsButton = null!, QuitButton = null!;

    /// <summary>For games among friends: how others find it.</summary>
    public SceneObject LobbyIdBox = null!;
    public Label LobbyIdText = null!;
    public HcButton CopyLobbyIdButton = null!;

    static readonly Restraint[] stoppedByBreaks = [Restraint.Time, Restraint.Sound];

    /// <summary>
    /// The host counts among the humans, so 2 means one other person.
    /// </summary>
    static bool IsHostOfOthers => Server.Instance.Exists() && BrakkaGameState.Instance.OrNull() is { HumanPlayers.Count: >= 2 };
    /// <summary>
    /// An online game goes on even with one human in it, since it must be a LAN game as well.
    /// </summary>
    static bool IsAlone => GameState.Client.OrNull() is { IsLanGame: true } && BrakkaGameState.Instance.OrNull() is { HumanPlayers.Count: <= 1 };

    protected override void OnCreate()
    {
        base.OnCreate();
        ResumeButton.OnClick.Add(_ => Close());
        OptionsButton.OnClick.Add(_ => MenuManager.ActivateMenu<OptionsMenu>());
        QuitButton.OnClick.Add(_ => OnQuitButtonClicked());
        // Read once on creation. Without server info the box is hidden and the text empty.
        var server = GameState.Client.OrNull()?.ServerInfo;
        LobbyIdBox.IsActive = server is { IsPrivate: true };
        LobbyIdText.Text = server?.Name ?? "";
        CopyLobbyIdButton.OnClick.Add(_ =>
        {
            Clipboard.Text = LobbyIdText.Text;
            MessageBox.Show("Lobby ID copied to clipboard!", MessageBox.MessageBoxOptions.Ok);
        });
    }

    /// <summary>Nobody shops in the middle of a match.</summary>
    protected override void OnGainedFocus()
    {
        base.OnGainedFocus();
        PlayerProfileBar.Instance!.SetShopButtonsEnabled(false);
    }

    /// <summary>Somebody may join meanwhile.</summary>
    protected override void Tick()
    {
        base.Tick();
        // Checked anew each tick: when a second human joins, IsAlone turns false and time goes on
        // although the menu is still open.
        if (IsStacked) SetFrozen(IsAlone);
    }

    protected override void OnStackedInternal()
    {
        base.OnStackedInternal();
        SetFrozen(IsAlone);
    }

    protected override void OnUnstackedInternal()
    {
        base.OnUnstackedInternal();
        // Releases whoever is playing, or time and sound would stay stopped after the menu has
        // gone.
        SetFrozen(false);
    }

    /// <summary>
    /// Tick calls this again and again with the same holder, so Hold and Release have to bear
    /// repetition.
    /// </summary>
    void SetFrozen(bool freeze)
    {
        foreach (var restraint in stoppedByBreaks)
            if (freeze) restraint.Hold(this);
            else restraint.Release(this);
    }

    /// <summary>
    /// The tutorial is asked about first, whoever is host. A guest, or a host without other humans,
    /// quits without a question; a host with one guest has 2 humans and is asked.
    /// </summary>
    void OnQuitButtonClicked()
    {
        if (TutorialManager.IsTutorialInProgress)
            MessageBox.Show("Tutorial", "Are you sure you want to quit?\n<color=orange>This will stop the tutorial!</color>", MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked += LeaveTutorial;
        else if (!IsHostOfOthers) Quit();
        else MessageBox.Show("Quit", "Are you sure you want to quit?\n\n<size=60><color=red>All players will be disconnected!</color></size>\n(You are the <color=orange>host</color>)",
            MessageBox.MessageBoxOptions.YesNo)!.OnYesClicked += EndMatchOfAll;
    }

    void LeaveTutorial()
    {
        TutorialManager.StopTutorial();
        Quit();
    }

    void EndMatchOfAll()
    {
        AnalyticsManager.TrackEvent("player.stats.match.leftmidgame");
        Quit();
    }

    void Quit()
    {
        // A second press must not disconnect again while the first is under way.
        QuitButton.Interactable = false;
        // Set before disconnecting, so that it is there when the main menu comes up. Without a
        // match the comparison is false.
        if (BrakkaGameState.Instance.OrNull()?.IsChampionshipMatch == true) MainMenu.Redirection = MainMenuRedirection.LeagueOverview; // The match still waits there.
        NetplayManager.Disconnect();
    }
}
