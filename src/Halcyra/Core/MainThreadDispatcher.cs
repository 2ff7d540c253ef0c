namespace Halcyra.Core;

/// <summary>Lets other threads hand work to the main one, which does it at the end of the core's next step.</summary>
public static class MainThreadDispatcher
{
    static readonly Lock guard = new();
    static readonly Stack<Action> actions = new();

    /// <summary>Callable from any thread.</summary>
    public static void Enqueue(Action action)
    {
        lock (guard) actions.Push(action);
    }

    /// <summary>
    /// Newest first; what an action enqueues itself comes next, before the older ones. The lock is never held while
    /// one runs, so that other threads don't wait for the game.
    /// </summary>
    internal static void Update()
    {
        while (TryTake(out var action)) action.SafeInvoke();
    }

    static bool TryTake([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Action? action)
    {
        lock (guard) return actions.TryPop(out action);
    }
}
