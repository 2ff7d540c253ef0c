/*
 * Checks that a message box keeps its title and answers in sight and scrolls only text that is too
 * long. One theory shows a Yes/No box with 10 or 400 words, with or without a height limit, and
 * IsInside compares screen corners to see that a part lies within the box.
 */
using Halcyra.Menus;
using Runtime.Ui;

namespace Tests.Menus;

public class MessageBoxTests : CoreTest
{
    [Theory]
    [InlineData(10, 0)]
    [InlineData(400, 0)]
    [InlineData(400, 500)]
    public void Title_and_answers_stay_in_sight_and_what_is_too_long_scrolls(int words, float maxHeight)
    {
        HalcyraCore.KickStart();
        Pass(0.04);
        var box = MessageBox.Show("News", string.Join(' ', Enumerable.Repeat("bumper", words)), MessageBox.MessageBoxOptions.YesNo)!;
        // Zero means no limit is set, and the height is then checked against the reference
        // resolution instead.
        if (maxHeight > 0) box.MaxSize = new(700, maxHeight);
        Pass(1);
        Assert.InRange(box.Size.Y, 300, maxHeight > 0 ? maxHeight : UiManager.Instance.ReferenceResolution.Y);
        if (maxHeight > 0) Assert.Equal(700, box.Size.X);
        foreach (var part in new[] { box.TitleBar, box.Buttons[1].Get<Rect>()! })
            Assert.True(part.Height > 50 && IsInside(part, box.BoxRoot), $"{part.Name} {part.Area}");
        var scroll = box.ContentWindow.Get<ScrollView>()!;
        // Ten words must fit without a scroll bar; 400 must overflow even when no limit is set.
        Assert.Equal(words > 100, scroll.VerticalBar!.Object.IsActive);
    }

    static bool IsInside(Rect part, Rect whole)
    {
        var (low, high) = (part.ToScreen(part.Area.Min), part.ToScreen(part.Area.Max));
        var (least, most) = (whole.ToScreen(whole.Area.Min), whole.ToScreen(whole.Area.Max));
        return low.X >= least.X && low.Y >= least.Y && high.X <= most.X && high.Y <= most.Y;
    }
}
