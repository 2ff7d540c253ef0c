using System.Numerics;
using Runtime.Physics;

namespace Tests.Physics;

public class CharacterControllerTests : PhysicsTest
{
    readonly CharacterController walker;

    public CharacterControllerTests()
    {
        Ground();
        walker = SceneObject.Create("Walker").Add<CharacterController>();
    }

    [Theory]
    [InlineData("nothing", 5, 0)]
    [InlineData("step", 5, 0.3f)]
    [InlineData("wall", 1.1f, 0)]
    [InlineData("slope", 5, 1.9f)]
    [InlineData("cliff", 1.2f, 0)]
    public void It_walks_up_steps_and_slopes_but_not_walls_and_cliffs(string what, float distance, float height)
    {
        if (what == "step") Solid(new(0, 0, 6.5f), new(4, 0.6f, 10));
        if (what == "wall") Solid(new(0, 0, 6.5f), new(4, 1, 10));
        if (what is "slope" or "cliff")
        {
            var ramp = Solid(default, new(4, 0.2f, 20));
            ramp.Transform.Rotation = Maths.Rotation(what == "slope" ? -30 : -65, 0, 0);
            ramp.Transform.Position = new Vector3(0, 0, 1.5f) + ramp.Transform.Forward * 9.9f - ramp.Transform.Up * 0.1f;
        }
        Walk(new(0, -0.05f, 0.05f), 100);
        Assert.True(walker.IsGrounded);
        Assert.Equal(distance, walker.Transform.Position.Z, 0.2f);
        Assert.Equal(height, walker.Transform.Position.Y, 0.2f);
    }

    [Fact]
    public void It_slides_along_what_it_meets_and_tells_of_it_once_a_move()
    {
        var wall = Solid(new(0, 0, 3), new(1, 4, 1));
        wall.Transform.Rotation = Maths.Rotation(0, 45, 0);
        var car = Floating(new(3, 1, 3));
        var witness = walker.Object.Add<HitWitness>();
        Walk(new(0.01f, 0, 0.05f), 100);
        Assert.True(walker.Transform.Position.Z > 3);
        Assert.Contains(wall, witness.Hits.Select(hit => hit.Collider));
        walker.Transform.Position = new(3, 0.1f, 0);
        witness.Hits.Clear();
        walker.Move(new(0, 0, 5));
        var seen = Assert.Single(witness.Hits);
        Assert.Same(car, seen.Body);
        Assert.Equal(-1, seen.Normal.Z, 0.01f);
    }

    [Fact]
    public void It_falls_and_jumps_and_nothing_sees_it()
    {
        walker.Transform.Position = new(0, 3, 0);
        walker.Move(new(0, -1, 0));
        Assert.False(walker.IsGrounded);
        walker.Move(new(0, -5, 0));
        Assert.True(walker.IsGrounded);
        Assert.Equal(0, walker.Transform.Position.Y, 0.03f);
        Solid(new(0, 3, 0), new(4, 1, 4));
        walker.Move(new(0, 4, 0));
        Assert.False(walker.IsGrounded);
        Assert.Equal(0.7f, walker.Transform.Position.Y, 0.03f); // Its head is at the ceiling.
        Assert.False(PhysicsWorld.RayCast(new(0, 1.5f, -3), Vector3.UnitZ, out _));
    }

    void Walk(Vector3 offset, int steps)
    {
        for (int i = 0; i < steps; i++) walker.Move(offset);
    }

    sealed class HitWitness : Component, IMoveListener
    {
        public readonly List<MoveHit> Hits = [];
        public void OnMoveHit(MoveHit hit) => Hits.Add(hit);
    }
}
