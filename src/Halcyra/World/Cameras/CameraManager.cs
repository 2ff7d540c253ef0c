using Runtime.Drawing;

namespace Halcyra.World;

public interface IMainCameraSubscriber
{
    /// <param name="camera">None when the last one is gone.</param>
    void OnMainCameraChanged(CameraInterface? camera);
}

public interface IActiveCameraSubscriber
{
    void OnActiveCameraChanged(CameraInterface camera);
}

/// <summary>
/// Knows every camera. One of them is the main camera, by its tag, and one is active: the others are switched off, and
/// it has the highest depth.
/// </summary>
public class CameraManager : Manager<CameraManager>
{
    public const string MainCameraTag = "MainCamera";

    /// <summary>Logs how many cameras went with the last scene.</summary>
    public bool EnableDebugging;

    readonly ConservativeLinkedList<CameraInterface> interfaces = new(useNodeHashing: true);
    readonly Subscription<IMainCameraSubscriber> mainCameraSubscription = new();
    readonly Subscription<IActiveCameraSubscriber> activeCameraSubscription = new();
    CameraInterface? mainCameraInterface, activeCamera;

    public CameraManager() => Interfaces = new(interfaces);

    public static event Action<CameraInterface?>? OnMainCameraChanged;
    public static event Action<CameraInterface>? OnActiveCameraChanged, OnCameraAdded, OnCameraRemoved;

    /// <summary>All of them, the oldest first.</summary>
    public ReadonlyConservativeLinkedList<CameraInterface> Interfaces { get; }

    /// <remarks>Cars in a scene file wake this manager before the scene's camera is there.</remarks>
    public Camera? MainCamera
    {
        get
        {
            if (!mainCameraInterface.Exists()) FindMainCamera();
            return mainCameraInterface.OrNull()?.Camera;
        }
        set => SetMainCamera(value);
    }

    public CameraInterface? MainCameraInterface { get => mainCameraInterface; set => SetMainCameraInterface(value); }
    public CameraInterface? ActiveCamera { get => activeCamera; set => SetActiveCamera(value); }

    /// <summary>One with a higher depth than the active camera takes its place.</summary>
    public void AddCameraInterface(CameraInterface? added)
    {
        if (!added.Exists() || interfaces.Contains(added)) return;
        interfaces.Add(added);
        OnCameraAdded.InvokeEach(added);
        if (!activeCamera.Exists() || added.Camera.Depth > activeCamera.Camera.Depth) SetActiveCamera(added);
    }

    public void RemoveCameraInterface(CameraInterface? removed)
    {
        if ((object?)removed is null || !interfaces.Remove(removed)) return;
        OnCameraRemoved.InvokeEach(removed);
        if (removed == mainCameraInterface) SetMainCameraInterface(null);
        if (removed != activeCamera && activeCamera.Exists()) return;
        CameraInterface? highest = null;
        foreach (var other in interfaces)
            if (other.Exists() && (!highest.Exists() || other.Camera.Depth >= highest.Camera.Depth)) highest = other;
        if (!highest.Exists()) activeCamera = null;
        SetActiveCamera(highest);
    }

    /// <summary>It takes the higher one of both depths, and the camera before is switched off.</summary>
    public void SetActiveCamera(CameraInterface? next)
    {
        if (!next.Exists() || next == activeCamera) return;
        if (activeCamera.Exists())
        {
            if (next.Camera.Depth <= activeCamera.Camera.Depth)
                (next.Camera.Depth, activeCamera.Camera.Depth) = (activeCamera.Camera.Depth, next.Camera.Depth);
            SetCameraEnabled(activeCamera, false);
        }
        activeCamera = next;
        SetCameraEnabled(next, true);
        OnActiveCameraChangedInternal();
    }

    public virtual void SetMainCamera(Camera? camera)
    {
        if (!camera.Exists()) return;
        var its = camera.Object.GetOrAdd<CameraInterface>();
        AddCameraInterface(its);
        SetMainCameraInterface(its);
    }

    /// <summary>After none, the first camera with the tag follows.</summary>
    public void SetMainCameraInterface(CameraInterface? next)
    {
        if (next == mainCameraInterface) return;
        mainCameraInterface = next;
        if (next.Exists()) next.Object.Tag = MainCameraTag;
        OnMainCameraChangedInternal();
        if (!mainCameraInterface.Exists()) FindMainCamera();
    }

    /// <summary>Calls at once if there is a main camera.</summary>
    public void BindMainCameraChanged(Action<CameraInterface?>? callback)
    {
        OnMainCameraChanged += callback;
        if (mainCameraInterface.Exists()) callback?.Invoke(mainCameraInterface);
    }

    public void UnbindMainCameraChanged(Action<CameraInterface?>? callback) => OnMainCameraChanged -= callback;

    /// <summary>Calls at once if there is an active camera.</summary>
    public void BindActiveCameraChanged(Action<CameraInterface>? callback)
    {
        OnActiveCameraChanged += callback;
        if (activeCamera.Exists()) callback?.Invoke(activeCamera);
    }

    public void UnbindActiveCameraChanged(Action<CameraInterface>? callback) => OnActiveCameraChanged -= callback;

    public void AddMainCameraSubscriber(IMainCameraSubscriber subscriber) => mainCameraSubscription.Add(subscriber);

    public void RemoveMainCameraSubscriber(IMainCameraSubscriber subscriber) => mainCameraSubscription.Remove(subscriber);

    /// <summary>Told at once if there is an active camera.</summary>
    public void AddActiveCameraSubscriber(IActiveCameraSubscriber subscriber)
    {
        ArgumentNullException.ThrowIfNull(subscriber);
        activeCameraSubscription.Add(subscriber);
        if (activeCamera.Exists()) subscriber.OnActiveCameraChanged(activeCamera);
    }

    public void RemoveActiveCameraSubscriber(IActiveCameraSubscriber subscriber)
    {
        ArgumentNullException.ThrowIfNull(subscriber);
        activeCameraSubscription.Remove(subscriber);
    }

    public virtual void SetCameraEnabled(CameraInterface cameraInterface, bool isEnabled) => cameraInterface.Object.IsActive = isEnabled;

    /// <summary>Brings the cameras along from scene to scene: those that went with the last one are forgotten.</summary>
    protected override void OnSceneChanged()
    {
        base.OnSceneChanged();
        int before = interfaces.Count;
        foreach (var gone in interfaces.Where(camera => !camera.Exists()).ToList()) interfaces.Remove(gone);
        if (EnableDebugging && before > interfaces.Count) Log($"Removed {before - interfaces.Count} camera interfaces.");
        FindMainCamera();
    }

    protected virtual void OnMainCameraChangedInternal()
    {
        mainCameraSubscription.SafeBroadcast(subscriber => subscriber.OnMainCameraChanged(mainCameraInterface));
        OnMainCameraChanged.InvokeEach(mainCameraInterface);
    }

    protected virtual void OnActiveCameraChangedInternal()
    {
        activeCameraSubscription.SafeBroadcast(subscriber => subscriber.OnActiveCameraChanged(activeCamera!));
        OnActiveCameraChanged.InvokeEach(activeCamera!);
    }

    void FindMainCamera() => SetMainCamera(Camera.Main);
}
