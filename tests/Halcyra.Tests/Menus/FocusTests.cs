/*
 * Checks where keyboard and gamepad lead the focus, and which window or control a key press
 * reaches. Tests open menus, send keys through the input devices and let a little time pass,
 * because a key takes effect when the game next updates. They then compare the name of the
 * selected object, the open windows or the console's log. Those that need a layout of their own
 * begin another run and mount it before KickStart.
 */
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

public class FocusTests : MenuTest
{
    /// <summary>
    /// Empty when nothing is selected, so tests can compare it with a plain string.
    /// </summary>
    static string Focus => EventSystem.Current!.Selected.OrNull()?.Name ?? "";

    /// <summary>
    /// Time passes after the press and after the release, so that the game sees both; without the
    /// first pause the key could be up again before it is noticed.
    /// </summary>
    static void Strike(Key key)
    {
        Input.Keyboard.Press(key);
        Pass(0.02);
        Input.Keyboard.Release(key);
        Pass(0.02);
    }

    static void Type(string text)
    {
        Input.Keyboard.Type(text);
        Pass(0.02);
    }

    [Fact]
    public void The_first_Return_gives_a_question_its_safe_answer_and_presses_nothing_else()
    {
        var menu = MenuManager.ActivateMenu<TestMenu>()!;
        var box = MessageBox.Show("Ready?", "Press a key.", MessageBox.MessageBoxOptions.YesNo)!;
        List<string> answers = [];
        box.OnYesClicked += () => answers.Add("yes");
        box.OnNoClicked += () => answers.Add("no");
        Pass(0.02);
        // Nothing was chosen before, so Return gives the box's default, which is no. The menu
        // below must not receive the same key.
        Strike(Key.Return);
        Assert.Equal(["no"], answers);
        Pass(0.5);
        Assert.True(menu.HasFocus && !box.Exists());
        Assert.Empty(Complaints);
    }

    /// <summary>Its list could bring the button in, if the list itself were there.</summary>
    [Fact]
    public void Tab_never_leads_into_a_drawer_that_waits_beyond_the_screen()
    {
        // The list is 600 wide and its right edge lies 900 beyond the screen's, so it begins 300
        // outside.
        Mount(("Assets/UI/Shelf.xml", """
            <UI.Screen>
              <TestMenu />
              <UI.Button name="One" Left="100" Top="100" Width="200" Height="80" />
              <UI.Button name="Two" Left="100" Top="300" Width="200" Height="80" />
              <UI.List Right="-900" Top="100" Width="600" Height="500"> <Child name="Content"> <UI.Button name="Hidden" /> </Child> </UI.List>
            </UI.Screen>
            """));
        MenuManager.ActivateMenu(Assets.Find<TestMenu>("UI/Shelf"));
        Pass(0.1);
        string way = "";
        for (int i = 0; i < 4; i++)
        {
            Strike(Key.Tab);
            way += Focus + " ";
        }
        // The focus starts on One, so the first Tab leads to Two, and from there it goes round.
        Assert.Equal("Two One Two One ", way);
    }

    [Fact]
    public void Who_presses_Enter_twice_does_not_go_back_while_the_menu_waits()
    {
        BeginAnotherRun();
        Mount(Menu("TestMenu", "Title='A'", "<UI.BackButton Left='0' Top='0' /><UI.PrimaryButton name='Start' Bottom='0' />"));
        HalcyraCore.KickStart();
        var menu = MenuManager.ActivateMenu<TestMenu>()!;
        Pass(0.1);
        var start = menu.Object.Find("Start")!;
        // The focused button goes away as if its work had begun. If the focus jumped to
        // BackButton, a second Enter would leave the menu; it must stay empty until an arrow asks
        // for a control.
        start.IsActive = false;
        Pass(0.1);
        Assert.Equal("", Focus);
        Strike(Key.UpArrow);
        Assert.Equal("BackButton", Focus);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_arrow_leaves_a_slider_at_its_end_when_it_is_pressed_anew()
    {
        BeginAnotherRun();
        // Mute comes first in the line, so FocusRank is what gives the slider the focus at the
        // start.
        Mount(Menu("TestMenu", "Title='A'", "<UI.Line Width='900' Height='100'><UI.Button name='Mute' Width='200' /><UI.Slider name='Volume' Width='400' FocusRank='First' /></UI.Line>"));
        HalcyraCore.KickStart();
        var menu = MenuManager.ActivateMenu<TestMenu>()!;
        menu.Object.Find("Volume")!.Get<Slider>()!.NormalizedValue = 0.1f;
        Pass(0.1);
        Input.Keyboard.Press(Key.LeftArrow);
        // Held for 2 s, the key takes the slider from 0.1 down to its end, but repeats of the same
        // press must not carry the focus on to Mute. A new press does.
        Pass(2);
        Input.Keyboard.Release(Key.LeftArrow);
        Pass(0.1);
        Assert.Equal("Volume", Focus);
        Strike(Key.LeftArrow);
        Assert.Equal("Mute", Focus);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void One_Escape_closes_one_thing_and_one_that_was_held_before_closes_nothing()
    {
        var menu = MenuManager.ActivateMenu<TestMenu>()!;
        Pass(0.1);
        Input.Keyboard.Press(Key.Escape);
        Pass(0.02);
        // The console opens while Escape is already down. Neither the held key nor its release may
        // close it, so both windows are still there.
        Console.ShowMenu();
        Pass(0.02);
        Input.Keyboard.Release(Key.Escape);
        Pass(0.1);
        Assert.Equal(2, MenuManager.Instance.Windows.Count);
        // This press closes the console alone; the next one closes the menu.
        Strike(Key.Escape);
        Pass(0.5);
        Assert.True(menu.HasFocus && MenuManager.Instance.Windows.Count == 1);
        Strike(Key.Escape);
        Pass(0.5);
        Assert.False(MenuManager.Instance.HasActiveWindows);
    }

    [Fact]
    public void The_console_completes_a_command_and_runs_it()
    {
        Console.ShowMenu();
        Pass(0.1);
        Type("ech");
        // Down picks the suggestion and the first Return takes it over into the input line without
        // running it. The second Return runs "echo hello", which logs the command behind "] " and
        // then its output.
        Strike(Key.DownArrow);
        Strike(Key.Return);
        Type(" hello");
        Strike(Key.Return);
        Assert.Equal(["] echo hello", "hello"], Console.Log.Messages.TakeLast(2).Select(message => message.Message));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_console_opens_at_its_last_line_with_all_of_them_in_sight()
    {
        // Printed before the console opens, so the lines have to be laid out and scrolled to the
        // end during opening.
        for (int i = 0; i < 30; i++) Console.Print($"{i}");
        Console.ShowMenu();
        Pass(0.6);
        var log = ((ConsoleMenu)MenuManager.TopMenu!).Object.GetInChildren<LogMessageDisplay>()!;
        // 0 is the bottom of the log. A row without a CanvasGroup counts as fully visible.
        Assert.Equal(0, log.Get<ScrollView>()!.VerticalPosition, 0.01f);
        Assert.All(log.Panels, row => Assert.Equal(1, row.Get<CanvasGroup>().OrNull()?.Alpha ?? 1));
    }

    [Fact]
    public void A_gamepad_moves_the_focus_which_stays_where_it_was_while_another_menu_is_open()
    {
        BeginAnotherRun();
        Mount(Menu("TestMenu", "Title='A'", "<UI.Column Width='400' Height='600'><UI.Button name='One' /><UI.Button name='Two' /><UI.PrimaryButton name='Three' /></UI.Column>"),
            Menu("OtherMenu", "Title='B'"));
        HalcyraCore.KickStart();
        var pad = Input.Pads[0];
        MenuManager.ActivateMenu<TestMenu>();
        Pass(0.1);
        Assert.Equal("Three", Focus);
        // The stick moves the focus one step at once, from Three to Two, and repeats while it is
        // held, which leads to One within 0.5 s.
        pad.MoveAxis(1, -1);
        Pass(0.02);
        Assert.Equal("Two", Focus);
        Pass(0.5);
        Assert.Equal("One", Focus);
        // Centred first, so that the held stick doesn't go on moving the focus in the menus that
        // follow.
        pad.MoveAxis(1, 0);
        var other = MenuManager.ActivateMenu<OtherMenu>()!;
        Pass(0.1);
        Assert.Equal("", Focus);
        other.Close();
        Pass(0.1);
        // Back to the control that was left, not to the primary button Three, where the menu
        // began.
        Assert.Equal("One", Focus);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Arrows_that_find_no_further_control_move_a_row_that_has_none()
    {
        BeginAnotherRun();
        // The row is 2000 wide in a window of 500 and has nothing to select, so 1500 can be
        // reached by scrolling alone.
        Mount(Menu("TestMenu", "Title='A'", "<UI.Button name='One' Top='0' Height='100' />"
            + "<Object name='Cards'><Rect Width='500' Height='200' /><ScrollView Content='#Row' IsHorizontal='true' IsVertical='false' />"
            + "<Object name='Row'><Rect Width='2000' Height='200' /></Object></Object>"));
        HalcyraCore.KickStart();
        var menu = MenuManager.ActivateMenu<TestMenu>()!;
        Pass(0.1);
        var cards = menu.Object.Find("Cards")!.Get<ScrollView>()!;
        cards.HorizontalPosition = 0;
        Strike(Key.RightArrow);
        Pass(2);
        float there = cards.HorizontalPosition;
        // One press moves the row a part of the way, neither nowhere nor to its end. The focus
        // stays on One meanwhile.
        Assert.InRange(there, 0.1f, 0.9f);
        Strike(Key.LeftArrow);
        Pass(2);
        Assert.True(cards.HorizontalPosition < there - 0.1f);
        Assert.Equal("One", Focus);
    }
}
