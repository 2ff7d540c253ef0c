/*
 * Tests what wearing a headset changes: whether VR is on, where the player looks and how a long
 * gaze clicks. The tests start the framework, switch VR with console commands, let time go by with
 * Pass and set Headset.Rotation by hand in place of a real head. Headings are compared in degrees
 * about the Y axis.
 */
using System.Numerics;
using Halcyra.Controls;
using Halcyra.Devices;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Physics;

namespace Tests.Devices;

public class HeadsetTests : CoreTest
{
    [Fact]
    public void A_device_that_does_not_come_up_switches_nothing_on()
    {
        HalcyraCore.KickStart();
        // A device that can't be found leaves VR off with one complaint, and that must not keep
        // the next attempt from working.
        Console.Submit("vr_loaddevice Goggles");
        Pass(0.2);
        Assert.False(VrManager.IsVrEnabled);
        Assert.Contains("There is no VR device \"Goggles\"", Assert.Single(Complaints));
        Console.Submit("vr_loaddevice Viewer");
        Pass(0.2);
        Assert.True(VrManager.IsVrEnabled && Headset.IsRendering);
        Console.Submit("vr_enabled 0");
        Assert.False(Headset.IsRendering);
    }

    /// <summary>Whoever puts it on looks on from where he had turned to, and whoever takes it off does so again.</summary>
    [Fact]
    public void A_head_turns_from_what_is_ahead()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
        var look = new LookHandler(null, null, null);
        // Updates with no input first, because the rotation takes in the headset and the state of
        // VR only at an update.
        float Heading()
        {
            look.Update(default(Vector2));
            return Maths.Angles(look.Rotation).Y;
        }
        // The handler scales its input by sensitivity, 50 and the frame time. Dividing by the same
        // factors makes this a turn of exactly 30 degrees.
        look.Update(new Vector2(30 / (InputManager.Sensitivity * 50 * Clock.Delta), 0));
        Console.Submit("vr_loaddevice Viewer");
        Pass(0.2);
        Headset.Rotation = Maths.Rotation(0, 40, 0);
        // The head's 40 degrees are added to the 30 turned before. With VR off only the 30 remain.
        Assert.Equal(70, Heading(), 0.1f);
        Console.Submit("vr_enabled 0");
        Assert.Equal(30, Heading(), 0.1f);
        Console.Submit("vr_enabled 1");
        Headset.Rotation = Maths.Rotation(0, 40, 0);
        // Calibrating makes the present direction the new zero, both the 30 and the head's 40.
        // Turning the head on to 50 therefore gives a heading of 10.
        look.CalibrateGyroY();
        Headset.Rotation = Maths.Rotation(0, 50, 0);
        Assert.Equal(10, Heading(), 0.1f);
    }

    [Fact]
    public void The_head_turns_a_view_from_where_that_heads()
    {
        HalcyraCore.KickStart();
        var camera = SceneObject.Create("Camera").Add<PlayerCamera>();
        Console.Submit("vr_loaddevice Viewer");
        Pass(0.2);
        Headset.Rotation = Maths.Rotation(0, 10, 0);
        // The view heads to 120 and the head adds its 10, which makes 130. Without VR the same
        // view gives 120.
        camera.GoToPov(new(default, Maths.Rotation(20, 120, 0)));
        Assert.Equal(130, Maths.Angles(camera.Transform.Rotation).Y, 0.1f);
        Console.Submit("vr_enabled 0");
        camera.GoToPov(new(default, Maths.Rotation(20, 120, 0)));
        Assert.Equal(120, Maths.Angles(camera.Transform.Rotation).Y, 0.1f);
    }

    /// <summary>A look away costs only as long as it takes, and whoever stands too far away doesn't count until he comes near.</summary>
    [Theory]
    [InlineData(CooldownType.None, 1)]
    [InlineData(CooldownType.Interval, 2)]
    [InlineData(CooldownType.Disable, 1)]
    public void A_look_that_lasts_clicks(CooldownType cooldown, int clicksInSixSeconds)
    {
        HalcyraCore.KickStart();
        var camera = SceneObject.Create("Camera").Add<PlayerCamera>();
        var button = SceneObject.Create("Button");
        button.Transform.Position = new(0, 0, 9);
        button.Add<BoxCollider>();
        var receiver = button.Add<GazeReceiver>();
        receiver.Cooldown = cooldown;
        int clicks = 0;
        receiver.OnGazeClick += () => clicks++;
        Console.Submit("vr_enabled 1");
        // Two seconds of looking from too far away give no click.
        Pass(2);
        Assert.Equal(0, clicks);
        // Now 5 away from the button's centre, which is near enough. In the six seconds that
        // follow, Interval clicks again after its pause, while None and Disable stay at one click
        // for the unbroken look.
        camera.Handle.Position = new(0, 0, 4);
        Pass(6);
        Assert.Equal(clicksInSixSeconds, clicks);
    }
}
