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
    const float NarrowestView = 0.72f, LowestView = 0.69f;

    /// <summary>The part of the way to another gap that the car makes in a second.</summary>
    const float GapSpeed = 6;

    /// <summary>The part of the picture that menus leave free. The car stands in its middle, whatever the camera does.</summary>
    public Rectangle Gap = Rectangle.Whole;

    Rectangle shownGap = Rectangle.Whole;

    /// <summary>Half the height of what a screen of 16 to 9 shows, a metre ahead. Players choose how wide that is.</summary>
    static float WideView => MathF.Tan(GraphicsManager.Fov / 2 * Maths.ToRadians) * 9 / 16;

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
        shownGap = Rectangle.Lerp(shownGap, Gap with { Y = Gap.Y + GetLift() }, Clock.UnscaledDelta * GapSpeed);
        camera.Shift = shownGap.Center - new Vector2(0.5f);
        camera.FieldOfView = 2 * MathF.Atan(GetView(shownGap)) / Maths.ToRadians;
    }

    /// <summary>The same for the screen that there is: at least as much, and enough for the car to fit into the gap.</summary>
    static float GetView(Rectangle gap) =>
        WideView * MathF.Max(1, MathF.Max(NarrowestView * Screen.Height * 16 / (Screen.Width * gap.Width * 9), LowestView / gap.Height));

    /// <summary>A camera that looks over the car shows it lower. Where the gap has no room for that, the picture moves up.</summary>
    float GetLift()
    {
        float view = GetView(Gap), room = Gap.Height - LowestView * WideView / view;
        return MathF.Max(MathF.Tan(Controller!.Tilt * Maths.ToRadians) / (2 * view) - room, 0);
    }

    void OnMainCameraChanged(CameraInterface? camera) => mainCamera = camera;
}
