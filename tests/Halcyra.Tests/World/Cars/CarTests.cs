/*
 * Drives a car over flat ground and reads back what its wheels are told to do: torque, braking,
 * steering angle and model. The tests set pedals or axes, let physics steps pass and compare the
 * four wheels, often as one string in wheel order. Where speed matters, StepAt forces it just
 * before a step, so that the outcome doesn't hang on how fast the car would have become by itself.
 */
using Halcyra.World;

namespace Tests.World;

public class CarTests : CarTest
{
    public CarTests() => Ground();

    /// <summary>
    /// Front left, front right, rear left, rear right, so "0 0 -1000 -1000" is a rear axle that
    /// pushes backwards.
    /// </summary>
    static string Motors(Car car) => string.Join(' ', car.Wheels.Select(wheel => wheel.Collider.MotorTorque));
    static string Brakes(Car car) => string.Join(' ', car.Wheels.Select(wheel => wheel.Collider.BrakeTorque));

    /// <summary>For one step; physics may change the speed afterwards.</summary>
    static void StepAt(Car car, float kmh)
    {
        // The speed goes along the world's Z axis, not along the nose, which makes a difference
        // once the car has turned.
        car.Rigidbody!.Velocity = new(0, 0, kmh / 3.6f);
        Pass(0.02);
    }

    /// <summary>
    /// The total is -2000 in each case: two wheels get -1000 each, or four get -500 each.
    /// </summary>
    [Theory]
    [InlineData(DifferentialType.FrontWheelDrive, "-1000 -1000 0 0")]
    [InlineData(DifferentialType.RearWheelDrive, "0 0 -1000 -1000")]
    [InlineData(DifferentialType.FourWheelDrive, "-500 -500 -500 -500")]
    public void The_differential_shares_the_torque_out(DifferentialType type, string expected)
    {
        var car = MakeCar(template => template.DifferentialSetup.Type = type);
        Pass(1);
        car.ApplyAxes(-1, 0);
        Pass(0.02);
        Assert.Equal(expected, Motors(car));
    }

    /// <summary>
    /// At -10 km/h a forward pedal brakes, but at -0.5 km/h it already accelerates, so a slow roll
    /// backwards doesn't count as travel. At 2 km/h a backward pedal brakes.
    /// </summary>
    [Theory]
    [InlineData(-10, 1, 0, 1)]
    [InlineData(-0.5f, 1, 1, 0)]
    [InlineData(2, -1, 0, 1)]
    [InlineData(2, 0.5f, 0.5f, 0)]
    public void Pushing_against_the_direction_of_travel_brakes(float kmh, float pedal, float accelerates, float brakes)
    {
        var car = MakeCar();
        StepAt(car, kmh);
        // ApplyAxes sorts the pedal into the two inputs at once from the present speed; no step
        // passes before they are read.
        car.ApplyAxes(pedal, 0);
        Assert.Equal((accelerates, brakes), (car.AccelInput, car.BrakeInput));
    }

    [Fact]
    public void The_handbrake_holds_the_rear_wheels_and_the_brake_all_of_them()
    {
        var car = MakeCar();
        car.BrakeInput = 0.5f;
        Pass(0.02);
        Assert.Equal("5000 5000 5000 5000", Brakes(car));
        // The brake stays at 0.5. The rear wheels get 10000 and not 15000, so the stronger of the
        // two counts and they aren't added up.
        car.HandbrakeInput = 1;
        Pass(0.02);
        Assert.Equal("5000 5000 10000 10000", Brakes(car));
    }

    [Theory]
    [InlineData(121, 1)]
    [InlineData(-61, -1)]
    public void Beyond_its_top_speed_it_rolls(float kmh, float pedal)
    {
        var car = MakeCar();
        Pass(1);
        car.AccelInput = pedal;
        // 121 * 0.95 = 114.95 and -61 * 0.95 = -57.95 still get torque, so the limits lie between
        // these speeds and the ones in the data, and reverse has its own.
        StepAt(car, kmh * 0.95f);
        Assert.NotEqual("0 0 0 0", Motors(car));
        StepAt(car, kmh);
        Assert.Equal("0 0 0 0", Motors(car));
    }

    [Fact]
    public void A_wheel_that_spins_in_the_air_gets_no_more_torque()
    {
        var car = MakeCar();
        car.Rigidbody!.UsesGravity = false;
        // High enough that five seconds without gravity never bring the wheels to the ground.
        car.Transform.Position = new(0, 50, 0);
        car.AccelInput = 1;
        Pass(5);
        // Turns per minute times the way round a wheel of radius 0.35 gives metres per minute, and
        // 0.06 makes km/h of them.
        Assert.All(car.Wheels, wheel => Assert.InRange(wheel.Collider.TurnsPerMinute * MathF.Tau * 0.35f * 0.06f, 0, 150));
    }

    [Fact]
    public void The_steering_helper_turns_the_motion_a_part_of_the_way_of_the_nose()
    {
        var car = MakeCar(template => template.HandlingSystems.SteeringHelper = 0.5f);
        Pass(2);
        // Without sideways grip the tyres can't turn the motion, so that what is measured comes
        // from the helper.
        foreach (var wheel in car.Wheels) wheel.Collider.SidewaysFriction = new() { Stiffness = 0 };
        StepAt(car, 50);
        car.Transform.Rotation = Maths.Rotation(0, 4, 0);
        Pass(0.02);
        var velocity = car.Rigidbody!.Velocity;
        // The nose points 4 degrees away from the motion, and a helper of 0.5 brings the motion
        // half of the way, to 2 degrees.
        Assert.Equal(2, MathF.Atan2(velocity.X, velocity.Z) * Maths.ToDegrees, 0.2f);
    }

    [Fact]
    public void Its_steering_follows_the_driver_the_speed_and_each_wheel()
    {
        var car = MakeCar(template =>
        {
            // A scale of -1 makes this rear wheel steer against the front ones, up to 10 degrees.
            var wheels = template.Model!.Wheels;
            (wheels[2].MaxSteeringAngle, wheels[2].SteeringAngleScale) = (10, -1);
        });
        car.SteerInput = 1;
        Pass(4);
        Assert.Equal([30, 30, -10, 0], car.Wheels.Select(wheel => MathF.Round(wheel.SteerAngle)));
        // The velocity stays on the Z axis while the car turns, so the part along its nose shrinks
        // with the cosine of its yaw. Dividing by that cosine keeps it at 60 km/h for these four
        // seconds.
        for (int step = 0; step < 200; step++) StepAt(car, 60 / MathF.Cos(car.Transform.Angles.Y * Maths.ToRadians));
        Assert.InRange(car.Wheels[0].SteerAngle, 20, 25);
    }

    [Fact]
    public void Each_side_gets_its_wheels()
    {
        var (left, right) = (new SceneObject("Left"), new SceneObject("Right"));
        var car = MakeCar(template =>
        {
            (template.WheelModelSetup.LeftWheelTemplate, template.WheelModelSetup.RightWheelTemplate) = (left, right);
            (template.SteeringSetup.OverrideMaxSteeringAngles, template.SteeringSetup.MaxSteeringAngle) = (true, 40);
        });
        Assert.Equal("WheelModel_Wheel0 WheelModel_Wheel1 WheelModel_Wheel2 WheelModel_Wheel3", string.Join(' ', car.Wheels.Select(wheel => wheel.Model!.Name)));
        Assert.All(car.Wheels, wheel => Assert.Equal(wheel.ModelRoot, wheel.Model!.Transform.Parent));
        Assert.Equal(40, car.MaxSteerAngle);
        car.SetWheelTemplate(WheelOrientation.Right, null);
        // Taking the template away removes the models on the right, 1 and 3, and leaves the left
        // ones.
        Assert.Equal("Wheel0 Wheel2", string.Join(' ', car.Wheels.Where(wheel => wheel.Model.Exists()).Select(wheel => wheel.Name)));
    }

    [Fact]
    public void Late_components_are_set_up_at_once()
    {
        var car = MakeCar();
        var late = new Late();
        car.AddVehicleComponent(late);
        // No step passes between adding and checking, so adding must set the vehicle and run both
        // calls itself, in this order.
        Assert.Equal((car, "awake start"), (late.Vehicle, late.Steps));
    }

    sealed class Late : IVehicleComponent
    {
        public Vehicle Vehicle { get; set; } = null!;
        public string Steps = "";

        public void AwakeComponent() => Steps += "awake";
        public void StartComponent() => Steps += " start";
    }
}
