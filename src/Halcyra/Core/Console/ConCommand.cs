namespace Halcyra.Core;

/// <summary>A console command with a callback, and any that join it later.</summary>
public sealed class ConCommand : ConCommandBase
{
    public delegate void InvokeDelegate();
    public delegate void ParameterisedInvokeDelegate(string[] arguments);

    /// <summary>A command that ignores its arguments.</summary>
    public ConCommand(string name, InvokeDelegate callback, string help = "", ConFlags flags = ConFlags.None)
        : this(name, callback, "", help, flags) { }

    public ConCommand(string name, InvokeDelegate callback, string syntax, string help, ConFlags flags = ConFlags.None)
        : this(name, syntax, help, flags) => OnInvokedNoParameters += callback;

    public ConCommand(string name, ParameterisedInvokeDelegate callback, string help = "", ConFlags flags = ConFlags.None)
        : this(name, callback, "", help, flags) { }

    public ConCommand(string name, ParameterisedInvokeDelegate callback, string syntax, string help, ConFlags flags = ConFlags.None)
        : this(name, syntax, help, flags) => OnInvokedParameterised += callback;

    /// <summary>A command that does nothing until somebody joins it.</summary>
    public ConCommand(string name, string syntax, string help, ConFlags flags = ConFlags.None) : base(name, help, flags, syntax) =>
        Console.RegisterCommand(this);

    /// <summary>For those who don't want the arguments.</summary>
    public event InvokeDelegate? OnInvokedNoParameters;

    public event ParameterisedInvokeDelegate? OnInvokedParameterised;

    public override void Invoke(params string[] arguments)
    {
        OnInvokedParameterised?.Invoke(arguments);
        OnInvokedNoParameters?.Invoke();
    }
}
