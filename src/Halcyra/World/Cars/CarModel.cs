namespace Halcyra.World;

public class CarModel : VehicleModel
{
    /// <summary>Where the engine smokes and roars.</summary>
    public Transform? EngineTransform;

    /// <summary>The eyes of a driver inside.</summary>
    public Transform? FirstPersonViewpoint;

    /// <summary>Front left, front right, rear left, rear right: the differential and the handbrake rely on it.</summary>
    public Wheel[] Wheels = [];
}
