/*
 * Starts the core, builds the track and lets derived tests send cars over it, either placed freely
 * with NewCar or driven by a script with Drive.
 */
using System.Numerics;
using Halcyra.World;
using ProvingGround;

namespace Tests;

/// <summary>Drives cars of the game over the proving ground.</summary>
public abstract class DrivingTest : RuntimeTest
{
    /// <summary>
    /// Null until Drive or the test itself sets it.
    /// </summary>
    protected Car car = null!;

    protected DrivingTest()
    {
        HalcyraCore.KickStart();
        Track.Build();
    }

    protected static Car NewCar(string name, Vector3 position, float yaw) =>
        SceneObject.Instantiate(Assets.Find<Car>("Cars/" + name)!, position, Maths.Rotation(0, yaw, 0));

    /// <param name="look">Called after each physics step with the time of the drive.</param>
    protected void Drive(string name, string start, string script, Action<float> look)
    {
        var (position, angles) = Track.Starts[start];
        car = SceneObject.Instantiate(Assets.Find<Car>("Cars/" + name)!, position, Maths.Rotation(angles));
        var drive = DriveScript.Read(Path.Combine(App.FindResources(), $"../tests/ProvingGround/Drives/{script}.txt"));
        double began = Clock.Time;
        // Time since the start of this drive, as the clock may have run before it.
        float Now() => (float)(Clock.Time - began);
        // One step is taken off, so a clock that has moved on by one step since the start reads
        // the script at time 0.
        car.Object.Add<ScriptedDriver>().Controls = () => drive.At(Now() - Clock.PhysicsStep);
        while (Now() < drive.Length)
        {
            Pass(Clock.PhysicsStep);
            look(Now());
        }
    }
}
