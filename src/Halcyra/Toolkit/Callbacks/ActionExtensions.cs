namespace Halcyra.Toolkit;

/// <summary>
/// Calls listeners who must not break their caller: none is fine, and one that throws is logged. Several listeners are
/// one call, so one that throws ends it for those after it.
/// </summary>
public static class ActionExtensions
{
    public static void SafeInvoke(this Action? action)
    {
        try { action?.Invoke(); }
        catch (Exception exception) { HcDebug.LogException(exception); }
    }

    public static void SafeInvoke<T>(this Action<T>? action, T argument)
    {
        try { action?.Invoke(argument); }
        catch (Exception exception) { HcDebug.LogException(exception); }
    }

    public static void SafeInvoke<T1, T2>(this Action<T1, T2>? action, T1 argument1, T2 argument2)
    {
        try { action?.Invoke(argument1, argument2); }
        catch (Exception exception) { HcDebug.LogException(exception); }
    }

    public static void SafeInvoke<T1, T2, T3>(this Action<T1, T2, T3>? action, T1 argument1, T2 argument2, T3 argument3)
    {
        try { action?.Invoke(argument1, argument2, argument3); }
        catch (Exception exception) { HcDebug.LogException(exception); }
    }
}
