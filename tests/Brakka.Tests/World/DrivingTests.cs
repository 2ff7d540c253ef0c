/*
 * Holds the handling of the cars to numbers: speed, gears, slides, drifts, jumps, parking, crashes
 * and getting back on the wheels. The first tests follow a script through Drive and measure in its
 * callback; the later ones place cars with NewCar, give them a velocity or a pedal and let time
 * pass. Tests that crash many cars destroy them and pass one more step before the next round, so
 * that no leftover stands in the way.
 */
using System.Numerics;
using Halcyra.World;
using ProvingGround;
using Runtime.Drawing;
using Runtime.Physics;

namespace Tests;

/// <summary>How the cars of the game must feel, tried on the drives of the proving ground.</summary>
public class DrivingTests : DrivingTest
{
    /// <summary>
    /// True only if no wheel touches anything; a single grounded wheel ends the flight.
    /// </summary>
    bool IsFlying => car.Wheels.All(wheel => !wheel.Collider.Contact.IsGrounded);

    /// <summary>How far the car points away from where it goes, in degrees.</summary>
    float DriftAngle => car.Rigidbody!.Velocity.Length() < 5 ? 0 : Maths.Angle(car.Transform.Forward, car.Rigidbody.Velocity);

    /// <summary>
    /// The worst wheel counts, whichever side it slides to.
    /// </summary>
    float Slip => car.Wheels.Max(wheel => MathF.Abs(wheel.SidewaysSlip));

    [Theory]
    [InlineData("Crumb", 3.2f)]
    [InlineData("Auntie", 5.3f)]
    public void It_is_fast_and_goes_through_its_gears_once(string name, float secondsTo100)
    {
        float top = 0, reached = 0;
        var gears = new List<int>();
        Drive(name, "straight", "straight", time =>
        {
            var gearbox = car.DriveSystem!.Gearbox!;
            top = MathF.Max(top, car.SignedSpeedKmh);
            // One second is taken off, so 100 km/h at 4.2 s on the clock counts as 3.2 s. Zero
            // means not reached yet, which keeps the first moment.
            if (reached == 0 && top >= 100) reached = time - 1;
            // Adds a gear only when it differs from the last one, so the list is the order of
            // shifts. A gearbox that hunts between two gears would leave extra entries.
            if (gears.Count == 0 || gears[^1] != gearbox.GearIndex) gears.Add(gearbox.GearIndex);
            // While a gear changes under throttle, the wheels must get no torque.
            if (gearbox.IsShifting && car.AccelInput > 0) Assert.All(car.Wheels, wheel => Assert.Equal(0, wheel.Collider.MotorTorque));
        });
        Assert.Equal(secondsTo100, reached, 0.5f);
        Assert.InRange(top, 120, 140);
        Assert.Equal([0, 1, 2, 3, 4, 3, 2, 1, 0], gears);
    }

    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void It_slides_in_a_hard_turn_and_holds_the_road_when_that_is_over(string name)
    {
        float angle = 0, slip = 0;
        Drive(name, "field", "hard-turn", _ => (angle, slip) = (MathF.Max(angle, car.Wheels[0].SteerAngle), MathF.Max(slip, Slip)));
        Assert.InRange(angle, 12, 28); // The faster, the less it steers.
        Assert.True(slip > 0.45f);
        // Slip is read anew here, at the end of the drive, while the variable above holds the
        // greatest value on the way.
        Assert.InRange(Slip, 0, 0.05f);
    }

    [Theory]
    [InlineData("Crumb", "drift", 25)]
    [InlineData("Crumb", "brake-drift", 20)]
    [InlineData("Auntie", "drift", 15)]
    [InlineData("Auntie", "brake-drift", 15)]
    public void A_drift_starts_on_purpose_and_can_be_caught(string name, string drive, float expected)
    {
        // Begins above the speeds in question, so that the first reading after seven seconds
        // replaces it.
        float angle = 0, slowest = 200;
        Drive(name, "field", drive, time =>
        {
            angle = MathF.Max(angle, DriftAngle);
            if (time > 7) slowest = MathF.Min(slowest, car.Rigidbody!.Velocity.Length() * 3.6f);
        });
        // The upper limit tells a drift from a spin. The last check wants the car to point where
        // it goes again when the drive ends.
        Assert.InRange(angle, expected, 60);
        Assert.True(slowest > 50);
        Assert.InRange(DriftAngle, 0, 5);
    }

    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void It_does_not_roll_over_on_flat_ground(string name) =>
        Drive(name, "field", "slalom", _ => Assert.True(car.Transform.Up.Y > 0.95f));

    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void It_flies_from_a_ramp_and_lands_on_its_wheels_no_faster_than_before(string name)
    {
        float flown = 0, speed = 0;
        Drive(name, "jump", "jump", _ =>
        {
            Assert.True(car.Transform.Up.Y > 0.9f);
            // Sums the steps without contact and keeps the last speed in the air. Once down, the
            // car may be 10 km/h faster than that or 1 above its top speed, whichever is more.
            if (IsFlying) (flown, speed) = (flown + Clock.PhysicsStep, car.SignedSpeedKmh);
            else if (flown > 0) Assert.InRange(car.SignedSpeedKmh, 0, MathF.Max(speed + 10, car.PhysicsSetup.MaxSpeedKmh + 1));
        });
        Assert.InRange(flown, 0.8f, 2);
        Assert.All(car.Wheels, wheel => Assert.True(wheel.Collider.Contact.IsGrounded));
    }

    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void Parked_on_a_slope_it_sleeps_and_can_steer_fully(string name)
    {
        Vector3 parked = default;
        // Follows the car for five seconds and then stands still, so the exact comparison below
        // shows even the slightest creep.
        Drive(name, "slope", "park", time => parked = time < 5 ? car.Transform.Position : parked);
        Assert.True(car.Rigidbody!.IsAsleep);
        Assert.Equal(parked, car.Transform.Position);
        car.Get<ScriptedDriver>()!.Controls = () => new(0, 0, 1, 1);
        Pass(2);
        // At a standstill the wheels must reach the full 30 degrees, even though the body was
        // asleep when the controls changed.
        Assert.Equal(30, car.Wheels[0].SteerAngle, 0.5f);
    }

    /// <summary>So fast that each car moves more than half a metre in a step.</summary>
    [Fact]
    public void Cars_that_meet_head_on_at_200_km_h_are_hit_from_ahead_and_never_pass_through()
    {
        // A fixed seed repeats the same forty crashes in each run, so a failing number can be
        // looked up again.
        var chance = new Random(1);
        for (int crash = 0; crash < 40; crash++)
        {
            // The second car is shifted by up to 0.8 m to either side and by up to 1 m in
            // distance, so the cars meet off centre and at different moments within a step.
            var (left, right) = (NewCar("Crumb", new(0, 0, -10), 0), NewCar(crash % 2 == 0 ? "Crumb" : "Auntie", new(chance.NextSingle() * 1.6f - 0.8f, 0, 10 + chance.NextSingle()), 180));
            var hit = default(ContactPoint);
            // Only the first contact is kept, with default standing for none yet. That is why the
            // normal is compared with default below: without any hit the test fails.
            left.OnHit += seen => hit = hit == default ? seen.FirstContactPoint : hit;
            (left.Rigidbody!.Velocity, right.Rigidbody!.Velocity) = (new(0, 0, 100 / 3.6f), new(0, 0, -100 / 3.6f));
            Pass(0.8);
            // A normal that is nearly level means the cars met front to front and not over or
            // under each other.
            Assert.True(hit.Normal != default && MathF.Abs(hit.Normal.Y) < 0.1f, $"crash {crash} has the normal {hit.Normal}");
            // The left car began at the lower z. If the order has turned round, they went through
            // each other.
            Assert.True(left.Transform.Position.Z < right.Transform.Position.Z, $"crash {crash} goes through");
            left.Object.Destroy();
            right.Object.Destroy();
            Pass(Clock.PhysicsStep); // They leave at the end of a frame.
        }
    }

    [Theory]
    [InlineData(180)]
    [InlineData(90)]
    [InlineData(0)]
    public void Cars_of_all_shapes_hit_each_other_flat_and_stay_on_the_ground(float yaw)
    {
        // Each shape rams each shape, itself included: three models would give nine crashes for
        // each yaw.
        var shapes = Assets.All<Model>("Models/Cars");
        foreach (var rammer in shapes)
            foreach (var rammed in shapes)
            {
                Car[] cars = [NewCar("Crumb", new(0.3f, 0, -8), 0), NewCar("Auntie", default, yaw)];
                (cars[0].Get<ModelCollider>()!.Model, cars[1].Get<ModelCollider>()!.Model) = (rammer, rammed);
                var hit = default(ContactPoint);
                cars[0].OnHit += seen => hit = hit == default ? seen.FirstContactPoint : hit;
                cars[0].Rigidbody!.Velocity = new(0, 0, 80 / 3.6f);
                for (int i = 0; i < 50; i++)
                {
                    Pass(Clock.PhysicsStep);
                    // Checked after each step, because a short hop would be over by the end.
                    Assert.All(cars, car => Assert.True(car.Transform.Position.Y < 0.3f && car.Transform.Up.Y > 0.9f, $"{rammer.Name} lifts {rammed.Name}, or is lifted"));
                }
                Assert.True(hit.Normal != default && MathF.Abs(hit.Normal.Y) < 0.1f, $"{rammer.Name} hits {rammed.Name} with the normal {hit.Normal}");
                foreach (var car in cars) car.Object.Destroy();
                Pass(Clock.PhysicsStep);
            }
    }

    [Theory]
    [InlineData("Barrier")]
    [InlineData("Container")]
    [InlineData("LampPost")]
    [InlineData("PressedCars")]
    [InlineData("TyreStack")]
    public void What_stands_in_arenas_stops_cars_and_never_throws_them_over(string piece)
    {
        SceneObject.Instantiate(Assets.Find<SceneObject>("Arenas/" + piece)!, default, Quaternion.Identity);
        foreach (string name in (string[])["Crumb", "Auntie"])
            foreach (float yaw in (float[])[0, 25])
            {
                // The start lies 12 m from the piece and is turned by the same yaw as the car, so
                // the car heads for the middle of the piece from either angle.
                car = NewCar(name, Vector3.Transform(new(0, 0, -12), Maths.Rotation(0, yaw, 0)), yaw);
                car.Rigidbody!.Velocity = car.Transform.Forward * 25;
                for (int i = 0; i < 100; i++)
                {
                    Pass(Clock.PhysicsStep);
                    // An up vector of 0.9 is a tilt of about 26 degrees. Together with the height
                    // limit this catches both a car that tips and one that is lifted level.
                    Assert.True(car.Transform.Up.Y > 0.9f && car.Transform.Position.Y < 0.5f, $"{name} flies at {yaw} degrees");
                }
                car.Object.Destroy();
                Pass(Clock.PhysicsStep);
            }
    }

    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void It_gets_off_a_wreck_that_it_lies_on_with_its_wheels_in_the_air(string name)
    {
        SceneObject.Instantiate(Assets.Find<SceneObject>("Arenas/PressedCars")!, default, Quaternion.Identity);
        car = NewCar(name, new(0, 1.3f, 0), 0);
        Pass(1);
        // Makes sure that the car really lies on the wreck before the pedal is pressed; otherwise
        // the rest would prove nothing.
        Assert.True(car.Transform.Position.Y > 0.8f);
        car.ApplyAxes(1, 0);
        Pass(4);
        // Back at ground level, where the origin of a standing car is close to zero.
        Assert.InRange(car.Transform.Position.Y, -0.1f, 0.1f);
        Assert.All(car.Wheels, wheel => Assert.True(wheel.Collider.Contact.IsGrounded));
    }

    [Theory]
    [InlineData("Crumb", 90)]
    [InlineData("Crumb", 180)]
    [InlineData("Auntie", -90)]
    [InlineData("Auntie", 180)]
    public void The_pedal_rolls_it_back_on_its_wheels_from_a_side_or_the_roof(string name, float roll)
    {
        car = NewCar(name, default, 0);
        // NewCar turns a car only about its upright axis, so the roll is set afterwards, two
        // metres up, and the car drops onto its side or roof.
        car.Transform.SetPose(new(0, 2, 0), Maths.Rotation(0, 30, roll));
        Pass(3);
        // After three seconds it must still lie there: a side gives about 0 and the roof about -1.
        // This shows that the pedal rights it, and not the fall.
        Assert.True(car.Transform.Up.Y < 0.2f);
        car.ApplyAxes(1, 0);
        Pass(3);
        Assert.True(car.Transform.Up.Y > 0.95f);
        Assert.All(car.Wheels, wheel => Assert.True(wheel.Collider.Contact.IsGrounded));
    }
}
