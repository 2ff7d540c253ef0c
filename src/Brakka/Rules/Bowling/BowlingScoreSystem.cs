namespace Brakka.Rules;

/// <summary>Makes turns and rounds of bowling out of the rounds of the match, each of which is one turn.</summary>
public abstract class BowlingScoreSystem : DataAsset
{
    /// <summary>There is nothing left to throw at.</summary>
    public bool StrikeEndsRound = true;

    public event Action? OnMatchEnded;

    public BowlingGameMode GameMode { get; private set; } = null!;
    public BowlingScoreboard Scoreboard { get; private set; } = null!;

    public virtual void Initialize(BowlingGameMode mode)
    {
        GameMode = mode;
        Scoreboard = CreateScoreboard();
        Scoreboard.OnTurnEnded += OnTurnEnded;
        Scoreboard.OnMatchEnded += EndMatch;
        mode.RoundManager.OnRoundStarted += OnGameModeRoundStarted;
        mode.RoundManager.OnRoundEnded += OnGameModeRoundEnded;
    }

    public void AddScore(int amount)
    {
        if (GameMode.BrakkaGameState.LocalPlayer.OrNull() is { } player) player.Score += amount;
        else Log.Error("Could not add score because the local player state could not be found.");
    }

    /// <summary>Starts the next turn of the round, if it has one.</summary>
    public bool AdvanceTurn() => Scoreboard.CurrentRound.AdvanceTurn() && Scoreboard.CurrentRound.CurrentTurn.Start();

    /// <summary>Starts the next round and its first turn.</summary>
    public bool AdvanceRound() => Scoreboard.AdvanceRound() && StartRound();

    /// <summary>After a whole round: what it brings beside the points of its pins.</summary>
    public virtual void AddRoundRewards(BowlingRound round) { }

    protected abstract BowlingScoreboard CreateScoreboard();

    void OnGameModeRoundStarted()
    {
        if (Scoreboard.HasMatchEnded) return;
        if (Scoreboard.CurrentRound.CurrentTurn.IsInProgress)
        {
            Scoreboard.CurrentRound.CurrentTurn.End();
            Log.Info("Forcefully ended current turn (results can be incomplete).");
        }
        if (!(Scoreboard.CurrentRound.HasStarted ? AdvanceTurn() || AdvanceRound() : StartRound())) EndMatch();
    }

    void OnGameModeRoundEnded()
    {
        if (Scoreboard.CurrentRound.CurrentTurn.IsInProgress) Scoreboard.CurrentRound.CurrentTurn.End();
    }

    bool StartRound() => Scoreboard.CurrentRound.Start() && Scoreboard.CurrentRound.CurrentTurn.Start();

    void OnTurnEnded(BowlingTurn turn)
    {
        if (StrikeEndsRound && turn.SpecialResult == BowlingSpecialResult.Strike) turn.Round.End();
    }

    void EndMatch() => OnMatchEnded.InvokeEach();
}
