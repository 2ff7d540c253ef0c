/*
 * Runs a match of throws by wiring other objects together. OnCreate sets up the tutorial, then the
 * pin machine, then the scoring that listens to it. From then on scoreboard events tell the
 * machine when to put pins up, its counts flow into BowlingGameState, and both the scoreboard and
 * the round end tracker end a throw through DisqualifyPlayer. While a tutorial is active the round
 * has no time limit.
 */
using Brakka.Progression;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>The driver is the ball. Each round of the match is one throw; two of them at the same pins are a bowling round.</summary>
[InitialisedAtStart]
public sealed class BowlingGameMode : StuntGameMode
{
    const string TutorialId = "BOWLING";

    static readonly ConCommand endMatch = new("sv_match_end", () => Instance.OrNull()?.ScoreSystem.Scoreboard.EndMatch(), "Ends the match.", ConFlags.Development);

    /// <summary>Seconds from the first pawn among the pins to the end of the turn.</summary>
    public float RoundEndDelay = 10;

    /// <summary>For lanes that have none of their own.</summary>
    public BowlingPin? PinTemplate;

    public BowlingArcadeScoreSystem ArcadeScoreSystemTemplate = null!;

    BowlingRoundEndTracker roundEndTracker = null!;

    public event Action<Pawn>? OnBowlingPinAreaEntered;

    public static new BowlingGameMode? Instance => GameMode.Instance as BowlingGameMode;

    public BowlingWorldSettings? BowlingWorldSettings => WorldSettings as BowlingWorldSettings;
    public BowlingGameState BowlingGameState => (BowlingGameState)GameState;
    public BowlingPinMachine PinMachine { get; private set; } = null!;
    public BowlingArcadeScoreSystem ScoreSystem { get; private set; } = null!;

    /// <summary>The empty cars and those who have left them.</summary>
    public void DestroySpawnedPawns()
    {
        // Walks a copy, so that the list of pawns may shrink while they are destroyed.
        foreach (var pawn in GameState.Pawns.ToArray()) DestroyPawn(pawn);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        AutoRespawnPlayers = false;
        SetUpTutorial();
        // The lambda reads ScoreSystem when it is called, which must be after SetUpScoring below
        // has filled it.
        RoundManager.AddRoundStartSafeguard(() => !ScoreSystem.Scoreboard.HasMatchEnded);
        PinMachine = new(this);
        PinMachine.OnTotalFallenPinsChanged += count => BowlingGameState.TotalFallenPins = count;
        PinMachine.OnTotalFallenPinsChangedTurn += count => BowlingGameState.TotalFallenPinsTurn = count;
        // Needs PinMachine to be there, since ScoreSystem.Initialize subscribes to its
        // OnPinFellOver.
        SetUpScoring();
        roundEndTracker = new(this);
        roundEndTracker.OnEndRound += DisqualifyPlayer;
        if (BowlingWorldSettings.Exists()) BowlingWorldSettings.BowlingPinAreaTrigger.OnPawnEntered += OnBowlingPinAreaEnteredInternal;
    }

    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings world) => world.GetGameModeSettings<BowlingWorldSettings>();

    protected override Pawn? CreatePlayerPawn(PlayerInfo player)
    {
        var pawn = base.CreatePlayerPawn(player);
        if (pawn is not BrakkaCar car) return pawn;
        car.HasInfiniteNitro = true;
        if (BowlingGameState.IsTutorialActive && car.DriverEjector.Exists()) car.DriverEjector.IsEnabled = false; // Until the guide says so.
        return car;
    }

    protected override void OnRoundStartingInternal()
    {
        base.OnRoundStartingInternal();
        DestroySpawnedPawns();
    }

    protected override void OnRoundStartedInternal()
    {
        base.OnRoundStartedInternal();
        if (BowlingGameState.IsTutorialActive) TutorialManager.StartTutorial(TutorialId, ignoreIfAlreadyCompleted: false);
    }

    protected override void Tick()
    {
        base.Tick();
        if (RoundManager.IsRoundInProgress) roundEndTracker.Update();
    }

    /// <summary>What falls from now on falls too late.</summary>
    protected override void OnRoundEndedInternal()
    {
        base.OnRoundEndedInternal();
        // A frozen pin skips the fall check in its Tick, so it brings no points between turns;
        // Reposition lifts the freeze.
        PinMachine.SetPinStatesFrozen(true);
        BowlingGameState.IsTurnEnding = false;
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        // The event belongs to TutorialManager itself, not to this mode, and would go on calling a
        // mode that has been removed.
        TutorialManager.OnTutorialStopped -= OnTutorialStopped;
    }

    void SetUpTutorial()
    {
        // A tutorial that is unknown or already completed leaves this an ordinary throw, with its
        // time limit and the usual countdown.
        BowlingGameState.IsTutorialActive = TutorialManager.GetTutorial(TutorialId) is { } tutorial && !tutorial.HasBeenCompleted();
        if (BowlingGameState.IsTutorialActive) RoundManager.CountdownDuration++;
        RoundManager.HasTimeLimit = !BowlingGameState.IsTutorialActive;
        TutorialManager.OnTutorialStopped += OnTutorialStopped;
    }

    void SetUpScoring()
    {
        ScoreSystem = ArcadeScoreSystemTemplate.Copy();
        ScoreSystem.Initialize(this);
        var scoreboard = ScoreSystem.Scoreboard;
        scoreboard.OnRoundStarted += _ => PinMachine.SetupForNewRound();
        scoreboard.OnTurnStarted += turn =>
        {
            // Turn 1 is left to OnRoundStarted, which puts up the full set; a later turn hides the
            // fallen pins and sets the others straight.
            if (turn.Number > 1) PinMachine.SetupForNewTurn();
        };
        scoreboard.OnTurnEnded += _ => DisqualifyPlayer();
        scoreboard.OnMatchEnded += () => Log.Info("Match ended.");
    }

    void OnBowlingPinAreaEnteredInternal(Pawn pawn)
    {
        // A pawn that gets there outside a round must not start the end of a turn, for
        // IsTurnEnding also sends the camera to the pins.
        if (!RoundManager.IsRoundInProgress) return;
        BowlingGameState.IsTurnEnding = true;
        OnBowlingPinAreaEntered.InvokeEach(pawn);
    }

    /// <summary>From now on the clock runs.</summary>
    void OnTutorialStopped(Tutorial tutorial)
    {
        BowlingGameState.IsTutorialActive = false;
        if (BowlingGameState.LocalCar.OrNull()?.DriverEjector.OrNull() is { } ejector) ejector.IsEnabled = true;
        // A limit that is already on keeps its end time. Otherwise it is switched on and the end
        // time set anew, as the round has run without one so far.
        if (RoundManager.HasTimeLimit) return;
        RoundManager.HasTimeLimit = true;
        RoundManager.ResetRoundEndTime();
    }
}
