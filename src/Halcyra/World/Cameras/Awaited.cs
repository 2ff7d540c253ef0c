namespace Halcyra.World;

// Only as much as pawns need to build. Whoever lands the real class takes its lines out.

public abstract class CameraController : Component;

public class PlayerCameraManager : Component
{
    public virtual void SetController(Controller? newController) { }
}
