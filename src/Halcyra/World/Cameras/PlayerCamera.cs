using System.Numerics;
using Halcyra.Devices;

namespace Halcyra.World;

/// <summary>A camera that players look through. It hangs on a handle, which is put to each point of view.</summary>
public class PlayerCamera : CameraInterface
{
    static PlayerCamera? main;

    /// <summary>The first one, unless somebody chose another.</summary>
    public static PlayerCamera? Main { get => main.OrNull(); set => main = value; }

    public Transform Handle { get; private set; } = null!;

    /// <summary>The one that moves this camera now.</summary>
    public PlayerCameraManager? Manager { get; set; }

    public void GoToPov(ViewInfo pov)
    {
        if (!VrManager.IsVrEnabled) Camera.FieldOfView = pov.Fov;
        Transform.LocalPosition = default;
        Transform.LocalRotation = VrManager.IsHeadLeading ? VrManager.GetHeadRotation() : Quaternion.Identity;
        Handle.SetPose(pov.Position, VrManager.IsHeadLeading ? pov.GyroOffset : pov.Rotation);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Handle = SceneObject.Create("PlayerCamera", Transform.Parent).Transform;
        Transform.SetParent(Handle);
        if (!main.Exists()) main = this;
    }

    protected override void OnRemoved()
    {
        base.OnRemoved();
        if (HalcyraCore.IsShuttingDown || !Handle.Exists()) return;
        if (!Object.IsLeaving && !Object.IsDestroyed) Transform.SetParent(Handle.Parent, keepWorld: true);
        Handle.Object.Destroy();
    }
}
