/*
 * Drives cars on the proving ground by axis input alone and sets bounds to the result in seconds,
 * degrees and km/h. Each test calls Begin, which puts a car at a named start and speeds it up,
 * then works the pedals and the steering and measures with Until, which steps the physics and
 * returns the simulated time. The car field is inherited and set by Begin, so Velocity, Slide and
 * Turned can be read only after it.
 */
using System.Numerics;

namespace Tests;

/// <summary>What makes the cars a joy to drive with nothing but four keys.</summary>
public class HandlingTests : DrivingTest
{
    /// <summary>To the right of where it goes, in degrees.</summary>
    float Slide => Maths.DeltaAngle(MathF.Atan2(Velocity.X, Velocity.Z) * Maths.ToDegrees, car.Transform.Angles.Y);

    Vector3 Velocity => car.Rigidbody!.Velocity;

    /// <summary>Steps until something has come true, and returns the seconds.</summary>
    float Until(Func<bool> isReached, float limit = 30)
    {
        float seconds = 0;
        while (!isReached() && seconds < limit) Pass(Clock.PhysicsStep, ref seconds);
        // A condition that already holds gives 0. One that never comes gives about the limit, and
        // the default of 30 lies outside the ranges asserted here.
        return seconds;
    }

    static void Pass(float step, ref float seconds)
    {
        Pass(step);
        seconds += step;
    }

    void Begin(string name, string place, float kmh)
    {
        var start = ProvingGround.Track.Starts[place];
        // Turned measures from 0, so the car has to start with that heading.
        car = NewCar(name, start.Position, 0);
        Pass(0.5);
        car.ApplyAxes(1, 0);
        // The gas is still down when this returns, so a test that sets no axes keeps accelerating.
        Until(() => car.SignedSpeedKmh >= kmh);
    }

    [Theory]
    [InlineData("Crumb", 60)]
    [InlineData("Crumb", 80)]
    [InlineData("Crumb", 100)]
    [InlineData("Crumb", 120)]
    [InlineData("Auntie", 80)]
    [InlineData("Auntie", 100)]
    [InlineData("Auntie", 115)]
    public void A_tap_at_the_brake_begins_a_slide_that_the_gas_keeps_up(string name, float kmh)
    {
        Begin(name, "field", kmh);
        float speed = Velocity.Length(), least = 90, most = 0, time = 0;
        car.ApplyAxes(-1, 1);
        Pass(0.3);
        car.ApplyAxes(1, 1);
        // If 24 degrees don't come within 1.7 seconds the measuring starts all the same, and the
        // lower bound of 20 then decides.
        Until(() => Slide > 24, 1.7f);
        while (time < 3)
        {
            // The driver is a little late, as people are.
            car.ApplyAxes(1, Slide > 38 ? -1 : Slide < 28 ? 1 : 0);
            Pass(0.1f, ref time);
            (least, most) = (MathF.Min(least, Slide), MathF.Max(most, MathF.Abs(Slide)));
        }
        // The least slide keeps its sign, so a car that swings over to the other side fails as
        // well.
        Assert.True(least >= 20 && most < 80 && Velocity.Length() > 0.6f * speed, $"{least:0} to {most:0} degrees, {Velocity.Length() / speed:0%} of the speed");
    }

    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void Without_a_pedal_it_slows_down_at_once(string name)
    {
        Begin(name, "straight", 100);
        car.ApplyAxes(0, 0);
        Assert.InRange(Until(() => car.SignedSpeedKmh < 50), 4, 5);
    }

    [Theory]
    [InlineData("Crumb", 0.2f)]
    [InlineData("Auntie", 0.3f)]
    public void Its_wheels_turn_over_at_once(string name, float expected)
    {
        Begin(name, "field", 40);
        car.ApplyAxes(0.5f, 1);
        Pass(1);
        float full = car.Wheels[0].SteerAngle;
        car.ApplyAxes(0.5f, -1);
        // The way goes from full lock on one side to 80% of it on the other: from 30 degrees, say,
        // to beyond -24.
        Assert.InRange(Until(() => car.Wheels[0].SteerAngle < -0.8f * full), 0.1f, expected + 0.021f);
    }

    [Theory]
    [InlineData("Crumb", 2.5f)]
    [InlineData("Auntie", 3.5f)]
    public void A_wall_costs_only_moments(string name, float expected)
    {
        Begin(name, "wall", 115);
        Until(() => car.SignedSpeedKmh < 20);
        // He backs off to the side that the crash has turned him to.
        float side = Maths.DeltaAngle(0, car.Transform.Angles.Y) > 0 ? -1 : 1;
        // Steered is true each time, so the controls are set anew before every step and only then
        // is the angle read.
        float backwards = Until(() => Steered(-1, side) && Turned > 35);
        // While it still rolls backwards the steering stays as it was. Once it rolls forwards the
        // steering is reversed, which turns the car further the same way, and beyond 75 degrees it
        // goes straight.
        Assert.InRange(backwards + Until(() => Steered(1, Turned > 75 ? 0 : car.SignedSpeedKmh < 0 ? side : -side) && car.SignedSpeedKmh > 50), 0.8f, expected);

        bool Steered(float pedal, float steering)
        {
            car.ApplyAxes(pedal, steering);
            return true;
        }
    }

    /// <summary>Away from where it began, in degrees.</summary>
    float Turned => MathF.Abs(Maths.DeltaAngle(0, car.Transform.Angles.Y));
}
