using Brakka.Garage;
using Halcyra.World;
using Runtime.Drawing;

namespace Brakka.World;

/// <summary>What a scene of the game says about itself.</summary>
public sealed class BrakkaWorldSettings : WorldSettings
{
    public CarStage? CarStage;
    public VictoryStage? VictoryStage;

    /// <summary>What its ground gives off under tyres that slide, behind those that roll, and where a car comes down. Without them it is asphalt.</summary>
    public ParticleEffect? SlidingDust, RollingDust, LandingDust;

    public static new BrakkaWorldSettings? Instance => WorldSettings.Instance as BrakkaWorldSettings;
}
