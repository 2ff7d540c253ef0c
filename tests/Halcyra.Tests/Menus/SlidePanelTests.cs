using System.Numerics;
using Halcyra.Menus;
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
        Assert.Equal(new Vector2(320, 0), panel.Get<Rect>()!.AnchoredPosition);
        panel.Show = true;
        Pass(0.32);
        Assert.Equal(["hidden"], steps);
        Pass(0.08);
        Assert.Equal(["hidden", "shown"], steps);
        Assert.Equal(new Vector2(-50, 0), panel.Get<Rect>()!.AnchoredPosition);
    }
}
