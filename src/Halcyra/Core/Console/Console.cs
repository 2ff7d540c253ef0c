using Halcyra.Core.RemoteConsole;

namespace Halcyra.Core;

/// <summary>
/// The developer console: all commands, variables and aliases by name, and the lines that run them. Lines come from the
/// player, from configs, from tools on the remote console, from key bindings and from the game itself.
/// </summary>
[InitialisedAtStart]
public static partial class Console
{
    static readonly List<ConCommandBase> commands = new(250);
    static readonly Dictionary<string, ConCommandBase> commandsByName = new(250);

    public static MessageLog Log { get; } = new();

    static readonly ConCommand clear = new("clear", Log.Clear, "Clears the console.");
    static readonly ConAlias cls = new("cls", "clear", "Clears the console.");
    static readonly ConCommand help = new("help", ShowHelp, "<command name>", "Shows help for a command.");
    static readonly ConCommand echo = new("echo", Echo, "Prints a message in the console.");
    static readonly ConCommand alias = new("alias", CreateAlias, "\"<name>\" \"<commands>\"", "Creates a new alias.");
    static readonly ConCommand exec = new("exec", Execute, "<filename>", "Executes a config file.");
    static readonly ConCommand save = new("console_save", SaveUserConfig, "Saves the user's console settings.");

    /// <summary>All entries, oldest first, and those to come.</summary>
    public static IReadOnlyList<ConCommandBase> GetCommands() => commands;

    public static ConCommandBase? GetCommand(string name) => commandsByName.GetValueOrDefault(name);
    public static ConVar? GetConVar(string name) => GetCommand(name) as ConVar;
    public static ConAlias? GetAlias(string name) => GetCommand(name) as ConAlias;

    /// <summary>The entries whose names hold a text, for whoever is typing it: those that begin with it come first.</summary>
    public static List<CommandSuggestion> FindCommandSuggestions(string searchText) =>
        [.. commands.Select(command => new CommandSuggestion(command, command.Name.IndexOf(searchText, StringComparison.Ordinal), searchText.Length))
            .Where(suggestion => suggestion.StartIndex >= 0)
            .OrderBy(suggestion => suggestion.StartIndex).ThenBy(suggestion => suggestion.Command.Name, StringComparer.CurrentCulture)];

    internal static bool AreCheatsOn() => GetConVar("sv_cheats") is BoolConVar { Value: true };

    /// <summary>The first entry of a name keeps it.</summary>
    internal static bool RegisterCommand(ConCommandBase command)
    {
        if (!commandsByName.TryAdd(command.Name, command)) return false;
        commands.Add(command);
        return true;
    }

    /// <summary>Only an alias can be redefined.</summary>
    internal static void RegisterAlias(ConAlias alias)
    {
        if (RegisterCommand(alias)) return;
        if (GetAlias(alias.Name) is { } existing) existing.Replace(alias);
        else Print(LogMessageType.Error, "Can't create alias because it would overwrite an existing command.");
    }

    /// <summary>Runs a line. What a command throws reaches the caller.</summary>
    public static void Submit(string line)
    {
        if (CommandInvocation.TryParseInvocation(line, out var invocation)) invocation.Invoke();
    }

    public static void Print(string text) => Log.Print(text);
    public static void Print(LogMessageType type, string text) => Log.Print(type, text);
    public static void PrintSyntaxError(ConCommandBase command) => Log.PrintSyntaxError(command);
    public static void PrintSyntaxError(ConCommandBase command, string syntax) => Log.PrintSyntaxError(command, syntax);
    public static void PrintSyntaxError(string name, string syntax) => Log.PrintSyntaxError(name, syntax);

    /// <summary>From here on it hears the log and can be reached by tools.</summary>
    internal static void Start()
    {
        Log.Initialize();
        Log.OnMessageAdded += RemoteConsoleManager.SendLogMessage;
        RemoteConsoleManager.Initialize();
    }

    internal static void Update()
    {
        RemoteConsoleManager.Update();
        Log.UpdatePendingMessages();
    }

    static void ShowHelp(string[] arguments)
    {
        if (arguments.Length != 1) help.PrintSyntaxError();
        else if (GetCommand(arguments[0]) is { } command) Print($"{command.Name}: {command.HelpString}");
        else Print($"Could not find command \"{arguments[0]}\".");
    }

    static void Echo(string[] arguments)
    {
        if (arguments.Length > 0) Runtime.Log.Info(string.Join(' ', arguments));
    }

    static void CreateAlias(string[] arguments)
    {
        if (arguments.Length == 2) _ = new ConAlias(arguments[0], arguments[1], "User created alias");
        else alias.PrintSyntaxError();
    }

    static void Execute(string[] arguments)
    {
        if (arguments.Length == 1) LoadConfig(arguments[0]);
        else exec.PrintSyntaxError();
    }
}
