using System.Collections.Concurrent;

namespace Halcyra.Core;

/// <summary>
/// Hands work to the main thread in the order in which it came. The dispatcher alone begins with the newest, which turns
/// "earned, closed" round.
/// </summary>
public sealed class MainThreadQueue
{
    readonly ConcurrentQueue<Action> actions = new();

    /// <summary>Callable from any thread.</summary>
    public void Enqueue(Action action)
    {
        actions.Enqueue(action);
        MainThreadDispatcher.Enqueue(RunAll);
    }

    void RunAll()
    {
        while (actions.TryDequeue(out var action)) action.SafeInvoke();
    }
}
