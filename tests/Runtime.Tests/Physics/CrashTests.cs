/*
 * Tests whole crashes: fast cars head on, cars along a wall in pieces, a brawl that must repeat
 * itself exactly, and bounces. The loops build, crash and destroy their bodies in each round, so
 * that one world serves many slightly different cases. FirstHit keeps the first contact with
 * another body, and Brawl returns final poses for comparison.
 */
using System.Numerics;
using Runtime.Physics;

namespace Tests.Physics;

public class CrashTests : PhysicsTest
{
    /// <summary>So fast that each car moves more than half a metre in a step.</summary>
    [Fact]
    public void Cars_that_meet_head_on_at_200_km_h_hit_each_other_level_and_never_pass_through()
    {
        Ground();
        // The fixed seed makes a failing crash number fail again on the next run.
        var chance = new Random(1);
        for (int crash = 0; crash < 40; crash++)
        {
            // Sideways they differ by at most 0.8 m, less than the 1.8 m width, so they cannot
            // miss. The random start in Z shifts where within a step they meet.
            var (left, right) = (Car(new(0, 0.6f, -10)), Car(new(chance.NextSingle() * 1.6f - 0.8f, 0.6f, 10 + chance.NextSingle())));
            right.Transform.Rotation = Maths.Rotation(0, 180, 0);
            (left.Velocity, right.Velocity) = (new(0, 0, 100 / 3.6f), new(0, 0, -100 / 3.6f));
            var seen = left.Object.Add<FirstHit>();
            Pass(0.8);
            Assert.True(MathF.Abs(seen.Normal.Y) < 0.2f && seen.Normal != default, $"crash {crash} has the normal {seen.Normal}");
            // Both drive at 27.8 m/s, so the approach is -27.8 - 27.8 = -55.6.
            Assert.Equal(-200 / 3.6f, seen.Approach.Z, 3f);
            Assert.True(left.Position.Z < right.Position.Z, $"crash {crash} goes through");
            left.Object.Destroy();
            right.Object.Destroy();
        }
    }

    [Fact]
    public void Cars_slide_along_a_row_of_pieces_as_along_one_wall()
    {
        Ground();
        // The pieces are 6 long but 6.04 apart, which leaves gaps of 4 cm where a corner could
        // catch.
        for (int i = 0; i < 20; i++) Solid(new(0, 1, i * 6.04f), new(1, 2, 6));
        for (int slide = 0; slide < 20; slide++)
        {
            var car = Car(new(-1.8f, 0.6f, slide * 0.3f));
            car.Transform.Rotation = Maths.Rotation(0, 5 + slide, 0);
            car.Velocity = car.Transform.Forward * 12;
            Pass(1.5);
            // Even at 24 degrees about 11 of the 12 m/s point along the wall; a car caught at a
            // gap would lose far more.
            Assert.True(car.Velocity.Z > 6, $"slide {slide} ends with {car.Velocity}");
            car.Object.Destroy();
        }
    }

    /// <summary>Or the peers of a match and its replays would drift apart.</summary>
    [Fact]
    public void The_same_match_goes_the_same_way_again()
    {
        var first = Brawl();
        // No tolerance: one differing bit that changes a value fails the test.
        Assert.Equal(first, Brawl());
        BeginAnotherRun();
        Assert.Equal(first, Brawl());
    }

    static List<(Vector3, Quaternion)> Brawl()
    {
        var things = new List<RigidBody>();
        for (int i = 0; i < 6; i++)
        {
            var car = Car(new(12 * MathF.Sin(i), 0.6f, 12 * MathF.Cos(i)));
            // It drives at the middle, where the boxes are stacked, at about 24 m/s.
            car.Velocity = -2 * car.Position;
            things.Add(car);
            for (int height = 0; height < 4; height++) things.Add(Box(new(i - 3, 0.5f + height, 0)));
        }
        var ground = Ground();
        Pass(4);
        var poses = things.ConvertAll(thing => (thing.Position, thing.Rotation));
        foreach (var thing in things) thing.Object.Destroy();
        ground.Object.Destroy();
        // One more step after the destroying, before the next brawl is built in the same place.
        Pass(0.02);
        return poses;
    }

    [Theory]
    [InlineData(5)]
    [InlineData(40)]
    public void What_bounces_gives_back_the_same_part_of_any_speed(float speed)
    {
        Solid(new(0, 0, 10), new(10, 10, 1));
        var ball = Floating(default);
        ball.Object.Get<BoxCollider>()!.Bounciness = 0.5f;
        ball.Velocity = new(0, 0, speed);
        // This is time for 20 m at full speed: 9 m to the wall's face and the rest for the slower
        // way back.
        Pass(20 / speed);
        Assert.Equal(-speed / 2, ball.Velocity.Z, speed / 20);
    }

    sealed class FirstHit : Component, ICollisionListener
    {
        public Vector3 Normal { get; private set; }
        public Vector3 Approach { get; private set; }

        public void OnPhysicsCollisionEnter(PhysicsCollision collision)
        {
            // The ground has no body, so the wheels' or hull's contact with it does not count as
            // the hit.
            if (Normal == default && collision.OtherBody.Exists()) (Normal, Approach) = (collision[0].Normal, collision.RelativeVelocity);
        }
    }
}
