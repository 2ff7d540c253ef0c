/*
 * Compares what a driven car shows and sounds like with its physical state. Drive calls each test
 * back after every physics step; there the test checks at once or keeps extremes, which it judges
 * when the drive is over. Find and Sound look up the components concerned, among the parts of the
 * car or in the whole scene.
 */
using System.Numerics;
using Halcyra.World;
using ProvingGround;
using Runtime.Drawing;
using Runtime.Sound;

namespace Tests;

/// <summary>What one sees and hears of a car follows what it does.</summary>
public class CarEffectTests : DrivingTest
{
    [Theory]
    [InlineData("Crumb")]
    [InlineData("Auntie")]
    public void Its_wheels_roll_and_steer_and_stand_on_the_ground(string name)
    {
        float angle = 0;
        var before = Quaternion.Identity;
        Drive(name, "field", "hard-turn", time =>
        {
            var wheel = car.Wheels[0];
            var shown = wheel.ModelRoot!;
            // On the flat field the centre of a wheel lies one radius above the ground. The first
            // second is left out of the check.
            if (time > 1) Assert.Equal(wheel.Collider.Radius, shown.Position.Y, 0.15f);
            // Compares with the step before, so the model has to turn by more than one degree in
            // each step.
            if (time is > 1 and < 6) Assert.True(Maths.Angle(before, shown.Rotation) > 1);
            before = shown.Rotation;
            // With straight wheels the angle between the car's forward and the wheel's right is 90
            // degrees; at 110 the wheel is steered by 20.
            angle = MathF.Max(angle, Maths.Angle(car.Transform.Forward, shown.Right) - 90);
        });
        Assert.InRange(angle, 12, 28);
    }

    [Fact]
    public void New_rims_fit_wherever_the_wheels_have_rolled()
    {
        float radius = 0;
        Drive("Auntie", "field", "hard-turn", time =>
        {
            if (radius == 0) radius = car.Wheels[0].Collider.Radius;
            // The model is replaced in every step, at whatever angle the wheel has reached. The
            // radius must stay that of the first step.
            foreach (var wheel in car.Wheels) wheel.SetModelTemplate(wheel.ModelTemplate, createInstance: true);
            Assert.All(car.Wheels, wheel => Assert.Equal(radius, wheel.Collider.Radius, 0.001f));
        });
    }

    [Fact]
    public void A_skid_screeches_smokes_and_leaves_marks_that_fade()
    {
        int most = 0;
        Drive("Crumb", "field", "drift", time =>
        {
            bool isSkidding = car.Wheels.Any(wheel => wheel.IsSkidding);
            // Checked in both directions: silence during a skid fails just like a screech without
            // one.
            Assert.Equal(isSkidding, Sound("TireScreech").IsPlaying);
            Assert.Equal(isSkidding, Find<ParticleEffect>([car.Object]).Any(smoke => smoke.IsEmitting));
            most = Math.Max(most, Marks);
        });
        Assert.True(most >= 2);
        Pass(20);
        Assert.Equal(0, Marks);
    }

    [Fact]
    public void The_engine_sounds_higher_the_faster_it_turns()
    {
        var heard = new List<(float Rpm, float Pitch)>();
        Drive("Auntie", "straight", "straight", _ =>
            heard.Add((car.DriveSystem!.Engine!.RpmProgress, Sound("LowAccel").Pitch)));
        // Tuples sort by their first item, here the rpm. If the pitches then equal their own
        // sorted list, none falls while the rpm rises.
        heard.Sort();
        Assert.True(heard[^1].Pitch > heard[0].Pitch * 1.5f);
        Assert.Equal(heard.Select(moment => moment.Pitch).Order(), heard.Select(moment => moment.Pitch));
    }

    [Theory]
    [InlineData("drift", "field")]
    [InlineData("jump", "jump")]
    [InlineData("crash", "wall")]
    public void The_camera_keeps_the_car_in_view(string drive, string start)
    {
        var camera = SceneObject.Create("Camera").Add<Camera>();
        Drive("Crumb", start, drive, time =>
        {
            // Drive makes the car, so the camera can be tied to it only from inside the callback,
            // at the very start.
            if (time < 0.03f) DriverView.Show(car, camera);
            var seen = camera.WorldToViewport(car.Transform.Position + Vector3.UnitY);
            // The point looked at is one metre above the car's position and must stay in the
            // middle half of the width.
            if (time > 0.1f) Assert.True(seen is { X: > 0.25f and < 0.75f, Y: > 0.1f and < 0.9f, Z: > 3 and < 12 }, $"after {time} s it is at {seen}");
        });
    }

    [Fact]
    public void A_crash_shakes_the_camera_and_a_calm_drive_does_not()
    {
        var camera = SceneObject.Create("Camera").Add<Camera>();
        float calm = 0, shaken = 0;
        bool isHit = false;
        Drive("Crumb", "wall", "crash", time =>
        {
            if (time < 0.03f)
            {
                DriverView.Show(car, camera);
                car.OnHit += _ => isHit = true;
            }
            // A level camera has a right vector without height, so this is zero until something
            // rolls it.
            float tilt = MathF.Abs(camera.Transform.Right.Y);
            if (isHit) shaken = MathF.Max(shaken, tilt);
            else calm = MathF.Max(calm, tilt);
        });
        Assert.Equal(0, calm, 0.001f);
        Assert.True(shaken > 0.01f);
    }

    static int Marks => Find<SkidTrail>(Scenes.Active.Roots).Count(trail => trail.IsRunning);

    SoundSource Sound(string name) => car.CarAudio!.AudioSources.First(source => source.Name == name);

    static List<T> Find<T>(IEnumerable<SceneObject> roots) where T : class
    {
        var found = new List<T>();
        // The roots all add to one list, so the result covers every tree that was passed in.
        foreach (var root in roots) root.GetAll(found);
        return found;
    }
}
