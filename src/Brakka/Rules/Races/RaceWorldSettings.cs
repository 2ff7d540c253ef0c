using Brakka.Bots;
using Halcyra.Sessions;

namespace Brakka.Rules;

public sealed class RaceWorldSettings : GameModeWorldSettings
{
    /// <summary>The checkpoints lie below it, in their order. The last one is the finish.</summary>
    public Transform? CheckpointsRoot;

    /// <summary>The points of the racing line lie below it, for the computer's drivers.</summary>
    public WaypointCircuit? Path;

    Checkpoint[]? checkpoints;

    public IReadOnlyList<Checkpoint> GetCheckpoints() =>
        checkpoints ??= [.. CheckpointsRoot.OrNull()?.Children.Select(child => child.Object.Get<Checkpoint>()!) ?? []];
}
