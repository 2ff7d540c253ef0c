namespace Brakka.Rules;

/// <summary>Some turns at the same pins: normally two, or one that takes all of them.</summary>
public sealed class BowlingRound
{
    readonly List<BowlingTurn> turns = [];

    /// <param name="number">From 1.</param>
    /// <param name="maxTurns">Below 1 there is no end.</param>
    public BowlingRound(BowlingScoreboard scoreboard, int number, int maxTurns)
    {
        (Scoreboard, Number, MaxTurns) = (scoreboard, number, maxTurns);
        CurrentTurn = CreateTurn();
    }

    public event Action<BowlingRound>? OnStarted, OnEnded;
    public event Action<BowlingTurn>? OnTurnStarted, OnTurnEnded;

    public BowlingScoreboard Scoreboard { get; }
    public int Number { get; }
    public int MaxTurns { get; }
    public bool HasUnlimitedTurns => MaxTurns < 1;
    public bool HasStarted { get; private set; }
    public bool HasEnded { get; private set; }
    public bool IsInProgress => HasStarted && !HasEnded;
    public IReadOnlyList<BowlingTurn> Turns => turns;
    public BowlingTurn CurrentTurn { get; private set; }

    /// <summary>What was scored while it was the current one.</summary>
    public int TotalScore { get; set; }

    /// <summary>False for a round that isn't the current one, or has already begun.</summary>
    public bool Start()
    {
        if (HasStarted || Scoreboard.CurrentRound != this) return false;
        HasStarted = true;
        OnStarted.InvokeEach(this);
        return true;
    }

    public bool End()
    {
        if (!IsInProgress || Scoreboard.CurrentRound != this) return false;
        HasEnded = true;
        OnEnded.InvokeEach(this);
        return true;
    }

    /// <summary>Goes on to the next turn, if there is one.</summary>
    public bool AdvanceTurn()
    {
        if (HasEnded || !HasUnlimitedTurns && turns.Count >= MaxTurns) return false;
        CurrentTurn = CreateTurn();
        return true;
    }

    BowlingTurn CreateTurn()
    {
        var turn = new BowlingTurn(this, turns.Count + 1);
        turn.OnStarted += started => OnTurnStarted.InvokeEach(started);
        turn.OnEnded += OnTurnEndedInternal;
        turns.Add(turn);
        return turn;
    }

    void OnTurnEndedInternal(BowlingTurn turn)
    {
        OnTurnEnded.InvokeEach(turn);
        if (!HasUnlimitedTurns && turn.Number == MaxTurns) End();
    }
}
