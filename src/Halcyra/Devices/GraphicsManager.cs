/*
 * Applies the display settings to the screen and the cameras, and polls the screen for changes.
 * Most settings live in console variables: the static properties only read and write them, and
 * their change callbacks pass a new value on to the frame cap, the cameras or the listeners.
 * Waking applies the stored caps and tells the first orientation, and starting tells the first
 * render area. After that each tick compares the screen with the size and edges remembered last,
 * and a difference runs through orientation, render area and size in that order.
 */
using System.Globalization;
using System.Numerics;
using Halcyra.World;
using Runtime.Devices;

namespace Halcyra.Devices;

public enum HcScreenOrientation { Landscape, Portrait }

/// <summary>Keeps the display settings, and tells when the screen changes: before anybody else ticks, so that the same picture fits.</summary>
[InitialisedAtStart]
[TickPlace(-950)]
public class GraphicsManager : Manager<GraphicsManager>
{
    const float FrameRateUpdateInterval = 0.5f;

    /// <summary>In metres. Nearer, and what lies far off could no longer be told apart.</summary>
    const float NearestClip = 0.01f;

    /// <summary>By how much a screen may be too wide and still count as upright.</summary>
    const float AspectTolerance = 0.01f;

    public static readonly LogCategory Lc = new("graphics", "Graphics");

    /// <summary>
    /// Without a manager the value is only stored, and AwakeManager applies it later.
    /// </summary>
    static readonly BoolConVar limitFps =
        new("g_fpslimit", true, "Toggles FPS limiting.", ConFlags.Archive, (_, limit) => Instance.OrNull()?.SetLimitFps(limit));

    /// <summary>
    /// The variable holds the new value by the time this runs, so without forceUpdate SetMaxFps
    /// would see no difference and return. SetMaxFps writes the variable again, which ends only
    /// because an unchanged value doesn't call back.
    /// </summary>
    static readonly IntConVar maxFps =
        new("g_fpsmax", 120, "The maximum FPS.", ConFlags.Archive, (_, max) => Instance.OrNull()?.SetMaxFps(max, forceUpdate: true));

    /// <summary>
    /// Only tells its listeners: FitCamera sets the clipping distances and the viewport, not the
    /// angle.
    /// </summary>
    static readonly FloatConVar fov = new("g_fov", 90, "The field of view.", onChanged: (previous, now) => OnFovChanged.InvokeEach(previous, now));
    /// <summary>
    /// A refused value leaves the one before. With the far distance at 500, 600 is refused here
    /// until the far one has been raised, so the order matters when both move. NaN fails the
    /// comparisons and is refused too.
    /// </summary>
    static readonly FloatConVar minClip = new("g_clipmin", 0.1f, "The minimum clipping distance", onChanged: (_, _) => FitCameras(),
        verify: (near, before) => near >= NearestClip && near < MaxClippingDistance ? near : before);
    /// <summary>
    /// Has to stay strictly beyond the near distance: with that at 0.1, a value of 0.1 is refused.
    /// </summary>
    static readonly FloatConVar maxClip = new("g_clipmax", 500, "The maximum clipping distance", onChanged: (_, _) => FitCameras(),
        verify: (far, before) => far > MinClippingDistance ? far : before);
    static readonly ConCommand vsync = new("g_vsync", CmdVSync, "<value>", "");
    static readonly ConCommand resolutions = new("g_resolutions", CmdResolutions, "Prints all supported resolutions.");
    static readonly ConCommand resolution = new("g_resolution", CmdResolution, "Sets the resolution of the screen.");

    /// <summary>Width to height: screens up to here count as upright.</summary>
    public Vector2 MaxPortraitAspectRatio = new(10, 16);

    public ScreenSafeAreaSettings SafeAreaSettings = new();

    /// <summary>The lowest cap that can be set.</summary>
    public int MinFps = 5;

    /// <summary>
    /// Frames since Fps was last measured.
    /// </summary>
    int frameCount;
    float currentFrameCountTime;
    (int Width, int Height) screenSize;
    (ScreenOrientation, Rectangle) screenEdges;

    /// <summary>
    /// Told once on waking as well, with the orientation found then.
    /// </summary>
    public static event Action<HcScreenOrientation>? OnScreenOrientationChanged;
    /// <summary>
    /// Comes after the other two events, so that its listeners find the new orientation and cameras
    /// that fit already.
    /// </summary>
    public static event Action? OnScreenSizeChanged;
    /// <summary>
    /// Also raised at the start, and when only the safe area or the device's orientation changes.
    /// </summary>
    public static event Action? OnRenderAreaChanged;

    /// <summary>The field of view before, and now.</summary>
    public static event Action<float, float>? OnFovChanged;

    /// <summary>-1 for no cap.</summary>
    public static int MaxFps { get => maxFps.Value; set => maxFps.Value = value; }

    public static bool LimitFps { get => limitFps.Value; set => limitFps.Value = value; }

    /// <summary>Upright, in degrees.</summary>
    public static float Fov { get => fov.Value; set => fov.Value = value; }

    public static float MinClippingDistance { get => minClip.Value; set => minClip.Value = value; }
    public static float MaxClippingDistance { get => maxClip.Value; set => maxClip.Value = value; }

    /// <summary>Frames in a second, as measured last.</summary>
    public float Fps { get; private set; }

    public HcScreenOrientation GeneralScreenOrientation { get; private set; }

    /// <summary>The part of the screen that is drawn on, 0 to 1.</summary>
    public Rectangle GetRenderArea() => SafeAreaSettings.GetRenderArea();

    protected override void AwakeManager()
    {
        SetMaxFps(MaxFps, forceUpdate: true);
        // Has to follow SetMaxFps, which sets a cap even when the limit is off; this takes it away
        // again.
        SetLimitFps(LimitFps);
        // Remembered now, so that the first tick doesn't take the starting screen for a change.
        screenSize = (Screen.Width, Screen.Height);
        screenEdges = (Screen.Orientation, Screen.SafeArea);
        // Serves cameras that come later; those that exist by the start are fitted in
        // StartManager.
        CameraManager.OnCameraAdded += FitCamera;
        // The property starts as Landscape, the enum's first value, so a wide screen would go
        // untold without ignoring the check.
        InvalidateScreenOrientation(ignoreDirtyCheck: true);
    }

    protected override void OnRemoved()
    {
        // Otherwise a camera added after this manager has gone would still reach FitCamera, which
        // reads Instance.
        CameraManager.OnCameraAdded -= FitCamera;
        base.OnRemoved();
    }

    protected override void StartManager() => InvalidateRenderArea();

    protected override void Tick()
    {
        UpdateFrameRate();
        ListenForScreenChanges();
    }

    /// <summary>Caps the frames from now on, even while the limit is off.</summary>
    public void SetMaxFps(int max, bool forceUpdate = false)
    {
        if (max == MaxFps && !forceUpdate) return;
        // With MinFps at 5, a 3 becomes 5 and so does 0, while -1 passes as no cap. The corrected
        // value goes back into the variable, so that is what gets shown.
        MaxFps = max == -1 ? max : Math.Max(max, MinFps);
        Screen.FrameCap = MaxFps;
    }

    /// <summary>What isn't given stays as it is.</summary>
    public virtual void SetResolution(int width, int height, bool? fullScreen = null, float? refreshRate = null)
    {
        bool isFull = fullScreen ?? Screen.IsFullScreen;
        float rate = refreshRate ?? Screen.Resolution.RefreshRate;
        HcDebug.Log(Lc, string.Create(CultureInfo.InvariantCulture, $"Setting screen resolution to {width}x{height} @ {rate}hz ({(isFull ? "fullscreen" : "windowed")})."));
        // Raises no event: a new size is noticed by ListenForScreenChanges in a tick.
        Screen.SetResolution(width, height, isFull, rate);
    }

    /// <summary>
    /// An override has to call the base, or OnScreenOrientationChanged falls silent.
    /// </summary>
    protected virtual void OnScreenOrientationChangedInternal()
    {
        HcDebug.Log(Lc, Verbosity.Detailed, $"Screen orientation changed to \"{GeneralScreenOrientation}\".");
        OnScreenOrientationChanged.InvokeEach(GeneralScreenOrientation);
    }

    /// <summary>
    /// MaxFps may be -1 itself, and then there is no cap even with the limit on.
    /// </summary>
    void SetLimitFps(bool limit) => Screen.FrameCap = limit ? MaxFps : -1;

    /// <summary>Counts the frames before this one, which opens the next interval.</summary>
    void UpdateFrameRate()
    {
        currentFrameCountTime += Clock.UnscaledDelta;
        // With frames of 0.125 s, a full interval counts 4 of them, and 4 / 0.5 gives 8.
        if (currentFrameCountTime >= FrameRateUpdateInterval)
            (Fps, currentFrameCountTime, frameCount) = (frameCount / FrameRateUpdateInterval, 0, 0);
        frameCount++;
    }

    /// <summary>A device that is turned by half a turn keeps its size, but not its notch.</summary>
    void ListenForScreenChanges()
    {
        bool isResized = screenSize != (Screen.Width, Screen.Height);
        if (!isResized && screenEdges == (Screen.Orientation, Screen.SafeArea)) return;
        screenSize = (Screen.Width, Screen.Height);
        screenEdges = (Screen.Orientation, Screen.SafeArea);
        if (isResized) HcDebug.Log(Lc, Verbosity.Detailed, $"Screen size changed to {Screen.Width}x{Screen.Height}.");
        InvalidateScreenOrientation(ignoreDirtyCheck: false);
        InvalidateRenderArea();
        if (isResized) OnScreenSizeChanged.InvokeEach();
    }

    void InvalidateScreenOrientation(bool ignoreDirtyCheck)
    {
        // The default limit is 10 / 16 + 0.01 = 0.635: 1200x1920 gives 0.625 and is upright,
        // 1536x2048 gives 0.75 and counts as landscape. The cast keeps the division from dropping
        // the fraction.
        bool isUpright = (float)Screen.Width / Screen.Height <= MaxPortraitAspectRatio.X / MaxPortraitAspectRatio.Y + AspectTolerance;
        var orientation = isUpright ? HcScreenOrientation.Portrait : HcScreenOrientation.Landscape;
        if (orientation == GeneralScreenOrientation && !ignoreDirtyCheck) return;
        GeneralScreenOrientation = orientation;
        OnScreenOrientationChangedInternal();
    }

    void InvalidateRenderArea()
    {
        HcDebug.Log(Lc, Verbosity.Detailed, $"""
            Invalidating render area.
            Screen size: {Screen.Width}x{Screen.Height}
            Safe area: {Screen.SafeArea}, clipping edges: {SafeAreaSettings.GetAdjustedClippingEdges()}
            Render area: {GetRenderArea()}
            """);
        // Before the event, so that listeners find viewports that fit.
        FitCameras();
        OnRenderAreaChanged.InvokeEach();
    }

    static void FitCameras()
    {
        foreach (var camera in CameraManager.Instance.Interfaces) FitCamera(camera);
    }

    static void FitCamera(CameraInterface camera) =>
        (camera.Camera.Near, camera.Camera.Far, camera.Camera.Viewport) = (MinClippingDistance, MaxClippingDistance, Instance.GetRenderArea());

    static void CmdVSync(string[] arguments)
    {
        if (arguments.Length == 0) Console.Print($"{Screen.VSync}");
        else if (arguments.Length > 1) vsync.PrintSyntaxError();
        else if (int.TryParse(arguments[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out int count)) Screen.VSync = count;
    }

    static void CmdResolutions() =>
        Console.Print(string.Join('\n', Screen.Resolutions.Select(Describe).Prepend("Supported resolutions:")));

    static void CmdResolution(string[] arguments)
    {
        // A single argument isn't enough to set anything, so it shows the current resolution as
        // none does.
        if (arguments.Length < 2)
        {
            HcDebug.Log($"{Describe(Screen.Resolution)} ({(Screen.IsFullScreen ? "fullscreen" : "windowed")}) (Screen: {Screen.Width}x{Screen.Height})");
            return;
        }
        string[] names = ["width", "height", "fullscreen parameter", "hertz parameter"];
        var numbers = new int?[names.Length];
        // Arguments after the fourth are ignored, and those not given stay null, which
        // SetResolution takes as "keep".
        for (int i = 0; i < Math.Min(arguments.Length, names.Length); i++)
        {
            if (int.TryParse(arguments[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)) numbers[i] = number;
            else
            {
                HcDebug.LogError($"Invalid {names[i]} \"{arguments[i]}\".");
                return;
            }
        }
        // The longest side of all counts for both directions: if 1920x1080 is the largest offered,
        // 1080x1920 passes too, and the pair needn't be in the list.
        int longest = Screen.Resolutions.Max(static offered => Math.Max(offered.Width, offered.Height));
        // Neither of the first two can be null here: there are at least two arguments, and one
        // that didn't parse has returned already.
        if (numbers[0] is <= 0 || numbers[1] is <= 0 || Math.Max(numbers[0]!.Value, numbers[1]!.Value) > longest)
        {
            HcDebug.LogError($"Each side must have 1 to {longest} pixels.");
            return;
        }
        // Any number above 0 means fullscreen, 0 or less a window.
        Instance.SetResolution(numbers[0]!.Value, numbers[1]!.Value, numbers[2] is { } full ? full > 0 : null, numbers[3]);
    }

    static string Describe(Resolution shown) => string.Create(CultureInfo.InvariantCulture, $"{shown.Width}x{shown.Height} @ {shown.RefreshRate}hz");
}
