/*
 * Turns a line of text into a MethodInvocation. The first word names the method and the others are
 * its values. FindTarget settles whose method it is, FindMethod looks it up by name and number of
 * values, and Convert reads each word as the type of its parameter.
 */
using System.Reflection;

namespace Halcyra.Core;

/// <summary>Reads calls like "Jump 3" or "Engine.SetSound 'calm idle'", with words as on the console.</summary>
public static class MethodInvocationParser
{
    static readonly CommandInvocationParser words = new();

    /// <exception cref="FormatException">Its message says what is wrong.</exception>
    public static MethodInvocation Parse(string text, Entity? defaultTarget)
    {
        // Text without a single word fails here; a method name alone passes, with no values.
        if (words.Parse(text) is not [var fullName, .. var values]) throw new FormatException($"failed to find parameters in string \"{text}\".");
        var (target, name) = FindTarget(fullName, defaultTarget);
        var method = MethodInvocation.FindMethod(target.GetType(), name, values.Count)
            ?? throw new FormatException($"failed to find method \"{name}\" with {values.Count} parameter(s) in the {target.GetType().Name} component.");
        // Relies on the method having as many parameters as there are values. The number for
        // messages counts from 1.
        return new(target, fullName, method, [.. method.GetParameters().Select((parameter, i) => Convert(values[i], parameter, i + 1))]);
    }

    static (Entity Target, string Method) FindTarget(string fullName, Entity? defaultTarget)
    {
        // "Jump" has one part and is sought on the default target itself, "Engine.SetSound" has
        // two and is sought on its component Engine, and "A.B.C" is refused.
        switch (fullName.Split('.'))
        {
            case [var method]:
                return defaultTarget.Exists() ? (defaultTarget, method)
                    : throw new FormatException($"method name \"{fullName}\" is valid but requires the component field to be set.");
            case [var type, var method]:
                if (defaultTarget is not SceneObject target) throw new FormatException("invalid invocation target (should be a game object)");
                var components = new List<Component>();
                target.GetOwn(components);
                // Compares the class's own name, without namespace, so the name of a base class
                // finds nothing. Of several components of that class the first is taken.
                var component = components.Find(c => c.GetType().Name == type);
                return component.Exists() ? (component, method) : throw new FormatException($"failed to find component of type {type}.");
            default:
                throw new FormatException($"invalid method name \"{fullName}\"");
        }
    }

    static object Convert(string word, ParameterInfo parameter, int number)
    {
        string error = $"could not convert parameter #{number} with value \"{word}\" to type {parameter.ParameterType.Name}";
        if (!TextValues.Knows(parameter.ParameterType)) throw new FormatException(error + " because no compatible type converter could be found.");
        // An overflow is turned into a FormatException as well, because that is the one
        // MethodInvoker catches and logs.
        try { return TextValues.Read(parameter.ParameterType, word); }
        catch (Exception exception) when (exception is FormatException or OverflowException) { throw new FormatException(error + "."); }
    }
}
