namespace Halcyra.Core;

/// <summary>An entry that may be meant, with the place in its name that was typed.</summary>
public readonly record struct CommandSuggestion(ConCommandBase Command, int StartIndex, int Length)
{
    public bool IsFullMatch => Length == Command.Name.Length;
}
