namespace Halcyra.Core;

/// <summary>A setting that a console line can show and change: its name alone prints it, anything behind it is the new value.</summary>
public abstract class ConVar : ConCommandBase
{
    protected ConVar(string name, string help, ConFlags flags) : base(name, help, flags) => Console.RegisterCommand(this);

    /// <summary>Raised whenever a new value was stored, whatever caused it.</summary>
    public static event Action<ConVar>? OnDirty;

    /// <summary>The value as configs write it.</summary>
    public abstract string GetString();

    /// <summary>Text that is no such value changes nothing.</summary>
    public abstract void SetValue(string text);

    /// <summary>Back to the default.</summary>
    public abstract void Revert();

    public override string GetInvocationString() => $"{Name} {GetString()}";

    public override void Invoke(params string[] arguments)
    {
        if (arguments.Length == 0) Console.Print(GetString());
        else SetValue(string.Join(' ', arguments));
    }

    protected void SetDirty() => OnDirty?.Invoke(this);
}
