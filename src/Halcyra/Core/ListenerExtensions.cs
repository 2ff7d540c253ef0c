namespace Halcyra.Core;

/// <summary>
/// Tells each listener of an event by itself: one that throws is logged, and the others still hear of it. For events
/// on which saved state or another system depends.
/// </summary>
public static class ListenerExtensions
{
    public static void InvokeEach<T>(this Action<T>? listeners, T argument)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(argument); }
            catch (Exception exception) { Log.Exception(exception); }
    }

    public static void InvokeEach<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(first, second); }
            catch (Exception exception) { Log.Exception(exception); }
    }
}
