/*
 * Holds the steps that explain driving during the tutorial match, and the one that brings in the
 * opponent. A step's context is a running round of the tutorial game, and ForceContext can host
 * such a game if no server exists. Most steps show a message and use Point to frame parts of the
 * HUD. Steps about touch pads pass by themselves on other devices, and the keyboard step opens a
 * menu in place of a message.
 */
using Brakka.Progression;
using Brakka.Rules;
using Halcyra.Controls;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Something about driving, in the first fight. Its opponent comes when all has been said.</summary>
public abstract class InGameStep(string id) : TalkingStep(id, menuType: null)
{
    /// <summary>Seconds in which the player sees where he is.</summary>
    const double LookTime = 0.5;

    protected static BrakkaHudPart Hud => BrakkaHudPart.Instance!;

    /// <summary>
    /// With a round start at 12, this turns true just after 12.5. Without a tutorial game, or
    /// between rounds, the pattern doesn't match and the result is false.
    /// </summary>
    protected internal override bool EvaluateContext() =>
        TutorialGameState.Instance.OrNull()?.RoundManager is { IsRoundInProgress: true } rounds && NetplayManager.Time > rounds.RoundStartTime + LookTime;

    protected internal override void ForceContext()
    {
        // A session that is already hosted here is left alone; only without one is a new game
        // started.
        if (Server.Instance.Exists()) return;
        NetplayManager.Instance.StartHost(new() { Name = "Tutorial", Scene = TutorialGameMode.Arena, GameMode = GameTypeManager.GetGameMode<TutorialGameMode>(), MaxPlayers = 2 });
    }

    /// <summary>Frames what is there of a display, with or without a line to it.</summary>
    protected static void Point(TutorialMessageBox box, bool showLine, float padding, params ReadOnlySpan<Component?> shown)
    {
        foreach (var part in shown)
        {
            // Displays that are missing or hidden are passed over, so callers may hand in null or
            // the result of a search that found nothing.
            if (!part.Exists() || !part.Object.IsActiveInTree) continue;
            var pointer = TutorialManager.PointToObject(part.Get<Rect>()!, box.ContentRoot);
            pointer.ShowLine = showLine;
            pointer.SetSelectionFramePadding(padding);
        }
    }
}

/// <summary>About the pads on the screen: others have no use for it.</summary>
abstract class TouchStep(string id) : InGameStep(id)
{
    protected override void OnEnteredContext()
    {
        // Without touch, F1S2 to F1S4 each move on as soon as they are entered, and the guide
        // lands on F1S10.
        if (InputManager.Instance.SupportsInputDevice(InputDeviceType.Touch)) base.OnEnteredContext();
        else GoToNextStep();
    }
}

sealed class InGameStepF1S2() : TouchStep("IG_F1S2")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, showLine: false, padding: 5, Hud.LeftButton, Hud.RightButton);
}

sealed class InGameStepF1S3() : TouchStep("IG_F1S3")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, showLine: false, padding: 5, Hud.BackwardButton, Hud.ForwardButton);
}

sealed class InGameStepF1S4() : TouchStep("IG_F1S4")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, showLine: true, padding: 5, Hud.NitroButton);
}

/// <summary>Shows the keys, or the buttons of a gamepad.</summary>
sealed class InGameStepF1S10() : InGameStep("IG_F1S10")
{
    /// <summary>
    /// Kept so that OnDeactivated can take the handler off the same menu; null if no menu was
    /// opened.
    /// </summary>
    KeyboardInfoMenu? menu;

    /// <summary>
    /// Doesn't call the base, so no message box is shown. The guide goes on when the menu closes,
    /// or at once if the device has no keys or gamepad to explain.
    /// </summary>
    protected override void OnEnteredContext()
    {
        menu = InputManager.Instance.SupportsInputDevice(InputDeviceType.Keyboard | InputDeviceType.Gamepad) ? MenuManager.ActivateMenu<KeyboardInfoMenu>() : null;
        if (menu.Exists()) menu.OnClosed += OnMenuClosed;
        else GoToNextStep();
    }

    protected internal override void OnDeactivated()
    {
        // GoToNextStep is static and moves on from whichever step is current. A menu that closed
        // after this step was left would otherwise skip another one.
        if (menu.Exists()) menu.OnClosed -= OnMenuClosed;
    }

    static void OnMenuClosed(Menu menu) => GoToNextStep();
}

sealed class InGameStepF2S1() : InGameStep("IG_F2S1");

sealed class InGameStepF2S2() : InGameStep("IG_F2S2")
{
    protected override void OnShown(TutorialMessageBox box)
    {
        // No further message follows in the match, so the click closes the box.
        box.CloseAfterSelection = true;
        box.Buttons[0].Text!.Text = "Play";
    }
}

/// <summary>Here comes the opponent.</summary>
sealed class InGameStepF2S3() : InGameStep("IG_F2S3")
{
    /// <summary>
    /// Says nothing and waits for nothing. Without a tutorial game mode no bot is added, yet the
    /// guide still goes on to the next step in MainTutorial, the first one for the end of the
    /// round.
    /// </summary>
    protected override void OnEnteredContext()
    {
        TutorialGameMode.Instance.OrNull()?.AddTutorialBot();
        CloseMessageBox();
        GoToNextStep();
    }
}

// These stand in no tour of today.

/// <summary>The picture comes up while the guide says hello.</summary>
sealed class InGameStepF1S1() : InGameStep("IG_F1S1")
{
    protected override void OnShown(TutorialMessageBox box) => ScreenFade.Instance.OrNull()?.SetShow(false);
}

sealed class InGameStepF1S5() : InGameStep("IG_F1S5")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, showLine: true, padding: 15, Hud.HealthDisplay);
}

sealed class InGameStepF1S6() : InGameStep("IG_F1S6")
{
    /// <summary>
    /// The timer is searched for below the HUD part; if there is none, Point simply frames nothing.
    /// </summary>
    protected override void OnShown(TutorialMessageBox box) => Point(box, showLine: true, padding: 15, Hud.Object.GetInChildren<ContactTimerDisplay>());
}

sealed class InGameStepF1S7() : InGameStep("IG_F1S7")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, showLine: true, padding: 5, Hud.MiscButtonsBox);
}

sealed class InGameStepF1S8() : InGameStep("IG_F1S8")
{
    /// <summary>
    /// The round clock is looked up from the root of the whole HUD, not from the driving part that
    /// Hud returns.
    /// </summary>
    protected override void OnShown(TutorialMessageBox box) =>
        Point(box, showLine: true, padding: 20, UiManager.Instance.UiRoot.HudRoot.Object.GetInChildren<RoundTimeDisplay>());
}

sealed class InGameStepF1S9() : InGameStep("IG_F1S9")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, showLine: false, padding: 5, Hud.TopLeftBox);
}
