using Halcyra.Devices;
using Halcyra.World;

namespace Halcyra.QuickLogic;

/// <summary>Presses the switch beside it while something other than its goal stops a beam.</summary>
[Needs(typeof(Button))]
public sealed class LightBarrier : Component
{
    public Laser Laser = null!;

    /// <summary>Where the beam ends while nobody is in its way.</summary>
    public SceneObject? Goal;

    protected override void Tick() => Get<Button>()!.Value = Laser.IsInterrupted && Laser.InterruptingSceneObject != Goal ? 1 : 0;
}

/// <summary>A look that lasts turns the switch beside it.</summary>
[Needs(typeof(Button))]
[Needs(typeof(GazeReceiver))]
public sealed class GazeSwitch : Component
{
    protected override void OnCreate() => Get<GazeReceiver>()!.OnGazeClick += Get<Button>()!.TestToggle;
}
