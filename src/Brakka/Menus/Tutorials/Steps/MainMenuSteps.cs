/*
 * Holds the main tutorial's steps in the menus around the first match: the opening question, the
 * way through the play and host menus into the arena, the way to the customization of the car, and
 * the goodbye. The pointing steps name the button to press in FindTarget, and may set up the menu
 * in Prepare or replace the press in OnPressed. MainTutorial sets their order and puts the match
 * and garage steps between them.
 */
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Asks whether the player wants a guide at all.</summary>
sealed class MainMenuStepF1S1() : TutorialStep("MM_F1S1", typeof(MainMenu))
{
    protected override void OnEnteredContext()
    {
        if (ShowGreeting().OrNull() is not { } box) return;
        box.SetOptions(TutorialMessageBoxOptions.YesNo);
        box.OnYesClicked += GoToNextStep;
        box.OnNoClicked += TutorialManager.StopTutorial;
        box.PulsateButton();
    }
}

sealed class MainMenuStepF1S2() : PointingStep<MainMenu>("MM_F1S2")
{
    protected override Button FindTarget(MainMenu menu) => menu.PlayButton;
}

sealed class MainMenuStepF1S3() : PointingStep<PlayMenu>("MM_F1S3")
{
    protected override Button FindTarget(PlayMenu menu) => menu.PlayOfflineButton;
}

/// <summary>Begins the first fight, in the arena that was built for it.</summary>
sealed class MainMenuStepF1S4() : PointingStep<HostMenu>("MM_F1S4")
{
    protected override void Prepare(HostMenu menu) => menu.Mode = HostMenu.HostMode.Lan;

    protected override Button? FindTarget(HostMenu menu)
    {
        var arenas = menu.LevelSelectBox;
        // Selects the arena only if another level is chosen, so calling this again changes
        // nothing. While no level is selected the result is null and there is no button to point
        // at.
        if (arenas.SceneInfo.OrNull()?.FileName != TutorialGameMode.Arena) arenas.Select(SceneManager.Instance.GetSceneInfo(TutorialGameMode.Arena));
        return arenas.SceneInfo.Exists() ? menu.StartButton : null;
    }

    protected override void OnPressed(HostMenu menu, Button target)
    {
        // Starts the lobby directly instead of pressing the button, so the tutorial's mode is used
        // whatever the menu shows. If level or mode is missing, nothing starts and the step stays.
        if (menu.LevelSelectBox.SceneInfo.OrNull() is not { } level || GameTypeManager.GetGameMode<TutorialGameMode>().OrNull() is not { } mode) return;
        CloseMessageBox();
        menu.StartLobby(mode, level);
        GoToNextStep();
    }
}

/// <summary>After the first match: money for the first part, as far as it is missing, and the way to it.</summary>
sealed class MainMenuStepF2S1() : PointingStep<GarageMenu>("MM_F2S1")
{
    /// <summary>
    /// Only fills up: with a price of 500, a player who has 300 is set to 500, and one who has 800
    /// keeps them. The price of the quick delivery is covered likewise.
    /// </summary>
    protected override void Prepare(GarageMenu menu) => FirstPart.EnsurePlayerHasEnoughCurrency();
    protected override Button FindTarget(GarageMenu menu) => menu.CustomizeButton;
}

sealed class MainMenuStepF3S1() : PointingStep<MainMenu>("MM_F3S1")
{
    protected override Button FindTarget(MainMenu menu) => menu.DailyDrawer.ToggleButton;
}

/// <summary>Says goodbye.</summary>
sealed class MainMenuStepF3S2() : TutorialStep("MM_F3S2", typeof(MainMenu))
{
    protected override void OnEnteredContext()
    {
        if (ShowMessage().OrNull() is not { } box) return;
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.CloseAfterSelection = true;
        box.Buttons[0].Text!.Text = "Done";
        // This is the last of the main steps, so its button stops the tutorial instead of asking
        // for a next step.
        box.OnButtonClicked += TutorialManager.StopTutorial;
    }
}
