using System.ComponentModel;
using System.Reflection;

namespace Halcyra.Core;

/// <summary>A command whose callback has typed parameters: it runs only when all arguments are of their types.</summary>
public sealed class DynamicConCommand : ConCommandBase
{
    readonly Delegate callback;
    readonly ParameterInfo[] parameters;

    public DynamicConCommand(string name, Delegate callback, string help = "", ConFlags flags = ConFlags.None)
        : base(name, help, flags)
    {
        this.callback = callback;
        parameters = callback.Method.GetParameters();
        Console.RegisterCommand(this);
    }

    string Signature => string.Join(", ", parameters.Select(parameter => parameter.ParameterType.Name));

    public override void Invoke(params string[] arguments)
    {
        if (arguments.Length != parameters.Length)
            HcDebug.LogError($"Invalid parameter count. Command accepts: {Signature}");
        else if (Convert(arguments) is { } values)
            callback.Method.Invoke(callback.Target, BindingFlags.DoNotWrapExceptions, null, values, null);
    }

    object?[]? Convert(string[] arguments)
    {
        var values = new object?[arguments.Length];
        for (int i = 0; i < values.Length; i++)
        {
            try { values[i] = TypeDescriptor.GetConverter(parameters[i].ParameterType).ConvertFromInvariantString(arguments[i]); }
            catch (Exception exception) when (exception is ArgumentException or FormatException or NotSupportedException)
            {
                HcDebug.LogError($"Parameter #{i + 1} with value \"{arguments[i]}\" is of the wrong type. Command accepts: {Signature}");
                return null;
            }
        }
        return values;
    }
}
