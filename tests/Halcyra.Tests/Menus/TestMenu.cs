/*
 * Supplies the menus and the base class for tests that follow menus through opening, focus and
 * closing. TestMenu writes its callbacks into one static list, which MenuTest.Steps hands over as
 * text and empties. MenuTest mounts a prefab for each of the three menu types before it starts the
 * framework, so that they can be activated by type.
 */
using Halcyra.Menus;

namespace Tests.Menus;

/// <summary>Writes down everything that happens to it.</summary>
public class TestMenu : Menu
{
    /// <summary>
    /// Shared by the menus of the three types, so it also shows the order of steps between
    /// different menus.
    /// </summary>
    public static List<string> Steps { get; } = [];

    /// <summary>A step in which it throws.</summary>
    public static string FailsAt { get; set; } = "";

    /// <summary>
    /// The step is written down before the exception is thrown, so a failing step still appears in
    /// the list.
    /// </summary>
    public void Note(string step)
    {
        Steps.Add($"{Title} {step}");
        if (step == FailsAt) throw new InvalidOperationException("on purpose");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnClosed += _ => Note("closed");
        OnTransitionEnded += (_, args) => Note(args.IsOpening ? "shown" : "hidden");
    }

    protected override void OnStackedInternal() => Note("stacked");
    protected override void OnUnstackedInternal() => Note("unstacked");
    protected override void OnGainedFocus() => Note("gained");
    protected override void OnLostFocus() => Note("lost");
    protected override void OnRemoved() => Note("removed");
}

public sealed class OtherMenu : TestMenu;

public sealed class SmallMenu : TestMenu;

/// <summary>The framework with three menus to open; <see cref="SmallMenu"/> leaves the one below in sight.</summary>
public abstract class MenuTest : CoreTest
{
    protected MenuTest()
    {
        Mount(Menu("TestMenu", "Title='A'"), Menu("OtherMenu", "Title='B'"), Menu("SmallMenu", "Title='C' HidePreviousMenu='false'"));
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    protected static (string, string) Menu(string name, string fields, string content = "") =>
        ($"Assets/UI/Menus/{name}.xml", $"<UI.Screen><{name} {fields} />{content}</UI.Screen>");

    /// <summary>
    /// Reading clears the list, so an assertion sees only what happened since the last read.
    /// Reading twice in a row gives an empty text the second time.
    /// </summary>
    protected static string Steps
    {
        get
        {
            string steps = string.Join(", ", TestMenu.Steps);
            TestMenu.Steps.Clear();
            return steps;
        }
    }
}
