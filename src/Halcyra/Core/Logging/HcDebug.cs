using System.Runtime.CompilerServices;

namespace Halcyra.Core;

/// <summary>
/// Writes to the log under the tag of a category. Lines without a verbosity always show; with one, they show when the
/// category is at least that verbose.
/// </summary>
public static class HcDebug
{
    public static LogCategory GlobalLogCategory { get; } = new("global", "", null, Verbosity.Informational);

    public static void Log(string message, Entity? context = null) => Log(GlobalLogCategory, message, context);
    public static void LogWarning(string message, Entity? context = null) => LogWarning(GlobalLogCategory, message, context);
    public static void LogError(string message, Entity? context = null) => LogError(GlobalLogCategory, message, context);
    public static void LogException(Exception exception, Entity? context = null) => Runtime.Log.Exception(exception, context);

    public static void Log(LogCategory category, string message, Entity? context = null) => Log(LogKind.Info, category, message, context);
    public static void LogWarning(LogCategory category, string message, Entity? context = null) => Log(LogKind.Warning, category, message, context);
    public static void LogError(LogCategory category, string message, Entity? context = null) => Log(LogKind.Error, category, message, context);

    public static void Log(LogKind kind, LogCategory category, string message, Entity? context = null) =>
        Runtime.Log.Write(kind, category.Tag == "" ? message : $"[{category.Tag}] {message}", context);

    public static void Log(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null) =>
        Log(LogKind.Info, category, verbosity, message, context);

    public static void LogWarning(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null) =>
        Log(LogKind.Warning, category, verbosity, message, context);

    public static void LogError(LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null) =>
        Log(LogKind.Error, category, verbosity, message, context);

    public static void Log(LogKind kind, LogCategory category, Verbosity verbosity,
        [InterpolatedStringHandlerArgument(nameof(category), nameof(verbosity))] GatedMessage message, Entity? context = null)
    {
        if (PassesVerbosity(verbosity, category)) Log(kind, category, message.ToString(), context);
    }

    public static bool PassesVerbosity(Verbosity verbosity, LogCategory category) => category.Verbosity >= verbosity;
}
