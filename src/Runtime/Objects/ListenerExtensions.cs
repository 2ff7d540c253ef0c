namespace Runtime;

/// <summary>Tells each listener of an event by itself: one that throws is logged with its object, and the others still hear of it.</summary>
public static class ListenerExtensions
{
    public static void InvokeEach(this Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(); }
            catch (Exception exception) { Report(exception, listener); }
    }

    public static void InvokeEach<T>(this Action<T>? listeners, T argument)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(argument); }
            catch (Exception exception) { Report(exception, listener); }
    }

    public static void InvokeEach<T1, T2>(this Action<T1, T2>? listeners, T1 first, T2 second)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(first, second); }
            catch (Exception exception) { Report(exception, listener); }
    }

    public static void InvokeEach<T1, T2, T3>(this Action<T1, T2, T3>? listeners, T1 first, T2 second, T3 third)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            try { listener(first, second, third); }
            catch (Exception exception) { Report(exception, listener); }
    }

    static void Report(Exception exception, Delegate listener) => Log.Exception(exception, listener.Target as Entity);
}
