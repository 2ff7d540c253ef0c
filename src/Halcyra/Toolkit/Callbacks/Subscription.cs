using System.Buffers;
using System.Collections;

namespace Halcyra.Toolkit;

/// <summary>Objects that are told of something, in the order in which they joined.</summary>
public sealed class Subscription<TSubscriber> : IEnumerable<TSubscriber> where TSubscriber : class
{
    readonly ConservativeLinkedList<TSubscriber> subscribers = [];

    public Subscription() => Subscribers = new(subscribers);

    public ReadonlyConservativeLinkedList<TSubscriber> Subscribers { get; }

    /// <summary>One that is added twice is called twice.</summary>
    public void Add(TSubscriber subscriber) => subscribers.Add(subscriber);

    /// <summary>Takes out the first one that equals it.</summary>
    public bool Remove(TSubscriber subscriber) => subscribers.Remove(subscriber);

    public void Clear() => subscribers.Clear();

    /// <summary>Takes out those that have been destroyed.</summary>
    public void Clean()
    {
        for (var node = subscribers.First; node is not null;)
        {
            var next = node.Next;
            if (IsGone(node.Value)) subscribers.Remove(node);
            node = next;
        }
    }

    /// <summary>The first exception ends the call.</summary>
    public void Broadcast(Action<TSubscriber> callback) => Broadcast(false, callback);

    /// <summary>An exception of one subscriber is logged, and the others are still called.</summary>
    public void SafeBroadcast(Action<TSubscriber> callback) => Broadcast(true, callback);

    public void Broadcast(bool catchExceptions, Action<TSubscriber> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        int count = subscribers.Count;
        var told = ArrayPool<TSubscriber>.Shared.Rent(count); // Whoever comes and goes meanwhile changes nothing for the others.
        subscribers.CopyTo(told, 0);
        try
        {
            foreach (var subscriber in told.AsSpan(0, count))
                if (IsGone(subscriber)) Drop(subscriber);
                else if (subscribers.Contains(subscriber)) Call(callback, subscriber, catchExceptions);
        }
        finally { ArrayPool<TSubscriber>.Shared.Return(told, clearArray: true); }
    }

    public ConservativeLinkedList<TSubscriber>.Enumerator GetEnumerator() => subscribers.GetEnumerator();

    IEnumerator<TSubscriber> IEnumerable<TSubscriber>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public static Subscription<TSubscriber> operator +(Subscription<TSubscriber> subscription, TSubscriber subscriber)
    {
        subscription.Add(subscriber);
        return subscription;
    }

    public static Subscription<TSubscriber> operator -(Subscription<TSubscriber> subscription, TSubscriber subscriber)
    {
        subscription.Remove(subscriber);
        return subscription;
    }

    static bool IsGone(TSubscriber subscriber) => subscriber is IEntity { IsDestroyed: true };

    void Drop(TSubscriber subscriber)
    {
        if (subscribers.Remove(subscriber)) Log.Warning("Removed a null subscriber from a subscription.");
    }

    static void Call(Action<TSubscriber> callback, TSubscriber subscriber, bool catchExceptions)
    {
        try { callback(subscriber); }
        catch (Exception exception) when (catchExceptions) { Log.Exception(exception); }
    }
}
