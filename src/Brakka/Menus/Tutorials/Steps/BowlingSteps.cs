/*
 * Holds the steps of the bowling guide, from the question whether the player wants it to the
 * button that finishes it. A step speaks when its context is reached, either at once or through
 * SpeakSoon, which waits, pauses the game and then speaks. Speak fills the message box with
 * defaults and hands it to OnShown, where each step points at controls or changes the buttons.
 * Time runs between steps 005 and 006 for the drive to the launch zone, and again from the throw
 * until step 010 speaks. The steps therefore depend on their order: one disables the eject button
 * or pauses time, and a later one undoes it.
 */
using Brakka.Progression;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Controls;
using Halcyra.World;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>Something about the first throw. For who plays by keys, some have other words.</summary>
abstract class BowlingTutorialStep(string id) : TalkingStep(id, menuType: null)
{
    const string KeyboardSuffix = "_KEYBOARD";

    /// <summary>Seconds of the game in which the player sees what happens.</summary>
    const float LookTime = 1;

    protected static BowlingHudPart Hud => BowlingHudPart.Instance!;
    protected static bool IsPlayedByTouch => InputManager.Instance.SupportsInputDevice(InputDeviceType.Touch);
    protected static DriverEjector? Ejector => BowlingGameState.Instance.OrNull()?.LocalCar.OrNull()?.DriverEjector;

    protected override void OnEnteredContext() => Speak();

    /// <summary>Unless the guide has gone on by then, since the turn was over sooner.</summary>
    protected void SpeakSoon(bool isSilent = true)
    {
        TutorialManager.Instance.StartRoutine(Wait());

        IEnumerator<Wait> Wait()
        {
            yield return Runtime.Wait.Seconds(LookTime);
            // The wait belongs to the manager and outlives the step, so without this check a late
            // message would pause the game during another step.
            if (TutorialManager.Step != this) yield break;
            BowlingTutorial.SetPaused(true, isSilent);
            Speak();
        }
    }

    /// <summary>
    /// Without touch, STEP_007 first looks for the message STEP_007_KEYBOARD and falls back to its
    /// ordinary one if there is none. OnShown runs last so that a step can override the defaults
    /// set here, as 001 does with Yes and No and 009 with no buttons at all.
    /// </summary>
    void Speak()
    {
        var message = IsPlayedByTouch ? null : TutorialManager.GetTutorialMessage(Id + KeyboardSuffix);
        if ((message is null ? ShowMessage() : ShowMessage(message)).OrNull() is not { } box) return;
        (box.BlockInput, box.CloseAfterSelection) = (true, false);
        box.SetOptions(TutorialMessageBoxOptions.Ok);
        box.OnOkClicked += GoToNextStep;
        OnShown(box);
    }

    /// <summary>The last words before the game goes on.</summary>
    protected static void EndTalk(TutorialMessageBox box, string answer)
    {
        // Speak leaves the box open after a click, ready for the next message. Here play comes in
        // between, so the click has to close it.
        box.CloseAfterSelection = true;
        box.Buttons[0].Text!.Text = answer;
    }

    protected static TutorialPointer Point(TutorialMessageBox box, Component target) => TutorialManager.PointToObject(target.Get<Rect>()!, box.ContentRoot);
}

/// <summary>Asks whether he is wanted.</summary>
sealed class BowlingStep001() : BowlingTutorialStep("STEP_001")
{
    /// <summary>
    /// Time stops for the question, but sound isn't held yet.
    /// </summary>
    protected override void OnEnteredContext() => SpeakSoon(isSilent: false);

    protected override void OnShown(TutorialMessageBox box)
    {
        box.SetOptions(TutorialMessageBoxOptions.YesNo);
        box.OnYesClicked += GoToNextStep;
        box.OnNoClicked += () =>
        {
            // Speak has turned off closing by selection, so a No must close the box itself before
            // the guide stops.
            box.Close();
            TutorialManager.StopTutorial();
        };
        box.PulsateButton();
    }
}

sealed class BowlingStep002() : BowlingTutorialStep("STEP_002")
{
    /// <summary>
    /// Keeps the player from throwing before he is in the launch zone; step 006 enables the button
    /// again.
    /// </summary>
    protected override void OnShown(TutorialMessageBox box) => BowlingHudPart.SetButtonEnabled(Hud.EjectButton, false);
}

sealed class BowlingStep003() : BowlingTutorialStep("STEP_003")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, Hud.StreakBox).SetSelectionFramePadding(default, new(15, 0));
}

/// <summary>About the controls on the screen: others have no use for it.</summary>
sealed class BowlingStep004() : BowlingTutorialStep("STEP_004")
{
    protected override void OnEnteredContext()
    {
        // Without touch the guide passes from 003 straight to 005, and nothing is shown in
        // between.
        if (IsPlayedByTouch) base.OnEnteredContext();
        else GoToNextStep();
    }

    protected override void OnShown(TutorialMessageBox box)
    {
        Point(box, Hud.SteeringStick.StickField);
        Point(box, Hud.NitroButton);
    }
}

/// <summary>Off he goes.</summary>
sealed class BowlingStep005() : BowlingTutorialStep("STEP_005")
{
    protected override void OnShown(TutorialMessageBox box) => EndTalk(box, "Let's do it!");

    /// <summary>
    /// Step 006 waits for a car in the launch zone, which can only get there once time runs again.
    /// </summary>
    protected internal override void OnDeactivated() => BowlingTutorial.SetPaused(false);
}

/// <summary>The launch zone.</summary>
sealed class BowlingStep006() : BowlingTutorialStep("STEP_006")
{
    static PawnTrigger? LaunchZone => WorldSettings.Instance.OrNull()?.GetGameModeSettings<BowlingWorldSettings>().OrNull()?.LaunchZoneTrigger;

    /// <summary>
    /// Once reached, the context stays: if a pawn enters the zone and rolls out again, the count
    /// falls back to 0 but the step isn't lost. Without a launch zone the pattern doesn't match and
    /// the step keeps waiting.
    /// </summary>
    protected internal override bool EvaluateContext() => IsInCorrectContext || LaunchZone.OrNull() is { Pawns.Count: > 0 };

    protected override void OnShown(TutorialMessageBox box)
    {
        BowlingHudPart.SetButtonEnabled(Hud.EjectButton, true);
        // This step speaks at once instead of through SpeakSoon, so it has to pause by itself.
        // Steps 007 and 008 talk within the same pause.
        BowlingTutorial.SetPaused(true);
    }
}

sealed class BowlingStep007() : BowlingTutorialStep("STEP_007")
{
    protected override void OnShown(TutorialMessageBox box)
    {
        if (IsPlayedByTouch) Point(box, Hud.EjectButton);
    }
}

sealed class BowlingStep008() : BowlingTutorialStep("STEP_008")
{
    protected override void OnShown(TutorialMessageBox box) => Point(box, Hud.AnglePicker);
}

/// <summary>Now he has to do it himself. Time sets out again with the throw.</summary>
sealed class BowlingStep009() : BowlingTutorialStep("STEP_009")
{
    /// <summary>
    /// True only from the moment the message is shown until the step is left, so holding the
    /// ejector earlier doesn't count.
    /// </summary>
    bool isWatchingInput;

    protected override void OnShown(TutorialMessageBox box)
    {
        box.SetOptions(TutorialMessageBoxOptions.None);
        box.BlockInput = false;
        isWatchingInput = true;
        if (IsPlayedByTouch) Point(box, Hud.EjectButton);
    }

    protected internal override void Update()
    {
        base.Update();
        if (!isWatchingInput || Ejector.OrNull() is not { IsHeld: true } ejector) return;
        ejector.IsEnabled = true;
        // Holding only moves the guide on to step 010. Time stays stopped while the player aims
        // and sets out when the driver is ejected.
        ejector.OnDriverEjected += _ => BowlingTutorial.SetPaused(false);
        CloseMessageBox();
        GoToNextStep();
    }

    protected internal override void OnDeactivated()
    {
        isWatchingInput = false;
        // Gives back the sound alone, so aiming can be heard although time still stands.
        BowlingTutorial.SetAudible();
    }
}

/// <summary>In flight.</summary>
sealed class BowlingStep010() : BowlingTutorialStep("STEP_010")
{
    protected override void OnEnteredContext() => SpeakSoon();

    protected override void OnShown(TutorialMessageBox box)
    {
        EndTalk(box, "Got it!");
        if (!IsPlayedByTouch) return;
        Point(box, Hud.SteeringStick.StickField);
        Point(box, Hud.NudgeButton);
    }

    protected internal override void OnDeactivated() => BowlingTutorial.SetPaused(false);
}

/// <summary>After the throw.</summary>
sealed class BowlingStep011() : BowlingTutorialStep("STEP_011")
{
    BowlingScoreboard? scoreboard;

    /// <summary>
    /// Opened by the next turn, by the end of the round, or by BowlingTutorial when a turn ends
    /// before the guide got this far.
    /// </summary>
    public bool IsInContext { get; set; }

    protected internal override bool EvaluateContext() => IsInContext;

    protected internal override void OnActivated()
    {
        base.OnActivated();
        // The step object is static and used again in each run, so a flag left from an earlier one
        // must not let it speak too soon.
        IsInContext = false;
        scoreboard = BowlingGameState.Instance!.Scoreboard;
        scoreboard.OnTurnStarted += OnTurnStarted;
        scoreboard.OnRoundEnded += OnRoundEnded;
    }

    protected internal override void OnDeactivated()
    {
        // The scoreboard may be gone by now, if the player has left the lane.
        if (scoreboard.Exists())
        {
            scoreboard.OnTurnStarted -= OnTurnStarted;
            scoreboard.OnRoundEnded -= OnRoundEnded;
        }
        scoreboard = null;
        BowlingTutorial.SetPaused(false);
    }

    protected override void OnEnteredContext() => SpeakSoon();

    protected override void OnShown(TutorialMessageBox box)
    {
        // The default Ok would ask for a next step, and this is the last one.
        box.RemoveButtons();
        box.AddButton("Finish tutorial", TutorialManager.StopTutorial);
        box.CloseAfterSelection = true;
    }

    void OnTurnStarted(BowlingTurn turn) => IsInContext = true;
    void OnRoundEnded(BowlingRound round) => IsInContext = true;
}
