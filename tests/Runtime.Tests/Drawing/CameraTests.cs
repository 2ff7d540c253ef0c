/*
 * Tests the Camera: the way between screen and world, which camera is the main one, what is left
 * out of the picture and in which order several cameras draw. The first tests just reckon with
 * points. Those that draw open a blank window first, let one frame pass and then read Picture or
 * the cameras' Drawing event. Add makes each camera at the origin, looking along +Z.
 */
using System.Numerics;
using Runtime.Drawing;

namespace Tests.Drawing;

public sealed class CameraTests : RuntimeTest
{
    [Fact]
    public void Points_of_the_screen_lead_into_the_world_and_back()
    {
        var camera = Add(depth: 0);
        camera.Transform.SetPose(new(3, 2, -5), Maths.Rotation(10, 30, 5));
        // The right half of the picture alone, so both ways have to reckon with the viewport's
        // offset and width.
        camera.Viewport = new(0.5f, 0, 0.5f, 1);
        var pixel = new Vector3(1500, 400, 12);

        var point = camera.ScreenToWorld(pixel);

        Near(pixel, camera.WorldToScreen(point));
        var ray = camera.ScreenToRay(new(1500, 400));
        // The ray through the same pixel has to meet the same point, at that point's distance from
        // the ray's origin.
        Near(point, ray.At(Vector3.Distance(ray.Origin, point)));
    }

    [Fact]
    public void Up_and_right_in_the_world_are_up_and_right_on_the_screen()
    {
        var camera = Add(depth: 0);
        // 0.5 is the middle of the picture and Z the depth ahead of the camera, which is below
        // zero for what lies behind it.
        var seen = camera.WorldToViewport(new(1, 1, 10));
        Assert.True(seen.X > 0.5f && seen.Y > 0.5f);
        Assert.Equal(10, seen.Z, 0.001f);
        Assert.True(camera.WorldToViewport(new(0, 0, -10)).Z < 0);
    }

    [Fact]
    public void The_main_camera_is_the_first_active_one_with_the_tag()
    {
        var (first, second) = (Add(0), Add(1));
        first.Object.Tag = second.Object.Tag = "MainCamera";
        Assert.Same(first, Camera.Main);
        first.Object.IsActive = false;
        Assert.Same(second, Camera.Main);
    }

    /// <summary>
    /// A thing of size 1 is left out behind the camera, 60 units to the side or 600 ahead. With
    /// size 120 it reaches from 0 to 120 in X, and is drawn although its middle is out of view.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10, 1, true)]
    [InlineData(0, 0, -10, 1, false)]
    [InlineData(60, 0, 10, 1, false)]
    [InlineData(60, 0, 10, 120, true)]
    [InlineData(0, 0, 600, 1, false)]
    public void Only_what_may_be_seen_is_drawn(float x, float y, float z, float size, bool isSeen)
    {
        GameWindow.OpenBlank();
        Add(depth: 0);
        var thing = SceneObject.Create("Thing").Add<MeshRenderer>();
        // Leaves the camera's own drawing as what the count of triangles shows.
        thing.CastsShadow = false;
        // Two opposite corners span a box of size 1 about the middle, which LocalScale then makes
        // as large as the case asks.
        thing.Mesh = new([new() { Position = new(-0.5f) }, new() { Position = new(0.5f) }, new()], [0, 1, 2]);
        (thing.Transform.Position, thing.Transform.LocalScale) = (new(x, y, z), new(size));
        Pass(0.02);
        Assert.Equal(isSeen, Picture.Triangles > 0);
        GameWindow.Close();
    }

    [Fact]
    public void Cameras_draw_by_depth_and_a_covered_one_not_at_all()
    {
        GameWindow.OpenBlank();
        var drawn = new List<string>();
        // Made out of order, so that depth and not age must decide. The player's camera at depth 0
        // would be painted over by the sky of pins at 5 and is skipped; the menu clears nothing,
        // so pins shows beneath it and has to be drawn.
        foreach (var (name, depth, clear) in new[] { ("menu", 100, Clear.None), ("pins", 5, Clear.Sky), ("player", 0, Clear.Sky) })
        {
            var camera = Add(depth);
            (camera.Name, camera.Clear) = (name, clear);
            camera.Drawing += c => drawn.Add(c.Name);
        }
        Pass(0.02);
        GameWindow.Close();
        Assert.Equal(["pins", "menu"], drawn);
    }

    static Camera Add(float depth)
    {
        var camera = SceneObject.Create("Camera").Add<Camera>();
        camera.Depth = depth;
        return camera;
    }

    /// <summary>
    /// Leaves room for rounding in float, as the points go there and back through several matrices.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.02f, $"{expected}, not {actual}");
}
