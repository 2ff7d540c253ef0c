/*
 * Keeps what a race needs beyond the common game state: a synced lap count, and the checkpoints
 * and racing line that OnCreate reads from the world's race settings. The ranking follows the
 * racers' progress: each RacePlayerState that is added gets a listener, and any change of its
 * progress calls UpdateRankings, which orders players by CompareRankings.
 */
using Brakka.Bots;
using Brakka.Menus;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;

namespace Brakka.Rules;

public sealed class RaceGameState : BrakkaGameState
{
    readonly IntSyncVar laps = new("Laps");

    public static new RaceGameState? Instance => GameState.Instance as RaceGameState;

    public int Laps { get => laps; set => laps.Value = value; }

    /// <summary>In their order; the last one ends the lap.</summary>
    public IReadOnlyList<Checkpoint> Checkpoints { get; private set; } = [];

    /// <summary>The points of the racing line lie below it.</summary>
    public WaypointCircuit? Path { get; private set; }

    public override string Objective => "Be the first to finish!";

    /// <summary>The one that the racer is in, counted from 1.</summary>
    public int GetLap(RacePlayerState racer) => Checkpoints.Count == 0 ? 1 : Math.Min(racer.CheckpointsPassed / Checkpoints.Count + 1, Laps);

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterSyncVar(laps);
        // Without settings the checkpoints stay an empty list and the path null. GetLap then
        // answers 1 instead of dividing by zero.
        if (WorldSettings.Instance.OrNull()?.GetGameModeSettings<RaceWorldSettings>().OrNull() is not { } settings)
        {
            Log.Warning("No race world settings found.");
            return;
        }
        (Checkpoints, Path) = (settings.GetCheckpoints(), settings.Path);
    }

    protected override void LoadHudParts()
    {
        base.LoadHudParts();
        HudManager.Instance.OrNull()?.ActivateHudPart<RaceHudPart>();
    }

    protected override void OnPlayerStateAdded(PlayerState player)
    {
        base.OnPlayerStateAdded(player);
        if (player is RacePlayerState racer) racer.OnProgressChanged += _ => UpdateRankings();
    }

    /// <summary>Those who have finished come first, then whoever is farther.</summary>
    protected override int CompareRankings(BrakkaPlayerState first, BrakkaPlayerState second)
    {
        if (first is not RacePlayerState one || second is not RacePlayerState other) return base.CompareRankings(first, second);
        if (one.HasFinished && other.HasFinished) return one.FinishPosition.CompareTo(other.FinishPosition);
        // The operands are swapped so that the greater progress sorts first: 7.4 against 5.9 gives
        // a negative result, and the racer with 7.4 leads. Equal progress falls through to the
        // base order.
        if (one.RaceProgress != other.RaceProgress) return other.RaceProgress.CompareTo(one.RaceProgress);
        return base.CompareRankings(first, second);
    }
}
