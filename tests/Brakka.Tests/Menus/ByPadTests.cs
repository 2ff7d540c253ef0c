/*
 * Walks through menus with button presses on the first pad only, in one long test in which each
 * stage starts from what the last one left. It goes through a queue of radio menus, a question, a
 * list with slots and a scene change, and ends by checking that no window remains and that input
 * still works.
 */
using Brakka;
using Gallery;
using Halcyra.Controls;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Devices;

namespace Tests.Menus;

/// <summary>An evening on the sofa: everything with a gamepad.</summary>
public class ByPadTests : RuntimeTest
{
    const int A = 0, B = 1, Left = 13, Right = 14;

    /// <summary>
    /// Time passes after the press and again after the release, so both states are seen. Without
    /// the second wait, two presses of the same button in a row could look like one.
    /// </summary>
    static void Press(int button)
    {
        Input.Pads[0].Buttons.Press(button);
        Pass(0.04);
        Input.Pads[0].Buttons.Release(button);
        Pass(0.04);
    }

    [Fact]
    public void Queued_menus_a_question_a_list_and_a_new_scene_leave_no_window_behind()
    {
        DesignerPage.Mount(NewFolder().FullName);
        Assets.Mount(Path.Combine(AppContext.BaseDirectory, "Menus"));
        HalcyraCore.KickStart();
        Scenes.Load("Transition");
        Pass(0.1);
        int finished = 0;
        // The second entry opens nothing. The queue has to step over it and still report its end
        // just once, after the last radio has closed.
        var queue = new QueuedMenuDisplay(OpenRadio, () => null, OpenRadio, OpenRadio);
        queue.OnFinished += () => finished++;
        queue.ShowMenus();
        Pass(0.5);
        Press(A); // "Play" has the focus.
        Pass(0.5);
        Press(B);
        Pass(0.5);
        Press(Left); // "Silence"
        Press(A);
        // The volume shows that the press reached the menu on top, and the count of 0 that the
        // queue is still waiting for it.
        Assert.Equal((0, 0f), (finished, ((RadioMenu)MenuManager.TopMenu!).Volume.Value));
        Press(B);
        Pass(0.5);
        Assert.Equal(1, finished);

        string answer = "";
        var box = MessageBox.Show("Again?", "Once more from the start?", MessageBox.MessageBoxOptions.YesNo)!;
        box.OnYesClicked += () => answer = "yes";
        Pass(0.3);
        Press(Left);
        Press(A);
        Assert.Equal("yes", answer);

        var crew = MenuManager.ActivateMenu<CrewMenu>()!;
        crew.ShowSample();
        Pass(0.5);
        Press(A);
        Press(Right);
        Press(A);
        // Taking, moving and dropping must leave Cy in the first team slot and Ann in the first
        // bench slot.
        Assert.Equal(("Cy", "Ann"), (crew.Team.Slots[0].Panel!.Item, crew.Bench.Slots[0].Panel!.Item));
        Press(B);
        Pass(0.5);

        SceneManager.Instance.LoadScene("MainMenu");
        // Short on purpose: the loading screen has to be caught while it is still up, and a second
        // later it has given way to the next menu.
        Pass(0.04);
        Assert.True(MenuManager.IsMenuActive<LoadingScreenMenu>());
        Pass(1);
        Assert.IsType<Brakka.Menus.ChangeNameMenu>(MenuManager.TopMenu); // A name is there already.
        Press(A);
        Pass(0.5);
        Assert.IsType<Brakka.Menus.MainMenu>(MenuManager.TopMenu);
        Scenes.Load("Transition");
        Pass(0.5);
        Assert.False(MenuManager.Instance.HasActiveWindows);
        Assert.True(InputManager.ProcessPlayerInput);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The queue asks for the same type of menu several times, so each call has to be allowed an
    /// instance of its own.
    /// </summary>
    static Menu? OpenRadio() => MenuManager.ActivateMenu<RadioMenu>(allowMultipleInstances: true);
}
