namespace Halcyra.Core;

/// <summary>A name for one or several command lines. Without a name it belongs to its holder alone, such as a key binding.</summary>
public sealed class ConAlias : ConCommandBase
{
    readonly string lines;
    List<CommandInvocation> invocations;

    /// <param name="lines">Command lines with a semicolon between them; quotes don't protect one.</param>
    public ConAlias(string name, string lines, string help = "", ConFlags flags = ConFlags.None) : base(name, help, flags)
    {
        this.lines = lines;
        invocations = Parse(lines);
        if (name != "") Console.RegisterAlias(this);
    }

    public override string GetInvocationString() => lines;

    /// <summary>A line may redefine this very alias: the new lines go on from the same place.</summary>
    public override void Invoke(params string[] arguments)
    {
        for (int i = 0; i < invocations.Count; i++) invocations[i].Invoke();
    }

    public void Replace(ConAlias other) => invocations = other.invocations;

    static List<CommandInvocation> Parse(string lines)
    {
        var found = new List<CommandInvocation>();
        foreach (string line in lines.Split(';', StringSplitOptions.RemoveEmptyEntries))
            if (CommandInvocation.TryParse(line, out var invocation)) found.Add(invocation);
            else HcDebug.LogWarning($"Invalid command invocation: {line}");
        return found;
    }
}
