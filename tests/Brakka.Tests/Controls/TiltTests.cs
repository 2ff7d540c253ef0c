/*
 * Chooses steering by tilt and a sensitivity, shuts down, begins another run and checks that both
 * choices came back and reached the accelerometer.
 */
using Brakka.Controls;

namespace Tests;

public class TiltTests : ControlsTest
{
    /// <summary>
    /// Sensitivity is held between 0 and 1, and the angle is 90 - 80 * kept: 0.5 gives 50, 1.7
    /// becomes 1 and gives 10.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, 50)]
    [InlineData(1.7f, 1, 10)]
    [InlineData(-0.2f, 0, 90)]
    public void The_players_sensitivity_is_kept(float chosen, float kept, float angle)
    {
        HalcyraCore.KickStart();
        Pass(0.1);
        BrakkaInputManager.SetSteerInputMode(SteerInputMode.Accelerometer);
        BrakkaInputManager.SetAccelerometerSensitivity(chosen);
        Pass(0.1);
        App.ShutDown();
        BeginAnotherRun();
        HalcyraCore.KickStart();
        Pass(0.1);
        Assert.Equal((kept, SteerInputMode.Accelerometer), (BrakkaInputManager.AccelerometerSensitivity, BrakkaInputManager.SteerInputMode));
        Assert.Equal(angle, Manager.AccelerometerInputProcessor.Accelerometer.GetMaxAngle(0));
        Assert.True(Manager.AccelerometerInputProcessor.IsEnabled);
    }
}
