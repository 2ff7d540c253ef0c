/*
 * Funnels the message overloads into the one that takes a tag, which hands the finished line to
 * the runtime's log. Calls without a category use the global one. Those with a verbosity first
 * compare it with the category's and then go on as ordinary lines; their text comes either from a
 * GatedMessage, which the compiler builds from an interpolated string, or from a delegate.
 * Exceptions go straight to the runtime, without tag or gate.
 */
using System.Runtime.CompilerServices;
using System.Text;

namespace Halcyra.Core;

/// <summary>Puts a text together; called only if the line shows.</summary>
public delegate string GetMessageDelegate();

/// <summary>
/// Writes to the log under the tag of a category. Lines without a verbosity always show; with one, they show when the
/// category is at least that verbose.
/// </summary>
public static class HcDebug
{
    /// <summary>
    /// Each call of GetStringBuilder wipes what the last caller wrote, so turn the text into a
    /// string before calling anything that may ask for the builder too.
    /// </summary>
    static readonly StringBuilder stringBuilder = new();

    /// <summary>
    /// The root of all categories: those without a verbosity in their chain of parents end up with
    /// this one. It needs its own, since it has no parent and would otherwise fall back to None.
    /// Its empty tag keeps brackets off its lines.
    /// </summary>
    public static LogCategory GlobalLogCategory { get; } = new("global", "", null, Verbosity.Informational);

    /// <summary>One for all, emptied, so that longer texts leave no garbage. For the main thread only.</summary>
    public static StringBuilder GetStringBuilder() => stringBuilder.Clear();

    /// <summary>
    /// Relies on the enum running from None to Full: a category at Detailed (2) passes
    /// Informational (1) and Detailed, but not Full (3).
    /// </summary>
    public static bool PassesVerbosity(Verbosity verbosity, LogCategory category) => category.Verbosity >= verbosity;

    public static void Log(string message, Entity? context = null) => Log(GlobalLogCategory, message, context);
    public static void LogWarning(string message, Entity? context = null) => LogWarning(GlobalLogCategory, message, context);
    public static void LogError(string message, Entity? context = null) => LogError(GlobalLogCategory, message, context);
    public static void LogException(Exception exception, Entity? context = null) => Runtime.Log.Exception(exception, context);

    public static void Log(LogCategory category, string message, Entity? context = null) => Log(LogMessageType.Log, category, message, context);
    public static void LogWarning(LogCategory category, string message, Entity? context = null) => Log(LogMessageType.Warning, category, message, context);
    public static void LogError(LogCategory category, string message, Entity? context = null) => Log(LogMessageType.Error, category, message, context);

    public static void Log(LogMessageType type, string message, Entity? context = null) => Log(type, GlobalLogCategory, message, context);
    public static void Log(LogMessageType type, LogCategory category, string message, Entity? context = null) => Log(type, category.Tag, message, context);

    /// <summary>
    /// With the tag "Core", "Ready." becomes "[Core] Ready."; an empty tag leaves the message as it
    /// is.
    /// </summary>
    public static void Log(LogMessageType type, string tag, string message, Entity? context = null) =>
        Runtime.Log.Write(type, tag == "" ? message : $"[{tag}] {message}", context);

    /// <summary>
    /// The compiler passes category and verbosity to the GatedMessage constructor before it
    /// evaluates the holes of the string. If the line is gated off they aren't evaluated at all, so
    /// they must have no side effects the game needs.
    /// </summary>
    public static void Log(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null) =>
        Log(LogMessageType.Log, category, verbosity, message, context);

    public static void LogWarning(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null) =>
        Log(LogMessageType.Warning, category, verbosity, message, context);

    /// <summary>
    /// The gate holds for errors too: one given Detailed stays hidden while its category is at
    /// Informational.
    /// </summary>
    public static void LogError(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null) =>
        Log(LogMessageType.Error, category, verbosity, message, context);

    public static void Log(LogMessageType type, LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null)
    {
        // Still needed after the constructor's own check: a plain string is converted without one,
        // and a gated-off message would turn into an empty line.
        if (PassesVerbosity(verbosity, category)) Log(type, category, message.ToString(), context);
    }

    public static void Log(LogCategory category, Verbosity verbosity, GetMessageDelegate getMessage, Entity? context = null) =>
        Log(LogMessageType.Log, category, verbosity, getMessage, context);

    public static void LogWarning(LogCategory category, Verbosity verbosity, GetMessageDelegate getMessage, Entity? context = null) =>
        Log(LogMessageType.Warning, category, verbosity, getMessage, context);

    public static void LogError(LogCategory category, Verbosity verbosity, GetMessageDelegate getMessage, Entity? context = null) =>
        Log(LogMessageType.Error, category, verbosity, getMessage, context);

    /// <summary>
    /// The check comes before getMessage, so costly work belongs inside the delegate. A lambda that
    /// captures variables is still allocated when the line is gated off, unlike the text of a
    /// GatedMessage.
    /// </summary>
    public static void Log(LogMessageType type, LogCategory category, Verbosity verbosity, GetMessageDelegate getMessage, Entity? context = null)
    {
        if (PassesVerbosity(verbosity, category)) Log(type, category, getMessage(), context);
    }
}
