/*
 * Checks what a menu keeps when the screen changes size or orientation. The first test turns a
 * menu whose Upright element overrides fields of its siblings, and expects those fields to change
 * and return while typed text stays. The second resizes the window and expects the focus to remain
 * on the same button.
 */
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

public class UprightTests : CoreTest
{
    [Fact]
    public void A_menu_turns_with_the_screen_and_keeps_what_was_typed()
    {
        // The empty Line.Width lifts the fixed width of 400, so the line stretches between its
        // margins: 1080 - 24 - 24 = 1032 when upright.
        Mount(("Assets/UI/Menus/TestMenu.xml", """
            <UI.Screen>
              <TestMenu />
              <UI.Input name="Line" Left="100" Top="50" Width="400" />
              <UI.Text name="Hint" Text="Wide" active="false" />
              <Upright Line.Left="24" Line.Right="24" Line.Width="" Line.Top="900" Hint.active="true" Hint.Text="Narrow" />
            </UI.Screen>
            """));
        HalcyraCore.KickStart();
        Pass(0.04);
        var menu = MenuManager.ActivateMenu<TestMenu>()!;
        var (line, hint) = (menu.Object.Find("Line")!.Get<InputField>()!, menu.Object.Find("Hint")!);
        line.Text = "Rita";
        // The third entry equals the first, so the overrides must be undone when the screen is
        // wide again, not merely applied once.
        foreach (var (width, height, place) in new[] { (1920, 1080, "100 50 400 Wide"), (1080, 1920, "24 900 1032 Narrow"), (1920, 1080, "100 50 400 Wide") })
        {
            Screen.SetResolution(width, height, false);
            Pass(0.1);
            var rect = line.Get<Rect>()!;
            Assert.Equal(place, FormattableString.Invariant($"{rect.Left:0} {rect.Top:0} {rect.Width:0} {hint.Get<Label>()!.Text}"));
            // The hint is active only while the height exceeds the width. The typed name must
            // survive both turns, so the field may not be reset with the layout.
            Assert.Equal((height > width, "Rita"), (hint.IsActive, line.Text));
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_focus_stays_where_it_was_when_the_window_gets_another_size()
    {
        Mount(("Assets/UI/Menus/TestMenu.xml", """
            <UI.Screen>
              <TestMenu />
              <UI.Line Left="48" Right="48" Top="244" Height="200" StretchesWidth="true"> <UI.Button /> <UI.Button /> <UI.PrimaryButton name="Main" /> </UI.Line>
            </UI.Screen>
            """));
        HalcyraCore.KickStart();
        MenuManager.ActivateMenu<TestMenu>();
        // Main is the third button and is never selected by the test itself, so a focus that fell
        // back to the first button would be noticed.
        foreach (var (width, height) in new[] { (960, 300), (960, 540), (400, 540), (1920, 1080) })
        {
            Screen.SetResolution(width, height, false);
            Pass(0.1);
            Assert.Equal("Main", EventSystem.Current!.Selected.OrNull()?.Name);
        }
    }
}
