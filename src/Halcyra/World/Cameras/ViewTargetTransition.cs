namespace Halcyra.World;

public enum ViewTargetBlendMethod { Lineair, Spherical }

public sealed class ViewTargetTransitionSettings
{
    /// <summary>Seconds; 0 switches at once.</summary>
    public float Duration = 1;

    public ViewTargetBlendMethod BlendMethod = ViewTargetBlendMethod.Spherical;

    /// <summary>How far the view has come, by the part of the time that has passed.</summary>
    public Curve Curve = Curve.EaseInOut(0, 0, 1, 1);
}

/// <summary>Leads a view from where it is to a controller, which may move meanwhile.</summary>
public sealed class ViewTargetTransition(PlayerCameraManager cameraManager, CameraController? nextController, ViewTargetTransitionSettings settings)
{
    double startTime;
    ViewInfo startPov;

    public ViewTargetTransition(PlayerCameraManager cameraManager, CameraController nextController)
        : this(cameraManager, nextController, nextController.TransitionSettings) { }

    /// <summary>It came to its end by itself.</summary>
    public event Action? OnCompleted;

    public PlayerCameraManager CameraManager => cameraManager;
    public CameraController? NextController => nextController;
    public ViewTargetTransitionSettings Settings => settings;
    public bool IsPlaying { get; private set; }

    /// <summary>The part of the time that has passed.</summary>
    public float Progress { get; private set; }

    public ViewInfo Pov { get; private set; }

    public void Start()
    {
        (startTime, startPov, Progress, IsPlaying) = (Clock.Time, cameraManager.ViewTarget.Pov, 0, true);
        Pov = startPov;
    }

    public void Update()
    {
        Progress = settings.Duration > 0 ? (float)Math.Clamp((Clock.Time - startTime) / settings.Duration, 0, 1) : 1;
        UpdatePov();
        if (Progress >= 1 || !nextController.Exists()) Complete();
    }

    /// <summary>Nobody is told.</summary>
    public void Stop() => IsPlaying = false;

    void UpdatePov()
    {
        if (nextController.Exists())
            Pov = ViewInfo.Lerp(startPov, nextController.GetPov(), settings.Curve[Progress], settings.BlendMethod == ViewTargetBlendMethod.Spherical);
    }

    void Complete()
    {
        IsPlaying = false;
        OnCompleted.InvokeEach();
    }
}
