namespace Halcyra.Toolkit;

/// <summary>Callbacks that each want one subtype: an object reaches only those whose subtype it has.</summary>
public sealed class CovariantDelegate<TBaseType> where TBaseType : class
{
    readonly Subscription<ICovariantCallback<TBaseType>> callbacks = new();

    public void Add<TTargetType>(Action<TTargetType> callback) where TTargetType : class, TBaseType =>
        callbacks.Add(new CovariantCallback<TBaseType, TTargetType>(callback));

    /// <summary>Removes every registration of the callback.</summary>
    public void Remove<TTargetType>(Action<TTargetType>? callback) where TTargetType : class, TBaseType
    {
        while (callbacks.Subscribers.FirstOrDefault(registered => registered.CallbackEquals(callback)) is { } found) callbacks.Remove(found);
    }

    public void Invoke(TBaseType? target) => callbacks.Broadcast(callback => callback.Invoke(target));

    /// <summary>One that throws is logged, and the others are still called.</summary>
    public void SafeInvoke(TBaseType? target) => callbacks.SafeBroadcast(callback => callback.Invoke(target));
}

/// <summary>A callback that is offered every object and takes those of its own type.</summary>
public interface ICovariantCallback<in TBaseType>
{
    /// <summary>False when it isn't meant for such an object.</summary>
    bool Invoke(TBaseType? baseObject);

    /// <summary>Is it this callback: the same method of the same object?</summary>
    bool CallbackEquals<T>(Action<T>? callback);
}

public sealed class CovariantCallback<TBaseType, TTargetType>(Action<TTargetType>? callback) : ICovariantCallback<TBaseType>
    where TTargetType : class, TBaseType
{
    public Action<TTargetType>? Callback => callback;

    public bool Invoke(TBaseType? baseObject)
    {
        if (callback is null || baseObject is not TTargetType match) return false;
        callback(match);
        return true;
    }

    public bool CallbackEquals<T>(Action<T>? other) => other is not null && other.Equals(callback);
}
