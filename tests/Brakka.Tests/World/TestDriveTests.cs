/*
 * Plays the test drive as a local host and checks input, crashes, health, the camera and what
 * remains after a wreck. Begin starts the core, hosts the scene and returns the player's car after
 * three seconds, and all tests build on it. Some then press keys and let the car drive, while the
 * camera tests put it at a chosen place and often make it kinematic, so that only the camera
 * moves. Wreck and AssertSeen serve the test that goes through ten cars in a row, with Listeners
 * counting event subscriptions through reflection.
 */
using System.Numerics;
using System.Reflection;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Networking;
using Runtime.Physics;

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
        // One step of delay is part of what is expected: the angle is still exactly 0 after the
        // first step and must have changed after the second.
        Assert.Equal(0, wheel.SteerAngle);
        Pass(Clock.PhysicsStep);
        Assert.True(wheel.SteerAngle > 0);
    }

    /// <summary>On nitro its wheels had spun up as long as it pushed on, and first had to turn back.</summary>
    [Fact]
    public void A_car_that_has_hit_a_wall_backs_off_at_once()
    {
        var car = Begin();
        var wall = SceneObject.Create("Wall").Add<BoxCollider>();
        wall.Size = new(20, 4, 1);
        // Placed in the car's own space, 30 ahead and with its rotation, so it is hit squarely
        // wherever the car has started.
        wall.Transform.SetPose(car.Transform.ToWorld(new(0, 0, 30)), car.Transform.Rotation);
        foreach (var key in new[] { Key.W, Key.Space }) Input.Keyboard.Press(key);
        // Long enough for the run-up, the crash and some time of pushing against the wall with the
        // nitro on.
        Pass(6);
        foreach (var key in new[] { Key.W, Key.Space }) Input.Keyboard.Release(key);
        Input.Keyboard.Press(Key.S);
        Pass(1);
        Assert.True(car.SignedSpeedKmh < -5, $"{car.SignedSpeedKmh} km/h");
    }

    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    public void The_camera_sees_a_car_that_was_put_before_a_wall(float distance)
    {
        var car = Begin();
        var wall = SceneObject.Create("Wall").Add<BoxCollider>();
        (wall.Size, wall.Object.Layer) = (new(20, 12, 1), Layers.Find("World"));
        // The wall is 12 high, so around 106 it reaches from 100 to 112, and the car at 101 stands
        // in front of it. It is 1 thick: at distance 3 it fills Z from -3.5 to -2.5, just where
        // the camera would like to be.
        wall.Transform.Position = new(0, 106, -distance);
        car.Move(new(0, 101, 0), Quaternion.Identity);
        // Otherwise the car would fall while the camera finds its place.
        car.Rigidbody!.IsKinematic = true;
        Pass(1);
        var (eye, seen) = (Camera.Main!.Transform.Position, car.Transform.ToWorld(new(0, 1, 0)));
        Assert.True(eye.Z < 0);
        // The ray goes from 1 above the car to the camera and 0.2 beyond. A hit would mean a wall
        // in between, or a camera that nearly touches one.
        Assert.False(PhysicsWorld.RayCast(seen, eye - seen, out _, Vector3.Distance(eye, seen) + 0.2f, Layers.Find("World")));
    }

    /// <summary>It begins gently, is soon up, stays there, and never comes nearer, however many pictures a second there are.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(144)]
    public void The_camera_rises_calmly_over_a_car_that_pushes_from_behind(int pictures)
    {
        var car = Begin();
        car.Move(new(0, 101, 0), Quaternion.Identity);
        car.Rigidbody!.IsKinematic = true;
        Pass(1);
        var other = SceneObject.Instantiate(Assets.Find<Car>("Cars/Breadbin")!, car.Transform.ToWorld(new(0, 0, -5)), car.Transform.Rotation);
        other.Rigidbody!.IsKinematic = true;
        // Taken after the other car is there but before the next frame, so this is the camera at
        // rest. Heights are then measured as shares of its distance.
        float before = Height(), distance = Vector3.Distance(Camera.Main!.Transform.Position, car.Transform.Position);
        var heights = new List<float>();
        // Three seconds at either rate: 30 frames at 10 a second, 432 at 144.
        for (int i = 0; i < 3 * pictures; i++)
        {
            FrameLoop.Step(1.0 / pictures);
            heights.Add((Height() - before) / distance);
            Assert.True(Vector3.Distance(Camera.Main.Transform.Position, car.Transform.Position) > 0.9f * distance);
        }
        float wanted = heights[^1];
        Assert.True(wanted > 0.1f, $"it rose by {wanted}");
        // About a tenth of a second in: the first frame at 10 pictures a second, the fourteenth at
        // 144. At most 60% of the rise may have happened by then.
        Assert.InRange(heights[pictures / 10 - 1], 0, wanted * 0.6f);
        // After roughly 0.6 to 0.7 seconds, at index 6 or 86, at least 90% of the rise must be
        // done.
        Assert.InRange(heights[pictures * 6 / 10], wanted * 0.9f, wanted * 1.01f);
        // No frame may overshoot the final height by more than 1%.
        Assert.True(heights.Max() < wanted * 1.01f);

        float Height() => Camera.Main!.Transform.Position.Y;
    }

    [Fact]
    public void The_camera_does_not_sink_with_a_wreck()
    {
        var car = Begin();
        car.Move(new(0, 100, 0), Quaternion.Identity);
        Pass(0.2);
        float height = Camera.Main!.Transform.Position.Y;
        car.Die();
        Pass(2);
        // Shows that the wreck really fell, without which the next check would prove nothing about
        // the camera.
        Assert.True(car.Transform.Position.Y < 95);
        Assert.True(Camera.Main!.Transform.Position.Y > height - 0.5f);
    }

    /// <summary>The host hurts both at once, when only one of them has felt the contact.</summary>
    [Fact]
    public void Both_sides_of_a_crash_feel_how_fast_it_was()
    {
        var car = Begin();
        var other = SceneObject.Instantiate(Assets.Find<Car>("Cars/Auntie")!, car.Transform.ToWorld(new(0, 0, 10)), car.Transform.Rotation);
        Pass(0.5);
        var (mine, its) = (new List<float>(), new List<float>());
        // Subscribed only after the half second above, so contacts from settling don't count and
        // the first entry is the crash.
        car.OnHit += hit => mine.Add(hit.Velocity.Length());
        other.OnHit += hit => its.Add(hit.Velocity.Length());
        car.Rigidbody!.Velocity = 20 * car.Transform.Forward;
        Pass(0.7);
        // It starts at 20 m/s towards a standing car 10 ahead and may lose some speed on the way.
        // The index also fails the test if that side felt nothing.
        Assert.InRange(mine[0], 15, 21);
        Assert.Equal(mine[0], its[0], 1f);
    }

    /// <summary>They are told its health only then, and would see a new car half wrecked.</summary>
    [Fact]
    public void A_car_is_tuned_before_other_machines_hear_of_it()
    {
        Begin();
        var car = SceneObject.Instantiate(Assets.Find<BrakkaCar>("Cars/Crumb")!, new(0, 50, 0), Quaternion.Identity);
        car.Spawn();
        // Read straight after Spawn, before any time passes. Were the car tuned in a later step,
        // MaxHealth would have moved away from this value by the check below.
        int told = car.Health;
        Pass(0.1);
        Assert.Equal(car.MaxHealth, told);
    }

    [Fact]
    public void Ten_wrecks_later_one_camera_is_right_behind_the_new_car_and_nobody_listens_twice()
    {
        Begin();
        int afterFirst = 0;
        for (int wreck = 0; wreck < 10; wreck++)
        {
            var car = Wreck();
            // The baseline comes after the first change of cars, so only what grows with each
            // further wreck is counted.
            if (wreck == 0) afterFirst = Listeners;
            Assert.Single(Find<Camera>(), camera => camera.IsRunning && !camera.Name.StartsWith("UI root", StringComparison.Ordinal));
            AssertSeen(car);
            // Turned by 130 degrees, the car has its camera far from behind it, which then has two
            // seconds to come round.
            car.Move(car.Transform.Position + 0.3f * Vector3.UnitY, Maths.Rotation(0, car.Transform.Angles.Y + 130, 0));
            Pass(2);
            AssertSeen(car);
        }
        Assert.Equal(afterFirst, Listeners);
    }

    /// <returns>The car that comes after it.</returns>
    static BrakkaCar Wreck()
    {
        var old = (BrakkaCar)GameState.Instance!.LocalPlayerPawn!;
        old.Die();
        Assert.False(old.IsAlive);
        // Time enough for the old car to be removed and the next one to be given to the player, as
        // the two checks below demand.
        Pass(8);
        Assert.True(old.IsDestroyed);
        return Assert.IsType<BrakkaCar>(GameState.Instance.LocalPlayerPawn);
    }

    static void AssertSeen(BrakkaCar car)
    {
        // In the car's own space the bounds hold for any heading, and a negative Z is behind it.
        var place = car.Transform.ToLocal(Camera.Main!.Transform.Position);
        Assert.True(place is { X: > -0.5f and < 0.5f, Y: > 0.5f and < 5, Z: > -9 and < -3 }, $"the camera is at {place}");
    }

    /// <summary>Of the events of all that there is.</summary>
    static int Listeners => Find<Component>().Sum(component =>
    {
        int count = 0;
        // Reflection doesn't return private fields of base classes, so each class up to Component
        // is asked for its own. A field with three subscribers adds 3, and an event without any is
        // null and adds nothing.
        for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
            foreach (var place in type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (place.GetValue(component) is Delegate listeners) count += listeners.GetInvocationList().Length;
        return count;
    });

    static List<T> Find<T>() where T : class
    {
        // Both scenes have to be searched, since a listener left over in the lasting one would
        // otherwise go unnoticed.
        var found = new List<T>();
        Scenes.Active.FindAll(found);
        Scenes.Lasting.FindAll(found);
        return found;
    }

    static BrakkaCar Begin()
    {
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        settings.Scene = "TestDrive";
        settings.GameMode = SceneManager.Instance.GetSceneInfo("TestDrive")!.SupportedGameModes.First();
        NetplayManager.Instance.StartHost(settings);
        Pass(3);
        // The pawn exists only after the host has run for a while, hence the three seconds before.
        // The assertion fails early if there is none.
        return Assert.IsType<BrakkaCar>(GameState.Instance!.LocalPlayerPawn);
    }
}
