using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

/// <summary>Sees when a turn is over: the pins lie still, or all are down, or the driver has missed them.</summary>
public sealed class BowlingRoundEndTracker
{
    /// <summary>Seconds in which new pins may still settle, and that moved ones must lie still.</summary>
    const float PinSettleDuration = 1, PinLyingStillMinDuration = 0.5f;

    /// <summary>Slower pins don't count as moving.</summary>
    const float PinSqrVelocityThreshold = 0.5f, PinSqrAngularVelocityThreshold = 0.25f;

    /// <summary>Seconds to enjoy it.</summary>
    const float AllPinsFallenRoundEndDelay = 2;

    const double Never = double.PositiveInfinity;

    readonly BowlingPinMachine pinMachine;
    double turnStartTime, endTime, stillSince;
    bool hasEndedRound, havePinsMoved;

    public BowlingRoundEndTracker(BowlingGameMode mode)
    {
        pinMachine = mode.PinMachine;
        mode.OnBowlingPinAreaEntered += _ => StartEndTimer(mode.RoundEndDelay);
        mode.BowlingGameState.OnPlayerPawnChangedEvent += OnPlayerPawnChanged;
        pinMachine.OnPinFellOver += _ =>
        {
            if (pinMachine.TotalStandingPins == 0) StartEndTimer(AllPinsFallenRoundEndDelay);
        };
        mode.ScoreSystem.Scoreboard.OnTurnStarted += _ => ResetTracking();
        mode.ScoreSystem.Scoreboard.OnTurnEnded += _ => hasEndedRound = true;
        ResetTracking();
    }

    /// <summary>Once in each turn.</summary>
    public event Action? OnEndRound;

    public void ResetTracking()
    {
        (hasEndedRound, havePinsMoved) = (false, false);
        (turnStartTime, endTime, stillSince) = (Clock.Time, Never, Never);
    }

    /// <summary>The earliest end counts.</summary>
    public void StartEndTimer(float delay) => endTime = Math.Min(endTime, Clock.Time + delay);

    public void EndRound()
    {
        if (hasEndedRound) return;
        hasEndedRound = true;
        OnEndRound.InvokeEach();
    }

    /// <summary>Every frame, on the host.</summary>
    public void Update()
    {
        if (hasEndedRound) return;
        if (Clock.Time - turnStartTime >= PinSettleDuration) WatchPins();
        if (Clock.Time >= endTime) EndRound();
    }

    void WatchPins()
    {
        if (IsAnyPinMoving()) (havePinsMoved, stillSince) = (true, Never);
        else if (havePinsMoved && stillSince == Never) stillSince = Clock.Time;
        if (Clock.Time - stillSince >= PinLyingStillMinDuration) StartEndTimer(0);
    }

    bool IsAnyPinMoving()
    {
        foreach (var pin in pinMachine.Pins)
            if (pin.Rigidbody.Velocity.LengthSquared() >= PinSqrVelocityThreshold || pin.Rigidbody.AngularVelocity.LengthSquared() >= PinSqrAngularVelocityThreshold) return true;
        return false;
    }

    void OnPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        if (newPawn is DriverRagdoll driver) driver.OnLyingStill += () =>
        {
            if (!havePinsMoved) EndRound();
        };
    }
}
