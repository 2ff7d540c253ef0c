namespace Brakka.Rules;

public enum BowlingSpecialResult { None, Spare, Strike }

/// <summary>One throw.</summary>
/// <param name="number">Within its round, from 1.</param>
public sealed class BowlingTurn(BowlingRound round, int number)
{
    public event Action<BowlingTurn>? OnStarted, OnEnded;

    public BowlingRound Round => round;
    public int Number => number;
    public bool HasStarted { get; private set; }
    public bool HasEnded { get; private set; }
    public bool IsInProgress => HasStarted && !HasEnded;

    // These come with its end.

    /// <summary>A bit for each pin that stands.</summary>
    public uint PinMask { get; set; }

    /// <summary>Those of this turn, and those of its round until now.</summary>
    public int FallenPins { get; set; }
    public int TotalFallenPins { get; set; }
    public BowlingSpecialResult SpecialResult { get; set; }

    bool IsCurrent => round.IsInProgress && round.CurrentTurn == this;

    public bool Start()
    {
        if (!IsCurrent) return Refuse("Tried to start a turn on a round with an incompatible state.");
        if (HasStarted) return Refuse("Tried to restart a turn.");
        HasStarted = true;
        OnStarted.InvokeEach(this);
        return true;
    }

    public bool End()
    {
        if (!IsCurrent) return Refuse("Tried to end a turn on a round with an incompatible state.");
        if (!IsInProgress) return Refuse("Tried to end a turn that has already ended.");
        round.Scoreboard.FillTurnResults(this);
        HasEnded = true;
        OnEnded.InvokeEach(this);
        return true;
    }

    static bool Refuse(string why)
    {
        Log.Warning(why);
        return false;
    }
}
