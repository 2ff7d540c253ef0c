using System.Numerics;

namespace Tests;

public class TransformTests : RuntimeTest
{
    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{expected} expected, but was {actual}");

    [Fact]
    public void A_place_in_the_world_follows_the_parents_and_survives_a_new_one()
    {
        var (parent, child) = (SceneObject.Create("Parent").Transform, SceneObject.Create("Child").Transform);
        child.SetParent(parent);
        child.LocalPosition = new(0, 0, 2);
        parent.SetPose(new(10, 0, 0), Maths.Rotation(0, 90, 0));
        parent.LocalScale = new(2);
        Near(new(14, 0, 0), child.Position);
        Near(Vector3.UnitX, child.Forward);
        Near(new(0, 0, 1), child.ToLocal(new(16, 0, 0)));

        int version = child.Version;
        parent.Position += Vector3.UnitY;
        Assert.NotEqual(version, child.Version);

        var copy = SceneObject.Instantiate(child.Object, keepWorld: true).Transform;
        child.SetParent(null, keepWorld: true);
        foreach (var free in (Transform[])[child, copy])
        {
            Near(new(14, 1, 0), free.Position);
            Near(new(2), free.LocalScale);
            Near(Vector3.UnitX, free.Forward);
        }
    }

    [Theory]
    [InlineData(30, 0, 0)]
    [InlineData(0, 350, 0)]
    [InlineData(20, 45, 300)]
    [InlineData(90, 0, 0)]
    [InlineData(270, 120, 0)]
    public void Angles_come_back_as_they_were_set(float x, float y, float z)
    {
        var angles = Maths.Angles(Maths.Rotation(x, y, z));
        Assert.True(Maths.Angle(Maths.Rotation(x, y, z), Maths.Rotation(angles)) < 0.1f);
        Near(new(x, y, z), angles with { Y = angles.Y > 359.99f ? 0 : angles.Y });
    }

    [Fact]
    public void Positive_pitch_looks_down_and_positive_yaw_to_the_right()
    {
        Near(new(0, -1, 0), Vector3.Transform(Vector3.UnitZ, Maths.Rotation(90, 0, 0)));
        Near(new(1, 0, 0), Vector3.Transform(Vector3.UnitZ, Maths.Rotation(0, 90, 0)));
        foreach (var direction in (Vector3[])[new(1, 2, 3), new(0, -1, 0), new(0, 1, 0), new(0, 0, -1)])
            Near(Vector3.Normalize(direction), Vector3.Transform(Vector3.UnitZ, Maths.LookRotation(direction)));
    }

    [Fact]
    public void An_object_can_t_hang_below_itself()
    {
        var (a, b) = (SceneObject.Create("A").Transform, SceneObject.Create("B").Transform);
        b.SetParent(a);
        a.SetParent(b);
        Assert.Null(a.Parent);
        Assert.Single(Complaints);
    }

    [Fact]
    public void Siblings_can_be_put_in_order()
    {
        var parent = SceneObject.Create("Parent");
        foreach (string name in (string[])["A", "B", "C"]) SceneObject.Create(name, parent.Transform);
        parent.Find("C")!.Transform.SiblingIndex = 0;
        parent.Find("A")!.Transform.SiblingIndex = 99;
        Assert.Equal(["C", "B", "A"], parent.Transform.Children.Select(child => child.Name));
    }
}
