using System.Numerics;
using Halcyra.Devices;

namespace Halcyra.World;

/// <summary>On a pawn: works out where its player looks from. A new kind overrides <see cref="UpdatePose"/>.</summary>
public abstract class CameraController : Component
{
    public bool TakeCameraControlWhenPossessed = true;

    /// <summary>Leads over from the controller before, if there was one.</summary>
    public bool UseTransition = true;
    public ViewTargetTransitionSettings TransitionSettings = new();

    public Pawn Pawn { get; private set; } = null!;
    public Vector3 CameraPosition { get; protected set; }
    public Quaternion CameraRotation { get; protected set; } = Quaternion.Identity;

    /// <summary>Upright, in degrees.</summary>
    public float Fov { get; protected set; }

    /// <summary>What is ahead in a headset. None: where the camera heads.</summary>
    public Quaternion? GyroOffset { get; protected set; }

    public void TakeControl()
    {
        if (Pawn.Controller.OrNull()?.PlayerCameraManager.OrNull() is not { } manager) return;
        if (UseTransition && manager.ViewTarget.CameraController.Exists()) manager.SetViewTarget(GetViewTarget(), TransitionSettings);
        else manager.SetViewTarget(GetViewTarget());
    }

    /// <summary>The camera stays where it is until another controller takes it.</summary>
    public void ReleaseControl(Controller controller)
    {
        if (controller.PlayerCameraManager.OrNull() is not { } manager || manager.ViewTarget.CameraController != this) return;
        manager.SetViewTarget(manager.ViewTarget with { Target = null, CameraController = null });
    }

    public void SetPov(ViewInfo pov) => (CameraPosition, CameraRotation, Fov) = (pov.Position, pov.Rotation, pov.Fov);

    public virtual ViewInfo GetPov()
    {
        UpdatePose();
        return GyroOffset is { } ahead ? new(CameraPosition, CameraRotation, Fov, ahead) : new(CameraPosition, CameraRotation, Fov);
    }

    public virtual ViewTarget GetViewTarget() =>
        new() { Target = Pawn, Player = Pawn.Controller.OrNull()?.Player, Pov = GetPov(), CameraController = this };

    public abstract string GetId();

    /// <summary>The view was handed to this controller, or taken from it.</summary>
    public virtual void OnControlStarted() { }
    public virtual void OnControlEnded() { }

    protected override void OnCreate()
    {
        Fov = GraphicsManager.Fov;
        GraphicsManager.OnFovChanged += OnFovChanged;
        Pawn = Get<Pawn>()!;
        Pawn.OnPossessionChanged += OnPossessionChanged;
        Pawn.AddCameraController(this);
    }

    protected override void OnRemoved() => GraphicsManager.OnFovChanged -= OnFovChanged;

    protected virtual void OnFovChanged(float oldValue, float newValue) => Fov = newValue;

    protected virtual void UpdatePose() { }

    void OnPossessionChanged(Controller? newPossessor, Controller? previousPossessor)
    {
        if (previousPossessor.Exists()) ReleaseControl(previousPossessor);
        if (TakeCameraControlWhenPossessed && newPossessor.OrNull()?.Player.OrNull() is { IsLocalPlayer: true }) TakeControl();
    }
}
