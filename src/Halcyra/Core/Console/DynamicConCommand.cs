/*
 * Runs a method by reflection with arguments converted from console text. The parameter list is
 * read once, when the command is made, and serves the count check, the conversion and the error
 * messages alike. Invoke calls the method only after Convert has turned every argument into a
 * value, so a bad line logs an error and has no partial effect.
 */
using System.ComponentModel;
using System.Reflection;

namespace Halcyra.Core;

/// <summary>A command whose callback has typed parameters: it runs only when all arguments are of their types.</summary>
public sealed class DynamicConCommand : ConCommandBase
{
    readonly ParameterInfo[] parameters;

    public DynamicConCommand(string name, Delegate callback, string help = "", ConFlags flags = ConFlags.None)
        : this(name, callback.Method, callback.Target, help, flags) { }

    /// <param name="target">None for a static method.</param>
    public DynamicConCommand(string name, MethodInfo method, object? target, string help = "", ConFlags flags = ConFlags.None)
        : base(name, help, flags)
    {
        (Method, Target) = (method, target);
        parameters = method.GetParameters();
        // Comes last, so that a command found by name already has its parameters.
        Console.RegisterCommand(this);
    }

    public MethodInfo Method { get; }
    public object? Target { get; }

    /// <summary>The types it asks for.</summary>
    public string GetSignatureString() => string.Join(", ", parameters.Select(parameter => parameter.ParameterType.Name));

    /// <summary>
    /// The count must match exactly; default values of the method's parameters are not filled in.
    /// Without parameters Convert returns an empty array, not null, and the method runs. Its
    /// exceptions arrive unwrapped, as if it had been called directly.
    /// </summary>
    public override void Invoke(params string[] arguments)
    {
        if (arguments.Length != parameters.Length)
            HcDebug.LogError($"Invalid parameter count. Command accepts: {GetSignatureString()}");
        else if (Convert(arguments) is { } values)
            Method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, values, null);
    }

    object?[]? Convert(string[] arguments)
    {
        var values = new object?[arguments.Length];
        for (int i = 0; i < values.Length; i++)
        {
            // The invariant culture makes "0.5" a float under every system language.
            try { values[i] = TypeDescriptor.GetConverter(parameters[i].ParameterType).ConvertFromInvariantString(arguments[i]); }
            catch (Exception exception) when (exception is ArgumentException or FormatException or NotSupportedException)
            {
                HcDebug.LogError($"Parameter #{i + 1} with value \"{arguments[i]}\" is of the wrong type. Command accepts: {GetSignatureString()}");
                // The first bad argument ends the conversion, so only that one is reported.
                return null;
            }
        }
        return values;
    }
}
