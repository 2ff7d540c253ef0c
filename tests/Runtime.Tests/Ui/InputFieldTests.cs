/*
 * Drives a text field made from the "Input" template with a simulated keyboard and mouse. The
 * constructor shows the field and has its two events append to the list "seen", so a test can
 * compare what happened and in which order. Type and Strike feed keys and then step frames, and
 * the mouse helpers of the base class do the same, so each has taken effect when it returns. The
 * tests cover focus, events, limits, selection, the clipboard and right-to-left text.
 */
using Runtime.Devices;
using Runtime.Ui;

namespace Tests;

public class InputFieldTests : UiTest
{
    readonly InputField field;
    readonly List<string> seen = [];

    public InputFieldTests()
    {
        field = Show<InputField>("Input");
        field.OnChanged.Add(text => seen.Add("changed " + text));
        // Notes whether Return is down during the callback itself. TrimEnd takes off the blank
        // that is left when it is not, which gives "ended x".
        field.OnEndEdit.Add(text => seen.Add($"ended {text} {(Input.Keyboard.IsDown(Key.Return) ? "by Return" : "")}".TrimEnd()));
    }

    /// <summary>
    /// The letters share one frame, so a word makes one change: "Jö" gives "changed Jö" and no
    /// event for "J".
    /// </summary>
    static void Type(string text)
    {
        foreach (char letter in text) Input.Keyboard.Type(letter.ToString());
        FrameLoop.Step(0.02);
    }

    /// <summary>Keys that are held together, the last one pressed last.</summary>
    static void Strike(params Key[] keys)
    {
        // The first frame sees the keys held together, the second sees them up, so striking the
        // same key again is a new press.
        foreach (var key in keys) Input.Keyboard.Press(key);
        FrameLoop.Step(0.02);
        foreach (var key in keys) Input.Keyboard.Release(key);
        FrameLoop.Step(0.02);
    }

    [Fact]
    public void Typing_has_its_events_and_ends_with_Return_or_without_the_focus()
    {
        // Without focus this leaves no event, nor may it turn up later in the field.
        Type("nobody listens");
        Click(field);
        Assert.True(Input.Keyboard.IsTyping);
        Type("Jö");
        Strike(Key.Return);
        Assert.False(Input.Keyboard.IsTyping);
        Type("again nobody");
        field.Focus();
        Type("x");
        // A press beside the field is enough to end the edit, without a release.
        MoveTo(5, 5);
        Press();
        Assert.Equal(["changed Jö", "ended Jö by Return", "changed x", "ended x"], seen);
    }

    sealed class ChatKey : Component
    {
        public int Presses;
        protected override void Tick()
        {
            // IsTyping must still hold in the frame in which Return ends the line, or that Return
            // would be counted here.
            if (Input.Keyboard.IsDown(Key.Return) && !Input.Keyboard.IsTyping) Presses++;
        }
    }

    [Fact]
    public void The_Return_that_ends_a_line_is_no_command()
    {
        var chat = SceneObject.Create("Chat").Add<ChatKey>();
        field.Focus();
        Strike(Key.Return);
        Assert.Equal(0, chat.Presses);
        Strike(Key.Return);
        Assert.Equal(1, chat.Presses);
    }

    [Fact]
    public void A_line_that_is_submitted_can_make_room_for_the_next_one()
    {
        // Runs after the constructor's listener, so "ended a by Return" comes before the "changed
        // " that clearing the text causes.
        field.OnEndEdit.Add(_ =>
        {
            field.Text = "";
            EventSystem.Current!.Select(null);
            field.Focus();
        });
        field.Focus();
        // No frame is stepped here: the letter and Return arrive together, and the letter must be
        // taken first.
        Input.Keyboard.Type("a");
        Strike(Key.Return);
        Type("b");
        Assert.Equal(["changed a", "ended a by Return", "changed ", "changed b"], seen);
        Assert.True(Input.Keyboard.IsTyping);
    }

    [Fact]
    public void Text_set_by_code_is_a_change_too_and_keeps_the_limit()
    {
        field.CharacterLimit = 4;
        field.Text = "ABCDEF";
        // The first text was cut to "ABCD", so this one changes nothing and raises no event.
        field.Text = "ABCD";
        Assert.Equal(["changed ABCD"], seen);
    }

    [Fact]
    public void Text_set_while_the_menu_is_hidden_is_there_when_it_opens()
    {
        Canvas.Object.IsActive = false;
        var code = Show<InputField>("Input");
        code.Text = "AB12";
        Canvas.Object.IsActive = true;
        Assert.Equal("AB12", code.Text);
        Assert.Equal("AB12", SceneObject.Instantiate(code, Canvas.Transform).Text);
    }

    [Fact]
    public void What_is_typed_into_a_field_that_was_just_disabled_is_lost()
    {
        field.Focus();
        Type("a");
        // No frame passes between this and the next letter, so the field must refuse input at
        // once.
        field.Interactable = false;
        Type("b");
        Assert.Equal("a", field.Text);
        Assert.False(Input.Keyboard.IsTyping);
    }

    [Fact]
    public void The_whole_text_is_selected_on_focus_and_written_over()
    {
        field.Text = "Olga Torque";
        Click(field);
        Assert.Equal("Olga Torque", field.SelectedText);
        Type("R");
        Assert.Equal("R", field.Text);
    }

    [Fact]
    public void Words_can_be_jumped_over_cut_and_pasted()
    {
        field.Text = "one two three";
        field.Focus();
        // Drops the selection that focus made. The caret then jumps to before "three", and with
        // Shift on to before "two ". After the paste it stands behind "two ", so Delete takes the
        // "o" of "one" and Backspace the blank.
        field.MoveToEnd();
        Strike(Key.LeftControl, Key.LeftArrow);
        Strike(Key.LeftShift, Key.LeftControl, Key.LeftArrow);
        Assert.Equal("two ", field.SelectedText);
        Strike(Key.LeftControl, Key.X);
        Strike(Key.Home);
        Strike(Key.LeftControl, Key.V);
        Assert.Equal("two one three", field.Text);
        Strike(Key.Delete);
        Strike(Key.Backspace);
        Assert.Equal("twone three", field.Text);
        field.IsReadOnly = true;
        Strike(Key.Backspace);
        Type("x");
        Assert.Equal("twone three", field.Text);
    }

    [Fact]
    public void The_caret_goes_where_the_mouse_clicks_and_a_drag_selects()
    {
        field.Text = "WWWWWW";
        Click(field);
        var label = field.Object.Find("Window/Typed")!.Get<Label>()!;
        // One letter's share of the label's width, as MoveTo takes fractions. The press at 2.1
        // letters puts the caret at 2, and the drag to 4.1 selects letters three and four.
        float letter = label.PreferredWidth / 6 / label.Rect.Width;
        MoveTo(label, letter * 2.1f);
        Press();
        Assert.Equal(2, field.CaretPosition);
        MoveTo(label, letter * 4.1f);
        Release();
        Assert.Equal("WW", field.SelectedText);
    }

    [Fact]
    public void Hebrew_is_written_to_the_left()
    {
        var caret = field.Object.Find("Caret")!.Get<Rect>()!;
        field.Focus();
        Type("אבג");
        // The end of a Hebrew line is at its left, so Home moves the caret to the right. A click
        // near the left edge puts it at the end again, and the new letter is appended.
        float end = caret.Left;
        Strike(Key.Home);
        Assert.True(caret.Left > end + 20);
        MoveTo(field, 0.06f);
        Press();
        Release();
        Type("ד");
        Assert.Equal("אבגד", field.Text);
    }
}
