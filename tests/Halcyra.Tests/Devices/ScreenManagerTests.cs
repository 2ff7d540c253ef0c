using Halcyra.Devices;
using Runtime.Devices;

namespace Tests.Devices;

public class ScreenManagerTests : CoreTest
{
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
        DeviceManager.OnDeviceOrientationChanged += seen.Add;
        HalcyraCore.KickStart();
        Pass(0.1);
        Screen.SetResolution(1080, 1920, isFullScreen: true);
        Pass(0.1);
        Assert.Equal([ScreenOrientation.LandscapeLeft, ScreenOrientation.Portrait], seen);
    }
}
