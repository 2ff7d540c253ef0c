/*
 * Turns a call that was set up as data into a MethodInvocation, with the value of each parameter
 * picked by its type. MethodInvoker keeps the result by definition: once it is created, changes to
 * target, method name or parameters don't reach it, while the delay is read at every call.
 */
namespace Halcyra.Core;

/// <summary>A call that is set up in a file, with objects among its values.</summary>
public sealed class MethodInvocationDefinition
{
    public string Id = "";
    public bool InvokeOnEnable;
    public MethodInvocationDelay Delay = new();
    public Entity? Target;
    public string MethodName = "";
    public MethodParameter[] Parameters = [];

    /// <exception cref="FormatException">Its message says what is wrong.</exception>
    public MethodInvocation CreateInvocation()
    {
        if (!Target.Exists()) throw new FormatException("the invocation target is null.");
        if (MethodName == "") throw new FormatException("the method name is empty.");
        // The lookup gets the number of parameters but not the types of their values.
        var method = MethodInvocation.FindMethod(Target.GetType(), MethodName, Parameters.Length)
            ?? throw new FormatException($"could not find method \"{MethodName}\" with {Parameters.Length} parameter(s) on target \"{Target.GetType().Name}\".");
        return new(Target, MethodName, method, [.. Parameters.Select(parameter => parameter.GetValue())]);
    }
}

public enum MethodParameterType { Object, String, Float, Integer, Boolean }

/// <summary>Only the field that the type names counts.</summary>
public sealed class MethodParameter
{
    public MethodParameterType Type;
    public Entity? Object;
    public string? String;
    public float Float;
    public int Integer;
    public bool Boolean;

    /// <summary>
    /// Boolean is the fallback, so a new member of the enum needs an arm of its own.
    /// </summary>
    public object? GetValue() => Type switch
    {
        MethodParameterType.Object => Object,
        MethodParameterType.String => String,
        MethodParameterType.Float => Float,
        MethodParameterType.Integer => Integer,
        _ => Boolean,
    };
}

public sealed class MethodInvocationDelay
{
    /// <summary>
    /// At 0 or below the call is made at once. With 0.5 at time 10 it is due at 10.5 and made by
    /// the first Tick from then on.
    /// </summary>
    public float Duration;
    public TimeSpace TimeSpace;
}
