using Halcyra.Sessions;

namespace Halcyra.World;

/// <summary>What a player looks at, and from where.</summary>
public struct ViewTarget
{
    /// <summary>Without one the camera stays where it is.</summary>
    public Actor? Target;

    public PlayerState? Player;
    public ViewInfo Pov;

    /// <summary>Works out the point of view; without one it is that of the target itself.</summary>
    public CameraController? CameraController;
}
