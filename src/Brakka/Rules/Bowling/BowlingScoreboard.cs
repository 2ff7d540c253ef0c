namespace Brakka.Rules;

/// <summary>The rounds of a match and what they brought.</summary>
public abstract class BowlingScoreboard : DataAsset
{
    const int TurnsPerRound = 2;

    readonly List<BowlingRound> rounds = [];
    BowlingRound? currentRound;

    public event Action<BowlingRound>? OnRoundStarted, OnRoundEnded;
    public event Action<BowlingTurn>? OnTurnStarted, OnTurnEnded;
    public event Action<int>? OnScoreChanged;
    public event Action? OnMatchEnded;

    public bool HasMatchEnded { get; private set; }

    /// <summary>0 for a match without end.</summary>
    public int MaxRounds { get; set; }
    public bool HasUnlimitedRounds => MaxRounds <= 0;

    /// <summary>Of the whole match.</summary>
    public int Score { get; private set; }

    public BowlingRound CurrentRound => currentRound ??= CreateRound();

    /// <summary>What such a result brings beside its pins.</summary>
    public abstract int GetSpecialScore(BowlingSpecialResult result);

    /// <summary>What the player reads after a turn.</summary>
    public abstract string FormatTurnResult(BowlingTurn turn);

    /// <summary>Goes on to the next round, if there is one.</summary>
    public bool AdvanceRound()
    {
        if (HasMatchEnded || !HasUnlimitedRounds && rounds.Count >= MaxRounds) return false;
        CurrentRound.End();
        currentRound = CreateRound();
        return true;
    }

    public void AddScore(int amount)
    {
        Score += amount;
        CurrentRound.TotalScore += amount;
        OnScoreChanged.InvokeEach(Score);
    }

    /// <summary>For good: no round begins any more.</summary>
    public void EndMatch()
    {
        if (HasMatchEnded) return;
        if (CurrentRound.CurrentTurn.IsInProgress) CurrentRound.CurrentTurn.End();
        CurrentRound.End();
        HasMatchEnded = true;
        OnMatchEnded.InvokeEach();
    }

    /// <summary>Looks at the pins as the turn ends.</summary>
    protected internal virtual void FillTurnResults(BowlingTurn turn)
    {
        if (BowlingGameMode.Instance.OrNull() is not { } mode) return;
        var (state, pins) = (mode.BowlingGameState, mode.PinMachine);
        (turn.PinMask, turn.FallenPins, turn.TotalFallenPins) = (pins.GetPinMask(), state.TotalFallenPinsTurn, state.TotalFallenPins);
        if (state.TotalFallenPins == pins.Pins.Count) turn.SpecialResult = turn.Number == 1 ? BowlingSpecialResult.Strike : BowlingSpecialResult.Spare;
    }

    BowlingRound CreateRound()
    {
        var round = new BowlingRound(this, rounds.Count + 1, TurnsPerRound);
        round.OnStarted += started => OnRoundStarted.InvokeEach(started);
        round.OnEnded += ended => OnRoundEnded.InvokeEach(ended);
        round.OnTurnStarted += turn => OnTurnStarted.InvokeEach(turn);
        round.OnTurnEnded += turn => OnTurnEnded.InvokeEach(turn);
        rounds.Add(round);
        return round;
    }
}
