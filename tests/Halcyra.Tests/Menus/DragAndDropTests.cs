/*
 * Drives a menu with two lists, Team and Bench, by mouse and keyboard, and checks where the panels
 * end up. The constructor fills both lists with sample names, then records what they gain and
 * lose. Drag and Press play the input with pauses in between, and Check compares slots and events
 * and tests that the panels sit properly in their slots. Team starts as "Ann Ben -" and Bench as
 * "Cy Di Ed".
 */
using System.Numerics;
using Gallery;
using Halcyra.Menus;
using Runtime.Devices;

namespace Tests.Menus;

public class DragAndDropTests : CoreTest
{
    readonly List<string> steps = [];
    readonly CrewMenu menu;

    public DragAndDropTests()
    {
        Assets.Mount(Path.Combine(AppContext.BaseDirectory, "Menus"));
        HalcyraCore.KickStart();
        Pass(0.04);
        menu = MenuManager.ActivateMenu<CrewMenu>()!;
        menu.ShowSample();
        Pass(0.1);
        // Subscribed after the sample is in, so that filling the lists leaves no steps.
        foreach (var list in (Crew[])[menu.Team, menu.Bench])
        {
            list.OnPanelAdded += panel => steps.Add($"{list.Name} got {panel.Item}");
            list.OnPanelRemoved += (panel, item, _) => steps.Add($"{list.Name} lost {item}");
        }
    }

    /// <summary>
    /// One word for each slot in order, with "-" for an empty one.
    /// </summary>
    static string Seen(Crew list) => string.Join(' ', list.Slots.Select(slot => slot.Panel.OrNull()?.Item ?? "-"));

    void Check(string team, string bench, string expectedSteps)
    {
        Assert.Equal((team, bench, expectedSteps), (Seen(menu.Team), Seen(menu.Bench), string.Join(", ", steps)));
        // Beyond the names, a panel must be docked, be found by its item in the list that owns the
        // slot, lie within a hundredth of the slot's width and have its size.
        foreach (var slot in menu.Team.Slots.Concat(menu.Bench.Slots))
            if (slot.Panel.OrNull() is { } panel)
            {
                Assert.True(panel.IsDocked && slot.Owner.GetPanel(panel.Item!) == panel);
                Assert.True(Vector3.Distance(slot.Transform.Position, panel.Transform.Position) < 0.01f * slot.RectTransform.Width);
                Assert.Equal(slot.RectTransform.Size, panel.RectTransform.Size);
            }
        Assert.Empty(Complaints);
    }

    static void Drag(CrewSeat from, CrewSeat to)
    {
        var start = from.RectTransform.ToScreen(from.RectTransform.Area.Middle);
        Input.Mouse.MoveTo(start);
        Pass(0.02);
        Input.Mouse.Buttons.Press(0);
        Pass(0.02);
        var goal = to.RectTransform.ToScreen(to.RectTransform.Area.Middle);
        // A stop halfway makes this a movement with the button held, not a jump to the goal.
        Input.Mouse.MoveTo((start + goal) / 2);
        Pass(0.2);
        Input.Mouse.MoveTo(goal);
        Pass(0.2);
        Input.Mouse.Buttons.Release(0);
        // Time for the panels to glide into their slots before anything is compared.
        Pass(0.6);
    }

    [Fact]
    public void Panels_move_change_places_and_pass_to_other_lists()
    {
        // The panels have to move and dock even when the game's time stands still.
        Clock.TimeScale = 0;
        Drag(menu.Team.Slots[0], menu.Team.Slots[2]);
        // Moves within one list raise neither event, hence the empty steps.
        Check("- Ben Ann", "Cy Di Ed", "");
        Drag(menu.Team.Slots[1], menu.Team.Slots[2]);
        Check("- Ann Ben", "Cy Di Ed", "");
        Drag(menu.Bench.Slots[0], menu.Team.Slots[0]);
        Check("Cy Ann Ben", "- Di Ed", "Bench lost Cy, Team got Cy");
        steps.Clear();
        Drag(menu.Team.Slots[1], menu.Bench.Slots[2]);
        // In an exchange between lists both lose their panel before either gets its new one.
        Check("Cy Ed Ben", "- Di Ann", "Bench lost Ed, Team lost Ann, Team got Ed, Bench got Ann");
        // The three slots of Team are taken, so there is no place for another item.
        Assert.Null(menu.Team.AddItem("Flo"));
    }

    /// <summary>
    /// Cy goes to an empty slot and is still selected there if both lists share a controller. With
    /// separate ones Team has no selection, and after an exchange it has none either.
    /// </summary>
    [Theory]
    [InlineData(true, 0, "Cy")]
    [InlineData(false, 0, "")]
    [InlineData(true, 1, "")]
    public void One_selection_for_both_lists_goes_along(bool isShared, int from, string selected)
    {
        if (isShared) menu.Bench.SelectionController = menu.Team.SelectionController;
        if (from == 0) Drag(menu.Bench.Slots[0], menu.Team.Slots[2]);
        else Drag(menu.Bench.Slots[1], menu.Team.Slots[1]); // What was selected changes places with another one.
        Assert.Equal(selected, menu.Team.SelectedPanel.OrNull()?.Item ?? "");
    }

    /// <summary>
    /// A lock on the source list, the source slot or the target slot is enough by itself to leave
    /// both lists as they were.
    /// </summary>
    [Theory]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    [InlineData(false, false, true)]
    public void What_is_locked_stays(bool sourceList, bool sourceSlot, bool targetSlot)
    {
        menu.Team.LockPanels = sourceList;
        menu.Team.Slots[0].IsLocked = sourceSlot;
        menu.Bench.Slots[0].IsLocked = targetSlot;
        Drag(menu.Team.Slots[0], menu.Bench.Slots[0]);
        Check("Ann Ben -", "Cy Di Ed", "");
    }

    [Fact]
    public void A_locked_list_scrolls_instead()
    {
        menu.Bench.Capacity = 20;
        // The slots are created anew after the capacity changes and before the twenty items need
        // them.
        menu.Bench.CreateSlots();
        menu.Bench.SetItems(Enumerable.Range(0, 20).Select(number => $"{number}"));
        menu.Bench.LockPanels = true;
        Pass(0.1);
        Assert.Equal(1, menu.Bench.ScrollRect!.VerticalPosition);
        Drag(menu.Bench.Slots[5], menu.Bench.Slots[1]);
        // 1 is the top. Dragging upwards moves the content instead of the panel, so the position
        // falls and item 5 keeps its slot.
        Assert.InRange(menu.Bench.ScrollRect.VerticalPosition, 0, 0.9f);
        Assert.Equal("5", menu.Bench.Slots[5].Panel!.Item);
    }

    [Fact]
    public void Keys_pick_up_carry_and_set_down()
    {
        Press(Key.Return);
        Assert.Equal("Ann", menu.Team.FloatingPanel!.Item);
        Press(Key.RightArrow, Key.DownArrow, Key.Return);
        // Ann was carried from Team's first slot to Bench's second and changed places with Di.
        Check("Di Ben -", "Cy Ann Ed", "Bench lost Di, Team lost Ann, Team got Di, Bench got Ann");
        // Picks Ann up again and moves on; Escape then returns her to her slot and must not close
        // the menu as well.
        Press(Key.Return, Key.DownArrow, Key.Escape);
        Assert.True(menu.HasFocus);
        // The steps are compared with themselves, so this looks just at the slots and panels.
        Check("Di Ben -", "Cy Ann Ed", string.Join(", ", steps));
        // Closes the menu while a panel is being carried.
        Press(Key.Return);
        menu.Close();
        Pass(0.5);
        Assert.Equal(2, UiManager.Instance.UiRoot.Root.Transform.Children.Count); // Nothing stays in the air.
        Assert.Empty(Complaints);
    }

    static void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Input.Keyboard.Press(key);
            Pass(0.02);
            Input.Keyboard.Release(key);
            // Long enough for a carried panel to arrive before the next key.
            Pass(0.4);
        }
    }
}
