/*
 * Checks that the ways to describe a rectangle agree: sides, sizes, anchors with offsets, pivot
 * and transform. Make states the values on a template as a file would and instantiates it, and
 * Place reads the result back as "left bottom width height" on the canvas of 1920 x 1080. No test
 * here runs a layout pass, so each change must show at once.
 */
using System.Numerics;
using Runtime.Ui;

namespace Tests;

public class RectTests : UiTest
{
    /// <summary>
    /// An axis with nothing stated fills the canvas, and one with a size alone is centred: (1920 -
    /// 400) / 2 = 760. Top counts downwards, so Top=30 with Height=50 puts the bottom at 1080 - 30
    /// - 50 = 1000.
    /// </summary>
    [Theory]
    [InlineData("", "0 0 1920 1080")]
    [InlineData("Width=400 Height=200", "760 440 400 200")]
    [InlineData("Left=40 Right=60 Top=10 Bottom=20", "40 20 1820 1050")]
    [InlineData("Right=48 Top=150 Width=580 Bottom=236", "1292 236 580 694")]
    [InlineData("Left=10 Top=30 Width=100 Height=50", "10 1000 100 50")]
    [InlineData("Bottom=30 Height=50", "0 30 1920 50")]
    public void Files_state_sides_and_sizes(string sides, string place)
    {
        var stated = sides.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(s => s.Split('=')).Select(s => (s[0], float.Parse(s[1])));
        Assert.Equal(place, Place(Make(Canvas, "Box", [.. stated])));
    }

    [Fact]
    public void All_ways_to_say_where_it_is_stay_consistent()
    {
        var rect = Make(Canvas, "Box", ("Left", 100), ("Bottom", 100), ("Width", 300), ("Height", 200));
        rect.AnchoredPosition += new Vector2(10, 20);
        Assert.Equal("110 120 300 200", Place(rect));
        rect.Transform.LocalPosition += new Vector3(-10, -20, 5);
        Assert.Equal("100 100 300 200", Place(rect));
        Assert.Equal(5, rect.Transform.LocalPosition.Z);
        // The bottom stays at 100 and the height gives way: 1080 - 80 - 100 = 900.
        rect.Top = 80;
        Assert.Equal("100 100 300 900", Place(rect));
        rect.AnchorMax = Vector2.One;
        rect.OffsetMax = Vector2.Zero;
        Assert.Equal("100 100 1820 980", Place(rect));
        rect.Pivot = Vector2.Zero;
        // The anchors now span the whole canvas and the size is relative to that span: 1920 - 1000
        // = 920 and 1080 - 500 = 580. With the pivot at the lower left, the position is that
        // corner.
        rect.SizeDelta = new(-1000, -500);
        rect.AnchoredPosition = new(30, 40);
        Assert.Equal("30 40 920 580", Place(rect));
        rect.Fill();
        Assert.Equal("0 0 1920 1080", Place(rect));
    }

    [Theory]
    [InlineData("Top", "0 780 100 300")]
    [InlineData("Bottom", "0 0 100 300")]
    [InlineData("Height", "0 390 100 300")]
    public void A_new_height_keeps_the_anchored_side(string side, string place)
    {
        // For "Height" the last entry repeats the height, so neither Top nor Bottom is stated and
        // the box grows around its centre.
        var rect = Make(Canvas, "Box", ("Left", 0), ("Width", 100), ("Height", 50), (side, side == "Height" ? 50 : 0));
        rect.Height = 300;
        Assert.Equal(place, Place(rect));
    }

    [Fact]
    public void Children_follow_at_once_and_keep_their_place_in_the_world_if_wanted()
    {
        var parent = Make(Canvas, "Parent", ("Left", 0), ("Top", 0), ("Width", 400), ("Height", 400));
        var child = Make(parent, "Child", ("Right", 10), ("Top", 10), ("Width", 50), ("Height", 50));
        // Right and Top are measured from the parent's edges: 400 - 10 - 50 = 340 and 1080 - 10 -
        // 50 = 1020.
        Assert.Equal("340 1020 50 50", Place(child));
        parent.Width = 800;
        Assert.Equal("740 1020 50 50", Place(child));
        child.Transform.SetParent(Canvas.Transform, keepWorld: true);
        Assert.Equal("740 1020 50 50", Place(child));
    }

    sealed class Asker : Component
    {
        /// <summary>
        /// Holds what the last OnCreate saw. Parent and child both fill the canvas, so either order
        /// gives the same text.
        /// </summary>
        public static string Seen = "";
        protected override void OnCreate() => Seen = $"{Get<Rect>()!.Size} {Transform.Position}";
    }

    [Fact]
    public void Size_and_place_are_right_within_OnCreate()
    {
        var template = new SceneObject("Box");
        template.Add<Asker>();
        var child = new SceneObject("Child");
        // Added before the Rect on purpose of the check: OnCreate must find the size whatever the
        // order of the components.
        child.Add<Asker>();
        child.Add<Rect>();
        child.Transform.SetParent(template.Transform);
        template.Add<Rect>();
        SceneObject.Instantiate(template, Canvas.Transform);
        Assert.Equal($"{new Vector2(1920, 1080)} {new Vector3(960, 540, 0)}", Asker.Seen);
    }

    [Fact]
    public void A_copy_of_a_live_rectangle_stands_where_code_has_put_it()
    {
        var rect = Make(Canvas, "Box", ("Left", 0), ("Width", 100));
        // Moves the left edge alone. The right one stays at 100, which leaves a width of 30.
        rect.Left = 70;
        Assert.Equal("70 0 30 1080", Place(SceneObject.Instantiate(rect, Canvas.Transform)));
    }
}
