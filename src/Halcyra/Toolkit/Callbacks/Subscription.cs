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
        for (var node = subscribers.First; node is not null;)
        {
            var next = node.Next;
            var follower = next?.Value;
            if (IsGone(node.Value)) Drop(node);
            else Call(callback, node.Value, catchExceptions);
            // The call may have removed the follower, and its node may serve another already.
            node = next?.Value == follower ? next : node.Next;
        }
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

    void Drop(ConservativeLinkedListNode<TSubscriber> node)
    {
        subscribers.Remove(node);
        Log.Warning("Removed a null subscriber from a subscription.");
    }

    static void Call(Action<TSubscriber> callback, TSubscriber subscriber, bool catchExceptions)
    {
        try { callback(subscriber); }
        catch (Exception exception) when (catchExceptions) { Log.Exception(exception); }
    }
}
