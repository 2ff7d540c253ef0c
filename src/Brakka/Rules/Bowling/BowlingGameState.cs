using Brakka.Menus;
using Brakka.Progression;
using Brakka.World;
using Halcyra.Devices;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Sound;

namespace Brakka.Rules;

/// <summary>Shows a throw from the run-up to the pins, and leads to the next one or to the cards.</summary>
public sealed class BowlingGameState : StuntGameState
{
    readonly IntSyncVar totalFallenPins = new("Total fallen pins"), totalFallenPinsTurn = new("Total fallen pins (turn)");
    readonly BoolSyncVar isTurnEnding = new("Turn end pending");

    /// <summary>Seconds from the first pawn among the pins, and from the end of the turn.</summary>
    public float PinCameraActivationDelay = 1, ResultMenuActivationDelay = 3;

    public int MinPinsFallenForAudienceCheer = 8;

    /// <summary>So many pins in a turn make one great crash.</summary>
    public int MinPinsFallenForCrash = 5;
    public SoundClip[] CrashClips = [];

    /// <summary>It still pays when the scene goes, and the mode before this.</summary>
    BowlingArcadeScoreSystem scoreSystem = null!;

    Routine? pinFocusRoutine, turnEndRoutine;
    bool isShowingResults;

    public static new BowlingGameState? Instance => GameState.Instance as BowlingGameState;

    /// <summary>In the bowling round, and in its present turn.</summary>
    public int TotalFallenPins { get => totalFallenPins; set => totalFallenPins.Value = value; }
    public int TotalFallenPinsTurn { get => totalFallenPinsTurn; set => totalFallenPinsTurn.Value = value; }

    /// <summary>Somebody has got among the pins.</summary>
    public bool IsTurnEnding { get => isTurnEnding; set => isTurnEnding.Value = value; }

    /// <summary>A guide leads through this throw.</summary>
    public bool IsTutorialActive { get; set; }

    public BowlingArcadeScoreboard Scoreboard { get; private set; } = null!;
    public BowlingRound Round => Scoreboard.CurrentRound;
    public BowlingTurn Turn => Round.CurrentTurn;

    static BowlingWorldSettings? World => WorldSettings.Instance.OrNull()?.GetGameModeSettings<BowlingWorldSettings>();

    /// <summary>Only a whole bowling round counts.</summary>
    protected override bool IsMatchOver => Round.HasEnded;
    protected override bool IsMatchInProgress => false;

    protected override bool IsHudWanted => LocalPlayerState.OrNull()?.Controller.OrNull()?.Pawn.Exists() == true && !isShowingResults;

    public void RequestStartNextRound() => ScreenFade.Instance!.ChangeInTheDark(RoundManager.StartRound);

    public void PlayAudienceCheerSound()
    {
        if (World.OrNull()?.AudienceCheerAudioSource.OrNull() is { IsPlaying: false } cheer) cheer.Play();
    }

    /// <summary>Shows the pins from near by, or lets the player's own view come back.</summary>
    public void SetPinFocusCameraEnabled(bool enable)
    {
        pinFocusRoutine?.Stop();
        if (World.OrNull()?.BowlingPinsCamera.OrNull() is { } camera) camera.IsActive = enable;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetOnRoundChange = false;
        RegisterSyncVars(totalFallenPins, totalFallenPinsTurn, isTurnEnding);
        isTurnEnding.AddListener(isEnding =>
        {
            if (isEnding) FocusCameraOnPins();
        });
        totalFallenPinsTurn.AddListener(count =>
        {
            if (count >= MinPinsFallenForAudienceCheer) PlayAudienceCheerSound();
            if (count == MinPinsFallenForCrash && CrashClips.Length > 0 && World.OrNull() is { } lane) AudioManager.PlayClip3D(Chance.Pick(CrashClips), lane.PinSpawnPoints.Position, loop: false, minDistance: 15);
        });
    }

    protected override void OnStartClient()
    {
        scoreSystem = BowlingGameMode.Instance!.ScoreSystem;
        Scoreboard = (BowlingArcadeScoreboard)scoreSystem.Scoreboard;
        Scoreboard.OnRoundStarted += _ => ForgetResults();
        Scoreboard.OnTurnEnded += turn =>
        {
            if (turn.SpecialResult != BowlingSpecialResult.None) PlayAudienceCheerSound();
        };
        base.OnStartClient();
    }

    protected override void LoadHudParts()
    {
        base.LoadHudParts();
        HudManager.Instance.OrNull()?.ActivateHudPart<BowlingHudPart>();
    }

    protected override void OnRoundStartedInternal()
    {
        base.OnRoundStartedInternal();
        isShowingResults = false;
        turnEndRoutine?.Stop();
        SetPinFocusCameraEnabled(false);
    }

    protected override void OnLocalPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        base.OnLocalPlayerPawnChanged(player, newPawn, oldPawn);
        if (newPawn is BrakkaCar car) car.OnDeath += _ => LocalCamera.OrNull()?.LookAt(car);
    }

    /// <summary>One sees it.</summary>
    protected override void ShowPlayerDeathNotification(BrakkaPlayerState receiver, BrakkaPlayerState? instigator, DeathFlags flags) { }

    protected override void StartPostRoundFlow()
    {
        turnEndRoutine?.Stop();
        turnEndRoutine = StartRoutine(FollowTurnEnd());
    }

    protected override void AddMatchRewards(PlayerProgression progression)
    {
        int scoreBefore = Round.TotalScore;
        scoreSystem.AddRoundRewards(Round);
        progression.AddLateXp(Round.TotalScore - scoreBefore);
    }

    void FocusCameraOnPins()
    {
        pinFocusRoutine?.Stop();
        pinFocusRoutine = StartRoutine(FocusSoon());

        IEnumerator<Wait> FocusSoon()
        {
            yield return Wait.Seconds(PinCameraActivationDelay);
            SetPinFocusCameraEnabled(true);
        }
    }

    /// <summary>First the player reads how he did.</summary>
    IEnumerator<Wait> FollowTurnEnd()
    {
        yield return Wait.Seconds(ResultMenuActivationDelay);
        MenuManager.DeactivateMenus();
        if (!Round.HasEnded)
        {
            RequestStartNextRound();
            yield break;
        }
        isShowingResults = true;
        SettleMatch();
        StatsManager.LocalPlayerTracker?.Progression.BeginBefore(RewardStorage.Rewards.Sum(reward => reward.Xp)); // The pins paid twice, and count up once.
        ShowResults();
    }

    /// <summary>Perhaps an ad, and then the cards.</summary>
    void ShowResults()
    {
        SetPinFocusCameraEnabled(false);
        BowlingGameMode.Instance!.DestroySpawnedPawns();
        var pause = new AdDisplay();
        pause.OnContinue += () => ShowMenu<MatchSummaryMenu>();
        pause.Show();
    }
}
