/*
 * Holds a method call as plain fields and turns it into a MethodInvocation. TryCreateInvocation
 * finds the method through MethodInvocationParser and reads each parameter's value from the field
 * that its type selects. MethodInvoker caches the result by definition, so later changes to the
 * target, method name or parameters have no effect there, while Delay is read at each call.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halcyra.Toolkit;

/// <summary>A call that is set up in a file, with objects among its values.</summary>
public sealed class MethodInvocationDefinition
{
    /// <summary>
    /// If several definitions share an id, MethodInvoker runs the last of them.
    /// </summary>
    public string Id = "";
    public bool InvokeOnEnable;
    public MethodInvocationDelay Delay = new();
    public Entity? Target;
    public string MethodName = "";
    public MethodParameter[] Parameters = [];

    /// <param name="error">What is wrong, if it fails.</param>
    public bool TryCreateInvocation([NotNullWhen(true)] out MethodInvocation? invocation, out string error)
    {
        (invocation, error) = (null, "");
        // The order matters: the type can be read only from a target that exists.
        if (!Target.Exists()) error = "the invocation target is null.";
        else if (MethodName == "") error = "the method name is empty.";
        else if (!MethodInvocationParser.TryGetMethod(Target.GetType(), MethodName, Parameters.Length, out var method))
            error = $"could not find method \"{MethodName}\" with {Parameters.Length} parameter(s) on target \"{Target.GetType().Name}\".";
        else invocation = new(Target, MethodName, method, [.. Parameters.Select(parameter => parameter.GetValue())]);
        return invocation is not null;
    }
}

public sealed class MethodParameter
{
    /// <summary>For those who read the file.</summary>
    public string Name = "";
    public MethodParameterType Type;
    public MethodParameterValue Value = new();

    public object? GetValue() => Value.Get(Type);
}

public enum MethodParameterType { Object, String, Float, Integer, Boolean }

/// <summary>Only the field that the type names counts.</summary>
public sealed class MethodParameterValue
{
    public Entity? Object;
    public string? String;
    public float Float;
    public int Integer;
    public bool Boolean;

    /// <summary>
    /// The value isn't checked against the method's parameter here; a mismatch throws inside
    /// MethodInvocation.Invoke, which logs it.
    /// </summary>
    public object? Get(MethodParameterType type) => type switch
    {
        MethodParameterType.Object => Object,
        MethodParameterType.String => String,
        MethodParameterType.Float => Float,
        MethodParameterType.Integer => Integer,
        MethodParameterType.Boolean => Boolean,
        _ => null,
    };
}

public sealed class MethodInvocationDelay
{
    /// <summary>
    /// With zero or less the call runs at once.
    /// </summary>
    public float Duration;
    public TimeSpace TimeSpace;
}
