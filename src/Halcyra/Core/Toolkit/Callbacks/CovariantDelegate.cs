namespace Halcyra.Core;

/// <summary>Callbacks that each want one subtype: an object reaches only those whose subtype it has.</summary>
public sealed class CovariantDelegate<TBaseType> where TBaseType : class
{
    readonly Subscription<CovariantCallback> callbacks = new();

    public void Add<TTargetType>(Action<TTargetType> callback) where TTargetType : class, TBaseType =>
        callbacks.Add(new CovariantCallback<TTargetType>(callback));

    /// <summary>Removes every registration of the callback.</summary>
    public void Remove<TTargetType>(Action<TTargetType> callback) where TTargetType : class, TBaseType
    {
        var registration = new CovariantCallback<TTargetType>(callback);
        while (callbacks.Remove(registration)) { }
    }

    public void Invoke(TBaseType? target) => callbacks.Broadcast(callback => callback.Invoke(target));

    /// <summary>One that throws is logged, and the others are still called.</summary>
    public void SafeInvoke(TBaseType? target) => callbacks.SafeBroadcast(callback => callback.Invoke(target));

    abstract record CovariantCallback
    {
        public abstract void Invoke(TBaseType? target);
    }

    // Records are equal when their callbacks are: the same method of the same object.
    sealed record CovariantCallback<TTargetType>(Action<TTargetType> Callback) : CovariantCallback where TTargetType : class, TBaseType
    {
        public override void Invoke(TBaseType? target)
        {
            if (target is TTargetType match) Callback(match);
        }
    }
}
