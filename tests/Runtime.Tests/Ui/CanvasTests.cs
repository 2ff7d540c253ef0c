/*
 * Checks how a canvas fits itself to the screen, and which object lies under the mouse when
 * canvases and cameras overlap. Cover adds a canvas with a camera of its own and a button across
 * it; Hit then asks the event system what the mouse points at. The tests change depth, order or
 * activity between two readings of Hit, so that each change has to show in the next answer.
 */
using System.Numerics;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Ui;

namespace Tests;

public class CanvasTests : UiTest
{
    /// <summary>Another canvas with a button all over it.</summary>
    static Button Cover(float depth = 0, int? order = null)
    {
        var canvas = SceneObject.Instantiate(Assets.Find<Canvas>("UI/Canvas")!);
        var eye = SceneObject.Create("Eye").Add<Camera>();
        (eye.Depth, canvas.Camera, canvas.Order) = (depth, eye, order);
        var button = SceneObject.Create("Cover", canvas.Transform).Add<Button>();
        // The image gives the pointer something to hit; being on the button's own object, it makes
        // Hit return that object.
        button.Object.Add<Image>();
        return button;
    }

    /// <summary>
    /// Searches anew at each call, so it shows a change even before the next frame.
    /// </summary>
    static SceneObject? Hit => EventSystem.Current!.FindHit(new() { Position = Input.Mouse.Position }).Object;

    /// <summary>
    /// The smaller of width / 1920 and height / 1080 sets the scale. For 2000 x 900 that is 900 /
    /// 1080, which gives 2400 x 1080 units; for 900 x 2000 it is 900 / 1920, which gives 1920 x
    /// 4267.
    /// </summary>
    [Theory]
    [InlineData(1600, 900, 1920, 1080)]
    [InlineData(2000, 900, 2400, 1080)]
    [InlineData(1024, 768, 1920, 1440)]
    [InlineData(900, 2000, 1920, 4267)]
    public void The_screen_can_have_any_size_at_any_time(int width, int height, int unitsWide, int unitsHigh)
    {
        var box = Make(Canvas, "Box", ("Right", 0), ("Top", 0), ("Width", 100), ("Height", 50));
        Screen.SetResolution(width, height, false);
        FrameLoop.Step(0.02);
        Assert.Equal((unitsWide, unitsHigh), (MathF.Round(Canvas.Width), MathF.Round(Canvas.Height)));
        var corner = box.ToScreen(box.Area.Max);
        Assert.Equal(width, corner.X, 0.1f);
        Assert.Equal(height, corner.Y, 0.1f);
    }

    [Fact]
    public void What_a_later_camera_shows_is_hit_first_and_then_what_has_a_higher_order()
    {
        var persistent = Cover(depth: 100);
        // The camera's depth outweighs the order: 100 without an order still beats 90 with order
        // 7.
        var ofScene = Cover(depth: 90, order: 7);
        Assert.Equal(persistent.Object, Hit);
        persistent.Object.Destroy();
        Assert.Equal(ofScene.Object, Hit);
        // Made later but with the lower order, this canvas must stay beneath the other at the same
        // depth.
        var below = Cover(depth: 90, order: 6);
        Assert.Equal(ofScene.Object, Hit);
        ofScene.Object.IsActive = false;
        Assert.Equal(below.Object, Hit);
    }

    [Fact]
    public void Canvases_over_one_camera_lie_upon_each_other_by_their_order()
    {
        var (first, second) = (Cover(), Cover());
        var (lower, upper) = (first.Object.GetInParents<Canvas>()!, second.Object.GetInParents<Canvas>()!);
        upper.Camera = lower.Camera;
        FrameLoop.Step(0.02);
        Assert.Equal(second.Object, Hit);
        // The overlays run from the bottom to the top, so index 1 belongs to the second canvas.
        // Once the first has the higher order, the same overlay must be found at index 0.
        var top = lower.Camera!.Overlays[1];
        lower.Order = 1;
        FrameLoop.Step(0.02);
        Assert.Equal(first.Object, Hit);
        Assert.Equal(top, lower.Camera.Overlays[0]);
    }

    [Fact]
    public void A_canvas_in_the_world_is_hit_where_the_main_camera_shows_it()
    {
        var eye = SceneObject.Create("Eye").Add<Camera>();
        (eye.Object.Tag, eye.Transform.Position) = ("MainCamera", new(0, 0, -5));
        var sign = SceneObject.Create("Sign");
        var rect = sign.Add<Rect>();
        rect.Size = new(200, 100);
        // At this scale 200 x 100 units become a sign of 2 x 1 in the world.
        sign.Transform.LocalScale = new(0.01f);
        sign.Add<Canvas>().IsInWorld = true;
        sign.Add<GraphicRaycaster>();
        sign.Add<Image>();
        // The canvas from the test's base would otherwise be able to take the hit in front of the
        // sign.
        Canvas.Object.IsActive = false;

        sign.Transform.Position = new(2, 0, 0);
        var seen = eye.WorldToScreen(sign.Transform.Position).AsVector2();
        Input.Mouse.MoveTo(seen);
        Assert.Equal(sign, Hit);
        Assert.True(rect.FromScreen(seen, eye, out var local));
        Assert.Equal(0, local.Length(), 0.01f);
        Input.Mouse.MoveTo(seen - new Vector2(250, 0));
        Assert.Null(Hit);

        // Standing at z = -5, the camera now looks away from the sign. The line through the screen
        // point still meets the sign's plane, but behind the camera, and that must not count.
        eye.Transform.LookAt(new(0, 0, -10));
        Assert.False(rect.FromScreen(seen, eye, out _));
        Assert.Null(Hit);
    }
}
