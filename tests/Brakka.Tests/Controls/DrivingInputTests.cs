/*
 * Checks what reaches a player's axes from keys, gamepads and tilting. Each test calls Play,
 * changes the state of a device through Input, lets a moment pass so that the input is processed,
 * and reads the axis with Value. A pressed key or moved stick keeps its state until the test
 * changes it, and several tests rely on that.
 */
using Halcyra.Controls;
using Runtime.Devices;

namespace Tests;

public class DrivingInputTests : ControlsTest
{
    const int LeftStick = 0, LeftTrigger = 4, RightTrigger = 5;

    /// <summary>
    /// With W and S together the axis goes to -1; the two don't cancel out to 0.
    /// </summary>
    [Theory]
    [InlineData("Accelerate", 1, Key.W)]
    [InlineData("Accelerate", -1, Key.DownArrow)]
    [InlineData("Accelerate", -1, Key.W, Key.S)] // Who presses both wants to stop.
    [InlineData("Steer", -1, Key.A)]
    [InlineData("Steer", 1, Key.RightArrow)]
    [InlineData("Nitro", 1, Key.Space)]
    [InlineData("Eject", 1, Key.E)]
    public void Keys_drive_while_they_are_held(string action, float value, params Key[] keys)
    {
        Play();
        foreach (var key in keys) Input.Keyboard.Press(key);
        Pass(0.02);
        Assert.Equal(value, Value(action));
        foreach (var key in keys) Input.Keyboard.Release(key);
        Pass(0.02);
        Assert.Equal(0, Value(action));
    }

    /// <summary>Of several lines for one button only the last counts: the actions that they name must share what it moves.</summary>
    [Fact]
    public void Every_line_for_gamepads_moves_what_it_names()
    {
        Play();
        Input.Pads[0].Connect("Pad");
        Pass(0.02);
        var pad = Manager.GamepadInputProcessor.GetGamepadByConnection(0)!;
        InputCategory? category = null;
        var (dead, lines) = (new List<string>(), 0);
        // The lines are read in the order of the file, since a category holds for the maps that
        // follow it.
        foreach (string[] words in Assets.Find<TextAsset>("Cfg/Controls")!.Text.Split('\n').Select(line => line.Trim().Split(' ')))
        {
            if (words[0] == "gp_action_category") category = Manager.GetCategory(words[1]);
            if (words[0] != "gp_action_map") continue;
            lines++;
            // A number names an analog axis, any other word a button.
            var axis = int.TryParse(words[1], out int number) ? pad.AnalogAxes[number] : pad.ButtonAxes[(int)Enum.Parse<GamepadButton>(words[1])];
            // Fresh input for each line, and the axis goes back to 0 after it, so that no line
            // profits from the one before.
            var input = new ControllerInput();
            axis.Value = 1;
            pad.Apply(input);
            axis.Value = 0;
            // A line that ends in "-" must move its action to -1, any other to 1. If a later line
            // for the same button has replaced it, its action doesn't move and the line lands in
            // the list.
            if (input.GetAxisValue(category, words[2]) != (words[^1] == "-" ? -1 : 1)) dead.Add(string.Join(' ', words));
        }
        // Without this, a file in which no line is found would pass.
        Assert.InRange(lines, 1, int.MaxValue);
        Assert.Empty(dead);
    }

    [Fact]
    public void A_key_that_is_let_go_while_a_window_is_open_is_let_go()
    {
        Play();
        Input.Keyboard.Press(Key.W);
        Pass(0.02);
        Assert.Equal(1, Value("Accelerate"));
        Console.ShowMenu();
        // No time passes before this: opening the window lets go at once.
        Assert.Equal(0, Value("Accelerate"));
        // The release happens while the window has the keys. If it were missed, the car would
        // drive on after closing.
        Input.Keyboard.Release(Key.W);
        Pass(0.1);
        Console.CloseMenu();
        Pass(0.5);
        Assert.Equal(0, Value("Accelerate"));
    }

    [Fact]
    public void A_pad_at_rest_leaves_the_wheel_to_the_keys()
    {
        Play();
        Input.Pads[0].Connect("Pad");
        // So small a deflection counts as rest; otherwise it would compete with the key for the
        // axis.
        Input.Pads[0].MoveAxis(LeftStick, 0.08f);
        Input.Keyboard.Press(Key.D);
        Pass(0.1);
        Assert.Equal(1, Value("Steer"));
    }

    [Fact]
    public void A_pad_that_is_unplugged_lets_go_and_another_make_takes_over()
    {
        Play();
        // A word with a plus has a twin with a minus, which must run when the pad vanishes, as no
        // release will ever come.
        Run("bind_gamepad LB +horn", "alias +horn \"echo on\"", "alias -horn \"echo off\"");
        Input.Pads[0].Connect("Pad");
        Input.Pads[0].MoveAxis(RightTrigger, 1);
        Input.Pads[0].Buttons.Press(9);
        Pass(0.1);
        Assert.Equal(1, Value("Accelerate"));
        Input.Pads[0].Disconnect();
        Pass(0.1);
        Assert.Equal(0, Value("Accelerate"));
        Assert.Equal(["on", "off"], Said);
        Input.Pads[1].Connect("Another pad");
        // Another place and another name, and half a trigger arrives as half the axis.
        Input.Pads[1].MoveAxis(LeftTrigger, 0.5f);
        Pass(0.1);
        Assert.Equal(-0.5f, Value("Accelerate"));
    }

    /// <summary>Such a device may rest at full deflection, which would send the car off by itself.</summary>
    [Fact]
    public void Pedals_without_a_profile_leave_their_place_to_a_pad()
    {
        Play();
        Input.Pads[0].Connect("Pedals", isGamepad: false);
        // Full deflection on the device that is no gamepad must not reach the car, though it was
        // connected first.
        Input.Pads[0].MoveAxis(RightTrigger, 1);
        Input.Pads[1].Connect("Pad");
        Pass(0.1);
        Assert.Equal(0, Value("Accelerate"));
        Input.Pads[1].MoveAxis(RightTrigger, 1);
        Pass(0.1);
        Assert.Equal(1, Value("Accelerate"));
    }

    [Fact]
    public void A_player_alone_holds_the_pad_that_was_touched_last()
    {
        Play();
        Run("bind_gamepad Y \"echo yes\"");
        Input.Pads[0].Connect("First");
        Input.Pads[1].Connect("Second");
        Pass(0.1);
        Input.Pads[1].MoveAxis(LeftStick, -1);
        Pass(0.1);
        Assert.Equal(-1, Value("Steer"));
        Input.Pads[0].Buttons.Press(3);
        Pass(0.1);
        Assert.Equal(["yes"], Said);
        // The second pad's stick is still at -1, but touching a button on the first has taken the
        // player away from it.
        Assert.Equal(0, Value("Steer"));
    }

    [Fact]
    public void Two_players_have_a_pad_each_and_the_first_the_keys()
    {
        Play(players: 2);
        Input.Pads[0].Connect("First");
        Input.Pads[1].Connect("Second");
        // The pads go to the players in the order of their places, so this one steers the second
        // player, while W reaches only the first.
        Input.Pads[1].MoveAxis(LeftStick, 1);
        Input.Keyboard.Press(Key.W);
        Pass(0.1);
        Assert.Equal((0, 1), (Value("Steer"), Value("Steer", player: 1)));
        Assert.Equal((1, 0), (Value("Accelerate"), Value("Accelerate", player: 1)));
        Input.Pads[0].MoveAxis(LeftStick, -1);
        Pass(0.1);
        Assert.Equal((-1, 1), (Value("Steer"), Value("Steer", player: 1)));
    }

    [Fact]
    public void Tilting_steers_once_it_was_chosen()
    {
        Play();
        Input.Acceleration = new(0.5f, 0, 0);
        Pass(0.1);
        Assert.Equal(0, Value("Steer"));
        // The device isn't moved again: the tilt from before counts as soon as the processor is
        // enabled.
        Manager.AccelerometerInputProcessor.IsEnabled = true;
        Pass(0.1);
        Assert.InRange(Value("Steer"), 0.89f, 0.91f); // Full at 50 degrees.
    }
}
