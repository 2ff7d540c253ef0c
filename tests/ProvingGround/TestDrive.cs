using System.Numerics;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Drawing;

namespace ProvingGround;

/// <summary>
/// A drive without a game around it: arrows or W, A, S and D, Space for the handbrake, R back on the wheels, C for the next
/// car; or a gamepad with its triggers and left stick.
/// </summary>
public sealed class TestDrive : Component
{
    public Car[] Cars = [];
    public Transform? Start;
    public Camera? Camera;

    Car car = null!;
    int chosen;

    protected override void OnStart() => Choose(Start!.Position, Start.Rotation);

    protected override void Tick()
    {
        var keys = Input.Keyboard;
        if (keys.IsDown(Key.C)) Choose(car.Transform.Position, car.Transform.Rotation);
        if (keys.IsDown(Key.R) || car.Transform.Position.Y < -20) PutOnWheels();
        if (keys.IsDown(Key.Escape)) App.Quit();
        var pad = Input.Pads[0];
        car.ApplyAxes(
            Axis(keys, Key.UpArrow, Key.W) - Axis(keys, Key.DownArrow, Key.S) + Math.Max(pad.Axis(5), 0) - Math.Max(pad.Axis(4), 0),
            Axis(keys, Key.RightArrow, Key.D) - Axis(keys, Key.LeftArrow, Key.A) + pad.Axis(0));
        car.HandbrakeInput = keys.IsHeld(Key.Space) || pad.Buttons.IsHeld(0) ? 1 : 0;
    }

    static float Axis(KeyboardState keys, Key one, Key other) => keys.IsHeld(one) || keys.IsHeld(other) ? 1 : 0;

    void Choose(Vector3 position, Quaternion rotation)
    {
        car.OrNull()?.Object.Destroy();
        car = SceneObject.Instantiate(Cars[chosen++ % Cars.Length], position, rotation);
        if (Camera.Exists()) DriverView.Show(car, Camera);
    }

    void PutOnWheels()
    {
        car.Transform.SetPose(
            car.Transform.Position.Y < -20 ? Start!.Position : car.Transform.Position + Vector3.UnitY,
            Maths.Rotation(0, car.Transform.Angles.Y, 0));
        car.Rigidbody!.Velocity = car.Rigidbody.AngularVelocity = default;
    }
}
