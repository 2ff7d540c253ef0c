/*
 * Reads the using lines of the source files in both layers and finds those that name an area on a
 * higher floor than their own. The files found must be the ones listed in exceptions, no more and
 * no fewer. It works on text alone, so a full name written in the middle of the code isn't
 * noticed.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>Within a layer, areas lie on floors, and use only their own and those below: whoever needs something from above offers an event.</summary>
public partial class FloorTests
{
    /// <summary>All others are the game, between storage and menus.</summary>
    static readonly Dictionary<string, int> floors = new() { ["Core"] = 1, ["Toolkit"] = 1, ["Storage"] = 2, ["Menus"] = 4 };

    /// <summary>These need something from above, and it says why. A new one needs a reason as good.</summary>
    static readonly Dictionary<string, string> exceptions = new()
    {
        ["Halcyra/Core/Console/Console.Window.cs"] = "the console has a window",
        ["Halcyra/Core/Logging/DebugManager.cs"] = "so has the log",
        ["Halcyra/Core/RemoteConsole/RcGameState.cs"] = "tools read the state of the game",
        ["Halcyra/Storage/Profiles/PlayerProfile.cs"] = "a profile makes its modules",
        ["Halcyra/Storage/Profiles/ProfileCommands.cs"] = "they change what is in the modules",
        ["Brakka/Storage/BrakkaPlayerProfile.cs"] = "a profile makes its modules",
        ["Brakka/Storage/BrakkaPlayerProfile.Saving.cs"] = "and saves them",
        ["Brakka/Storage/BrakkaPlayerProfileManager.cs"] = "a profile has a rank",
        ["Halcyra/Sessions/GameTypes/GameState.cs"] = "the state of a match opens its display",
        ["Halcyra/Sessions/Lobby/LobbyGameState.cs"] = "the state of a match opens its display",
        ["Brakka/Progression/Rewards/Reward.cs"] = "a reward names its card",
        ["Brakka/Progression/Tutorials/TutorialManager.cs"] = "a guide leads through menus",
        ["Brakka/Progression/Tutorials/TutorialManager.Pointers.cs"] = "a guide leads through menus",
        ["Brakka/Progression/Tutorials/TutorialStep.cs"] = "a guide leads through menus",
        ["Brakka/Rules/BrakkaGameState.cs"] = "the state of a match opens its display",
        ["Brakka/Rules/BrakkaGameState.LocalPlayer.cs"] = "the state of a match opens its display",
        ["Brakka/Rules/Bowling/BowlingGameState.cs"] = "the state of a match opens its display",
        ["Brakka/Rules/Flags/FlagHuntGameMode.cs"] = "the state of a match opens its display",
        ["Brakka/Rules/Lobby/BrakkaLobbyGameState.cs"] = "the state of a match opens its display",
        ["Brakka/Rules/Races/RaceGameState.cs"] = "the state of a match opens its display",
        ["Brakka/Rules/Special/WorkshopGameState.cs"] = "the state of a match opens its display",
        ["Brakka/Sessions/BrakkaNetplayManager.cs"] = "whoever connects sees that",
    };

    /// <summary>
    /// Takes the first two parts of the namespace, also behind "global", "static" or an alias:
    /// "using Halcyra.Menus;" gives Halcyra and Menus. A using with a single part doesn't match.
    /// </summary>
    [GeneratedRegex(@"^(?:global )?using (?:static )?(?:\w+ = )?(\w+)\.(\w+)", RegexOptions.Multiline)]
    static partial Regex Using { get; }

    [Theory]
    [InlineData("Halcyra")]
    [InlineData("Brakka")]
    public void No_area_uses_a_floor_above_its_own(string layer)
    {
        // The sources are expected in "src", next to the resources.
        string root = Path.Combine(Path.GetDirectoryName(App.FindResources())!, "src");
        // The folder right below the layer is the area, however deep the file lies. Build folders
        // hold generated sources and are left out.
        var files = Directory.GetDirectories(Path.Combine(root, layer))
            .Where(area => Path.GetFileName(area) is not ("bin" or "obj"))
            .SelectMany(area => Directory.GetFiles(area, "*.cs", SearchOption.AllDirectories).Select(file => (Area: Path.GetFileName(area), File: file)));
        // Only names from the same layer are compared. A file in Storage (2) that uses Menus (4)
        // climbs; one in Garage (3) that uses Storage doesn't. Slashes are made equal so that
        // paths match the keys on Windows too.
        var climbing = from file in files
            where Using.Matches(File.ReadAllText(file.File)).Any(match => match.Groups[1].Value == layer && FloorOf(match.Groups[2].Value) > FloorOf(file.Area))
            select Path.GetRelativePath(root, file.File).Replace('\\', '/');
        // Fails in both directions: for a new file that climbs, and for an exception that no
        // longer needs to be one. Both sides are sorted because the comparison goes by position.
        Assert.Equal(exceptions.Keys.Where(file => file.StartsWith(layer)).Order(), climbing.Order());
    }

    /// <summary>
    /// An area without an entry lies on floor 3, so a new one may use Core, Toolkit and Storage but
    /// not Menus.
    /// </summary>
    static int FloorOf(string area) => floors.GetValueOrDefault(area, 3);
}
