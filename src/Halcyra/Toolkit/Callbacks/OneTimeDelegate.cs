namespace Halcyra.Toolkit;

/// <summary>A callback that succeeds once and then does nothing until it is reset; for work that several entry points ask for.</summary>
public class OneTimeDelegate<T>(Action<T>? callback) : ReentrantDelegate<T>(callback)
{
    public bool HasBeenInvoked { get; private set; }

    /// <summary>False when it has run, is running or failed; after a failure it can be tried again.</summary>
    public override bool TryInvoke(T payload) => !HasBeenInvoked && (HasBeenInvoked = base.TryInvoke(payload));

    public void Reset() => HasBeenInvoked = false;
}

/// <inheritdoc/>
public sealed class OneTimeDelegate(Action? callback) : OneTimeDelegate<object?>(_ => callback?.Invoke())
{
    public void Invoke() => TryInvoke(null);

    public bool TryInvoke() => TryInvoke(null);
}
