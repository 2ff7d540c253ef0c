using System.Numerics;
using Halcyra.World;
using Runtime.Devices;

namespace Tests;

public class TestDriveTests : RuntimeTest
{
    static Car Driven => Scenes.Active.Roots.Select(root => root.Get<Car>()).First(car => car.Exists() && car.Transform.Parent.OrNull() is null)!;

    [Fact]
    public void Keys_and_pads_drive()
    {
        Scenes.Load("TestDrive");
        Pass(1);
        var car = Driven;
        Input.Keyboard.Press(Key.W);
        Input.Keyboard.Press(Key.D);
        Pass(1.5);
        Assert.True(car.SignedSpeedKmh > 15 && car.Transform.Angles.Y is > 5 and < 180);
        Input.Keyboard.Release(Key.W);
        Input.Keyboard.Release(Key.D);
        Input.Pads[0].MoveAxis(4, 1);
        Pass(3);
        Assert.True(car.SignedSpeedKmh < -10);
    }

    [Fact]
    public void R_puts_the_car_back_on_its_wheels_and_C_changes_it()
    {
        Scenes.Load("TestDrive");
        Pass(1);
        Driven.Transform.SetPose(Driven.Transform.Position + Vector3.UnitY * 2, Maths.Rotation(0, 30, 180));
        Pass(2);
        Assert.True(Driven.Transform.Up.Y < 0);
        Press(Key.R);
        Pass(2);
        Assert.True(Driven.Transform.Up.Y > 0.95f);
        Assert.StartsWith("Crumb", Driven.Name);
        Press(Key.C);
        Pass(0.1);
        Assert.StartsWith("Auntie", Driven.Name);
    }

    static void Press(Key key)
    {
        Input.Keyboard.Press(key);
        Pass(0.02);
        Input.Keyboard.Release(key);
    }
}
