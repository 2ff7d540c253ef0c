/*
 * Works buttons, toggles, sliders and scroll views by simulated mouse and keyboard and checks what
 * they report, how they look and where they come to rest. Show and Make put a control on the
 * canvas, MoveTo, Press, Release and Click act on it, and Pass lets time run for fades, layout and
 * gliding. Listeners collect calls in a counter or a list that is compared as a whole, so a call
 * too many fails the test as surely as a missing one.
 */
using Runtime.Devices;
using Runtime.Ui;

namespace Tests;

public class ControlTests : UiTest
{
    [Fact]
    public void Only_a_usable_button_can_be_pressed()
    {
        var button = Show<Button>("Button");
        var group = Canvas.Object.Add<CanvasGroup>();
        int presses = 0;
        button.OnClick.Add(_ => presses++);
        Click(button);
        button.Press();
        // Click and Press count once each; the four attempts that follow must add nothing.
        Assert.Equal(2, presses);

        button.Interactable = false;
        Click(button);
        button.Press();
        button.Interactable = true;
        group.Interactable = false;
        button.Press(); // The group counts at once, not only from the next frame on.
        Click(button);
        Assert.Equal(2, presses);
    }

    sealed class Lamp : Button
    {
        public readonly List<ControlState> Seen = [];
        protected override void OnLookUpdated(ControlState state, bool atOnce)
        {
            base.OnLookUpdated(state, atOnce);
            // Notes a state only when it differs from the last one, because the look may be
            // updated repeatedly within the same state.
            if (Seen.Count == 0 || Seen[^1] != state) Seen.Add(state);
        }
    }

    [Fact]
    public void The_look_of_a_control_follows_its_state()
    {
        var lamp = Make(Canvas, "Lamp", ("Left", 0), ("Bottom", 0), ("Width", 100), ("Height", 100)).Object.Add<Lamp>();
        lamp.Face = lamp.Object.Add<Image>();
        lamp.Tints = new() { Pressed = Color.Black, FadeTime = 0.1f };
        // Drops whatever was noted while the lamp was being set up.
        lamp.Seen.Clear();
        // The fade has to go on while the game is paused.
        Clock.TimeScale = 0;
        MoveTo(50);
        Press();
        // The fade of 0.1 s is still under way here, so the tint lies between white and black.
        Assert.NotEqual(Color.White, lamp.Face.Tint);
        Assert.NotEqual(Color.Black, lamp.Face.Tint);
        Pass(0.1);
        Assert.Equal(Color.Black, lamp.Face.Tint);
        // The pointer is still over the lamp, so it goes back to Hovered; Normal follows when the
        // pointer leaves.
        Release();
        MoveTo(500);
        lamp.Interactable = false;
        Assert.Equal([ControlState.Hovered, ControlState.Pressed, ControlState.Hovered, ControlState.Normal, ControlState.Disabled], lamp.Seen);
    }

    [Fact]
    public void A_toggle_tells_only_of_another_value()
    {
        var toggle = Show<Toggle>("Toggle");
        var told = new List<object?>();
        toggle.OnChanged.Add(told.Add);
        // The toggle is off already, so this tells nothing; neither does setting it to true after
        // the click.
        toggle.IsOn = false;
        Click(toggle);
        toggle.IsOn = true;
        Click(toggle);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_tells_only_of_another_value()
    {
        var slider = Show<Slider>("Slider");
        (slider.Min, slider.Max, slider.IsWhole) = (10, 20, true);
        var told = new List<object?>();
        slider.OnChanged.Add(told.Add);
        MoveTo(slider);
        Press();
        // This is about 15.1, which rounds to the 15 already told when the middle was pressed, so
        // nothing new is reported.
        MoveTo(slider, 0.51f);
        // Twice the width lies beyond the end, and the value stops at 20.
        MoveTo(slider, 2);
        Release();
        slider.NormalizedValue = 1;
        // Clamped to 20, which the slider has already, so the list stays at two entries.
        slider.Value = 99;
        Assert.Equal([15f, 20f], told);
    }

    [Fact]
    public void A_handle_that_is_grabbed_at_its_edge_stays_in_the_hand()
    {
        var slider = Show<Slider>("Slider");
        slider.Value = 0.5f;
        var knob = slider.Object.Find("Knob")!.Get<Rect>()!;
        // Grabs the knob 0.4 of its width to the right of its middle. Pressing there must not move
        // it, and the same offset must remain after the drag.
        MoveTo(knob, 0.9f);
        Press();
        Assert.Equal(0.5f, slider.Value);
        MoveTo(slider, 0.8f);
        Assert.True(knob.FromScreen(Runtime.Devices.Input.Mouse.Position, out var grip));
        Assert.Equal(0.4f * knob.Width, grip.X, 0.5f);
    }

    [Fact]
    public void A_slider_begins_within_its_range()
    {
        var template = new SceneObject("HudScale").Add<Slider>();
        // Sets Min on the template through its settings and leaves Value alone. The copy has to
        // come up at 0.5, the lower end of its range.
        ClassInfo.Of(typeof(Slider)).Settings["Min"].SetValue(template, 0.5f);
        Assert.Equal(0.5f, SceneObject.Instantiate(template).Value);
    }

    ScrollView ShowList(int rows)
    {
        var list = Show<ScrollView>("List");
        // The button on each row lets a press land on the row, so a drag has to be told from a
        // click.
        for (int i = 0; i < rows; i++) Show<Rect>("Row", list.Content).Object.Add<Button>();
        list.Get<Rect>()!.Size = new(600, 500);
        return list;
    }

    [Fact]
    public void A_position_set_right_after_a_forced_layout_holds()
    {
        var list = ShowList(20);
        UiLayout.Update();
        // Set between the forced layout and the next frame, the position must survive the layout
        // of the frames that follow.
        list.VerticalPosition = 0.25f;
        Pass(0.1);
        Assert.Equal(0.25f, list.VerticalPosition, 0.001f);
        Assert.Equal(0.25f, list.VerticalBar!.Value, 0.001f);
        // Now the bar leads and the list follows. Zero is the lower end, where the bottom edges of
        // content and view meet.
        list.VerticalBar.Value = 0;
        Pass(0.1);
        Assert.Equal(0, list.VerticalPosition);
        Assert.Equal(0, list.Content!.Bottom, 0.01f);
    }

    [Fact]
    public void A_scroll_bar_is_seen_only_when_there_is_more()
    {
        var list = ShowList(3);
        Pass(0.04);
        Assert.False(list.VerticalBar!.IsRunning);
        // Three rows fit into the height of 500; thirteen do not.
        for (int i = 0; i < 10; i++) Show<Rect>("Row", list.Content);
        Pass(0.04);
        Assert.True(list.VerticalBar.IsRunning);
    }

    [Fact]
    public void A_drag_that_starts_on_a_button_scrolls_and_glides_on_while_the_game_is_paused()
    {
        var list = ShowList(20);
        int presses = 0;
        var row = list.Content!.Transform.Children[2].Object.Get<Button>()!;
        row.OnClick.Add(_ => presses++);
        // Starts at the top, since the drag below lowers the position and needs room for that.
        list.VerticalPosition = 1;
        FrameLoop.Step(0.02);
        Clock.TimeScale = 0;
        MoveTo(row);
        Press();
        // Heights above 1 lie above the row, so the pointer moves up and pulls the content along.
        MoveTo(row, 0.5f, 1.5f);
        MoveTo(row, 0.5f, 2.5f);
        Release();
        float released = list.VerticalPosition;
        Assert.InRange(released, 0.01f, 0.99f);
        Pass(0.1);
        // The list glides on after the release although the time scale is 0.
        Assert.True(list.VerticalPosition < released);
        Pass(3);
        float rested = list.VerticalPosition;
        Pass(0.1);
        Assert.Equal(rested, list.VerticalPosition);
        // The press began on the row's button, but the drag has taken it over, so no click may
        // follow.
        Assert.Equal(0, presses);
    }

    [Fact]
    public void The_wheel_scrolls()
    {
        var list = ShowList(20);
        list.VerticalPosition = 1;
        MoveTo(list);
        Runtime.Devices.Input.Mouse.Turn(new(0, -1));
        FrameLoop.Step(0.02);
        Assert.InRange(list.VerticalPosition, 0.5f, 0.95f);
    }

    /// <summary>
    /// Fails at each kind of key that a focused control may handle itself, which shows whether the
    /// menu still gets its turn.
    /// </summary>
    sealed class Broken : Button, IMove, ITurnPage, IGoBack
    {
        public bool OnMove(Direction direction) => throw new InvalidOperationException("on purpose");
        public bool OnTurnPage(int by) => throw new InvalidOperationException("on purpose");
        public bool OnGoBack() => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void A_control_that_fails_at_a_key_leaves_it_to_the_menu()
    {
        Rect Add(string name, float left) => Make(Canvas, name, ("Left", left), ("Bottom", 0), ("Width", 100), ("Height", 100));

        var broken = Add("Broken", 0).Object.Add<Broken>();
        var next = Add("Next", 200).Object.Add<Button>();
        FocusKeys.Area = Canvas.Object.Add<FocusArea>();
        FocusKeys.Area.Focus(broken);
        // The right arrow comes last because it moves the selection to the next button; after
        // that, keys would no longer reach the broken one.
        foreach (var key in new[] { Key.PageUp, Key.Escape, Key.RightArrow })
        {
            Input.Keyboard.Press(key);
            FrameLoop.Step(0.02);
            Input.Keyboard.Release(key);
            FrameLoop.Step(0.02);
            // Escape alone leaves a step back to be taken: the control failed to handle it, so it
            // passes on to the menu.
            Assert.Equal(key == Key.Escape, FocusKeys.TakeBack());
        }
        Assert.Equal(next.Object, EventSystem.Current!.Selected);
        Assert.Equal(3, Complaints.Count);
    }
}
