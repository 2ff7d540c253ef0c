using Brakka.Garage;
using Halcyra.World;

namespace Brakka.World;

/// <summary>Where the features of the game are on a car.</summary>
public sealed class BrakkaCarModel : CarModel
{
    /// <summary>Where the garage mounts parts.</summary>
    public PartAnchor[] PartAnchors = [];

    /// <summary>Where a flag rides along; without one it is the middle of the car.</summary>
    public Transform? FlagHolderTransform;

    /// <summary>Where a driver leaves the car that is shot out of it.</summary>
    public Transform? DriverEjectionTransform;

    /// <summary>The figure at the wheel.</summary>
    public SceneObject? Driver;
}
