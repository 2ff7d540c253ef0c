/*
 * Turns the cars' positions and their entries into checkpoints into one number per racer:
 * checkpoints passed, plus a fraction of the way to the next. The constructor listens to the
 * game's checkpoints and measures the legs, so they must be there before it runs. Update refreshes
 * only the fraction, while OnCarEnteredCheckpoint raises the whole part and reports laps and
 * finishes. Reset belongs before a race, as it clears the finish count and every racer's progress.
 */
using System.Numerics;
using Brakka.World;

namespace Brakka.Rules;

/// <summary>On the host: follows every racer from checkpoint to checkpoint. One that is left out has to be driven to again.</summary>
public sealed class RaceProgressTracker
{
    /// <summary>Seconds between two looks at how far everybody is on the way to the next checkpoint.</summary>
    const float UpdateInterval = 0.5f;

    readonly RaceGameState game;

    /// <summary>Metres from the checkpoint before each one.</summary>
    readonly float[] legs;

    double lastUpdate;
    int finished;

    public RaceProgressTracker(RaceGameState game)
    {
        this.game = game;
        // The index wraps backwards: with 4 checkpoints, leg 0 runs from checkpoint (0 + 3) % 4 =
        // 3, the finish of the lap before.
        legs = [.. Checkpoints.Select((checkpoint, i) => Distance(checkpoint.Transform, Checkpoints[(i + Checkpoints.Count - 1) % Checkpoints.Count].Transform))];
        foreach (var checkpoint in Checkpoints) checkpoint.OnCarEntered += OnCarEnteredCheckpoint;
    }

    public event Action<RacePlayerState>? OnCheckpointPassed, OnLapCompleted, OnFinished;

    IReadOnlyList<Checkpoint> Checkpoints => game.Checkpoints;

    public void Reset()
    {
        finished = 0;
        foreach (var player in game.Players) (player as RacePlayerState).OrNull()?.BeginRace();
    }

    public void Update()
    {
        if (Clock.Time - lastUpdate < UpdateInterval) return;
        lastUpdate = Clock.Time;
        foreach (var player in game.Players)
        {
            if (player is not RacePlayerState { HasFinished: false } racer || racer.Car.OrNull() is not { } car) continue;
            int next = racer.CheckpointsPassed % Checkpoints.Count;
            float done = 1 - Distance(car.Transform, Checkpoints[next].Transform) / legs[next];
            // With 30 of 120 metres left and 5 passed, progress is 5.75. The cap of 0.99 matters
            // because CheckpointsPassed cuts off the fraction: a full 1 would count a checkpoint
            // that nobody entered.
            racer.SetProgress(racer.CheckpointsPassed + Math.Clamp(done, 0, 0.99f), 0);
        }
    }

    void OnCarEnteredCheckpoint(BrakkaCar car, Checkpoint checkpoint)
    {
        if (!game.RoundManager.IsRoundInProgress || car.Player is not RacePlayerState { HasFinished: false } racer) return;
        if (checkpoint != Checkpoints[racer.CheckpointsPassed % Checkpoints.Count]) return;
        int passed = racer.CheckpointsPassed + 1;
        bool isThere = passed == game.Laps * Checkpoints.Count;
        // The place is given out only at the last checkpoint: with 3 laps of 4 that is the 12th.
        // Progress is set before the events, so their listeners see the new state.
        racer.SetProgress(passed, isThere ? ++finished : 0);
        OnCheckpointPassed.InvokeEach(racer);
        if (passed % Checkpoints.Count == 0)
        {
            // Comes before the event, so that listeners find the lap's time in the list.
            racer.CompleteLap();
            OnLapCompleted.InvokeEach(racer);
        }
        if (isThere) OnFinished.InvokeEach(racer);
    }

    static float Distance(Transform a, Transform b) => Vector3.Distance(a.Position, b.Position);
}
