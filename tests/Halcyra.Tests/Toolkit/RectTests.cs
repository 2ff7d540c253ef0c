/*
 * Checks the geometry of Rect and ScrollView under one canvas. Make sets both anchors to zero, so
 * the two offsets are simply the corners measured from one point of the parent. Corner takes the
 * lower corner into world space, where rectangles with different anchors or scales can be
 * compared, and Near forgives 0.01 of rounding.
 */
using System.Numerics;
using Runtime.Ui;

namespace Tests.Toolkit;

public class RectTests : RuntimeTest
{
    readonly Rect canvas = SceneObject.Create("Canvas").Add<Canvas>().Object.GetOrAdd<Rect>();

    static Rect Make(Rect parent, Vector2 corner, Vector2 size)
    {
        var rect = SceneObject.Create("Box", parent.Transform).GetOrAdd<Rect>();
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.Zero);
        (rect.OffsetMin, rect.OffsetMax) = (corner, corner + size);
        return rect;
    }

    static void Near(Vector2 expected, Vector2 actual) => Assert.True(VectorTools.Approximately(expected, actual, 0.01f), $"{expected} is not {actual}");

    static Vector2 Corner(Rect rect) => rect.Transform.ToWorld(new(rect.Area.Min, 0)).AsVector2();

    [Fact]
    public void New_anchors_leave_a_rectangle_in_place()
    {
        var rect = Make(canvas, new(100, 50), new(200, 80));
        // With a scale of 2, a mix-up of local and parent units would show as a shifted corner.
        rect.Transform.LocalScale = new(2);
        var (corner, size) = (Corner(rect), rect.Size);
        rect.SetAnchors(new(0, 1), Vector2.One, new(1, 0));
        Near(corner, Corner(rect));
        Near(size, rect.Size);
    }

    [Fact]
    public void A_copy_has_the_same_place_in_its_own_parent()
    {
        var source = Make(canvas, new(10, 20), new(30, 40));
        source.SetAnchors(Vector2.Zero, new(0.5f, 1), new(0, 0.3f));
        var copy = Make(canvas, Vector2.Zero, new(1));
        source.CopyTo(copy);
        // Both hang from the same canvas, so the same place in the parent is also the same place
        // in the world.
        Near(Corner(source), Corner(copy));
        Near(source.Size, copy.Size);
    }

    /// <summary>
    /// On each axis the larger share beside the point counts: x = 0.25 leaves 0.75 of 100, which is
    /// 75.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, 50, 25)]
    [InlineData(0, 1, 100, 50)]
    [InlineData(0.25f, 0.5f, 75, 25)]
    public void Reaches_farthest_on_its_longer_side(float x, float y, float width, float height) =>
        Near(new(width, height), Make(canvas, Vector2.Zero, new(100, 50)).GetMaxExtents(new Vector2(x, y)));

    /// <summary>A content of 1000 by 100 seen through 200 by 200.</summary>
    [Theory]
    [InlineData(500, 0.5f, 0.5f)]
    [InlineData(500, 0, 0.625f)]
    [InlineData(50, 0.5f, 0)]
    [InlineData(990, 0.5f, 1)]
    public void Scrolls_a_point_to_a_place_of_the_viewport(float point, float anchor, float expected)
    {
        var view = Make(canvas, Vector2.Zero, new(200)).Object.Add<ScrollView>();
        (view.IsHorizontal, view.Content) = (true, Make(view.Get<Rect>()!, Vector2.Zero, new(1000, 100)));
        var place = view.Content.Area.Min + new Vector2(point, 0);
        // The content can travel 1000 - 200 = 800. Point 500 in the middle of the view needs (500
        // - 100) / 800 = 0.5, at its left edge 500 / 800 = 0.625. Points 50 and 990 would need -50
        // and 890, so they end at 0 and 1.
        Near(new(expected, 0), view.GetNormalizedScrollPosition(place, new(anchor, 0.5f)));
        view.ScrollTo(place, new(anchor, 0.5f));
        Assert.Equal(expected, view.HorizontalPosition, 0.001f);
    }
}
