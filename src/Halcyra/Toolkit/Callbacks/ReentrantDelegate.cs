namespace Halcyra.Toolkit;

/// <summary>A callback that refuses to run inside itself.</summary>
public class ReentrantDelegate<T>(Action<T>? callback)
{
    bool isExecuting;

    public void Invoke(T payload) => TryInvoke(payload);

    /// <summary>False when it is running already, or when it failed; the exception is logged.</summary>
    public virtual bool TryInvoke(T payload)
    {
        if (isExecuting) return false;
        isExecuting = true;
        try
        {
            callback?.Invoke(payload);
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
        finally { isExecuting = false; }
    }
}

/// <inheritdoc/>
public sealed class ReentrantDelegate(Action? callback) : ReentrantDelegate<object?>(_ => callback?.Invoke())
{
    public void Invoke() => TryInvoke(null);

    public bool TryInvoke() => TryInvoke(null);
}
