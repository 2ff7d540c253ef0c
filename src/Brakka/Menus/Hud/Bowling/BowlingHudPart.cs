/*
 * Mirrors a bowling match on the display and switches the buttons to what the player can do.
 * OnCreate ties it to the scoreboard, the pin machine and the change of pawn, then draws the
 * present state once, as the events only tell of later changes. The buttons follow one mode: Car
 * while he drives, DriverRagdoll while the driver is his pawn, None after a nudge or at the end of
 * a turn. Touch controls and key hints exclude each other, which is checked in every tick.
 */
using System.Globalization;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Controls;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Animation;
using Runtime.Ui;

namespace Brakka.Menus;

/// <summary>What a bowler sees: round, throw, score and pins, the angle at which the driver would leave, and what can be done now.</summary>
public sealed class BowlingHudPart : MatchHudPart
{
    /// <summary>Whose buttons are there.</summary>
    public enum ButtonMode { None, Car, DriverRagdoll }

    const string ShowParameter = "Show";
    const float ResultStayTime = 2.5f;

    public Label RoundText = null!, TurnText = null!, ScoreText = null!, TurnResultText = null!, ClearStreakText = null!;
    public Rect StreakBox = null!;
    public DriverEjectionAnglePicker AnglePicker = null!;
    public FloatingPinScoreText PinScoreTemplate = null!;

    /// <summary>For fingers only. The buttons come and go by their animators.</summary>
    public SceneObject InputRoot = null!;
    public Button EjectButton = null!, NudgeButton = null!, NitroButton = null!;
    public VirtualAnalogStick SteeringStick = null!;

    /// <summary>The same for keys and gamepads.</summary>
    public SceneObject Keys = null!, CarKeys = null!, DriverKeys = null!;

    /// <summary>The result of a turn can be read.</summary>
    public Listeners OnTurnEnded = new();

    BowlingArcadeScoreboard scoreboard = null!;
    ComponentPool<FloatingPinScoreText> pinScores = null!;
    DriverRagdoll? driver;
    /// <summary>
    /// Kept so that OnActivated can send it to the animators again.
    /// </summary>
    ButtonMode buttonMode;

    public static BowlingHudPart? Instance { get; private set; }

    /// <summary>
    /// Eject and nitro belong to the car, nudge to the driver. None hides all three and both sets
    /// of key hints.
    /// </summary>
    public void SetButtonMode(ButtonMode mode)
    {
        buttonMode = mode;
        SetButtonEnabled(EjectButton, mode == ButtonMode.Car);
        SetButtonEnabled(NitroButton, mode == ButtonMode.Car);
        SetButtonEnabled(NudgeButton, mode == ButtonMode.DriverRagdoll);
        (CarKeys.IsActive, DriverKeys.IsActive) = (mode == ButtonMode.Car, mode == ButtonMode.DriverRagdoll);
    }

    public static void SetButtonEnabled(Button button, bool isShown) => button.Get<Animator>()!.SetBool(ShowParameter, isShown);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        InputManager.Instance.OrNull()?.UiInputProcessor.AddUiBehaviours(EjectButton, NudgeButton, NitroButton);
        // Starts with ten texts and grows when more pins than that fall at about the same time.
        pinScores = new(new(startingCapacity: 10, autoExpand: true), null, PinScoreTemplate);
        InputRoot.IsActive = TurnResultText.Object.IsActive = false;
        // Without a bowling match nothing below is tied, and the scoreboard stays unset.
        if (BowlingGameState.Instance.OrNull() is not { } state) return;
        scoreboard = state.Scoreboard;
        scoreboard.OnRoundStarted += ShowRound;
        scoreboard.OnTurnStarted += ShowTurn;
        scoreboard.OnTurnEnded += ShowResult;
        scoreboard.OnScoreChanged += ShowScore;
        scoreboard.OnPinClearStreakChanged += ShowStreak;
        state.OnLocalPlayerPawnChangedEvent += OnPawnChanged;
        BowlingGameMode.Instance!.PinMachine.OnPinFellOver += ShowPinScore;
        // The Show methods read the scoreboard, so it has to be assigned before these calls.
        ShowRound(state.Round);
        ShowTurn(state.Turn);
        ShowScore(scoreboard.Score);
        ShowStreak(scoreboard.PinClearStreak);
        SetButtonMode(ButtonMode.Car);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        SetButtonMode(buttonMode);
    }

    protected override void Tick()
    {
        base.Tick();
        InputRoot.IsActive = InputManager.Instance.SupportsInputDevice(InputDeviceType.Touch);
        Keys.IsActive = !InputRoot.IsActive;
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        // A newer part may have taken the place already, and then it must stay.
        if (Instance == this) Instance = null;
        pinScores.Dispose();
    }

    /// <summary>
    /// Round 3 of 10 reads "3/10"; with unlimited rounds it is just "3".
    /// </summary>
    void ShowRound(BowlingRound round) => RoundText.Text = scoreboard.HasUnlimitedRounds ? NumberText.Of(round.Number) : $"{round.Number}/{scoreboard.MaxRounds}";
    void ShowTurn(BowlingTurn turn) => TurnText.Text = $"{turn.Number}/{turn.Round.MaxTurns}";
    void ShowScore(int score) => ScoreText.Text = NumberText.Of(score);

    void ShowStreak(int streak)
    {
        ClearStreakText.Text = string.Create(CultureInfo.InvariantCulture, $"x{streak}");
        // A streak that falls back to 0 is written as "x0", but without the pulse.
        if (streak > 0) Popping.Pulsate(StreakBox.Object, time: 0.4f, scale: 1.3f);
    }

    void ShowResult(BowlingTurn turn)
    {
        TurnResultText.Text = scoreboard.FormatTurnResult(turn);
        Popping.Show(TurnResultText.Object, ResultStayTime);
        SetButtonMode(ButtonMode.None);
        // Raised last, so listeners find the result written and the buttons gone.
        OnTurnEnded.Raise();
    }

    void ShowPinScore(BowlingPin pin)
    {
        var text = pinScores.GetNextComponent();
        text.Score = scoreboard.ScoreSettings.ScorePerPin;
        // Setting the pin also places the text over it, without waiting for the next LateTick.
        text.Pin = pin;
    }

    void OnPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        // Null for a car or any other pawn, so those never reach the nudge below.
        driver = newPawn as DriverRagdoll;
        SetButtonMode(newPawn is BrakkaCar ? ButtonMode.Car : driver.Exists() ? ButtonMode.DriverRagdoll : ButtonMode.None);
        // One nudge for each driver: after it the button goes, until the next change of pawn or
        // mode.
        if (driver.Exists()) driver.OnNudged += () => SetButtonMode(ButtonMode.None);
    }
}
