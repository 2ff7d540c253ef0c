using System.Globalization;

namespace Halcyra.Core.RemoteConsole;

/// <summary>Hands what a connection has to report to whoever uses it, a game or a tool. Callable from any thread.</summary>
public static class RcDebug
{
    public static event Action<string>? OnLogMessageReceived;

    public static void Log(string text) => OnLogMessageReceived?.Invoke(text);

    public static void LogFormat(string format, params object?[] arguments) => Log(string.Format(CultureInfo.InvariantCulture, format, arguments));
    public static void LogWarningFormat(string format, params object?[] arguments) => LogFormat(format, arguments);
    public static void LogErrorFormat(string format, params object?[] arguments) => LogFormat(format, arguments);
}
