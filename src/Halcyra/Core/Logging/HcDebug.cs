using System.Runtime.CompilerServices;

namespace Halcyra.Core;

/// <summary>
/// Writes to the log under the tag of a category. Lines without a verbosity always show; with one, they show when the
/// category is at least that verbose.
/// </summary>
public static class HcDebug
{
    public static LogCategory GlobalLogCategory { get; } = new("global", "", null, Verbosity.Informational);

    public static void Log(string message, Entity? context = null) => Runtime.Log.Info(message, context);
    public static void LogWarning(string message, Entity? context = null) => Runtime.Log.Warning(message, context);
    public static void LogError(string message, Entity? context = null) => Runtime.Log.Error(message, context);
    public static void LogException(Exception exception, Entity? context = null) => Runtime.Log.Exception(exception, context);

    public static void Log(LogCategory category, string message, Entity? context = null) => Log(Tagged(category, message), context);

    public static void LogWarning(LogCategory category, string message, Entity? context = null) =>
        LogWarning(Tagged(category, message), context);

    public static void LogError(LogCategory category, string message, Entity? context = null) =>
        LogError(Tagged(category, message), context);

    public static void Log(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null)
    {
        if (message.Text is { } text) Log(category, text, context);
    }

    public static void LogWarning(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null)
    {
        if (message.Text is { } text) LogWarning(category, text, context);
    }

    public static void LogError(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null)
    {
        if (message.Text is { } text) LogError(category, text, context);
    }

    public static void Log(LogCategory category, Verbosity verbosity, string message, Entity? context = null)
    {
        if (PassesVerbosity(verbosity, category)) Log(category, message, context);
    }

    public static void LogWarning(LogCategory category, Verbosity verbosity, string message, Entity? context = null)
    {
        if (PassesVerbosity(verbosity, category)) LogWarning(category, message, context);
    }

    public static void LogError(LogCategory category, Verbosity verbosity, string message, Entity? context = null)
    {
        if (PassesVerbosity(verbosity, category)) LogError(category, message, context);
    }

    public static bool PassesVerbosity(Verbosity verbosity, LogCategory category) => category.Verbosity >= verbosity;

    static string Tagged(LogCategory category, string message) => category.Tag == "" ? message : $"[{category.Tag}] {message}";
}
