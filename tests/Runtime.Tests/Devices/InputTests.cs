/*
 * Tests what the devices report from frame to frame: keys, mouse, pads, touches and the opening of
 * web pages. The tests play the part of the system and feed presses and moves into Input, then let
 * frames pass. Down and up are news that lasts for one frame, while held lasts until the release,
 * so it matters whether a state is read before or after Pass.
 */
using System.Numerics;
using Runtime.Devices;

namespace Tests.Devices;

public sealed class InputTests : RuntimeTest
{
    [Fact]
    public void A_press_and_release_between_two_frames_are_both_seen_in_one()
    {
        var seen = new List<string>();
        // Adds one line per frame: down, held, up.
        SceneObject.Create("Reader").Add<Reader>().Read = () =>
            seen.Add($"{Input.Keyboard.IsDown(Key.W)} {Input.Keyboard.IsHeld(Key.W)} {Input.Keyboard.IsUp(Key.W)}");

        Input.Keyboard.Press(Key.W);
        Input.Keyboard.Release(Key.W);
        // Two frames of 0.02 s. The first must show both the press and the release, though the key
        // is no longer held, or a quick tap would be lost; the second shows nothing.
        Pass(0.04);

        Assert.Equal(["True False True", "False False False"], seen);
    }

    [Fact]
    public void Losing_the_focus_releases_everything_once()
    {
        Input.Keyboard.Press(Key.W);
        Input.Mouse.Buttons.Press(0);
        Input.Pads[2].Connect("Stick");
        Input.Pads[2].Buttons.Press(5);
        Input.Pads[2].MoveAxis(0, 0.7f);
        Input.Touches.Press(0, new(10, 10));
        // Takes up the presses, so that what is seen next comes from ReleaseAll alone.
        Pass(0.02);

        Input.ReleaseAll();

        Assert.True(Input.Keyboard.IsUp(Key.W) && Input.Mouse.Buttons.IsUp(0) && Input.Pads[2].Buttons.IsUp(5) && Input.Touches.Fingers[0].IsUp);
        // Axis 0 of pad 2 goes back to rest from 0.7, as a stick has no release that could be
        // reported.
        Assert.Equal(0, Input.Axis("GP2_A0"));
        Pass(0.02);
        Assert.False(Input.Keyboard.IsUp(Key.W) || Input.Mouse.Buttons.IsUp(0) || Input.Pads[2].Buttons.IsUp(5) || Input.Touches.Fingers.Count > 0);
    }

    [Fact]
    public void A_used_key_is_free_again_in_the_next_frame()
    {
        Input.Keyboard.Press(Key.Escape);
        Input.Keyboard.Use(Key.Escape);
        Assert.True(Input.Keyboard.IsUsed(Key.Escape));
        // Using a key lasts for the frame in which it is done; the key itself stays held.
        Pass(0.02);
        Assert.True(Input.Keyboard.IsHeld(Key.Escape));
        Assert.False(Input.Keyboard.IsUsed(Key.Escape));
    }

    /// <summary>
    /// Enum parsing in .NET would take "12" and "A, B" as well, so these cases make sure that
    /// single keys are found by name and nothing else. None and Any are refused too, though they
    /// look like names.
    /// </summary>
    [Theory]
    [InlineData("leftshift", true, Key.LeftShift)]
    [InlineData("leftshift", false, null)]
    [InlineData("LeftShift", false, Key.LeftShift)]
    [InlineData("None", true, null)]
    [InlineData("12", true, null)]
    [InlineData("Any", true, null)]
    [InlineData("A, B", true, null)]
    public void Keys_are_found_by_name(string name, bool anyCase, Key? expected) => Assert.Equal(expected, KeyboardState.Find(name, anyCase));

    [Fact]
    public void A_finger_keeps_its_id_while_others_come_and_go()
    {
        Input.Touches.Press(0, new(1, 1));
        Input.Touches.Press(1, new(2, 2));
        Pass(0.02);
        Input.Touches.Release(0);
        Input.Touches.MoveTo(1, new(5, 2));
        // The lifted finger stays in the list until the frame is over, so that its release can be
        // seen.
        Assert.Equal([(0, true), (1, false)], Input.Touches.Fingers.Select(finger => (finger.Id, finger.IsUp)));
        Pass(0.02);
        // A new finger takes the free id 0 and its place in front. Finger 1 must keep its id and
        // position, or a drag would jump to the other finger.
        Input.Touches.Press(0, new(9, 9));
        Assert.Equal([(0, true), (1, false)], Input.Touches.Fingers.Select(finger => (finger.Id, finger.IsDown)));
        Assert.Equal(new Vector2(5, 2), Input.Touches.Fingers[1].Position);
    }

    /// <summary>
    /// An address without a scheme is refused like those with a scheme that isn't for the web.
    /// Opened is raised just for what is let through.
    /// </summary>
    [Theory]
    [InlineData("https://example.com/terms", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("example.com", false)]
    [InlineData("javascript:alert(1)", false)]
    public void Only_pages_of_the_web_are_opened(string address, bool opens)
    {
        string? opened = null;
        WebPage.Opened += page => opened = page;
        Assert.Equal(opens, WebPage.Open(address));
        Assert.Equal(opens, opened is not null);
    }

    sealed class Reader : Component
    {
        /// <summary>
        /// Does nothing until a test puts its own reading here, as Tick calls it without asking.
        /// </summary>
        [RunTimeOnly] public Action Read = () => { };
        protected override void Tick() => Read();
    }
}
