using System.Numerics;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

public sealed class RaceGameRules : BrakkaGameRules
{
    /// <summary>0 leaves it to the mode.</summary>
    public int Laps;
}

/// <summary>Some laps from checkpoint to checkpoint. It ends when all humans are there; without humans, when all bots are.</summary>
public sealed class RaceGameMode : BrakkaGameMode
{
    /// <summary>Metres that cars come back beside each other.</summary>
    const float LaneWidth = 3.5f;

    public int Laps = 1;
    public int CheckpointScore = 25;

    /// <summary>For the first, the second and so on.</summary>
    public int[] FinishScores = [];

    RaceProgressTracker? tracker;

    public static new RaceGameMode? Instance => GameMode.Instance as RaceGameMode;

    public RaceGameState RaceGameState => (RaceGameState)GameState;

    protected override void OnCreate()
    {
        base.OnCreate();
        RaceGameState.Laps = GameRules is RaceGameRules { Laps: > 0 } rules ? rules.Laps : Laps;
        if (RaceGameState.Checkpoints.Count == 0) return;
        tracker = new(RaceGameState);
        tracker.OnCheckpointPassed += racer => racer.Score += CheckpointScore;
        tracker.OnFinished += racer => racer.Score += FinishScores.ElementAtOrDefault(racer.FinishPosition - 1);
    }

    protected override GameModeWorldSettings? GetGameModeWorldSettings(WorldSettings world) => world.GetGameModeSettings<RaceWorldSettings>();

    protected override void OnRoundStartingInternal()
    {
        base.OnRoundStartingInternal();
        tracker?.Reset();
    }

    protected override void Tick()
    {
        base.Tick();
        if (tracker is null || !RoundManager.HasGo) return;
        tracker.Update();
        if (HaveAllFinished(HumanPlayers.Count > 0 ? HumanPlayers : BotPlayers)) RoundManager.EndRound();
    }

    /// <summary>A wrecked racer goes on where he was last seen on the right way.</summary>
    protected override (Vector3 Position, Quaternion Rotation) GetSpawnPose(BrakkaPlayerState player)
    {
        if (player is not RacePlayerState { CheckpointsPassed: > 0 and var passed }) return base.GetSpawnPose(player);
        var gate = RaceGameState.Checkpoints[(passed - 1) % RaceGameState.Checkpoints.Count].Transform;
        var place = gate.Position;
        for (int lane = 1; lane <= 2 && !IsFree(place); lane++) place = gate.Position + gate.Right * (lane == 1 ? LaneWidth : -LaneWidth);
        return (place, gate.Rotation);
    }

    static bool HaveAllFinished(IReadOnlyList<PlayerState> players)
    {
        foreach (var player in players)
            if (player is RacePlayerState { HasFinished: false }) return false;
        return players.Count > 0;
    }
}
