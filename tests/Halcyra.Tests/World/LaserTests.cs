/*
 * Shoots a laser at walls and mirrors and reads where it ends and what it tells. Nothing is drawn
 * or timed here: the beam is worked out anew with each UpdateBeam, and its events come from
 * comparing it with the one before. Walls on the mirror layer reflect it, the others stop it.
 */
using System.Numerics;
using Halcyra.World;
using Runtime.Physics;

namespace Tests.World;

public class LaserTests : CoreTest
{
    static readonly Layer mirror = 9;

    static Laser Begin()
    {
        var laser = SceneObject.Create("Laser").Add<Laser>();
        laser.ReflectionMask = mirror;
        return laser;
    }

    static SceneObject Wall(Vector3 place, float turn = 0, Layer layer = default)
    {
        var wall = SceneObject.Create("Wall");
        wall.Layer = layer;
        wall.Transform.SetPose(place, Maths.Rotation(0, turn, 0));
        // Half of the 0.2 thickness lies before the centre, so a wall at 10.1 is hit at 10.0.
        wall.Add<BoxCollider>().Size = new(4, 4, 0.2f);
        return wall;
    }

    [Fact]
    public void It_tells_of_each_thing_that_stops_it()
    {
        var laser = Begin();
        var heard = new List<string>();
        laser.OnInterruptionStartedEvent += hit => heard.Add($"stopped at {hit.Distance:0.0}");
        laser.OnInterruptionEndedEvent += () => heard.Add("free");
        laser.UpdateBeam();
        var far = Wall(new(0, 0, 10.1f));
        laser.UpdateBeam();
        var near = Wall(new(0, 0, 5.1f));
        laser.UpdateBeam();
        // Nothing has changed since the last update, so this one must tell nothing.
        laser.UpdateBeam();
        near.Destroy();
        far.Destroy();
        // The destroyed walls are gone only after a frame.
        FrameLoop.Step(0.02);
        laser.UpdateBeam();
        Assert.Equal(["stopped at 10.0", "free", "stopped at 5.0", "free"], heard);
    }

    [Fact]
    public void It_goes_over_a_mirror_and_ends_at_its_length()
    {
        var laser = Begin();
        Wall(new(0, 0, 10), 45, mirror);
        laser.UpdateBeam();
        // One hit is the mirror and the other the end of the beam in the open.
        Assert.Equal((2, true, false), (laser.CurrentHitCount, laser.IsAtMaxLength, laser.IsInterrupted));
        // About 10 m are used up on the way to the mirror and the other 10 go off to the side;
        // which side doesn't matter.
        Assert.Equal(10, MathF.Abs(laser.LineEndPosition.X), 0.3f);
    }

    [Theory]
    [InlineData(true, 11)]
    [InlineData(false, 20)]
    public void Between_two_mirrors_it_ends(bool restricts, int hits)
    {
        var laser = Begin();
        laser.RestrictMaxReflections = restricts;
        // The faces are 1 m apart and the first is 0.5 m away, so a beam of 20 m meets about 20 of
        // them. With the limit on it stops after about 11.
        Wall(new(0, 0, 0.6f), 0, mirror);
        Wall(new(0, 0, -0.6f), 0, mirror);
        laser.UpdateBeam();
        Assert.InRange(laser.CurrentHitCount, hits, hits + 2);
        Assert.Equal(restricts, laser.HasReachedMaxReflections);
    }
}
