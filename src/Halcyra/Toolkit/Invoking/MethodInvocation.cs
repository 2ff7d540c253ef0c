using System.Reflection;

namespace Halcyra.Toolkit;

/// <summary>Lets designers call a method by its name. Others stay out of their reach.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InvocableAttribute : Attribute;

/// <summary>A method with its target and all its values, ready to be called again and again.</summary>
public sealed record MethodInvocation(Entity Target, string FullMethodName, MethodInfo MethodInfo, object?[] ParameterValues)
{
    /// <summary>Nothing happens when the target has gone; what the method throws is logged.</summary>
    public void Invoke()
    {
        if (!Target.Exists()) return;
        try { MethodInfo.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, ParameterValues, null); }
        catch (Exception exception) { Log.Exception(exception, Target); }
    }

    public override string ToString() => FullMethodName;
}
