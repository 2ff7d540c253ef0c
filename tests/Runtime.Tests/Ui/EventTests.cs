/*
 * Checks which handlers the event system calls for mouse, touch and other input, and in what
 * order. Components based on Noting add their name and the event to the shared list seen, and then
 * call then, through which a test can step in while a handler runs. Saw compares the list with the
 * expected text and empties it, so it covers what has happened since it was last cleared. Add
 * places boxes of 100 x 100 along the bottom edge: MoveTo(50) points at the one at 0, MoveTo(250)
 * at the one at 200.
 */
using Runtime.Devices;
using Runtime.Ui;

namespace Tests;

public class EventTests : UiTest
{
    static readonly List<string> seen = [];
    static Action<string> then = _ => { };

    /// <summary>
    /// xUnit creates a new instance for each test, but the static fields outlive it; without this
    /// reset, one test's notes and hook would reach the next.
    /// </summary>
    public EventTests()
    {
        seen.Clear();
        then = _ => { };
    }

    class Noting : Component
    {
        protected void Note(string what)
        {
            // Noted before the hook is called, so the entry is there even if the hook throws or
            // destroys the object.
            seen.Add($"{Name}.{what}");
            then($"{Name}.{what}");
        }
    }

    sealed class Clickable : Noting, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, ISelect, IDeselect
    {
        public void OnPointerEnter(PointerEvent? pointer) => Note("enter");
        public void OnPointerExit(PointerEvent? pointer) => Note("exit");
        public void OnPointerDown(PointerEvent? pointer) => Note("down");
        public void OnPointerUp(PointerEvent? pointer) => Note("up");
        public void OnPointerClick(PointerEvent? pointer) => Note("click");
        public void OnSelect(UiEvent? data) => Note("select");
        public void OnDeselect(UiEvent? data) => Note("deselect");
    }

    sealed class Draggable : Noting, IPotentialDrag, IBeginDrag, IDrag, IEndDrag
    {
        public void OnPotentialDrag(PointerEvent? pointer) => Note("ready");
        public void OnBeginDrag(PointerEvent? pointer) => Note("begin");
        public void OnDrag(PointerEvent? pointer) => Note("drag");
        public void OnEndDrag(PointerEvent? pointer) => Note("end");
    }

    sealed class Slot : Noting, IDrop
    {
        public void OnDrop(PointerEvent? pointer) => Note("drop");
    }

    Rect Add<T>(string name, float left, Rect? parent = null) where T : Component, new()
    {
        var rect = Make(parent.OrNull() ?? Canvas, name, ("Left", left), ("Bottom", 0), ("Width", 100), ("Height", 100));
        // The image is invisible but still takes hits; without it the pointer would find nothing
        // here.
        rect.Object.Add<Image>().Color = Color.Clear;
        rect.Object.Add<T>();
        return rect;
    }

    static void Saw(string expected)
    {
        // Compares the full sequence, so an extra, missing or misplaced event fails.
        Assert.Equal(expected, string.Join(' ', seen));
        seen.Clear();
    }

    [Fact]
    public void A_click_has_its_order()
    {
        var outer = Add<Clickable>("Outer", 0);
        Add<Clickable>("Inner", 0, outer);
        Add<Clickable>("Other", 200);
        MoveTo(50);
        // Entering runs from the outer box to the inner, leaving the other way round. The press
        // goes to the innermost box alone.
        Saw("Outer.enter Inner.enter");
        Press();
        Saw("Inner.select Inner.down");
        Release();
        Saw("Inner.up Inner.click");
        MoveTo(250);
        Saw("Inner.exit Outer.exit Other.enter");
        Press();
        Saw("Inner.deselect Other.select Other.down");
        MoveTo(50);
        Release();
        // The up goes to the box that was pressed, even though the pointer has left it. There is
        // no click, because the release happens over another box.
        Saw("Other.exit Outer.enter Inner.enter Other.up");
    }

    [Fact]
    public void Down_and_up_within_one_frame_click()
    {
        Add<Clickable>("Box", 0);
        MoveTo(50);
        seen.Clear();
        // Goes straight to the input without running a frame, so the press and the release are
        // both met by the same one.
        Input.Mouse.Buttons.Press(0);
        Release();
        Saw("Box.select Box.down Box.up Box.click");
    }

    [Fact]
    public void A_list_scrolls_without_pressing_its_buttons()
    {
        var list = Add<Draggable>("List", 0);
        Add<Clickable>("Button", 0, list);
        MoveTo(50);
        Press();
        // A move of 20 from the press is too short to begin a drag; 30 is enough.
        MoveTo(70);
        Saw("Button.enter Button.select Button.down List.ready");
        MoveTo(80);
        MoveTo(85);
        Release();
        // When the drag begins, the button gets its up without a click, so scrolling doesn't press
        // it. The two drags belong to the moves to 80 and 85.
        Saw("List.begin Button.up List.drag List.drag List.end");
    }

    [Fact]
    public void A_drop_comes_before_the_end_of_the_drag()
    {
        Add<Slot>("Slot", 200);
        Add<Draggable>("Panel", 0);
        MoveTo(50);
        Press();
        // A single long move both begins the drag and reports the first step.
        MoveTo(250);
        Release();
        Saw("Panel.ready Panel.begin Panel.drag Slot.drop Panel.end");
    }

    [Theory]
    [InlineData("hide")]
    [InlineData("destroy")]
    [InlineData("switch off")]
    public void Listeners_may_end_what_is_being_handled(string how)
    {
        var box = Add<Clickable>("Box", 0);
        then = what =>
        {
            // Acts from within the down handler, while the event system is still busy with the
            // press, and ends either the box or the event system itself.
            if (what != "Box.down") return;
            if (how == "hide") box.Object.IsActive = false;
            if (how == "destroy") box.Object.Destroy();
            if (how == "switch off") EventSystem.Current!.IsEnabled = false;
        };
        MoveTo(50);
        Press();
        Release();
        // Only who is still there hears that the press is over.
        Saw(how == "switch off" ? "Box.enter Box.select Box.down Box.exit" : "Box.enter Box.select Box.down");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Switching_the_event_system_off_ends_a_press_and_a_drag()
    {
        Add<Slot>("Slot", 200);
        Add<Draggable>("Panel", 0).Object.Add<Clickable>();
        MoveTo(50);
        Press();
        MoveTo(250);
        seen.Clear();
        // Must close what is open at once: up for the press, then end for the drag. The slot under
        // the pointer gets no drop, and the later release adds nothing.
        EventSystem.Current!.IsEnabled = false;
        Release();
        Saw("Panel.up Panel.end");
    }

    /// <summary>Clicks what the player looks at for a frame.</summary>
    sealed class Gaze : InputModule
    {
        readonly PointerEvent pointer = new() { PointerId = 7, Position = new(250, 50) };

        public override void Process()
        {
            // The hit must be found before the press, since the press goes to what the pointer
            // hits. Press and release together make one click per frame.
            pointer.Hit = Events.FindHit(pointer);
            Press(pointer);
            Release(pointer);
        }

        /// <summary>
        /// Ends what this pointer still holds when another module takes over.
        /// </summary>
        public override void Leave() => Cancel(pointer);
    }

    [Fact]
    public void Another_input_module_can_take_over()
    {
        Add<Clickable>("Left", 0);
        Add<Clickable>("Right", 200);
        EventSystem.Current!.Object.Add<Gaze>();
        MoveTo(50);
        Press();
        Saw("Left.enter Left.select Left.down");
        // Until now the pointer module was in charge and Gaze did nothing. On the change the old
        // press ends without a click, and then Gaze clicks the right box in the same frame.
        EventSystem.Current.Get<PointerModule>()!.IsEnabled = false;
        FrameLoop.Step(0.02);
        Saw("Left.up Left.exit Left.deselect Right.select Right.down Right.up Right.click");
    }

    [Fact]
    public void Transparent_planes_block_unless_told_otherwise()
    {
        Add<Clickable>("Below", 0);
        // Made after the box, the plane lies on top of it.
        var plane = Make(Canvas, "Plane").Object.Add<Image>();
        plane.Color = Color.Clear;
        MoveTo(50);
        Saw("");
        plane.TakesHits = false;
        MoveTo(51);
        Saw("Below.enter");
        plane.TakesHits = true;
        var group = plane.Object.Add<CanvasGroup>();
        MoveTo(50);
        Saw("Below.exit");
        // The plane itself takes hits again, so it is the group alone that lets the pointer
        // through.
        group.BlocksHits = false;
        MoveTo(51);
        Saw("Below.enter");
    }

    [Fact]
    public void What_is_scaled_to_nothing_is_not_hit()
    {
        Add<Clickable>("Below", 0);
        var gone = Add<Clickable>("Gone", 0);
        // The default scale is zero. The box was added last and would be hit first, but it has no
        // area left.
        gone.Transform.LocalScale = default;
        MoveTo(50);
        Saw("Below.enter");
    }

    [Fact]
    public void A_canvas_with_a_higher_order_is_hit_first()
    {
        var first = Add<Clickable>("First", 0);
        Add<Clickable>("Second", 0);
        MoveTo(50);
        Saw("Second.enter");
        // A canvas of its own with order 5 lifts the first box above the second, which was on top
        // for being added later.
        first.Object.Add<Canvas>().Order = 5;
        MoveTo(51);
        Saw("Second.exit First.enter");
    }

    [Fact]
    public void A_turned_mask_clips_hits()
    {
        var mask = Make(Canvas, "Mask", ("Left", 0), ("Bottom", 0), ("Width", 100), ("Height", 100));
        mask.Object.Add<Mask>();
        mask.Transform.LocalAngles = new(0, 0, 45);
        // Reaches far beyond the mask, so the mask alone decides where the box can be hit.
        var box = Make(mask, "Box", ("Width", 400), ("Height", 400));
        box.Object.Add<Image>();
        box.Object.Add<Clickable>();
        // Turned by 45 degrees about its middle at (50, 50), the square reaches about 70.7 up,
        // down and sideways. The corner point (5, 5) now lies outside, (50, 115) is inside at 65
        // above the middle, and (50, 125) is outside again at 75.
        MoveTo(5, 5);
        Saw("");
        MoveTo(50, 115);
        Saw("Box.enter");
        MoveTo(50, 125);
        Saw("Box.exit");
    }

    [Fact]
    public void Every_finger_has_a_press_of_its_own()
    {
        Add<Clickable>("Left", 0);
        Add<Clickable>("Right", 200);
        Input.Touches.Press(0, new(50, 50));
        Input.Touches.Press(1, new(250, 50));
        FrameLoop.Step(0.02);
        seen.Clear();
        Input.Touches.Release(1);
        FrameLoop.Step(0.02);
        // The exit of a lifted finger comes a frame after its click. That is why the left box,
        // with a single frame after its release, shows no exit below.
        FrameLoop.Step(0.02);
        Saw("Right.up Right.click Right.exit");
        Input.Touches.Release(0);
        FrameLoop.Step(0.02);
        Saw("Left.up Left.click");
        // The position stays with the second finger although the first was lifted last.
        Assert.Equal(new(250, 50), EventSystem.Current!.Module!.Position);
    }

    [Fact]
    public void A_failing_handler_stops_nobody_else()
    {
        var box = Add<Clickable>("Box", 0);
        bool isCalled = false;
        var trigger = box.Object.Add<EventTrigger>();
        trigger.Add(UiEventKind.PointerClick, _ => throw new InvalidOperationException("on purpose"));
        var entry = trigger.Add(UiEventKind.PointerClick, _ => isCalled = true);
        // The box fails as well, so there are two failures in one click, and the entry after the
        // failing one must still run.
        then = what => { if (what == "Box.click") throw new InvalidOperationException("on purpose"); };
        UiEvents.Send(box.Object, UiEventKind.PointerClick);
        Assert.True(isCalled);
        Assert.Equal(2, Complaints.Count);
        isCalled = false;
        // Removes just this entry. The other handlers throw again at the next click, which is why
        // the complaints are counted before it.
        trigger.Remove(entry);
        UiEvents.Send(box.Object, UiEventKind.PointerClick);
        Assert.False(isCalled);
    }
}
