/*
 * Turns a line of text into a MethodInvocation that can run repeatedly. The first word names the
 * method, optionally after a component and a dot, and the remaining words are its values.
 * TryParseInvocation finds the target, then the method by name and value count, then converts each
 * value to its parameter's type; the first step that fails ends it with a reason in the error.
 */
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Halcyra.Toolkit;

/// <summary>Reads calls like "Jump 3" or "Engine.SetSound 'calm idle'", with words as on the console.</summary>
public static class MethodInvocationParser
{
    /// <summary>
    /// Non-public methods are found too, so it is the InvocableAttribute test in TryGetMethod that
    /// limits what can be called.
    /// </summary>
    const BindingFlags MethodBindingFlags =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;

    static readonly CommandInvocationParser words = new();

    /// <param name="defaultInvocationTarget">Whose method it is, or the object whose component is named before the dot.</param>
    /// <param name="error">What is wrong, if it fails.</param>
    public static bool TryParseInvocation(
        string invocationString, Entity? defaultInvocationTarget, [NotNullWhen(true)] out MethodInvocation? methodInvocation, out string error)
    {
        methodInvocation = null;
        // An empty result has no first word and fails the pattern; a lone name leaves the values
        // empty.
        if (words.Parse(invocationString) is not [var fullName, .. var values])
            return Fail($"failed to find parameters in string \"{invocationString}\".", out error);
        if (!TryFindTarget(fullName, defaultInvocationTarget, out var target, out error)) return false;
        // In "Engine.SetSound" the dot is at 6, so the name starts at 7; without a dot IndexOf
        // gives -1 and the whole name is kept.
        string name = fullName[(fullName.IndexOf('.') + 1)..];
        if (!TryGetMethod(target.GetType(), name, values.Count, out var method))
            return Fail($"failed to find method \"{name}\" with {values.Count} parameter(s) in the {target.GetType().Name} component.", out error);
        if (!TryConvertParameterValues(values, method, out object?[] converted, out error)) return false;
        methodInvocation = new(target, fullName, method, converted);
        return true;
    }

    /// <summary>The first method of that name with that many parameters which designers may call.</summary>
    public static bool TryGetMethod(Type type, string methodName, int totalParameters, [NotNullWhen(true)] out MethodInfo? methodInfo)
    {
        // Optional parameters count too. Overloads with equally many aren't told apart by type:
        // the first that reflection lists wins.
        methodInfo = type.GetMethods(MethodBindingFlags).FirstOrDefault(method =>
            method.Name == methodName && method.GetParameters().Length == totalParameters && method.IsDefined(typeof(InvocableAttribute)));
        return methodInfo is not null;
    }

    static bool TryFindTarget(string fullName, Entity? defaultTarget, [NotNullWhen(true)] out Entity? target, out string error)
    {
        (target, error) = (defaultTarget, "");
        var parts = fullName.Split('.');
        if (parts.Length > 2) return Fail($"invalid method name \"{fullName}\"", out error);
        // A bare name is sought on the default target itself, not on its components.
        if (parts.Length == 1)
            return target.Exists() || Fail($"method name \"{fullName}\" is valid but requires the component field to be set.", out error);
        if (defaultTarget is not SceneObject owner) return Fail("invalid invocation target (should be a game object)", out error);
        var components = new List<Component>();
        owner.GetOwn(components);
        // Compares the component's actual class, so naming a base class doesn't find a derived
        // component; of several matches the first counts.
        target = components.Find(component => component.GetType().Name == parts[0]);
        return target.Exists() || Fail($"failed to find component of type {parts[0]}.", out error);
    }

    static bool TryConvertParameterValues(List<string> values, MethodInfo method, out object?[] converted, out string error)
    {
        converted = new object?[values.Count];
        for (int i = 0; i < converted.Length; i++)
        {
            var type = method.GetParameters()[i].ParameterType;
            string failure = $"could not convert parameter #{i + 1} with value \"{values[i]}\" to type {type.Name}";
            if (!TextValues.Knows(type)) return Fail(failure + " because no compatible type converter could be found.", out error);
            // Only malformed or out-of-range values become an error text; other exceptions reach
            // the caller.
            try { converted[i] = TextValues.Read(type, values[i]); }
            catch (Exception exception) when (exception is FormatException or OverflowException) { return Fail(failure + ".", out error); }
        }
        error = "";
        return true;
    }

    /// <summary>
    /// Since it returns false, it can stand after "||", where it sets the error only if the left
    /// side fails.
    /// </summary>
    static bool Fail(string reason, out string error)
    {
        error = reason;
        return false;
    }
}
