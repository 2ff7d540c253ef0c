
namespace Halcyra.World;

/// <summary>Says where things are on a vehicle.</summary>
public class VehicleModel : Component
{
    /// <summary>The centre of mass.</summary>
    public Transform? Com;
}
