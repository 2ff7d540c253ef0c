using System.Diagnostics.CodeAnalysis;
using Runtime.Networking;

namespace Halcyra.Core;

/// <summary>One parsed console line, which can run any number of times.</summary>
public sealed class CommandInvocation
{
    /// <summary>Aliases and configs may run each other; one that leads back to itself ends here.</summary>
    const int MaxDepth = 50;

    static readonly CommandInvocationParser parser = new();
    static int depth;
    static bool isTooDeep;

    readonly string line;
    readonly string name;
    readonly string[] arguments;
    ConCommandBase? command;

    CommandInvocation(string line, List<string> words)
    {
        this.line = line;
        name = words[0];
        arguments = words.Count > 1 ? [.. words[1..]] : [];
    }

    public static bool TryParse(string text, [NotNullWhen(true)] out CommandInvocation? invocation)
    {
        invocation = null;
        if (text == "") return false;
        var words = parser.Parse(text);
        if (words.Count > 0) invocation = new(text, words);
        else HcDebug.LogWarning("Invalid command invocation.");
        return invocation is not null;
    }

    /// <summary>The name is looked up when the line runs, since an entry may be younger than the alias that names it.</summary>
    public void Invoke()
    {
        command ??= Console.GetCommand(name);
        if (command is null) Console.Print(LogKind.Warning, $"Unknown command: {name}");
        else if (CanInvoke(command)) InvokeNested(command);
    }

    void InvokeNested(ConCommandBase command)
    {
        if (depth == MaxDepth && !isTooDeep)
        {
            isTooDeep = true;
            Console.Print(LogKind.Error, $"Stopped at \"{line}\": aliases or configs run each other in a circle.");
        }
        if (isTooDeep) return; // Up to the first line of all: one that runs itself twice would go on for ever.
        depth++;
        try { command.Invoke(arguments); }
        finally
        {
            if (--depth == 0) isTooDeep = false;
        }
    }

    /// <summary>A refused entry does nothing and says nothing.</summary>
    static bool CanInvoke(ConCommandBase command) =>
        (!command.Flags.HasFlag(ConFlags.Development) || HalcyraCore.IsDevelopmentBuild)
        && (!command.Flags.HasFlag(ConFlags.Cheat) || Console.AreCheatsOn())
        && (!command.Flags.HasFlag(ConFlags.ServerOnly) || NetworkServer.IsActive);

    public override string ToString() => line;
}
