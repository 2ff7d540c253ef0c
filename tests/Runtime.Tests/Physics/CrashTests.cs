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
        var chance = new Random(1);
        for (int crash = 0; crash < 40; crash++)
        {
            var (left, right) = (Car(new(0, 0.6f, -10)), Car(new(chance.NextSingle() * 1.6f - 0.8f, 0.6f, 10 + chance.NextSingle())));
            right.Transform.Rotation = Maths.Rotation(0, 180, 0);
            (left.Velocity, right.Velocity) = (new(0, 0, 100 / 3.6f), new(0, 0, -100 / 3.6f));
            var seen = left.Object.Add<FirstHit>();
            Pass(0.8);
            Assert.True(MathF.Abs(seen.Normal.Y) < 0.2f && seen.Normal != default, $"crash {crash} has the normal {seen.Normal}");
            Assert.Equal(-200 / 3.6f, seen.Approach.Z, 3f);
            Assert.True(left.Position.Z < right.Position.Z, $"crash {crash} goes through");
            left.Object.Destroy();
            right.Object.Destroy();
        }
    }

    sealed class FirstHit : Component, ICollisionListener
    {
        public Vector3 Normal { get; private set; }
        public Vector3 Approach { get; private set; }

        public void OnPhysicsCollisionEnter(PhysicsCollision collision)
        {
            if (Normal == default && collision.OtherBody.Exists()) (Normal, Approach) = (collision[0].Normal, collision.RelativeVelocity);
        }
    }
}
