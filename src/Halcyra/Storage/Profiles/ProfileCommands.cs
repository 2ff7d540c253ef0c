/*
 * Lets the console read and change the loaded profile. Static fields tie each command to a
 * handler, which looks up the current profile through one shared property, checks its arguments
 * and then acts on the profile or hands over to the profile manager. Changes reach the disk in
 * different ways: some handlers write at once, a rename leaves a request, and others only alter
 * the profile in memory. The node commands walk the tree under the profile's root.
 */
using System.Globalization;
using System.Text;
using Halcyra.Economy;

namespace Halcyra.Storage;

/// <summary>The console's view of the player's profile. Without one, none of these does anything.</summary>
[InitialisedAtStart]
static class ProfileCommands
{
    static readonly ConCommand name = new("name", Name, "<new name>", "The name of the player");
    static readonly ConCommand id = new("id", Id, "<new ID>", "The ID of the player.");
    static readonly ConCommand hierarchy = new("profile_hierarchy", PrintHierarchy);
    static readonly ConCommand load = new("profile_load", Load, "Loads the player profile.");
    static readonly ConCommand save = new("profile_save", () => Main?.Save(), "Saves the player profile.");
    static readonly ConCommand delete = new("profile_delete", Delete, "Deletes the player profile.");
    static readonly ConCommand setCurrency = new("profile_setcurrency", SetCurrency, "<currency index> <new amount>", "", ConFlags.Development);
    static readonly ConCommand addCurrency = new("profile_addcurrency", AddCurrency, "<currency index> <amount>", "Adds currency to the player profile.", ConFlags.Development);
    static readonly ConCommand testId = new("profile_testid", AssignTestId, "Assigns a random profile ID and name for testing purposes.");
    static readonly DynamicConCommand findNode = new("profile_node_find", FindNode, "", ConFlags.Development);
    static readonly DynamicConCommand createNode = new("profile_node_create", CreateNode, "", ConFlags.Development);
    static readonly ConCommand dir = new("profile_dir", ListNodes);

    /// <summary>
    /// Looked up anew on each use, because loading slot 0 puts another object here. After a
    /// deletion it still gives the deleted profile, which is no longer written.
    /// </summary>
    static PlayerProfile? Main => PlayerProfile.Main;

    static void Name(string[] arguments)
    {
        if (arguments.Length > 1) name.PrintSyntaxError();
        else if (Main is null) return;
        else if (arguments.Length == 1) PlayerProfileManager.Instance.SetPlayerName(arguments[0]);
        else Console.Print(Main.PlayerName);
    }

    static void Id(string[] arguments)
    {
        if (arguments.Length > 1) id.PrintSyntaxError();
        else if (Main is null) return;
        else if (arguments.Length == 0) Console.Print(Main.PlayerId);
        else
        {
            Main.PlayerId = arguments[0];
            // Blocks until the write has been tried, unlike a rename, which is written in a later
            // tick.
            Main.Save();
        }
    }

    static void Load(string[] arguments)
    {
        // The result is ignored on purpose: a missing or unreadable number leaves 0, the player's
        // slot. A number outside the slots, such as -1, only gets a warning from the manager.
        TryParse(arguments.FirstOrDefault(""), out int slot);
        // The flag only matters for a file that can't be read; a slot without a file still gets a
        // new profile, written at once.
        PlayerProfileManager.Instance.LoadProfile(slot, createIfMissing: false);
    }

    static void Delete()
    {
        if (Main is { } profile) PlayerProfileManager.Instance.DeleteProfile(profile);
    }

    static void SetCurrency(string[] arguments) => ChangeCurrency(setCurrency, arguments, (economy, type, amount) => economy.SetCurrencyAmount(type, amount));

    static void AddCurrency(string[] arguments) => ChangeCurrency(addCurrency, arguments, (economy, type, amount) => economy.AdjustCurrencyAmount(type, amount));

    /// <summary>
    /// Shared by both currency commands. Text that isn't a number ends it silently, and it asks for
    /// no save itself.
    /// </summary>
    static void ChangeCurrency(ConCommand command, string[] arguments, Action<EconomyModule, CurrencyType, int> change)
    {
        if (arguments.Length != 2) command.PrintSyntaxError();
        else if (Main is { } profile && TryParse(arguments[0], out int type) && TryParse(arguments[1], out int amount))
        {
            // A cast accepts any int, so the number is checked before it reaches the economy.
            if (Enum.IsDefined((CurrencyType)type)) change(profile.Economy, (CurrencyType)type, amount);
            else HcDebug.LogWarning(PlayerProfileManager.LogCategory, $"There is no currency {type}.");
        }
    }

    /// <summary>
    /// Takes digits with an optional sign, whatever the machine's culture: "-5" gives -5, while
    /// "1,000", " 5" or a number too large for an int give false and 0.
    /// </summary>
    static bool TryParse(string text, out int number) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    static void AssignTestId()
    {
        if (Main is null) return;
        Main.PlayerId = Random.Shared.Next().ToString(CultureInfo.InvariantCulture);
        // The setter tells the listeners of the new name; no save is requested here.
        Main.PlayerName = Main.PlayerId;
    }

    static void FindNode(string path)
    {
        if (Main is null) return;
        Log.Info(Main.RootDir?.FindNode(path) is { } node ? $"Node found: {node}" : $"Couldn't find node at path \"{path}\".");
    }

    static void CreateNode(string path) => Main?.RootDir?.CreateNode(path);

    static void ListNodes(string[] arguments)
    {
        // Without an argument only the root's direct children are listed, not the whole tree.
        var nodes = arguments.Length == 0 ? Main?.RootDir?.ChildNodes : Main?.RootDir?.FindNodes(arguments[0]);
        foreach (var node in nodes ?? []) Log.Info($"- {node}");
    }

    static void PrintHierarchy()
    {
        if (Main?.RootDir is not { } root) return;
        var text = new StringBuilder();
        Describe(root, 0, text);
        Log.Info(text.ToString());
    }

    static void Describe(Node node, int depth, StringBuilder text)
    {
        // The root gets no prefix, as its indent would be -1, which Append rejects. Depth 1 gets 0
        // spaces, depth 3 gets 2.
        if (depth > 0) text.Append(' ', depth - 1).Append(node.HasChildNodes ? "+ " : "- ");
        text.AppendLine(node.HasChildNodes ? $"<color=lime><b>{node}</b></color>" : node.Name);
        foreach (var child in node.ChildNodes) Describe(child, depth + 1, text);
    }
}
