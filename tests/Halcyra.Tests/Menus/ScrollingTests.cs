/*
 * Checks two ways of moving through content: a mouse stroke that a SwipeListener reports as a
 * swipe, and a ScrollHelper that glides a list to a row. The constructor starts the framework
 * before each test, because Show needs its HUD root as the parent for what it instantiates. Both
 * tests advance time by hand, which makes speeds and delays exact.
 */
using System.Numerics;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

public class ScrollingTests : CoreTest
{
    public ScrollingTests()
    {
        HalcyraCore.KickStart();
        Pass(0.04);
    }

    static SceneObject Show(string path) => SceneObject.Instantiate(Assets.Find<SceneObject>(path)!, UiManager.Instance.UiRoot.HudRoot.Transform);

    [Theory]
    [InlineData(SwipeListener.SwipeHitDetectionMethod.Hierarchical, 0, 2.5f)]
    [InlineData(SwipeListener.SwipeHitDetectionMethod.Viewport, 0, 2.5f)]
    [InlineData(SwipeListener.SwipeHitDetectionMethod.Viewport, 0.4f, 0)]
    public void A_quick_stroke_is_a_swipe_unless_it_ends_in_a_rest(SwipeListener.SwipeHitDetectionMethod method, float rest, float velocity)
    {
        var listener = Show("UI/Scroll").CreateChild("Ground").Add<Image>().Object.Add<SwipeListener>();
        listener.HitDetectionMethod = method;
        listener.Get<Rect>()!.Fill();
        Vector2 swiped = default;
        listener.OnSwiped += speed => swiped = speed;
        var screen = new Vector2(Screen.Width, Screen.Height);
        Input.Mouse.MoveTo(screen * new Vector2(0.2f, 0.5f));
        Pass(0.02);
        Input.Mouse.Buttons.Press(0);
        // Eleven moves go from 0.2 to 0.7 of the screen width. Each covers 0.05 in 0.02 seconds,
        // which is 2.5 screen widths per second, the velocity the theory expects.
        for (int i = 0; i <= 10; i++)
        {
            Input.Mouse.MoveTo(screen * new Vector2(0.2f + 0.05f * i, 0.5f));
            Pass(0.02);
        }
        // After a rest of 0.4 seconds the stroke no longer counts, and swiped keeps its default of
        // zero.
        Pass(rest);
        Input.Mouse.Buttons.Release(0);
        Pass(0.02);
        Assert.Equal(velocity, swiped.X, 0.3f);
    }

    [Fact]
    public void A_list_glides_to_a_row()
    {
        var list = Show("UI/List");
        var rows = Enumerable.Range(0, 50).Select(_ => SceneObject.Instantiate(Assets.Find<SceneObject>("UI/Row")!, list.Find("Content")!.Transform).Get<Rect>()!).ToArray();
        var helper = list.Add<ScrollHelper>();
        Pass(0.1);
        bool hasEnded = false;
        helper.OnScrollEnded += () => hasEnded = true;
        // Both anchors are 0.5, so the middle of row 25 has to end at the middle of the window.
        helper.ScrollTo(rows[25], new(0.5f), new(0.5f), delay: 1);
        // Still within the delay of one second, so the list must not have moved from its start at
        // position 1.
        Pass(0.9);
        Assert.Equal(1, list.Get<ScrollView>()!.VerticalPosition);
        Pass(3);
        Assert.True(hasEnded && !helper.IsScrolling);
        var window = list.Get<ScrollView>()!.Viewport!;
        Assert.Equal(window.ToScreen(window.Area.Middle).Y, rows[25].ToScreen(rows[25].Area.Middle).Y, 3f);
    }
}
