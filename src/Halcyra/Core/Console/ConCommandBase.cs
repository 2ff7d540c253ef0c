namespace Halcyra.Core;

/// <summary>
/// What a console line can name: a command, a variable or an alias. Each registers itself when it is made, normally
/// by a static field of the class it belongs to, which then carries <see cref="InitialisedAtStartAttribute"/>.
/// </summary>
public abstract class ConCommandBase(string name, string help, ConFlags flags, string syntax = "")
{
    public string Name => name;
    public string HelpString => help;
    public ConFlags Flags => flags;

    /// <summary>The arguments as a usage line shows them.</summary>
    public string Syntax => syntax;

    /// <summary>Runs it whatever its flags say; lines from outside go through a <see cref="CommandInvocation"/>.</summary>
    public abstract void Invoke(params string[] arguments);

    /// <summary>The line that brings it about.</summary>
    public virtual string GetInvocationString() => Name;

    public void PrintSyntaxError() => Console.PrintSyntaxError(this);

    public override string ToString() => Name;
}
