using System.Numerics;
using Halcyra.Devices;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Drawing;

namespace Brakka.Garage;

/// <summary>Puts the main camera where the active controller wants it, and leads over from one to the next. Without one it leaves the camera alone.</summary>
[TickPlace(800)] // After the car and all controllers have moved.
public class CarStageCameraManager : Component
{
    public float TransitionDuration = 0.5f;
    public Curve TransitionCurve = Curve.EaseInOut(0, 0, 1, 1);

    /// <summary>Takes the camera as soon as the stage is there.</summary>
    public bool ApplyDefaultController;
    public CarStageCameraController? DefaultCameraController;

    /// <summary>So much of what a wide screen shows from side to side, and from top to bottom, must be seen in every gap: the car.</summary>
    const float NarrowestView = 0.72f, LowestView = 0.5f;

    /// <summary>The part of the way to another gap that the car makes in a second.</summary>
    const float GapSpeed = 6;

    /// <summary>The part of the picture that menus leave free. The car stands in its middle, whatever the camera does.</summary>
    public Rectangle Gap = Rectangle.Whole;

    Rectangle shownGap = Rectangle.Whole;

    /// <summary>Players choose how wide a screen of 16 to 9 shows the world; cameras go by the height.</summary>
    float FieldOfView
    {
        get
        {
            const float wide = 9f / 16;
            float height = MathF.Max(NarrowestView * Screen.Height / (Screen.Width * shownGap.Width), LowestView * wide / shownGap.Height);
            return 2 * MathF.Atan(MathF.Tan(GraphicsManager.Fov / 2 * Maths.ToRadians) * MathF.Max(wide, height)) / Maths.ToRadians;
        }
    }

    CameraInterface? mainCamera;
    CameraPose transitionStart;
    double transitionStartTime = double.NegativeInfinity;

    public CarStageCameraController? Controller { get; private set; }

    /// <summary>With the new one, and the one before.</summary>
    public event Action<CarStageCameraController?, CarStageCameraController?>? OnCameraControllerChanged;

    /// <summary>None gives the camera back to whoever else moves it.</summary>
    public void SetCameraController(CarStageCameraController? next)
    {
        if (next == Controller) return;
        var previous = Controller;
        Controller = next;
        // Always from where the camera is now, also in the middle of another transition.
        if (mainCamera.Exists()) (transitionStart, transitionStartTime) = (new(mainCamera.Transform.Position, mainCamera.Transform.Rotation), Clock.Time);
        if (!next.Exists() && mainCamera.Exists()) mainCamera.Camera.Shift = default;
        OnCameraControllerChanged.InvokeEach(next, previous);
    }

    public void EndTransition() => transitionStartTime = double.NegativeInfinity;

    protected override void OnCreate() => CameraManager.Instance.BindMainCameraChanged(OnMainCameraChanged);

    protected override void OnStart()
    {
        // The managers may have looked for it before the scene's objects were there.
        if (!mainCamera.Exists()) CameraManager.Instance.SetMainCamera(Camera.Main);
        if (!ApplyDefaultController || !DefaultCameraController.Exists()) return;
        DefaultCameraController.TakeControl();
        EndTransition();
    }

    protected override void OnRemoved()
    {
        if (!HalcyraCore.IsShuttingDown) CameraManager.Instance.OrNull()?.UnbindMainCameraChanged(OnMainCameraChanged);
    }

    protected override void LateTick()
    {
        if (!mainCamera.Exists() || !Controller.Exists()) return;
        Controller.UpdateCamera(snap: false);
        float progress = (float)((Clock.Time - transitionStartTime) / TransitionDuration);
        var pose = progress >= 1 ? Controller.Pose : CameraPose.Lerp(transitionStart, Controller.Pose, TransitionCurve[progress]);
        mainCamera.Transform.SetPose(pose.Position, pose.Rotation);
        ShowGap(mainCamera.Camera);
    }

    void ShowGap(Camera camera)
    {
        shownGap = Rectangle.Lerp(shownGap, Gap, Clock.UnscaledDelta * GapSpeed);
        camera.Shift = shownGap.Center - new Vector2(0.5f);
        camera.FieldOfView = FieldOfView;
    }

    void OnMainCameraChanged(CameraInterface? camera) => mainCamera = camera;
}
