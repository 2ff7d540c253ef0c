/*
 * Checks where a SlidePanel rests when hidden and shown, and when it reports the end of a slide.
 * Both tests mount a drawer held at the right side and instantiate it under the menu root. The
 * first measures the slide while the game is paused; the second changes the resolution between
 * slides, so that the end points must be worked out anew.
 */
using System.Numerics;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

public class SlidePanelTests : CoreTest
{
    [Fact]
    public void A_panel_leaves_at_the_side_that_holds_it_and_takes_its_time_also_in_a_pause()
    {
        Mount(("Assets/UI/Drawer.xml", "<Object> <Rect Right='50' Width='300' Height='200' Pivot='1 0.5' /> <SlidePanel StartState='Hidden' /> </Object>"));
        HalcyraCore.KickStart();
        HalcyraCore.IsPaused = true;
        var panel = SceneObject.Instantiate(Assets.Find<SlidePanel>("UI/Drawer")!, UiManager.Instance.UiRoot.MenuRoot.Transform);
        List<string> steps = [];
        panel.OnShowFinished += () => steps.Add("shown");
        panel.OnHideFinished += () => steps.Add("hidden");
        Pass(0.02);
        // The pivot is on the right edge, so at 320 the left edge of the 300 wide panel is at 20,
        // just past the side that holds it.
        Assert.Equal(new Vector2(320, 0), panel.Get<Rect>()!.AnchoredPosition);
        panel.Show = true;
        Pass(0.32);
        // Starting hidden is itself reported as a finished hide. The slide in is still running
        // after 0.32 seconds and must be done 0.08 seconds later.
        Assert.Equal(["hidden"], steps);
        Pass(0.08);
        Assert.Equal(["hidden", "shown"], steps);
        Assert.Equal(new Vector2(-50, 0), panel.Get<Rect>()!.AnchoredPosition);
    }

    [Fact]
    public void A_panel_that_was_turned_with_the_screen_is_hidden_and_shown_where_it_stands_now()
    {
        Mount(("Assets/UI/Drawer.xml", """
            <Object>
              <Rect />
              <Object name="Panel"> <Rect Right="50" Width="300" Height="200" Pivot="1 0.5" /> <SlidePanel StartState="Hidden" /> </Object>
              <Upright Panel.Right="10" Panel.Width="700" />
            </Object>
            """));
        HalcyraCore.KickStart();
        Pass(0.02);
        var panel = SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Drawer")!, UiManager.Instance.UiRoot.MenuRoot.Transform).Find("Panel")!.Get<SlidePanel>()!;
        // A hidden panel stands its width plus 20 outside: 300 gives 320, and 700 when upright
        // gives 720. The last entry repeats the first to prove that the wide layout comes back.
        foreach (var (width, height, hidden, shown) in new[] { (1920, 1080, 320, 50), (1080, 1920, 720, 10), (1920, 1080, 320, 50) })
        {
            Screen.SetResolution(width, height, false);
            Pass(0.1);
            // Right counts inwards from the side, so a panel outside has a negative value.
            Assert.Equal(-hidden, panel.Get<Rect>()!.Right, 0.1f);
            panel.Show = true;
            Pass(0.5);
            Assert.Equal(shown, panel.Get<Rect>()!.Right, 0.1f);
            panel.Show = false;
            Pass(0.5);
        }
    }
}
