/*
 * Checks the life of menus and windows: the order of their callbacks, closing from below, requests
 * made during a callback, scene changes, screen fades, failing menus and queues. The tests open
 * menus through MenuManager and read the steps that TestMenu wrote down. Stacking and focus change
 * within the call itself, while transitions end only when time passes, so the assertions stand
 * before and after Pass on purpose.
 */
using Halcyra.Controls;
using Halcyra.Menus;

namespace Tests.Menus;

public class ViewTests : MenuTest
{
    [Fact]
    public void A_menu_that_is_closed_uncovers_the_one_below_and_each_hears_of_it_in_order()
    {
        var first = MenuManager.ActivateMenu<TestMenu>()!;
        Assert.Equal("A stacked, A gained", Steps);
        Pass(0.04);
        var second = MenuManager.ActivateMenu<OtherMenu>()!;
        // A is reported as shown here because its transition ended in the Pass before. B is
        // stacked before A loses the focus, so the two never hold it together.
        Assert.Equal("A shown, B stacked, A lost, B gained", Steps);
        Pass(0.04);
        Assert.Equal((false, true, "A hidden, B shown"), (first.Object.IsActive, second.HasFocus, Steps));

        // Adds a step of its own to show that listeners of the view hear of the unstacking after
        // the menu itself, but before the focus moves.
        second.View!.OnMenuUnstacked += menu => second.Note("told");
        second.Close();
        Assert.Equal("B unstacked, B told, B lost, A gained, B closed", Steps);
        Pass(0.04);
        Assert.Equal("A shown, B hidden, B removed", Steps);
        Assert.True(first.HasFocus);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Closing_the_lowest_menu_closes_those_above_and_the_window_so_that_the_player_drives_on()
    {
        HalcyraCore.IsPaused = true; // Menus go on.
        var first = MenuManager.ActivateMenu<TestMenu>()!;
        var menus = new[] { first, MenuManager.ActivateMenu<OtherMenu>()!, MenuManager.ActivateMenu<TestMenu>()! };
        Pass(0.1);
        Assert.False(InputManager.ProcessPlayerInput);
        // Closes only the lowest of three. The two above must go with it, and the empty window
        // must give the input back to the player.
        first.Close();
        Pass(0.1);
        Assert.False(MenuManager.Instance.HasActiveWindows);
        Assert.True(InputManager.ProcessPlayerInput);
        Assert.All(menus, menu => Assert.False(menu.Exists()));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_menu_opened_by_a_listener_waits_its_turn_and_one_closed_while_it_waits_never_comes()
    {
        OtherMenu? waiting = null;
        SmallMenu? dropped = null;
        MenuManager.Instance.GetMainWindow()!.View.OnMenuStacked += menu =>
        {
            // Reacts to A alone. Without this, stacking B and C would run the listener again and
            // open still more menus.
            if (menu is not TestMenu { Title: "A" }) return;
            waiting = MenuManager.ActivateMenu<OtherMenu>();
            dropped = MenuManager.ActivateMenu<SmallMenu>();
        };
        var first = MenuManager.ActivateMenu<TestMenu>()!;
        // A finishes its own opening first, although two more menus were asked for while it was
        // being stacked.
        Assert.True(first.HasFocus);
        // The menu object already exists while it waits, so it can be closed before its turn. It
        // must then be gone without ever being opened.
        dropped!.Close();
        Pass(0.04);
        Assert.True(waiting!.HasFocus);
        Assert.False(dropped.Exists());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_new_scene_closes_its_windows_and_uncovers_the_screen()
    {
        MenuManager.ActivateMenu<TestMenu>();
        // The screen is covered on purpose, so that loading the scene has both a window to close
        // and a cover to lift.
        ScreenFade.Instance!.SetShow(true);
        Pass(0.1);
        Scenes.Load("Transition");
        Pass(0.5);
        Assert.False(MenuManager.Instance.HasActiveWindows || ScreenFade.Instance!.Show || ScreenFade.Instance.IsFading);
        Assert.True(UiManager.Instance.EnableInput);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_screen_that_is_covered_again_in_the_frame_of_its_uncovering_is_uncovered_in_the_end()
    {
        var fade = ScreenFade.Instance!;
        // Once covered, the screen is uncovered and covered again in the same callback. The inner
        // callback uncovers it a last time, so that request must win.
        fade.SetShow(true, () =>
        {
            fade.Show = false;
            fade.SetShow(true, () => fade.Show = false);
        });
        Pass(1);
        Assert.False(fade.Show || fade.IsFading);
    }

    [Theory]
    [InlineData("stacked")]
    [InlineData("gained")]
    [InlineData("unstacked")]
    [InlineData("lost")]
    public void A_menu_that_fails_on_its_way_keeps_no_other_from_opening_and_closing(string step)
    {
        TestMenu.FailsAt = step;
        // Runs through stacking, focus and closing, so each of the four steps is reached. The
        // exception must end up as one complaint and not escape to the caller, or Close and the
        // lines below would not run.
        MenuManager.ActivateMenu<TestMenu>()!.Close();
        Pass(0.04);
        Assert.Contains("on purpose", Assert.Single(Complaints));
        // OtherMenu inherits Note and would fail at the same step if this stayed set.
        TestMenu.FailsAt = "";
        var next = MenuManager.ActivateMenu<OtherMenu>()!;
        Assert.True(next.HasFocus);
        next.Close();
        Pass(0.04);
        Assert.False(MenuManager.Instance.HasActiveWindows);
    }

    [Fact]
    public void Closing_the_window_brings_the_next_menu_of_a_queue_in_a_new_one()
    {
        int rounds = 0;
        // The middle entry yields no menu and has to be passed over, so that B follows A directly.
        var queue = new QueuedMenuDisplay(() => MenuManager.ActivateMenu<TestMenu>(), () => null, () => MenuManager.ActivateMenu<OtherMenu>());
        queue.OnFinished += () => rounds++;
        queue.ShowMenus();
        Pass(0.1);
        MenuManager.DeactivateMenus();
        Pass(0.1);
        // The queue is not finished while B is open, hence no round yet. It counts one only after
        // B is closed too.
        Assert.Equal((true, 0), (MenuManager.IsMenuActive<OtherMenu>(), rounds));
        Assert.Single(MenuManager.Instance.Windows);
        Assert.False(InputManager.ProcessPlayerInput);
        MenuManager.DeactivateMenus();
        Pass(0.1);
        Assert.Equal((false, 1), (MenuManager.Instance.HasActiveWindows, rounds));
        Assert.Empty(Complaints);
    }
}
