/*
 * Starts the game afresh and presses nothing but confirm, or clicks nothing but the main buttons,
 * until the player drives in a first and then a second match. PassUntilDriving repeats Press every
 * half second and watches the round manager. Keys and pad rely on the menu's own focus, while the
 * mouse has to be led to a button by PointAtMainButton.
 */
using Brakka.Menus;
using Brakka.Rules;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>Who never looks for anything but the amber button is soon at the wheel, and again in the next match.</summary>
public class MainButtonTests : RuntimeTest
{
    const int A = 0;

    /// <summary>
    /// The order counts: the first name with a usable button wins, so BackButton is clicked only
    /// where none of the others is offered.
    /// </summary>
    static readonly string[] mainButtons =
        ["ConfirmButton", "ClaimButton", "PlayButton", "PlayLeagueButton", "StartMatchButton", "ContinueButton", "NextMatchButton", "BackButton"];

    [Theory]
    [InlineData("keys", 1920, 1080)]
    [InlineData("keys", 1080, 1920)]
    [InlineData("gamepad", 1920, 1080)]
    [InlineData("gamepad", 1080, 1920)]
    [InlineData("mouse", 1920, 1080)]
    [InlineData("mouse", 1080, 1920)]
    public void It_leads_from_a_fresh_start_into_the_second_match(string device, int width, int height)
    {
        HalcyraCore.KickStart();
        Screen.SetResolution(width, height, false);
        SceneManager.Instance.LoadMainMenuScene();
        // At least 1 means that two or more presses were needed, so the match did not start by
        // itself.
        Assert.InRange(PassUntilDriving(device, null), 1, 20);
        var first = BrakkaGameState.Instance!.RoundManager;
        first.EndRound();
        // The first round is handed over so that it cannot be taken for the second.
        PassUntilDriving(device, first);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Enter_that_ends_the_name_leads_no_further_however_long_it_is_held()
    {
        HalcyraCore.KickStart();
        SceneManager.Instance.LoadMainMenuScene();
        Pass(1);
        Assert.IsType<ChangeNameMenu>(MenuManager.TopMenu);
        Input.Keyboard.Press(Key.Return);
        // A held key that also counted in the next menu would press a button there and leave
        // MainMenu.
        Pass(0.3);
        Input.Keyboard.Release(Key.Return);
        Pass(0.3);
        Assert.IsType<MainMenu>(MenuManager.TopMenu);
    }

    /// <returns>How many seconds it took, with a press each half of one.</returns>
    static double PassUntilDriving(string device, RoundManager? before)
    {
        // Press takes 0.04 seconds and the wait 0.46, which makes the 0.5 of one step. With the
        // mouse and no button in sight Press returns at once, so the time is then slightly
        // overstated.
        for (double time = 0; time < 90; time += 0.5)
        {
            // Looked at before pressing, so no press goes into a round that already runs.
            if (BrakkaGameState.Instance.OrNull()?.RoundManager is { HasGo: true, HasRoundEnded: false } round && round != before) return time;
            Press(device);
            Pass(0.46);
        }
        Assert.Fail($"Nothing led on from {MenuManager.TopMenu.OrNull()?.Name}.");
        return 0;
    }

    static void Press(string device)
    {
        (Action press, Action release) = device switch
        {
            "keys" => (() => Input.Keyboard.Press(Key.Return), () => Input.Keyboard.Release(Key.Return)),
            "gamepad" => (() => Input.Pads[0].Buttons.Press(A), () => Input.Pads[0].Buttons.Release(A)),
            _ => ((Action)(() => Input.Mouse.Buttons.Press(0)), (Action)(() => Input.Mouse.Buttons.Release(0))),
        };
        // Without a target the click would land wherever the pointer was left.
        if (device == "mouse" && !PointAtMainButton()) return;
        press();
        Pass(0.02);
        release();
        Pass(0.02);
    }

    static bool PointAtMainButton()
    {
        var seen = mainButtons.Select(name => MenuManager.TopMenu.OrNull()?.Object.Find(name).OrNull()?.Get<Button>())
            .FirstOrDefault(button => button.Exists() && button.IsRunning && button.IsUsable);
        if (!seen.Exists()) return false;
        var place = seen.Get<Rect>()!;
        // Taken from the button's laid out area, so it holds for wide and tall screens alike.
        Input.Mouse.MoveTo(place.ToScreen(place.Area.Middle));
        return true;
    }
}
