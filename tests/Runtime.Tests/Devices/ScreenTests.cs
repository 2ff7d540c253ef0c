/*
 * Checks that the screen takes its orientation and safe area from the size it is given, without a
 * real display being turned.
 */
using Runtime.Devices;

namespace Tests.Devices;

public sealed class ScreenTests : RuntimeTest
{
    [Theory]
    [InlineData(1600, 900, ScreenOrientation.LandscapeLeft)]
    [InlineData(900, 2000, ScreenOrientation.Portrait)]
    public void The_shape_of_the_picture_says_how_the_screen_is_held(int width, int height, ScreenOrientation orientation)
    {
        Screen.SetResolution(width, height, isFullScreen: false);
        Assert.Equal((width, height, orientation), (Screen.Width, Screen.Height, Screen.Orientation));
        Assert.Equal(new(0, 0, width, height), Screen.SafeArea);
        Assert.NotEmpty(Screen.Resolutions);
    }

    [Fact]
    public void The_screen_never_has_no_size()
    {
        // Zero and less become 1, so that a division by width or height, as for the shape of the
        // picture, can't fail.
        Screen.SetResolution(0, -5, isFullScreen: true);
        Assert.Equal((1, 1), (Screen.Width, Screen.Height));
    }
}
