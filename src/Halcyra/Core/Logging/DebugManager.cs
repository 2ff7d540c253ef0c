/*
 * Keeps the log categories in one static list, which each LogCategory joins from its own
 * constructor through AddLogCategory. The console commands look categories up there by ID, print
 * them or change their verbosity, which HcDebug then reads at each gated line. Apart from that,
 * the manager opens and closes two windows through MenuManager and updates the WatchModule every
 * tick.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Halcyra.Menus;

namespace Halcyra.Core;

/// <summary>Knows all log categories and lets the console change how much they tell; opens the windows of live numbers.</summary>
[InitialisedAtStart]
public sealed class DebugManager : Manager<DebugManager>
{
    static readonly List<LogCategory> categories = [];

    /// <summary>
    /// The lambda asks for Instance only when the command runs, so setting up this field needs no
    /// manager.
    /// </summary>
    static readonly ConCommand toggleWatches = new("debug_watch_toggle", () => Instance.ToggleWatchesWindow(), "Toggles the display of debug watches.");
    static readonly ConCommand toggleHud = new("debug_hud_toggle", () => Instance.ToggleDebugHud(), "Toggles the debug HUD.");
    static readonly ConCommand listCategories = new("log_categories", ListCategories, "Lists all verbosities.");
    static readonly ConCommand verbosity = new("log_verbosity", ChangeVerbosity, "[<verbosity> | <category> [<verbosity>]]", "Lists all verbosities.");

    public WindowContent? DebugHudContent, WatchesContent;

    public void ToggleDebugHud() => Toggle("DEBUG_HUD", DebugHudContent);
    public void ToggleWatchesWindow() => Toggle("WATCHES", WatchesContent);

    /// <summary>
    /// An open window closes even if its content is gone; without content, nothing opens.
    /// </summary>
    static void Toggle(string windowId, WindowContent? content)
    {
        if (MenuManager.Instance.GetWindow(windowId).OrNull() is { } open) open.Close();
        else if (content.Exists()) MenuManager.Instance.CreateWindow(windowId, content, isPersistent: true);
    }

    protected override void Tick() => WatchModule.Instance.Update();

    /// <inheritdoc cref="HcDebug.GetStringBuilder"/>
    public static StringBuilder GetStringBuilder() => HcDebug.GetStringBuilder();

    public static void AddLogCategory(LogCategory category)
    {
        // The first holder keeps the ID. A later category still gates its own lines, but the
        // console can't reach it.
        if (Find(category.Id, out _))
            HcDebug.LogError($"Could not register log category with ID \"{category.Id}\" because another category with the same ID already exists.");
        else categories.Add(category);
    }

    static bool Find(string id, [NotNullWhen(true)] out LogCategory? category)
    {
        category = categories.Find(candidate => candidate.Id == id);
        return category is not null;
    }

    static void ListCategories() => Console.Print(string.Join('\n', categories.Select(category => category.ToDebugString())));

    /// <summary>
    /// A lone argument is tried as a verbosity first, then as an ID: "detailed" sets the global
    /// category, "core" prints that category's level, "core full" sets it. IDs must match in case,
    /// verbosities needn't.
    /// </summary>
    static void ChangeVerbosity(string[] arguments)
    {
        if (arguments.Length > 2) verbosity.PrintSyntaxError();
        else if (arguments.Length == 0) Console.Print($"{HcDebug.GlobalLogCategory.Verbosity}");
        else if (arguments.Length == 1 && TryParse(arguments[0], out var ofAll)) SetVerbosity(HcDebug.GlobalLogCategory, ofAll);
        else if (!Find(arguments[0], out var category))
            Console.Print(LogMessageType.Warning, $"Could not find a log category with ID \"{arguments[0]}\".");
        else if (arguments.Length == 1) Console.Print($"{category.Verbosity}");
        else if (TryParse(arguments[1], out var ofOne)) SetVerbosity(category, ofOne);
        else
        {
            Console.Print($"Invalid verbosity \"{arguments[1]}\". Possibilities:");
            Console.Print(string.Join('\n', Enum.GetNames<Verbosity>()));
        }
    }

    static void SetVerbosity(LogCategory category, Verbosity value)
    {
        // From here on the category no longer follows its parent, while children without a
        // verbosity of their own take its value.
        category.Verbosity = value;
        Console.Print($"Verbosity of category \"{category.Id}\" changed to \"{category.Verbosity}\".");
    }

    /// <summary>
    /// Enum.TryParse takes numbers too: "2" gives Detailed, but "7" parses as well and only
    /// IsDefined turns it away.
    /// </summary>
    static bool TryParse(string text, out Verbosity value) =>
        Enum.TryParse(text, ignoreCase: true, out value) && Enum.IsDefined(value);
}
