namespace Halcyra.Core;

/// <summary>A name for one or several command lines. Without a name it belongs to its holder alone, such as a key binding.</summary>
public sealed class ConAlias : ConCommandBase
{
    readonly string invocationString = "";
    List<CommandInvocation> commandInvocations;

    /// <param name="lines">Command lines with a semicolon between them; quotes don't protect one.</param>
    public ConAlias(string name, string lines, string help = "", ConFlags flags = ConFlags.None)
        : this(name, GetCommandInvocations(lines), help, flags) => invocationString = lines;

    public ConAlias(string name, List<CommandInvocation> invocations, string help = "", ConFlags flags = ConFlags.None) : base(name, help, flags)
    {
        commandInvocations = invocations;
        if (name != "") Console.RegisterAlias(this);
    }

    public IReadOnlyList<CommandInvocation> CommandInvocations => commandInvocations;

    public override string GetInvocationString() => invocationString;

    /// <summary>A line may redefine this very alias: the new lines go on from the same place.</summary>
    public override void Invoke(params string[] arguments)
    {
        for (int i = 0; i < commandInvocations.Count; i++) commandInvocations[i].Invoke();
    }

    public void AddCommandInvocations(IEnumerable<CommandInvocation> invocations) => commandInvocations.AddRange(invocations);

    public void Replace(ConAlias other) => commandInvocations = other.commandInvocations;

    public static List<CommandInvocation> GetCommandInvocations(string lines)
    {
        var found = new List<CommandInvocation>();
        foreach (string line in lines.Split(';', StringSplitOptions.RemoveEmptyEntries))
            if (CommandInvocation.TryParseInvocation(line, out var invocation)) found.Add(invocation);
            else HcDebug.LogWarning($"Invalid command invocation: {line}");
        return found;
    }
}
