using Brakka.Garage;
using Halcyra.World;

namespace Brakka.World;

/// <summary>What a scene of the game says about itself.</summary>
public sealed class BrakkaWorldSettings : WorldSettings
{
    public CarStage? CarStage;
    public VictoryStage? VictoryStage;

    public static new BrakkaWorldSettings? Instance => WorldSettings.Instance as BrakkaWorldSettings;
}
