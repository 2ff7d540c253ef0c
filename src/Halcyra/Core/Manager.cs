using System.Globalization;

namespace Halcyra.Core;

/// <summary>
/// A service of which there is one, reached through <see cref="Instance"/>. It comes from a template in the folder
/// "Managers"; a game class that derives from it takes its place. <typeparamref name="T"/> is the class that derives
/// from this one directly.
/// </summary>
public abstract class Manager<T> : ManagerHandle where T : Manager<T>
{
    static T? instance;

    /// <summary>The manager, initialised. Without one of this class it is none: ask <c>Exists()</c> where that can be.</summary>
    public static T Instance
    {
        get
        {
            HalcyraCore.InvalidateScene(); // Or the first look-up in a new scene would find a manager of the old one.
            return (object?)instance is null ? FindInstance() : instance;
        }
    }

    static T FindInstance()
    {
        var found = HalcyraCore.GetManager<T>();
        instance = found.OrNull();
        return found!;
    }

    internal override void FlushInstance() => instance = null;

    protected override void OnRemoved()
    {
        if (instance == this) FlushInstance();
        HalcyraCore.Forget(this);
    }

    protected static void Log(string message, Entity? context = null) => Runtime.Log.Info(GetDebugString(message), context);
    protected static void LogWarning(string message, Entity? context = null) => Runtime.Log.Warning(GetDebugString(message), context);
    protected static void LogError(string message, Entity? context = null) => Runtime.Log.Error(GetDebugString(message), context);

    protected static void LogFormat(string format, params object?[] arguments) => Log(string.Format(CultureInfo.InvariantCulture, format, arguments));
    protected static void LogWarningFormat(string format, params object?[] arguments) => LogWarning(string.Format(CultureInfo.InvariantCulture, format, arguments));
    protected static void LogErrorFormat(string format, params object?[] arguments) => LogError(string.Format(CultureInfo.InvariantCulture, format, arguments));

    /// <summary>A game class that takes the place of a manager of the framework writes under that one's name.</summary>
    protected static string GetDebugString(string message) => $"[{typeof(T).Name}] {message}";
}
