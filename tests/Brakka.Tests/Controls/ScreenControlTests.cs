/*
 * Checks controls on the screen: touch buttons, buttons clicked by keys, and windows that take the
 * controls away. Show puts a square with a given name on the HUD, and the test adds the component
 * that makes it a control. Bindings go by that name, so a new object with the same name takes over
 * the commands of an earlier one.
 */
using System.Numerics;
using Halcyra.Controls;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests;

public class ScreenControlTests : ControlsTest
{
    /// <summary>What is on the screen goes with its arena; what was said about it stays.</summary>
    [Fact]
    public void A_button_that_comes_with_each_arena_keeps_its_command()
    {
        Play();
        Run("touchbind NitroButton \"echo nitro\"");
        // The second round is the real test: the button of the first arena is gone, and a new one
        // must find the command by its name.
        for (int arena = 0; arena < 2; arena++)
        {
            Server.Instance!.ChangeScene("ParkingLot1-Day");
            Pass(3);
            MenuManager.DeactivateMenus(); // He waits for a car, which nobody gets here.
            Pass(0.5);
            Said.Clear();
            Touch(Show("NitroButton").Add<UiInputButton>());
            Assert.Equal(["nitro"], Said);
        }
        Run("touchunbind NitroButton");
        Said.Clear();
        Touch(Show("NitroButton").Add<UiInputButton>());
        Assert.Empty(Said);
    }

    [Fact]
    public void A_control_drives_while_a_finger_is_on_it_and_is_gone_when_destroyed()
    {
        Play();
        // Touch counts as supported only while there is a control on the screen to be touched.
        Assert.False(Manager.SupportsInputDevice(InputDeviceType.Touch));
        var button = Show("ForwardButton").Add<UiInputButton>();
        Pass(0.1);
        Input.Touches.Press(0, MiddleOf(button));
        Pass(0.1);
        Assert.Equal(1, Value("Accelerate"));
        Assert.True(Manager.SupportsInputDevice(InputDeviceType.Touch));
        // The finger is still down. A destroyed control must let go by itself, as it will hear of
        // no release.
        button.Object.Destroy();
        Pass(0.1);
        Assert.Equal(0, Value("Accelerate"));
        Assert.Null(Manager.UiInputProcessor.GetUiComponent("ForwardButton"));
    }

    [Fact]
    public void Keys_click_what_a_click_could_reach()
    {
        Play();
        var button = Show("RespawnButton").Add<Button>();
        button.OnClick.Add(_ => Log.Info("back"));
        Pass(0.1);
        Press(Key.R);
        Assert.Equal(["back"], Said);
        // A button that can't be clicked ignores its key as well.
        button.Interactable = false;
        Press(Key.R);
        button.Interactable = true;
        // The cover has the same size and place and comes later, so it hides the button from a
        // click, and thus from the key.
        var cover = Show("Cover");
        Press(Key.R);
        Assert.Equal(["back"], Said);
        cover.Destroy();
        Pass(0.1);
        Press(Key.R);
        // One more only: the two presses in between were dropped, not kept for later.
        Assert.Equal(["back", "back"], Said);
    }

    [Fact]
    public void A_window_takes_the_wheel_away_but_one_to_be_watched_does_not()
    {
        Play();
        var overlay = MenuManager.Instance.CreateWindow("DEBUG_HUD", WindowFlags.Borderless, isPersistent: true);
        Input.Keyboard.Press(Key.W);
        Pass(0.1);
        Assert.Equal(1, Value("Accelerate"));
        var window = MenuManager.Instance.CreateWindow("Shop", WindowFlags.None, isPersistent: false)!;
        // D goes down while the window is open, so it has no effect until the window closes, and
        // then it steers without a new press.
        Input.Keyboard.Press(Key.D);
        Pass(0.1);
        Assert.Equal(0, Value("Steer"));
        window.Close();
        Pass(0.1);
        Assert.Equal(1, Value("Steer"));
        Assert.True(overlay.Exists());
    }

    /// <summary>A square in the middle of the screen.</summary>
    static SceneObject Show(string name)
    {
        var shown = SceneObject.Create(name, UiManager.Instance.UiRoot.HudRoot.Transform);
        shown.Add<Rect>().Size = new(200);
        shown.Add<Image>();
        return shown;
    }

    void Touch(UiInputButton button)
    {
        // Gives a button that was just made time to take its place before the finger comes down.
        Pass(0.1);
        Input.Touches.Press(0, MiddleOf(button));
        Pass(0.1);
        Input.Touches.Release(0);
        Pass(0.1);
    }

    /// <summary>
    /// The zero point of the square's own coordinates is its middle.
    /// </summary>
    static Vector2 MiddleOf(Component shown) => shown.Get<Rect>()!.ToScreen(default);
}
