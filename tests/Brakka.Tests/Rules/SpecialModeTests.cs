/*
 * Covers what is particular to the tutorial, the test drive and the view from above. The first two
 * cast Mode to its own class to call what the menus of an ordinary match don't need, and the last
 * hangs a camera on the player's car and checks the geometry of its view.
 */
using System.Numerics;
using Brakka.Garage;
using Brakka.Rules;
using Brakka.World;

namespace Tests;

public class SpecialModeTests : MatchTest
{
    [Fact]
    public void The_tutorials_bot_is_weak_and_its_wreck_ends_the_round()
    {
        Start("Tutorial", 0);
        Assert.Empty(Bots);
        PassUntilGo();
        var mode = (TutorialGameMode)Mode;
        mode.AddTutorialBot();
        // The second call must add nobody: Assert.Single fails if there are two bots.
        mode.AddTutorialBot();
        var car = Assert.Single(Bots).Car!;
        Pass(1);
        Assert.Equal((15, 15, 0.25f), (car.Health, car.MaxHealth, car.AttackDamageMultiplier));
        Assert.True(Me.Car!.MaxHealth > 50);
        Wreck(car, Me.Car);
        Assert.False(Round.IsRoundInProgress);
        Pass(10);
        Assert.True(Round.HasRoundEnded);
        Assert.Equal(0, State.NextMatchTime);
    }

    [Fact]
    public void A_test_drive_goes_through_all_cars_without_a_stop()
    {
        Start("Development", 0);
        PassUntilGo();
        var cars = CarManager.Instance.Cars;
        foreach (var template in cars)
        {
            // Set before each change, so that every new car has to take over the speed of the one
            // before it.
            Me.Car!.Rigidbody!.Velocity = new(0, 0, 7);
            ((DevelopmentGameMode)Mode).ChangeCar(1);
            Assert.Equal(template.Id, Me.Car!.Id);
            Assert.Equal(7, Me.Car.Rigidbody!.Velocity.Z, 0.1f);
        }
        var last = Me.Car;
        ((DevelopmentGameMode)Mode).ChangeCar(1);
        // The list doesn't start over: at its end a further change leaves the same car in place.
        Assert.Same(last, Me.Car);
    }

    [Fact]
    public void A_car_can_be_seen_from_above()
    {
        Start("Deathmatch", 1);
        PassUntilGo();
        var view = Me.Car!.Object.Add<TopDownCameraController>();
        var (seen, car) = (view.GetPov(), Me.Car.Transform.Position);
        Assert.Equal(20, seen.Position.Y - car.Y, 0.01f);
        Assert.True(Vector3.Transform(Vector3.UnitZ, seen.Rotation).Y < -0.99f);
        // The camera stays 20 away but leans 30 degrees from the vertical, so it stands 20 × sin
        // 30° = 10 to the side.
        view.Rotation = new(0, 30); // From the side then, at the car still.
        seen = view.GetPov();
        Assert.Equal(10, MathF.Abs(seen.Position.X - car.X), 0.01f);
        Assert.True(Vector3.Dot(Vector3.Transform(Vector3.UnitZ, seen.Rotation), Vector3.Normalize(car - seen.Position)) > 0.999f);
    }
}
