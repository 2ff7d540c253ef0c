/*
 * Checks a number that gathers its changes before counting them, and an on-screen stick that a
 * pointer steers. The constructor starts the game and lets it run briefly; the tests put a control
 * under the HUD root, feed it numbers or mouse input, and look at it at chosen moments of its
 * waiting, moving and resting.
 */
using System.Numerics;
using Halcyra.Controls;
using Halcyra.Menus;
using Runtime.Devices;

namespace Tests.Menus;

/// <summary>Controls of the match display.</summary>
public class GaugeTests : CoreTest
{
    public GaugeTests()
    {
        HalcyraCore.KickStart();
        Pass(0.04);
    }

    static T Show<T>(string path) where T : Component => SceneObject.Instantiate(Assets.Find<T>(path)!, UiManager.Instance.UiRoot.HudRoot.Transform);

    [Fact]
    public void Changes_of_a_number_gather_before_they_are_counted()
    {
        var score = Show<BufferedNumberText>("UI/GatheredNumber");
        score.SetNumber(250);
        Pass(0.5);
        score.SetNumber(1250);
        Assert.Equal(("+1,250", "0"), (score.BufferNumberText.Text, score.NumberText.Text));
        // The second change starts the wait anew: 0.9 s after it, 1.4 s after the first, nothing
        // is counted yet. At 1.5 s the count is under way, and a second later it has ended.
        Pass(0.9);
        Assert.Equal(0, score.Number);
        Pass(0.6);
        Assert.InRange(score.DisplayNumber, 1, 1249);
        Pass(1);
        Assert.Equal("1,250", score.NumberText.Text);
    }

    [Fact]
    public void A_number_that_comes_back_ends_where_it_began()
    {
        var score = Show<BufferedNumberText>("UI/GatheredNumber");
        // Sets the number without gathering. The +50 and -50 that follow cancel out, so it must
        // end at 100.
        score.SetNumberDirect(100);
        score.SetNumber(150);
        Pass(0.1);
        score.SetNumber(100);
        Pass(3);
        Assert.Equal(("100", 100), (score.NumberText.Text, score.Number));
    }

    [Fact]
    public void A_finger_steers_and_the_stick_glides_back()
    {
        var stick = Show<VirtualAnalogStick>("UI/AnalogStick");
        Pass(0.1);
        var start = stick.RectTransform.ToScreen(new(-100, 50));
        // The length on the screen of one unit of the layout, so that the finger's ways below hold
        // at whatever size the stick is drawn.
        float pixel = Vector2.Distance(start, stick.RectTransform.ToScreen(new(-99, 50)));
        Input.Mouse.MoveTo(start);
        Pass(0.02);
        Input.Mouse.Buttons.Press(0);
        Pass(0.02);
        Assert.Equal(Vector2.Zero, stick.Input);
        // The way from the centre to full input, 71.5 units. Half of it gives 0.5, 0.04 of it is
        // too little to count, and 500 units give no more than 1.
        float reach = 130 * 0.55f;
        Input.Mouse.MoveTo(start + pixel * new Vector2(reach / 2, 0.04f * reach));
        Pass(0.04);
        Assert.Equal((0.5f, 0), (MathF.Round(stick.Input.X, 2), stick.Input.Y));
        // The game reads the stick through this input component, so both must agree.
        Assert.Equal(stick.Input.X, InputManager.Instance.UiInputProcessor.GetUiComponent("Horizontal")!.GetValue());
        Input.Mouse.MoveTo(start + pixel * new Vector2(0, 500));
        Pass(0.04);
        Assert.Equal(1, stick.Input.Y, 0.01f);
        Input.Mouse.Buttons.Release(0);
        Pass(0.04);
        // Shortly after the release the stick is still on its way back; 2 s later it is at zero
        // and its field is hidden.
        Assert.InRange(stick.Input.Y, 0.1f, 0.9f);
        Pass(2);
        Assert.Equal((Vector2.Zero, false), (stick.Input, stick.StickField.IsVisible));
        Assert.Empty(Complaints);
    }
}
