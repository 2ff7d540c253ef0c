/*
 * Runs the guided first bowling throw as eleven steps in a fixed order, with time faded to a stop
 * while the guide explains. The steps call SetPaused and SetAudible, which share one static time
 * scale, one fade routine and one holder for the time and sound holds. A turn that ends early
 * sends the guide straight to the last step, and OnEnded drops the scoreboard handler and both
 * holds.
 */
using Brakka.Progression;
using Brakka.Rules;

namespace Brakka.Menus;

/// <summary>Leads through the first throw. While the guide speaks, time stands still.</summary>
sealed class BowlingTutorial() : Tutorial("BOWLING", "BowlingMessages", BowlingSteps)
{
    const float FadeTime = 0.25f;

    /// <summary>
    /// Static fields are initialised in the order they are written, so this must stay above the
    /// array, whose last entry would otherwise be null.
    /// </summary>
    static readonly BowlingStep011 lastStep = new();

    static readonly TutorialStep[] BowlingSteps =
    [
        new BowlingStep001(), new BowlingStep002(), new BowlingStep003(), new BowlingStep004(), new BowlingStep005(), new BowlingStep006(),
        new BowlingStep007(), new BowlingStep008(), new BowlingStep009(), new BowlingStep010(), lastStep,
    ];

    static readonly object holder = new();
    static float timeScale = 1;
    static Routine? fade;

    BowlingScoreboard? scoreboard;

    /// <summary>Time comes to a stop or sets out again, and with it all that is heard.</summary>
    public static void SetPaused(bool isPaused, bool isSilent = true)
    {
        // Starts from the scale reached so far: a pause that comes while time is back at 0.4 fades
        // from 0.4 to 0 without a jump. Only the way back ends in LetTimeRun, so a pause keeps its
        // hold at 0.
        RoutineTools.StartRoutine(RoutineTools.MoveValue(timeScale, isPaused ? 0 : 1, FadeTime, TimeSpace.Unscaled, SetTimeScale, isPaused ? null : LetTimeRun), TutorialManager.Instance, ref fade);
        if (isPaused && isSilent) Restraint.Sound.Hold(holder);
        else if (!isPaused) SetAudible();
    }

    public static void SetAudible() => Restraint.Sound.Release(holder);

    protected internal override void OnStarted()
    {
        base.OnStarted();
        scoreboard = BowlingGameState.Instance.OrNull()?.Scoreboard;
        if (scoreboard.Exists()) scoreboard.OnTurnEnded += OnTurnEnded;
    }

    /// <summary>Without the lane there is nothing to explain.</summary>
    protected internal override void Update()
    {
        if (!BowlingGameState.Instance.Exists()) TutorialManager.StopTutorial();
    }

    protected internal override void OnEnded(bool isCompleted)
    {
        base.OnEnded(isCompleted);
        if (scoreboard.Exists()) scoreboard.OnTurnEnded -= OnTurnEnded;
        RoutineTools.StopRoutine(ref fade);
        // The stopped fade no longer gets to its own LetTimeRun, so the hold is released here.
        LetTimeRun();
        SetAudible();
    }

    /// <summary>Whatever was still to be said about it comes too late.</summary>
    static void OnTurnEnded(BowlingTurn turn)
    {
        if (TutorialManager.Step == lastStep) return;
        Log.Warning("Forcefully moving on to the last tutorial step because the turn was ended unexpectedly.");
        TutorialStep.CloseMessageBox();
        TutorialManager.SetStep(lastStep, forceContext: false);
        // Set after SetStep because the step's OnActivated clears the flag; set earlier, it would
        // be lost.
        lastStep.IsInContext = true;
    }

    static void SetTimeScale(float scale)
    {
        timeScale = scale;
        Restraint.Time.Hold(holder, scale);
    }

    static void LetTimeRun()
    {
        timeScale = 1;
        Restraint.Time.Release(holder);
    }
}
