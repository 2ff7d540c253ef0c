/*
 * Shakes an object that nobody sees and checks the numbers behind the motion. Rumbles and single
 * forces change the shaker's velocities, from which it gets its own position and rotation and then
 * comes back to rest. These are kept apart from the transform, which follows them only if
 * ApplyToTransform is set.
 */
using System.Numerics;
using Halcyra.World;

namespace Tests.World;

public class ImpactShakerTests : RuntimeTest
{
    readonly ImpactShaker shaker;

    public ImpactShakerTests() => shaker = SceneObject.Create("Shaker").Add<ImpactShaker>();

    [Fact]
    public void A_rumble_pushes_as_often_and_as_hard_as_it_says_and_leaves_everything_at_rest()
    {
        (shaker.VelocityDrag, shaker.AngularVelocityDrag) = (100, 100); // Each push is gone before the next one.
        var pushes = new List<Vector3>();
        // In 0.2 s with a push every 0.05 s there are about four. The 60 frames last a second,
        // which leaves 0.8 s to calm down.
        shaker.StartRumble(new(duration: 0.2f, magnitudeRange: new(3), forceInterval: 0.05f));
        for (int frame = 0; frame < 60; frame++)
        {
            FrameLoop.Step(1 / 60.0);
            // A push is told from the last one only by its value. If drag left a remainder of it,
            // that would be gathered too and fail the check for 3 below.
            if (shaker.Velocity != default && (pushes.Count == 0 || shaker.Velocity != pushes[^1])) pushes.Add(shaker.Velocity);
            if (frame == 0) Assert.Equal(new(30, 0, 30), Vector3.Abs(shaker.AngularVelocity)); // It never turns sideways.
        }
        Assert.InRange(pushes.Count, 2, 4); // Two in a row may be alike.
        // Only the sign of each part is up to chance, not its size.
        Assert.All(pushes, push => Assert.Equal(new(3), Vector3.Abs(push)));
        Assert.Empty(shaker.Rumbles);
        Assert.Equal(0, shaker.Position.Length(), 0.001f);
        Assert.Equal(0, Maths.Angle(Quaternion.Identity, shaker.Rotation), 0.1f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_moves_its_own_object_only_when_it_is_told_to(bool appliesToTransform)
    {
        shaker.Transform.Position = new(1, 2, 3);
        shaker.ApplyToTransform = appliesToTransform;
        shaker.AddForce(new(5, 0, 0), new(0, 0, 90));
        Pass(0.1);
        Assert.True(shaker.Position.X > 0.05f && shaker.EulerRotation.Z > 1);
        // The object starts at x = 1, so the shake has to be added to its place and not replace
        // it.
        Assert.Equal(appliesToTransform ? shaker.Position.X : 0, shaker.Transform.Position.X - 1, 0.001f);
        Assert.Equal(appliesToTransform ? shaker.EulerRotation.Z : 0, shaker.Transform.Angles.Z, 0.01f);
    }
}
