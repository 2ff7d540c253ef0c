/*
 * Ties a camera to the manager's list for as long as the component lives: it registers on creation
 * and leaves on removal, whereupon the manager may choose another active camera.
 */
using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>On a camera: lets the <see cref="CameraManager"/> know of it.</summary>
[Needs(typeof(Camera))]
public class CameraInterface : Component
{
    public Camera Camera { get; private set; } = null!;

    public bool IsMainCamera => Camera == CameraManager.Instance.MainCamera;

    public void ForceActiveCamera() => CameraManager.Instance.SetActiveCamera(this);

    protected override void OnCreate()
    {
        // Set before registering, because the manager may compare its depth at once.
        Camera = Get<Camera>()!;
        CameraManager.Instance.AddCameraInterface(this);
    }

    protected override void OnRemoved()
    {
        if (!HalcyraCore.IsShuttingDown) CameraManager.Instance.OrNull()?.RemoveCameraInterface(this);
    }
}
