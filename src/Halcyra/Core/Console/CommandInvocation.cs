using System.Diagnostics.CodeAnalysis;
using Runtime.Networking;

namespace Halcyra.Core;

/// <summary>One parsed console line, which can run any number of times.</summary>
public sealed class CommandInvocation
{
    /// <summary>Aliases and configs may run each other; one that leads back to itself ends here.</summary>
    const int MaxDepth = 50;

    static readonly CommandInvocationParser invocationParser = new();
    static int depth;
    static bool isTooDeep;

    CommandInvocation(string text, List<string> words)
    {
        InvocationString = text;
        CommandName = words[0];
        Arguments = words.Count > 1 ? [.. words[1..]] : [];
    }

    public string InvocationString { get; }
    public string CommandName { get; }
    public string[] Arguments { get; }

    /// <summary>Looked up when it is needed, since an entry may be younger than the alias that names it.</summary>
    public ConCommandBase? Command => field ??= Console.GetCommand(CommandName);

    public static bool TryParseInvocation(string text, [NotNullWhen(true)] out CommandInvocation? invocation)
    {
        invocation = null;
        if (text == "") return false;
        var words = invocationParser.Parse(text);
        if (words.Count > 0) invocation = new(text, words);
        else HcDebug.LogWarning("Invalid command invocation.");
        return invocation is not null;
    }

    public void Invoke()
    {
        if (Command is null) Console.Print(LogMessageType.Warning, $"Unknown command: {CommandName}");
        else if (CanInvoke(Command)) InvokeNested(Command);
    }

    void InvokeNested(ConCommandBase command)
    {
        if (depth == MaxDepth && !isTooDeep)
        {
            isTooDeep = true;
            Console.Print(LogMessageType.Error, $"Stopped at \"{this}\": aliases or configs run each other in a circle.");
        }
        if (isTooDeep) return; // Up to the first line of all: one that runs itself twice would go on for ever.
        depth++;
        try { command.Invoke(Arguments); }
        finally
        {
            if (--depth == 0) isTooDeep = false;
        }
    }

    /// <summary>A refused entry does nothing and says nothing.</summary>
    public static bool CanInvoke(ConCommandBase command) =>
        (!command.Flags.HasFlag(ConFlags.Development) || HalcyraCore.IsDevelopmentBuild)
        && (!command.Flags.HasFlag(ConFlags.Cheat) || Console.AreCheatsOn())
        && (!command.Flags.HasFlag(ConFlags.ServerOnly) || NetworkServer.IsActive);

    public override string ToString() => InvocationString;
}
