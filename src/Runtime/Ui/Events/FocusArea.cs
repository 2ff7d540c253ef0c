using System.Numerics;

namespace Runtime.Ui;

public enum Direction { Left, Right, Up, Down }

/// <summary>When a menu opens, the focus goes to what it wants pressed: First before Normal before Last.</summary>
public enum FocusRank { Normal, First, Last, Never }

/// <summary>A control that changes its value by some arrows. False passes them on, and the focus moves.</summary>
public interface IMove { bool OnMove(Direction direction); }

/// <summary>Turned by the shoulder buttons of a gamepad: a row of tabs, a list by pages. False when there is nothing to turn.</summary>
public interface ITurnPage { bool OnTurnPage(int by); }

/// <summary>Has something to take back before the menu goes, such as what the player has picked up. False when there is nothing.</summary>
public interface IGoBack { bool OnGoBack(); }

/// <summary>The controls below its object that keys and gamepads move among, and the one where they are.</summary>
public sealed class FocusArea : Component
{
    readonly List<Selectable> controls = [];
    readonly List<ITurnPage> pages = [];
    readonly List<ScrollView> lists = [];
    Selectable? focused;
    Area lastPlace;
    int lastOrder;

    /// <summary>Its controls are in reach, too: those of a bar that stays while menus change.</summary>
    public SceneObject? Beside { get; set; }

    /// <summary>Puts the focus on a control, as when a menu wants another one than usual pressed first.</summary>
    public void Focus(Selectable control)
    {
        (focused, lastPlace) = (control, default); // It may still be on its way to the screen: then what was beside the last one has no claim.
        if (FocusKeys.Area == this) EventSystem.Current.OrNull()?.Select(control.Object);
    }

    /// <summary>The same, once it can be reached: false while it is hidden, or still on its way onto the screen.</summary>
    public bool TryFocus(Selectable control)
    {
        if (!CanFocus(control)) return false;
        Focus(control);
        return true;
    }

    /// <summary>Whoever lost the focus finds it again: where it was, beside that, or where the menu wants it.</summary>
    internal void KeepFocus(EventSystem events)
    {
        if (events.Selected.OrNull() is { } selected && IsHere(selected) && selected.Get<Selectable>().OrNull() is { } chosen) focused = chosen;
        if (!focused.Exists() || !CanFocus(focused)) focused = Choose();
        events.Select(focused.OrNull()?.Object);
        if (focused.Exists()) (lastPlace, lastOrder) = (PlaceOf(focused), OrderOf(focused));
    }

    /// <summary>A menu that has just opened doesn't begin where the last one was left.</summary>
    bool IsHere(SceneObject selected) =>
        selected.Transform.IsBelow(Transform) || focused.Exists() && Beside.Exists() && selected.Transform.IsBelow(Beside.Transform);

    /// <summary>Where "Start" gives way to a waiting sign, a second Enter must not press "Back": only an arrow leads there.</summary>
    Selectable? Choose()
    {
        Collect();
        bool hadOne = lastPlace != default;
        if (hadOne) controls.RemoveAll(control => OrderOf(control) > Math.Max(lastOrder, 1));
        Selectable? best = null;
        foreach (var control in controls)
            if (!best.Exists() || (hadOne ? DistanceTo(control) < DistanceTo(best) : OrderOf(control) < OrderOf(best))) best = control;
        return best;

        float DistanceTo(Selectable control) => Vector2.Distance(PlaceOf(control).Middle, lastPlace.Middle);
    }

    /// <summary>In which a menu wants them pressed. What is beside it isn't why it was opened.</summary>
    int OrderOf(Selectable control) => control.FocusRank switch
    {
        _ when !control.Transform.IsBelow(Transform) => 3,
        FocusRank.First => 0,
        FocusRank.Normal => 1,
        _ => 2,
    };

    /// <summary>To the nearest control that way, unless the present one has a use for the arrow itself.</summary>
    /// <param name="isHeld">An arrow that has turned a control to its end leads away from it when it is pressed anew, not while it is held.</param>
    internal void Move(EventSystem events, Direction direction, bool isHeld)
    {
        if (!focused.Exists())
        {
            lastPlace = default;
            return;
        }
        if (Offer(focused, direction, static (control, way) => control is IMove mover && mover.OnMove(way))) return;
        if (isHeld && focused is IMove && direction is (Direction.Left or Direction.Right)) return;
        Collect();
        var list = ListOf(focused);
        var next = list.Exists() ? Nearest(direction, list) : null;
        if (!next.Exists()) next = Nearest(direction, null);
        if (next.Exists()) MoveTo(events, next);
        else Scroll(direction);
    }

    /// <summary>A list without controls, like a row of cards, has nothing to walk through: where the focus can't go on, it moves itself.</summary>
    void Scroll(Direction direction)
    {
        lists.Clear();
        Object.GetAll(lists);
        foreach (var list in lists)
            if (list.IsRunning && !controls.Exists(control => ListOf(control) == list) && list.Push(direction)) return;
    }

    /// <summary>To the next or previous one in the order of the menu, and from the last to the first.</summary>
    internal void Step(EventSystem events, int by)
    {
        Collect();
        if (controls.Count > 0) MoveTo(events, controls[(controls.IndexOf(focused!) + by + controls.Count) % controls.Count]);
    }

    internal bool GoBack() => focused.Exists() && Offer(focused, 0, static (control, _) => control is IGoBack holder && holder.OnGoBack());

    internal void TurnPage(int by)
    {
        pages.Clear();
        Object.GetAll(pages);
        foreach (var page in pages)
            if (((Component)page).IsRunning && Offer((Component)page, by, static (control, side) => ((ITurnPage)control).OnTurnPage(side))) return;
    }

    /// <summary>True if the control has used the key. One that throws counts as having no use for it.</summary>
    static bool Offer<T>(Component control, T value, Func<Component, T, bool> use)
    {
        try { return use(control, value); }
        catch (Exception exception)
        {
            Log.Exception(exception, control);
            return false;
        }
    }

    void MoveTo(EventSystem events, Selectable next)
    {
        focused = next;
        events.Select(next.Object);
        for (var list = ListOf(next); list.Exists(); list = (list.Transform.Parent.OrNull()?.Object.GetInParents<ScrollView>()).OrNull()) list.Reveal(next.Get<Rect>()!);
        lastPlace = PlaceOf(next);
    }

    /// <summary>Within a list also those that are scrolled away; in other lists only what is seen.</summary>
    Selectable? Nearest(Direction direction, ScrollView? within)
    {
        var from = PlaceOf(focused!);
        var (best, shortest) = ((Selectable?)null, float.MaxValue);
        foreach (var control in controls)
        {
            var list = ListOf(control);
            if (control == focused || within.Exists() && list != within) continue;
            var to = PlaceOf(control);
            if (!within.Exists() && list.Exists() && !IsSeenIn(list, to)) continue;
            if (Distance(from, to, direction) is not { } distance || distance >= shortest) continue;
            (best, shortest) = (control, distance);
        }
        return best;
    }

    /// <summary>
    /// What stands in line is near, what stands aside is far, and to the sides farther than the whole line; none for what
    /// isn't that way. Sideways never leads up, out of the content to the bar above it.
    /// </summary>
    static float? Distance(Area from, Area to, Direction direction)
    {
        int along = direction is Direction.Left or Direction.Right ? 0 : 1, across = 1 - along;
        int side = direction is Direction.Right or Direction.Up ? 1 : -1;
        if ((to.Middle - from.Middle)[along] * side <= 0) return null;
        float shared = -Gap(along);
        if (shared > 0.5f * Math.Min(from.Size[along], to.Size[along])) return null; // Beside each other.
        if (along == 0 && to.Min.Y - from.Max.Y > from.Size.Y) return null;
        float aside = Math.Max(Gap(across), 0), line = along == 0 && aside > 0 ? UiFrame.ScreenSize.X : 0;
        return Math.Max(Gap(along), 0) + 2 * aside + line + 0.1f * Math.Abs((to.Middle - from.Middle)[across]);

        float Gap(int axis) => Math.Max(to.Min[axis] - from.Max[axis], from.Min[axis] - to.Max[axis]);
    }

    void Collect()
    {
        controls.Clear();
        Object.GetAll(controls);
        Beside.OrNull()?.GetAll(controls);
        controls.RemoveAll(control => !CanFocus(control));
    }

    static bool CanFocus(Selectable control) => control.IsRunning && control.IsUsable && control.FocusRank != FocusRank.Never && IsInReach(control);

    /// <summary>Drawers wait beyond the edge of the screen; only a list that is seen itself can bring in what lies outside.</summary>
    static bool IsInReach(Component control) =>
        ListOf(control).OrNull() is { } list ? IsInReach(list) : Overlap(PlaceOf(control), new(default, UiFrame.ScreenSize));

    static bool IsSeenIn(ScrollView list, Area place) => Overlap(place, PlaceOf(list.Viewport!));

    static bool Overlap(Area a, Area b) =>
        a.Size is { X: > 0, Y: > 0 } && a.Middle.X > b.Min.X && a.Middle.Y > b.Min.Y && a.Middle.X < b.Max.X && a.Middle.Y < b.Max.Y;

    static ScrollView? ListOf(Component control) => (control.Transform.Parent.OrNull()?.Object.GetInParents<ScrollView>()).OrNull();

    static Area PlaceOf(Component control)
    {
        var rect = control.Get<Rect>()!;
        var corner = rect.ToScreen(rect.Area.Min);
        return new(corner, rect.ToScreen(rect.Area.Max) - corner);
    }
}
