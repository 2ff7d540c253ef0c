/*
 * Tests wheel colliders through a whole car: how it rests on its springs, what counts as ground,
 * sleeping and waking, driving, steering and braking. The constructor sets up a car just above
 * height 0 for each test, and the test adds the ground that it needs. After some time has passed,
 * the tests read each wheel's Contact and the pose of the car.
 */
using System.Numerics;
using Runtime.Physics;

namespace Tests.Physics;

public class WheelTests : PhysicsTest
{
    readonly RigidBody car;
    readonly WheelCollider[] wheels;

    public WheelTests()
    {
        car = Car(new(0, 0.6f, 0));
        // The children come in the order in which Car makes them, so 0 and 1 are the front wheels
        // and odd ones are on the right.
        wheels = [.. car.Transform.Children.Select(child => child.Object.Get<WheelCollider>()!)];
    }

    [Theory]
    [InlineData(35000, 4500, 0.5f)]
    [InlineData(5000, 500, 0.3f)]
    [InlineData(5000000, 1000000, 0.8f)]
    public void A_parked_car_rests_at_the_target_position_and_sleeps_whatever_the_spring(float spring, float damper, float target)
    {
        Ground();
        foreach (var wheel in wheels) (wheel.Spring, wheel.Damper, wheel.TargetPosition) = (spring, damper, target);
        Pass(6);
        Assert.True(car.IsAsleep);
        foreach (var wheel in wheels)
        {
            // Each wheel carries a quarter of the weight, 2943 N.
            Assert.Equal(1200 * 9.81f / 4, wheel.Contact.Force, 150f);
            wheel.GetWorldPose(out var position, out _);
            Assert.Equal(wheel.Radius, position.Y, 0.01f);
        }
        // The height depends on the target alone. Under 2943 N a plain spring of 35000 would sink
        // by about 8 cm, more than the 3 cm allowed here.
        Assert.Equal(wheels[0].Radius + wheels[0].SuspensionDistance * (1 - target), car.Position.Y, 0.03f);
    }

    [Fact]
    public void On_several_things_at_once_a_wheel_stands_on_the_oldest()
    {
        // All eight grounds lie at the same height, so only their age can decide.
        var oldest = Ground();
        for (int i = 0; i < 7; i++) Ground();
        Pass(1);
        Assert.All(wheels, wheel => Assert.Same(oldest, wheel.Contact.Collider));
    }

    [Fact]
    public void With_its_brakes_on_it_sleeps_on_a_slope()
    {
        Ground().Transform.Rotation = Maths.Rotation(14, 0, 0);
        foreach (var wheel in wheels) wheel.BrakeTorque = 1500;
        car.Transform.Rotation = Maths.Rotation(14, 0, 0);
        Pass(3);
        // The first 3 s let the car settle on its springs; from here on it may creep by 2 mm at
        // most.
        var parked = car.Position;
        Pass(5);
        Assert.True(car.IsAsleep);
        Assert.Equal(0, Vector3.Distance(parked, car.Position), 0.002f);
    }

    /// <summary>Held against it from straight above: what counts is only how steep it is.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(60, true)]
    [InlineData(75, false)]
    [InlineData(90, false)]
    public void A_wall_is_no_ground_for_wheels(float steepness, bool isGround)
    {
        var slope = Maths.Rotation(-steepness, 0, 0);
        // Turning the position as well as the slab swings it about the origin, so the car stays
        // 0.6 from the surface at any steepness.
        Ground().Transform.SetPose(Vector3.Transform(new(0, -0.5f, 0), slope), slope);
        car.Transform.SetPose(Vector3.Transform(new(0, 0.6f, 0), slope), slope);
        // A single step, so that the wheels look for ground before gravity moves the car away from
        // the wall.
        FrameLoop.Step(Clock.PhysicsStep);
        Assert.All(wheels, wheel => Assert.Equal(isGround, wheel.Contact.IsGrounded));
    }

    [Theory]
    [InlineData("destroy")]
    [InlineData("move")]
    [InlineData("trigger")]
    public void A_parked_car_notices_that_its_ground_goes(string deed)
    {
        var ground = Ground();
        Pass(4);
        Assert.True(car.IsAsleep);
        if (deed == "destroy") ground.Object.Destroy();
        if (deed == "move") ground.Transform.Position -= new Vector3(0, 3, 0);
        if (deed == "trigger") ground.IsTrigger = true;
        Pass(0.5);
        // Only a car that was woken falls; asleep it would hang in the air at its old height.
        Assert.True(car.Position.Y < -0.2f);
    }

    [Fact]
    public void A_car_and_the_crate_that_it_is_parked_on_sleep_and_wake_without_a_jump()
    {
        Ground(-1);
        var crate = Box(new(0, -0.5f, 0), 100);
        // Scaled to 4 by 1 by 6, the crate fills the space from the ground at -1 up to 0, where
        // the car expects its floor.
        crate.Transform.LocalScale = new(4, 1, 6);
        Pass(6);
        Assert.True(car.IsAsleep && crate.IsAsleep);
        var (above, below) = (car.Position, crate.Position);
        crate.Wake();
        Pass(1);
        Assert.Equal(0, Vector3.Distance(below, crate.Position), 0.01f);
        Assert.Equal(0, Vector3.Distance(above, car.Position), 0.01f);
        crate.Velocity = new(0, 0, 8);
        Pass(0.5);
        // A crate that moves off must wake the car standing on it.
        Assert.False(car.IsAsleep);
    }

    [Fact]
    public void Torque_drives_steering_turns_to_the_right_and_brakes_stop()
    {
        Ground();
        foreach (var wheel in wheels) wheel.MotorTorque = 500;
        Pass(3);
        Assert.InRange(car.Velocity.Z, 10, 20);
        // A driven wheel needs a little slip to push, but must not spin.
        Assert.InRange(wheels[0].Contact.ForwardSlip, 0.01f, 0.4f);
        Assert.Equal(0, wheels[0].Contact.SidewaysSlip, 0.01f);
        wheels[0].SteerAngle = wheels[1].SteerAngle = 10;
        Pass(0.5);
        Assert.True(car.Velocity.X > 0.5f);
        Assert.True(car.Transform.Forward.X > 0.05f);
        foreach (var wheel in wheels) (wheel.MotorTorque, wheel.BrakeTorque, wheel.SteerAngle) = (0, 5000, 0);
        Pass(3);
        Assert.Equal(0, car.Velocity.Length(), 0.01f);
        foreach (var wheel in wheels) (wheel.MotorTorque, wheel.BrakeTorque) = (-300, 0);
        Pass(1);
        // Measured along the car's own forward direction, since steering has turned it away from
        // Z.
        Assert.True(Vector3.Dot(car.Velocity, car.Transform.Forward) < -1);
    }

    [Fact]
    public void A_car_that_leans_on_two_wheels_for_long_does_not_sink_into_the_ground()
    {
        Ground();
        foreach (var wheel in wheels) (wheel.Spring, wheel.Damper) = (10000, 1000);
        for (int step = 0; step < 200; step++)
        {
            // A negative turn about Z presses the right side down. 7000 is less than the 1200 *
            // 9.81 * 0.8 = 9418 that would tip the car over its right wheels.
            car.AddTorque(new(0, 0, -7000)); // As in a bend to the left.
            Pass(0.02);
        }
        wheels[1].GetWorldPose(out var position, out _);
        // The loaded wheel's middle must stay about one radius above the ground, however far the
        // weak spring gives.
        Assert.InRange(position.Y, wheels[1].Radius - 0.04f, wheels[1].Radius + 0.01f);
    }

    [Fact]
    public void In_the_air_there_is_no_ground_and_a_shrunken_wheel_lets_its_corner_sink()
    {
        Pass(0.1);
        Assert.Equal(default, wheels[0].Contact.Normal);
        Ground(-2);
        Pass(3);
        // The wheels are fixed at the car's own height, so this can be compared with the wheel's
        // position below.
        float before = (car.Transform.Matrix * 1).Translation.Y;
        wheels[0].Transform.LocalScale = new(0.01f);
        Pass(3);
        Assert.False(wheels[0].Contact.IsGrounded);
        Assert.True(wheels[0].Transform.Position.Y < before - 0.1f);
    }

    [Fact]
    public void What_a_car_stands_on_feels_its_weight()
    {
        var plate = Box(new(0, -0.5f, 0), 500);
        plate.UsesGravity = false;
        plate.Transform.LocalScale = new(10, 1, 10);
        // Without the lock an uneven load could tilt the plate and spoil the plain sum below.
        plate.Locks = MotionLocks.Rotation;
        Pass(1);
        // Only the car has weight, but it has to speed up both: 11772 N on 1700 kg give about 6.9
        // m/s after one second.
        Assert.Equal(-1200 * 9.81f / 1700, plate.Velocity.Y, 1f);
    }
}
