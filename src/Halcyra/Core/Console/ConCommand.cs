namespace Halcyra.Core;

/// <summary>A console command with a callback.</summary>
public sealed class ConCommand : ConCommandBase
{
    readonly Action<string[]> callback;

    /// <summary>A command that ignores its arguments.</summary>
    public ConCommand(string name, Action callback, string help = "", ConFlags flags = ConFlags.None)
        : this(name, _ => callback(), "", help, flags) { }

    public ConCommand(string name, Action<string[]> callback, string help = "", ConFlags flags = ConFlags.None)
        : this(name, callback, "", help, flags) { }

    public ConCommand(string name, Action<string[]> callback, string syntax, string help, ConFlags flags = ConFlags.None)
        : base(name, help, flags, syntax)
    {
        this.callback = callback;
        Console.RegisterCommand(this);
    }

    public override void Invoke(params string[] arguments) => callback(arguments);
}
