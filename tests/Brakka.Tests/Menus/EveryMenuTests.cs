/*
 * Opens each menu template at each of the listed screen sizes, fills it with sample content and
 * runs four checks on it: texts that are cut, controls that leave the screen or overlap, controls
 * that no arrow reaches, and closing by Escape. The checks don't assert. They add lines to one
 * shared list, each marked with the menu and size at hand, and the test fails once at the end with
 * all of them. Within a menu the order matters: Escape may close it, so that check comes last.
 */
using System.Numerics;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>Opens every menu there is, on screens of all shapes, and uses it by keys alone.</summary>
public class EveryMenuTests : RuntimeTest
{
    static readonly (int, int)[] sizes = [(1920, 1080), (1280, 800), (1024, 768), (2560, 1080), (900, 2000), (900, 1200)];

    readonly List<string> faults = [];
    string place = "";

    [Fact]
    public void Every_menu_can_be_read_and_used_on_every_screen()
    {
        DesignerPage.Mount(NewFolder().FullName);
        HalcyraCore.KickStart();
        foreach (var (width, height) in sizes)
        {
            Screen.SetResolution(width, height, false);
            Pass(0.1);
            foreach (var template in MenuManager.Instance.MenuTemplates)
            {
                // Set before the checks, since Report and the complaints below are prefixed with
                // it.
                place = $"{template.Name} at {width}x{height}";
                Check(MenuManager.ActivateMenu(template)!);
            }
        }
        if (faults.Count > 0) Assert.Fail(string.Join('\n', faults));
    }

    void Check(Menu menu)
    {
        menu.ShowSample();
        Pass(1);
        CheckTexts(menu);
        CheckPlaces(menu);
        CheckFocus(menu);
        CheckBack(menu);
        faults.AddRange(Complaints.Select(complaint => $"{place}: {complaint}"));
        // Emptied after each menu, or the next one would be blamed for the same complaints again.
        Complaints.Clear();
        MenuManager.DeactivateMenus();
        Pass(0.1);
    }

    void CheckTexts(Menu menu)
    {
        foreach (var label in Seen<Label>(menu))
            if (label.IsCut) Report($"no room for '{label.Text}' ({label.Rect.Width:0} x {label.Rect.Height:0})");
    }

    void CheckPlaces(Menu menu)
    {
        // Controls inside a ScrollView are left out, as scrolled content may reach beyond the
        // visible part.
        var controls = Seen<Selectable>(menu).Where(control => control.FocusRank != FocusRank.Never && !control.Object.GetInParents<ScrollView>().Exists()).ToList();
        for (int i = 0; i < controls.Count; i++)
        {
            var area = PlaceOf(controls[i]);
            if (area.Min.X < -1 || area.Min.Y < -1 || area.Max.X > Screen.Width + 1 || area.Max.Y > Screen.Height + 1) Report($"{PathOf(controls[i])} reaches off the screen");
            // Looking only at earlier controls compares each pair once and none with itself.
            for (int k = 0; k < i; k++)
                if (Overlap(area, PlaceOf(controls[k]))) Report($"{PathOf(controls[i])} lies on {PathOf(controls[k])}");
        }
    }

    /// <summary>Follows the arrows from control to control until they lead to nothing new.</summary>
    void CheckFocus(Menu menu)
    {
        var area = menu.Get<FocusArea>()!;
        // Holds what no arrow has reached so far; whatever remains at the end is reported.
        var left = Seen<Selectable>(menu).Where(control => control.IsUsable && control.FocusRank != FocusRank.Never).ToHashSet();
        if (left.Count == 0) return;
        var found = new Queue<Selectable>([Focused!]);
        var known = new HashSet<Selectable>(found); // Also those of the bar above the menu.
        left.Remove(Focused!);
        // A breadth-first search: each newly reached control joins the queue and later has all
        // four arrows tried from it. It stops early once nothing is left to find.
        while (left.Count > 0 && found.TryDequeue(out var from))
            foreach (var arrow in (Key[])[Key.UpArrow, Key.DownArrow, Key.LeftArrow, Key.RightArrow])
            {
                if (!from.Exists()) break; // A choice may have replaced it.
                // The arrow before may have moved the focus, so it is put back to the start for
                // each direction.
                area.Focus(from);
                Strike(arrow);
                // An arrow that leads nowhere, or to a control seen before, adds nothing to the
                // search.
                if (Focused.OrNull() is not { } next || !known.Add(next)) continue;
                left.Remove(next);
                found.Enqueue(next);
            }
        foreach (var control in left.Where(control => control.Exists())) Report($"no arrow leads to {PathOf(control)}");
    }

    void CheckBack(Menu menu)
    {
        if (!menu.SupportsBackButton || !menu.UseBackToClose) return;
        Strike(Key.Escape);
        Pass(1);
        // A menu that still exists but has given up the focus counts as closed.
        if (menu.Exists() && menu.HasFocus) Report("Escape leaves it open");
    }

    static Selectable? Focused => EventSystem.Current!.Selected.OrNull()?.Get<Selectable>();

    static void Strike(Key key)
    {
        Input.Keyboard.Press(key);
        Pass(0.02);
        Input.Keyboard.Release(key);
        Pass(0.02);
    }

    static List<T> Seen<T>(Menu menu) where T : Component
    {
        var found = new List<T>();
        menu.Object.GetAll(found);
        // Hidden or disabled components would give false faults, so only running ones stay.
        found.RemoveAll(component => !component.IsRunning);
        return found;
    }

    static Area PlaceOf(Component component)
    {
        var rect = component.Get<Rect>()!;
        var corner = rect.ToScreen(rect.Area.Min);
        // The second argument is the size, hence the far corner less the near one.
        return new(corner, rect.ToScreen(rect.Area.Max) - corner);
    }

    static bool Overlap(Area a, Area b)
    {
        // The shared size is negative where the two lie apart. Neighbours that share a single
        // pixel, such as 0 to 100 and 99 to 200, pass; it takes more than two pixels both ways to
        // count as an overlap.
        var shared = Vector2.Min(a.Max, b.Max) - Vector2.Max(a.Min, b.Min);
        return shared is { X: > 2, Y: > 2 };
    }

    static string PathOf(Component component) => $"{component.Transform.Parent.OrNull()?.Name}/{component.Name}";

    void Report(string fault) => faults.Add($"{place}: {fault}");
}
