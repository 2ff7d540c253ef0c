/*
 * Checks how groups, fitting and aspect components place rectangles. A test builds a small tree
 * below the canvas, most often runs UiLayout.Update by hand, and compares places written as "left
 * bottom width height". Bottom counts upwards from the canvas's lower edge, so the first box of a
 * column has the highest number. Changes made after one pass are read after the next, which also
 * tests that old results are given up.
 */
using Runtime.Ui;

namespace Tests;

public class LayoutTests : UiTest
{
    /// <summary>
    /// Lists the children in sibling order, so moving a child changes the text. Each child needs a
    /// Rect.
    /// </summary>
    string Places(Rect parent) => string.Join(", ", parent.Transform.Children.Select(child => Place(child.Object.Get<Rect>()!)));

    [Fact]
    public void A_column_gives_stated_heights_and_stretches_widths()
    {
        var column = Make(Canvas, "Column", ("Left", 0), ("Bottom", 0), ("Width", 300), ("Height", 500));
        var group = column.Object.Add<VerticalGroup>();
        (group.Padding, group.Gap) = (new(10), 20);
        Make(column, "A", ("Height", 100));
        Make(column, "B", ("Height", 50), ("Width", 40));
        UiLayout.Update();
        // A fills the width without the padding, 300 - 20 = 280, and stands at 500 - 10 - 100 =
        // 390. B follows at 390 - 20 - 50 = 320 and keeps its stated width.
        Assert.Equal("10 390 280 100, 10 320 40 50", Places(column));
        // The widest stated width and the padding make 40 + 20 = 60; heights, gap and padding make
        // 100 + 50 + 20 + 20 = 190.
        Assert.Equal((60, 190), (group.PreferredWidth, group.PreferredHeight));
        group.Align = Alignment.BottomRight;
        UiLayout.Update();
        Assert.Equal("10 80 280 100, 250 10 40 50", Places(column));
    }

    [Fact]
    public void Hidden_ignored_and_dying_children_leave_no_gap()
    {
        var row = Make(Canvas, "Row", ("Left", 0), ("Bottom", 0), ("Width", 500), ("Height", 100));
        row.Object.Add<HorizontalGroup>().Gap = 0;
        var boxes = Enumerable.Range(0, 5).Select(i => Make(row, $"{i}", ("Width", 50))).ToArray();
        // Lays out all five boxes once. Box 1 gets its place at 50 here and keeps it when it is
        // ignored later.
        FrameLoop.Step(0.02);
        boxes[0].Object.IsActive = false;
        boxes[1].Object.Add<LayoutElement>().IgnoresLayout = true;
        // No frame follows before the next pass, so a destroyed child must already be left out.
        boxes[2].Object.Destroy();
        boxes[4].Transform.SiblingIndex = 0;
        UiLayout.Update();
        Assert.Equal("0 0 50 100", Place(boxes[4]));
        Assert.Equal("50 0 50 100", Place(boxes[3]));
        Assert.Equal("50 0 50 100", Place(boxes[1]));
    }

    [Fact]
    public void What_is_left_over_goes_to_the_flexible_and_a_lack_is_taken_from_them_first()
    {
        var row = Make(Canvas, "Row", ("Left", 0), ("Bottom", 0), ("Width", 400), ("Height", 100));
        row.Object.Add<HorizontalGroup>().Gap = 0;
        Make(row, "Fixed", ("Width", 100));
        var soft = Make(row, "Soft").Object.Add<LayoutElement>();
        (soft.MinWidth, soft.PreferredWidth, soft.FlexibleWidth) = (50, 200, 1);
        UiLayout.Update();
        // The preferred widths take 300 of 400, and the flexible box gets the other 100. At 180
        // there is a lack of 120, which it bears alone: 200 - 120 = 80.
        Assert.Equal("0 0 100 100, 100 0 300 100", Places(row));
        row.Width = 180;
        UiLayout.Update();
        Assert.Equal("0 0 100 100, 100 0 80 100", Places(row));
        var button = Make(row, "Button").Object.Add<LayoutElement>();
        (button.MinWidth, button.PreferredWidth) = (40, 60);
        // Together they prefer 360. At 240 the flexible box gives all 120. At 200 it gives 150,
        // down to its minimum of 50, and the button gives the last 10.
        foreach (var (width, places) in new[] { (240, "100 0 80 100, 180 0 60 100"), (200, "100 0 50 100, 150 0 50 100") })
        {
            row.Width = width;
            UiLayout.Update();
            Assert.Equal("0 0 100 100, " + places, Places(row));
        }
    }

    [Fact]
    public void Those_that_only_fill_the_group_get_equal_parts_and_empty_texts_leave_no_gap()
    {
        var row = Make(Canvas, "Row", ("Left", 0), ("Bottom", 0), ("Width", 620), ("Height", 100));
        var group = row.Object.Add<HorizontalGroup>();
        (group.Gap, group.StretchesWidth) = (20, true);
        foreach (string word in (string[])["Yes", "Perhaps not"]) Make(row).Object.Add<Label>().Text = word;
        UiLayout.Update();
        // (620 - 20) / 2 = 300 for each, however long its word is.
        Assert.Equal("0 0 300 100, 320 0 300 100", Places(row));
        group.StretchesWidth = false;
        Make(row, "Empty").Object.Add<Label>().Transform.SiblingIndex = 0;
        Make(row, "Last", ("Width", 50));
        Make(row, "Corner", ("Right", 0), ("Width", 50));
        UiLayout.Update();
        // The empty label comes first with no width, and the next one starts at 0 too, so no gap
        // was added. The box with a stated Right ends at the row's edge, 620 - 50 = 570.
        Assert.StartsWith("0 0 0 100, 0 0 ", Places(row));
        Assert.EndsWith(", 570 0 50 100", Places(row));
    }

    [Fact]
    public void A_button_in_a_line_is_as_wide_as_what_is_on_it()
    {
        var line = Make(Canvas, "Line", ("Left", 0), ("Bottom", 0), ("Width", 900), ("Height", 100));
        line.Object.Add<HorizontalGroup>().Gap = 20;
        var (first, second) = (Show<Button>("Button", line), Show<Button>("Button", line));
        var words = first.Object.Find("Words")!.Get<Label>()!;
        // The long text comes first, so the second round proves that the button also gets narrower
        // again.
        foreach (string text in (string[])["Restore purchases", "OK"])
        {
            words.Text = text;
            UiLayout.Update();
            Assert.Equal(words.PreferredWidth, words.Rect.Width, 0.1f);
            Assert.Equal(first.Get<Rect>()!.Width + 20, second.Get<Rect>()!.Left, 0.1f);
        }
    }

    [Fact]
    public void A_grid_wraps_and_its_content_grows_with_it()
    {
        var grid = Make(Canvas, "Grid", ("Left", 0), ("Top", 0), ("Width", 320));
        var group = grid.Object.Add<GridGroup>();
        (group.Columns, group.CellSize, group.Gap) = (3, new(0, 80), new(10));
        grid.Object.Add<FitToContent>();
        for (int i = 0; i < 4; i++) Make(grid, $"{i}");
        UiLayout.Update();
        Assert.Equal("0 1000 100 80, 110 1000 100 80, 220 1000 100 80, 0 910 100 80", Places(grid));
        Assert.Equal("0 910 320 170", Place(grid));
    }

    [Fact]
    public void A_wrapped_text_makes_its_panel_as_high_as_it_needs()
    {
        var panel = Make(Canvas, "Panel", ("Top", 0), ("Left", 0), ("Width", 300));
        panel.Object.Add<VerticalGroup>().Padding = new(10);
        panel.Object.Add<FitToContent>();
        var label = Make(panel, "Text").Object.Add<Label>();
        (label.Wraps, label.ShrinksTo) = (true, 0.8f);
        label.Text = "Short";
        UiLayout.Update();
        float oneLine = panel.Height;
        label.Text = "A sentence that is far too long for a panel as narrow as this one";
        UiLayout.Update();
        // The long text needs 3 * 28 * 1.25 = 105 units more than the short one.
        Assert.Equal(oneLine + 3 * 28 * 1.25f, panel.Height, 0.01f);
        label.Object.IsActive = false;
        UiLayout.Update();
        // With the label hidden, the padding of 10 above and below is what remains.
        Assert.Equal(20, panel.Height);
    }

    [Fact]
    public void Boxes_below_each_other_make_room_when_one_grows()
    {
        var column = Make(Canvas, "Column", ("Left", 0), ("Bottom", 0), ("Width", 640), ("Height", 1000));
        column.Object.Add<VerticalGroup>().Gap = 20;
        var (first, second) = (Show<Rect>("Box", column), Show<Rect>("Box", column));
        foreach (string name in (string[])["Button", "Option", "Button"])
        {
            // Grows the first box by one child at a time. The second box's Top must follow within
            // the same pass.
            Show<Rect>(name, first);
            UiLayout.Update();
            Assert.Equal(first.Height + 20, second.Top, 0.01f);
        }
        // Adds up to 404. The parts depend on the templates, so a new height or padding there must
        // be matched here.
        Assert.Equal(40 + 104 + 20 + 76 + 20 + 104 + 40, first.Height, 0.01f);
    }

    /// <summary>
    /// The ratio is width to height, and the centre stays at 200, 200. WidthFollows makes 300 x 100
    /// into 100 x 100; with ratio 2, fitting gives 400 x 200 and covering gives 800 x 400, which
    /// sticks out by 200 on either side.
    /// </summary>
    [Theory]
    [InlineData(AspectMode.WidthFollows, "150 150 100 100")]
    [InlineData(AspectMode.FitsParent, "0 100 400 200")]
    [InlineData(AspectMode.CoversParent, "-200 0 800 400")]
    public void A_picture_keeps_its_shape(AspectMode mode, string place)
    {
        var parent = Make(Canvas, "Frame", ("Left", 0), ("Bottom", 0), ("Width", 400), ("Height", 400));
        var picture = Make(parent, "Picture", ("Width", 300), ("Height", 100));
        var shape = picture.Object.Add<KeepAspect>();
        (shape.Mode, shape.Ratio) = (mode, mode == AspectMode.WidthFollows ? 1 : 2);
        UiLayout.Update();
        Assert.Equal(place, Place(picture));
    }

    sealed class Watcher : Component, ISizeListener
    {
        public int Calls;
        public void OnSizeChanged() => Calls++;
    }

    [Fact]
    public void Size_listeners_hear_of_changes_only()
    {
        var parent = Make(Canvas, "Parent", ("Width", 100));
        // States no size, so it fills its parent and changes along with it.
        var watcher = Make(parent).Object.Add<Watcher>();
        Pass(0.1);
        Assert.Equal(1, watcher.Calls);
        parent.Width = 200;
        parent.AnchoredPosition = new(5, 5);
        Pass(0.1);
        // One call came for the first size and one for the new width. The move adds none.
        Assert.Equal(2, watcher.Calls);
    }
}
