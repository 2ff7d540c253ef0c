using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Sound;

namespace Brakka.Rules;

/// <summary>The place of a stunt.</summary>
public abstract class StuntWorldSettings : GameModeWorldSettings
{
    /// <summary>Whoever gets into one has left it.</summary>
    public PawnTrigger[] BoundaryTriggers = [];
}

/// <summary>A bowling lane for cars.</summary>
public sealed class BowlingWorldSettings : StuntWorldSettings
{
    /// <summary>A pin stands at each of its children.</summary>
    public Transform PinSpawnPoints = null!;

    /// <summary>None: that of the mode.</summary>
    public BowlingPin? PinTemplate;

    public SoundSource? AudienceCheerAudioSource;

    /// <summary>Switched on, the player looks from there.</summary>
    public SceneObject? BowlingPinsCamera;

    /// <summary>The end of the run-up, where the driver should let go.</summary>
    public PawnTrigger LaunchZoneTrigger = null!;

    /// <summary>All around the pins.</summary>
    public PawnTrigger BowlingPinAreaTrigger = null!;
}
