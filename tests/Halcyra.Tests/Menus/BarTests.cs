/*
 * Checks how progress bars move, write their value and turn round below zero, and how a comparison
 * bar limits a change to the room it has. The constructor mounts a bar 306 wide that moves
 * linearly at speed 1, then starts the game. The tests put a copy under the HUD root, set values
 * and let time pass.
 */
using Halcyra.Menus;
using Runtime.Ui;

namespace Tests.Menus;

public class BarTests : CoreTest
{
    public BarTests()
    {
        Mount(("Assets/UI/Xp.xml", """
            <UI.ProgressBar Width="306">
              <Bar FillEndTransform="#End" ValueSettings.TextSettings.Text="#Words" AnimationSettings.Method="Linear" AnimationSettings.Speed="1" />
              <UI.Text name="Words" /> <Object name="End"> <Rect Width="0" Height="0" /> </Object>
            </UI.ProgressBar>
            """));
        HalcyraCore.KickStart();
    }

    static T Show<T>(string path) where T : Component => SceneObject.Instantiate(Assets.Find<T>(path)!, UiManager.Instance.UiRoot.HudRoot.Transform);

    [Fact]
    public void It_moves_to_its_target_writes_the_value_and_carries_a_mark_along()
    {
        var bar = Show<Bar>("UI/Xp");
        // With an interval of 100 the text stays at its old value during the movement, but the end
        // value must be written regardless.
        var text = bar.ValueSettings.TextSettings;
        (text.RestrictUpdateInterval, text.UpdateInterval) = (true, 100);
        bar.SetTargetProgress(0.5f);
        Pass(0.2);
        // Speed 1 gives about 0.2 after 0.2 s; the 0.4 s that follow would lead to 0.6, so the bar
        // stops at 0.5.
        Assert.InRange(bar.Progress, 0.1f, 0.3f);
        Assert.Equal("0/100", text.Text!.Text);
        Pass(0.4);
        Assert.Equal((0.5f, "50/100", false), (bar.FillImage.FillAmount, text.Text.Text, bar.IsAnimating));
        // Half of the width: 0.5 * 306 = 153.
        Assert.Equal(153, bar.FillEndTransform!.Transform.LocalPosition.X, 1);
    }

    [Theory]
    [InlineData(Fill.FromLeft, Fill.FromRight, 1)]
    [InlineData(Fill.FromRight, Fill.FromLeft, 0)]
    public void Less_than_nothing_fills_from_the_other_end_outwards(Fill fill, Fill turned, float pivot)
    {
        // Changed on the template, so that the copy made from it starts with this fill and style.
        var template = Assets.Find<Bar>("UI/Xp")!;
        template.FillImage.Fill = fill;
        template.StylingSettings = new() { UseStyles = true, NegativeStyle = new() { Color = new(1, 0, 0) } };
        var bar = Show<Bar>("UI/Xp");
        float left = bar.RectTransform.Left;
        bar.SetProgress(0.5f);
        Assert.Equal(left, bar.RectTransform.Left);
        bar.SetProgress(-0.3f);
        Assert.Equal((turned, 0.3f, pivot, new Color(1, 0, 0)), (bar.FillImage.Fill, bar.FillImage.FillAmount, bar.RectTransform.Pivot.X, bar.FillImage.Color));
        // The bar flips over its starting edge, so it moves by its whole width of 306.
        Assert.Equal(fill == Fill.FromLeft ? left - 306 : left + 306, bar.RectTransform.Left, 1);
    }

    /// <summary>
    /// The bar ends at 100. At 60 a change of 55 has room for 40 and 15 are returned; at 100
    /// nothing fits; at 20 the 30 fit entirely.
    /// </summary>
    [Theory]
    [InlineData(60, 55, 40, 15)]
    [InlineData(100, 30, 0, 30)]
    [InlineData(20, 30, 30, 0)]
    public void A_change_is_shown_as_far_as_it_fits(float value, float change, float shown, float rest)
    {
        var bar = Show<ComparisonBar>("UI/ComparisonBar");
        int ended = 0;
        bar.OnAnimationEnded.Add(_ => ended++);
        bar.SetTargetValue(value);
        Assert.Equal(rest, bar.SetTargetDifferenceValue(change), 0.001f);
        Pass(3);
        Assert.Equal(value, bar.Value, 0.1f);
        Assert.Equal(shown, bar.DifferenceValue, 0.1f);
        // Value and difference both move, but the end is reported once.
        Assert.Equal(1, ended);
    }
}
