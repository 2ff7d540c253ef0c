/*
 * Keeps the headset, the gaze ray caster and the input modules in step with four things: the
 * console variables, the active camera, whether player input is processed and the current event
 * system. Changes to the VR and stereo switches or the camera run ApplySwitches, which sets the
 * wrapper and puts a GazeRaycaster on the player's camera. Tick reads that ray caster each time to
 * choose between gaze and the other input modules. LoadDevice runs one load at a time and can turn
 * VR on at its end.
 */
using System.Numerics;
using Halcyra.Controls;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Ui;

namespace Halcyra.Devices;

/// <summary>Switches a headset on, and lets the player point by looking while no window is open.</summary>
[InitialisedAtStart]
public sealed class VrManager : Manager<VrManager>
{
    static readonly BoolConVar enabled = new("vr_enabled", false, "Toggles VR.");
    static readonly BoolConVar stereoRender = new("vr_stereorender", true, "Toggles stereoscopic rendering.");
    static readonly BoolConVar headTracking = new("vr_headtracking", true, "Toggles head tracking.");
    static readonly FloatConVar gazeClickTime = new("vr_gazeclicktime", 1, "");
    static readonly FloatConVar maxGazeDistance = new("vr_maxgazedistance", 15, "The maximum distance over which the player can gaze.");
    /// <summary>
    /// Shorter than the gaze distance, so a GazeReceiver can be hit before it reacts: with the
    /// defaults, one hit at 10 m is entered but its gaze begins only once the camera comes within 7
    /// m.
    /// </summary>
    static readonly FloatConVar maxInteractionDistance = new("vr_maxgazeinteractiondistance", 7, "The distance from which the player can interact with gaze objects.");
    static readonly ConCommand loadDevice = new("vr_loaddevice", CmdLoadDevice, "<VR device name>", "Loads the provided VR device.");

    public VrSdkWrapper? VrSdkWrapperTemplate;

    VrSdkWrapper? wrapper;
    GazeRaycaster? gaze;
    Routine? loading;

    public static event Action<bool>? OnVrEnabledChanged, OnGyroEnabledChanged;

    public static bool IsVrEnabled { get => enabled.Value; set => enabled.Value = value; }
    public static bool IsStereoRendering { get => stereoRender.Value; set => stereoRender.Value = value; }
    public static bool IsHeadTrackingEnabled { get => headTracking.Value; set => headTracking.Value = value; }

    /// <summary>Seconds of a look that clicks.</summary>
    public static float GazeClickTime => gazeClickTime.Value;

    /// <summary>In metres.</summary>
    public static float MaxGazeDistance => maxGazeDistance.Value;
    public static float MaxGazeInteractionDistance => maxInteractionDistance.Value;

    /// <summary>The head leads the player's view.</summary>
    public static bool IsHeadLeading => IsVrEnabled && IsHeadTrackingEnabled;

    /// <summary>
    /// Without a manager or wrapper this is no rotation, which GazeInputModule reads as angles of 0
    /// and 0.
    /// </summary>
    public static Quaternion GetHeadRotation() => Instance.OrNull()?.wrapper.OrNull()?.GetHeadRotation() ?? Quaternion.Identity;

    /// <param name="onInitializationFinished">Hears whether the device has come up.</param>
    public static void LoadDevice(string deviceName, bool autoEnableVr, Action<bool>? onInitializationFinished = null)
    {
        // A refused call still answers its callback, with false and at once; the load under way
        // goes on.
        if (Instance.loading is { IsDone: false })
        {
            LogWarning($"Could not load VR device \"{deviceName}\" because another VR device is already being loaded.");
            onInitializationFinished?.Invoke(false);
            return;
        }
        Instance.loading = Instance.StartRoutine(Load(deviceName, autoEnableVr, onInitializationFinished));
    }

    static IEnumerator<Wait> Load(string deviceName, bool autoEnableVr, Action<bool>? onInitializationFinished)
    {
        bool isThere = Headset.Load(deviceName);
        // The result is already known here; the wait only puts enabling VR and the callback off by
        // a frame.
        yield return Wait.Frame;
        if (!isThere) LogWarning($"There is no VR device \"{deviceName}\". These are: {string.Join(", ", Headset.Devices)}");
        else if (autoEnableVr) IsVrEnabled = true;
        onInitializationFinished?.Invoke(isThere);
    }

    protected override void AwakeManager()
    {
        if (VrSdkWrapperTemplate.Exists()) wrapper = SceneObject.Instantiate(VrSdkWrapperTemplate, Transform);
        // These events are static or belong to static variables and so outlive this object:
        // OnRemoved must take back each handler added here.
        enabled.OnValueChanged += OnEnabledChanged;
        stereoRender.OnValueChanged += OnStereoRenderChanged;
        headTracking.OnValueChanged += OnHeadTrackingChanged;
        CameraManager.OnActiveCameraChanged += OnActiveCameraChanged;
    }

    /// <summary>
    /// The handlers hear only of later changes, so the values already set are applied once here.
    /// </summary>
    protected override void StartManager() => ApplySwitches();

    protected override void OnRemoved()
    {
        enabled.OnValueChanged -= OnEnabledChanged;
        stereoRender.OnValueChanged -= OnStereoRenderChanged;
        headTracking.OnValueChanged -= OnHeadTrackingChanged;
        CameraManager.OnActiveCameraChanged -= OnActiveCameraChanged;
        base.OnRemoved();
    }

    void OnEnabledChanged(bool old, bool isOn)
    {
        // Comes first, so that listeners find the wrapper and the ray caster already switched.
        ApplySwitches();
        OnVrEnabledChanged.InvokeEach(isOn);
    }

    void OnStereoRenderChanged(bool old, bool isOn) => ApplySwitches();
    /// <summary>
    /// ApplySwitches doesn't depend on head tracking; whoever needs it reads the property, as
    /// GvrWrapper does on each tick.
    /// </summary>
    void OnHeadTrackingChanged(bool old, bool isOn) => OnGyroEnabledChanged.InvokeEach(isOn);
    void OnActiveCameraChanged(CameraInterface camera) => ApplySwitches();

    void ApplySwitches()
    {
        if (wrapper.Exists())
        {
            // Follows VR alone: with stereo off the wrapper stays enabled and only its rendering
            // stops.
            wrapper.IsEnabled = IsVrEnabled;
            wrapper.SetVrEnabled(IsVrEnabled && IsStereoRendering);
        }
        // Made anew on each call, so it never stays behind on a camera that is no longer active.
        if (gaze.Exists()) gaze.Destroy();
        gaze = IsVrEnabled && CameraManager.Instance.OrNull()?.ActiveCamera.OrNull() is PlayerCamera camera ? camera.Object.Add<GazeRaycaster>() : null;
    }

    /// <summary>Either the mouse points, or the look.</summary>
    protected override void Tick()
    {
        if (EventSystem.Current.OrNull() is not { } events) return;
        bool looks = gaze.Exists() && InputManager.ProcessPlayerInput;
        var module = events.Get<GazeInputModule>();
        // Nothing to do if the gaze module's state already fits; a missing module counts as off,
        // so past this line it exists or is about to be added.
        if (looks == module.OrNull() is { IsEnabled: true }) return;
        if (looks && !module.Exists()) module = events.Object.Add<GazeInputModule>();
        var all = new List<InputModule>();
        events.Object.GetAll(all);
        // Reads as (other == module) == looks: when looking, only the gaze module is on; otherwise
        // it alone is off.
        foreach (var other in all) other.IsEnabled = other == module == looks;
    }

    static void CmdLoadDevice(string[] arguments)
    {
        if (arguments.Length == 1) LoadDevice(arguments[0], autoEnableVr: true);
        else loadDevice.PrintSyntaxError();
    }
}
