using Halcyra.Sessions;
using Runtime.Drawing;

namespace Halcyra.World;

/// <summary>
/// The eye of a controller: camera controllers take and give back its view, it leads from one to the next, and shakes
/// with hits. Several may share a camera; the one in control moves it.
/// </summary>
public class PlayerCameraManager : Component
{
    public ImpactShaker? Shaker;

    /// <summary>Takes control of the camera at its start if the player sits at this machine.</summary>
    public bool AutoTakeControl = true;

    /// <summary>Otherwise, or without a main camera, it is the default one.</summary>
    public bool UseMainCamera = true;
    public Camera? DefaultCamera;

    ViewTarget viewTarget;
    Controller? controller;

    /// <summary>The new one, then the one before.</summary>
    public event Action<ViewTarget, ViewTarget>? OnViewTargetChanged;
    public event Action<CameraController?, CameraController?>? OnCameraControllerChanged;

    public PlayerCamera? PlayerCamera { get; set; }
    public Camera? Camera { get => PlayerCamera.OrNull()?.Camera; set => SetCamera(value); }
    public Controller? Controller { get => controller; set => SetController(value); }
    public PlayerState? Player { get; private set; }

    /// <summary>The one under way.</summary>
    public ViewTargetTransition? Transition { get; set; }

    public ViewTarget ViewTarget => viewTarget;
    public bool IsControllingCamera => PlayerCamera.Exists() && PlayerCamera.Manager == this;

    public void TakeControl()
    {
        if (PlayerCamera.Exists()) PlayerCamera.Manager = this;
    }

    public void ReleaseControl()
    {
        if (IsControllingCamera) PlayerCamera!.Manager = null;
    }

    public void SetCamera(Camera? camera)
    {
        if (!camera.Exists()) return;
        if (camera.Get<PlayerCamera>().OrNull() is not { } player)
        {
            var plain = camera.Get<CameraInterface>();
            player = camera.Object.Add<PlayerCamera>();
            if (camera == CameraManager.Instance.MainCamera) CameraManager.Instance.SetMainCameraInterface(player);
            if (plain.Exists()) plain.Destroy();
        }
        PlayerCamera = player;
    }

    /// <summary>Only the actor: the rest of the view stays.</summary>
    public void SetViewTarget(Actor? target) => viewTarget.Target = target;

    public void SetViewTarget(ViewTarget newTarget)
    {
        var old = viewTarget;
        viewTarget = newTarget with { CameraController = old.CameraController };
        SetCameraController(newTarget.CameraController);
        foreach (var listener in Delegate.EnumerateInvocationList(OnViewTargetChanged)) listener(viewTarget, old);
    }

    /// <summary>Leads there from where the camera is.</summary>
    public void SetViewTarget(ViewTarget newTarget, ViewTargetTransitionSettings transitionSettings)
    {
        SetViewTarget(newTarget);
        if (transitionSettings.Duration <= 0) return;
        ResetPov();
        Transition = new(this, newTarget.CameraController, transitionSettings);
        Transition.Start();
    }

    /// <summary>It goes on from the present point of view.</summary>
    public void SetCameraController(CameraController? next)
    {
        var previous = viewTarget.CameraController;
        if (next == previous) return;
        previous.OrNull()?.OnControlEnded();
        viewTarget.CameraController = next;
        if (next.Exists())
        {
            next.SetPov(viewTarget.Pov);
            next.OnControlStarted();
        }
        OnCameraControllerChanged.InvokeEach(next, previous);
    }

    /// <summary>Hands the view to a controller on the target's own object.</summary>
    public void SetCameraController<T>(bool addIfNotPresent) where T : CameraController, new()
    {
        if (!viewTarget.Target.Exists()) return;
        var its = viewTarget.Target.Get<T>().OrNull() ?? (addIfNotPresent ? viewTarget.Target.Object.Add<T>() : null);
        if (its.Exists()) SetCameraController(its);
    }

    /// <summary>Looks from where the camera is.</summary>
    public void ResetPov()
    {
        if (Camera.Exists()) viewTarget.Pov = new(Camera.Transform.Position, Camera.Transform.Rotation, Camera.FieldOfView);
    }

    public void GoToPov(ViewInfo pov, bool applyShakes)
    {
        if (applyShakes && Shaker.Exists()) (pov.Position, pov.Rotation) = (pov.Position + Shaker.Position, pov.Rotation * Shaker.Rotation);
        PlayerCamera.OrNull()?.GoToPov(pov);
    }

    /// <summary>Once and for all.</summary>
    public virtual void SetController(Controller? newController)
    {
        if (controller.Exists() || !newController.Exists()) return;
        controller = newController;
        newController.OnPossessionChanged += OnPossessPawn;
        newController.OnPlayerSet += OnPlayerSet;
    }

    protected override void OnCreate()
    {
        SetCamera((UseMainCamera ? CameraManager.Instance.OrNull()?.MainCamera : null).OrNull() ?? DefaultCamera);
        if (!Shaker.Exists()) Shaker = SceneObject.Create("Shaker", Transform).Add<ImpactShaker>();
        ResetPov();
    }

    protected override void OnStart()
    {
        if (AutoTakeControl && controller.OrNull()?.Player.OrNull() is { IsLocalPlayer: true }) TakeControl();
    }

    protected override void LateTick()
    {
        if (Transition is not null) FollowTransition(Transition);
        else if (IsControllingCamera && viewTarget.Target.Exists())
        {
            UpdatePov();
            GoToPov(viewTarget.Pov, applyShakes: true);
        }
    }

    protected virtual void UpdatePov()
    {
        if (!viewTarget.Target.Exists()) return;
        var target = viewTarget.Target.Transform;
        viewTarget.Pov = viewTarget.CameraController.OrNull()?.GetPov() ?? new(target.Position, target.Rotation);
    }

    protected virtual void OnPossessPawn(Pawn? newPawn, Pawn? oldPawn) { }

    void OnPlayerSet(PlayerState? player) => Player = player;

    void FollowTransition(ViewTargetTransition transition)
    {
        transition.Update();
        viewTarget.Pov = transition.Pov;
        GoToPov(viewTarget.Pov, applyShakes: true);
        if (!transition.IsPlaying && Transition == transition) Transition = null;
    }
}
