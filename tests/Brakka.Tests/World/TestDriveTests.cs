using System.Numerics;
using Brakka.World;
using Halcyra.Core;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Networking;

namespace Tests;

public class TestDriveTests : RuntimeTest
{
    /// <summary>From the keyboard, through controller and pawn, to the wheels, as in every match.</summary>
    [Fact]
    public void A_drive_alone_is_a_game_that_nobody_can_join()
    {
        var car = Begin();
        Assert.Equal(0, NetworkServer.Port);
        Input.Keyboard.Press(Key.W);
        Input.Keyboard.Press(Key.D);
        Pass(1.5);
        Assert.True(car.SignedSpeedKmh > 15);
        Assert.True(Vector3.Distance(Camera.Main!.Transform.Position, car.Transform.Position) < 15);
    }

    [Fact]
    public void A_key_turns_the_wheels_in_the_next_steps_of_the_physics()
    {
        var wheel = Begin().Wheels[0];
        Input.Keyboard.Press(Key.D);
        Pass(Clock.PhysicsStep);
        Assert.Equal(0, wheel.SteerAngle);
        Pass(Clock.PhysicsStep);
        Assert.True(wheel.SteerAngle > 0);
    }

    static BrakkaCar Begin()
    {
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        settings.Scene = "TestDrive";
        settings.GameMode = SceneManager.Instance.GetSceneInfo("TestDrive")!.SupportedGameModes.First();
        NetplayManager.Instance.StartHost(settings);
        Pass(3);
        return Assert.IsType<BrakkaCar>(GameState.Instance!.LocalPlayerPawn);
    }
}
