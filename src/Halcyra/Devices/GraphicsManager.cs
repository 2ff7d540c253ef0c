using Runtime.Devices;

namespace Halcyra.Devices;

/// <summary>Keeps the display settings.</summary>
[InitialisedAtStart]
public class GraphicsManager : Manager<GraphicsManager>
{
    static readonly BoolConVar limitFps =
        new("g_fpslimit", true, "Toggles FPS limiting.", ConFlags.Archive, (_, limit) => Instance.OrNull()?.SetLimitFps(limit));

    static readonly IntConVar maxFps =
        new("g_fpsmax", 120, "The maximum FPS.", ConFlags.Archive, (_, max) => Instance.OrNull()?.SetMaxFps(max, forceUpdate: true));

    /// <summary>The lowest cap that can be set.</summary>
    public int MinFps = 5;

    /// <summary>-1 for no cap.</summary>
    public static int MaxFps { get => maxFps.Value; set => maxFps.Value = value; }

    public static bool LimitFps { get => limitFps.Value; set => limitFps.Value = value; }

    protected override void AwakeManager()
    {
        SetMaxFps(MaxFps, forceUpdate: true);
        SetLimitFps(LimitFps);
    }

    /// <summary>Caps the frames from now on, even while the limit is off.</summary>
    public void SetMaxFps(int max, bool forceUpdate = false)
    {
        if (max == MaxFps && !forceUpdate) return;
        MaxFps = max == -1 ? max : Math.Max(max, MinFps);
        Screen.FrameCap = MaxFps;
    }

    void SetLimitFps(bool limit) => Screen.FrameCap = limit ? MaxFps : -1;
}
