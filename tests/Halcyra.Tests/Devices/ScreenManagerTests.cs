/*
 * Covers the frame cap, the events for orientation and size, and the part of the screen a camera
 * draws to. Each test starts the framework, changes the screen by a command, a new resolution or a
 * pretended safe area, and compares what GraphicsManager, DeviceManager or the camera makes of it.
 */
using Halcyra.Devices;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Drawing;

namespace Tests.Devices;

public class ScreenManagerTests : CoreTest
{
    /// <summary>
    /// The setting and the cap in force are checked separately: 3 is raised to 5, -1 stays as no
    /// cap, and g_fpslimit 0 lifts the cap while MaxFps keeps its 120. Setting g_fpsmax after that
    /// puts a cap in force again.
    /// </summary>
    [Theory]
    [InlineData("g_fpsmax 60", 60, 60)]
    [InlineData("g_fpsmax 3", 5, 5)]
    [InlineData("g_fpsmax -1", -1, -1)]
    [InlineData("g_fpslimit 0", 120, -1)]
    [InlineData("g_fpslimit 0;g_fpsmax 60", 60, 60)]
    public void The_console_caps_the_frames(string lines, int max, int cap)
    {
        HalcyraCore.KickStart();
        new ConAlias("", lines).Invoke();
        Assert.Equal((max, cap), (GraphicsManager.MaxFps, Screen.FrameCap));
    }

    [Fact]
    public void Turning_the_device_is_told_once()
    {
        var seen = new List<ScreenOrientation>();
        // Subscribed before the start, because the first orientation is told too and belongs to
        // the expected list.
        DeviceManager.OnDeviceOrientationChanged += seen.Add;
        HalcyraCore.KickStart();
        Pass(0.1);
        Screen.SetResolution(1080, 1920, isFullScreen: true);
        Pass(0.1);
        Assert.Equal([ScreenOrientation.LandscapeLeft, ScreenOrientation.Portrait], seen);
    }

    [Fact]
    public void A_window_dragged_upright_turns_once_and_the_same_picture_fits()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
        var told = new List<string>();
        GraphicsManager.OnScreenOrientationChanged += orientation => told.Add($"{orientation}");
        GraphicsManager.OnScreenSizeChanged += () => told.Add("size");
        // Notes each frame, which shows that a new size is told before components tick in that
        // frame.
        SceneObject.Create("Reader").Add<Reader>().Read = () => told.Add("tick");
        Pass(0.02);
        // Drops what was told while starting, so that only the dragging counts.
        told.Clear();
        foreach (var (width, height) in new[] { (1500, 1000), (1000, 1000), (900, 1600) }) // The second is still too wide.
        {
            Screen.SetResolution(width, height, isFullScreen: false);
            Pass(0.02);
        }
        Assert.Equal(["size", "tick", "size", "tick", "Portrait", "size", "tick"], told);
    }

    /// <summary>
    /// The pretended safe area fits a screen of 1920 by 1080: 192/1920 and 108/1080 give 0.1 each,
    /// 1344/1920 gives 0.7 and 864/1080 gives 0.8. Clipping on the left alone moves x to 0.1 and
    /// leaves a width of 0.9, and with no edge chosen the picture fills the screen.
    /// </summary>
    [Theory]
    [InlineData(ScreenEdge.Left, 0.1f, 0, 0.9f, 1)]
    [InlineData((ScreenEdge)0, 0, 0, 1, 1)]
    [InlineData(ScreenEdge.Left | ScreenEdge.Top | ScreenEdge.Right | ScreenEdge.Bottom, 0.1f, 0.1f, 0.7f, 0.8f)]
    public void The_picture_keeps_clear_of_notches_at_the_chosen_edges(ScreenEdge edges, float x, float y, float width, float height)
    {
        HalcyraCore.KickStart();
        var settings = GraphicsManager.Instance.SafeAreaSettings;
        (settings.TestSafeArea, settings.TestingSafeArea, settings.ClippingEdges) = (true, new(192, 108, 1344, 864), edges);
        var camera = SceneObject.Create("Camera").Add<CameraInterface>();
        var shown = camera.Get<Camera>()!.Viewport;
        float[] expected = [x, y, width, height], actual = [shown.X, shown.Y, shown.Width, shown.Height];
        for (int i = 0; i < 4; i++) Assert.Equal(expected[i], actual[i], 0.001f);
    }

    sealed class Reader : Component
    {
        /// <summary>
        /// Does nothing until a test sets it, so Tick always has something to call.
        /// </summary>
        [RunTimeOnly] public Action Read = () => { };
        protected override void Tick() => Read();
    }
}
