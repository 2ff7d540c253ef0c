/*
 * Checks the callback helpers: subscriptions, delegates that limit how they run, a delegate
 * filtered by type, and queued activity changes. Callbacks add to seen, which shows who was called
 * and in what order, while exceptions that a helper catches turn up in Complaints.
 */
using Halcyra.Core;

namespace Tests.Core;

public class CallbackTests : RuntimeTest
{
    readonly List<string> seen = [];

    static Subscription<string> Subscribe(params string[] names)
    {
        var subscription = new Subscription<string>();
        foreach (string name in names) subscription.Add(name);
        return subscription;
    }

    /// <summary>
    /// A safe broadcast reports the exception of "b" and goes on to "c". An unsafe one passes it to
    /// the caller, so "c" is not reached and nothing is reported.
    /// </summary>
    [Theory]
    [InlineData(true, "abc")]
    [InlineData(false, "ab")]
    public void OneFailingSubscriberStopsOnlyAnUnsafeBroadcast(bool safe, string expected)
    {
        var subscription = Subscribe("a", "b", "c");
        void Broadcast() => subscription.Broadcast(safe, name =>
        {
            seen.Add(name);
            if (name == "b") throw new InvalidOperationException();
        });
        if (safe) Broadcast();
        else Assert.Throws<InvalidOperationException>(Broadcast);
        Assert.Equal(expected, string.Concat(seen));
        Assert.Equal(safe ? 1 : 0, Complaints.Count);
    }

    /// <summary>What "a" does when it is called, and who is called then.</summary>
    [Theory]
    [InlineData("-a", "abc")]
    [InlineData("-b", "ac")]
    [InlineData("-b +d", "acd")]
    [InlineData("-a -b -c", "a")]
    [InlineData("+d", "abcd")]
    public void SubscribersMayComeAndGoDuringABroadcast(string changes, string expected)
    {
        var subscription = Subscribe("a", "b", "c");
        subscription.Broadcast(name =>
        {
            seen.Add(name);
            // Only "a" makes changes, so they happen while "b" and "c" are still to come. A
            // removed one is then skipped, and an added one is called in the same round: "-b +d"
            // gives a, c, d.
            if (name != "a") return;
            foreach (string change in changes.Split(' '))
                if (change[0] == '+') subscription.Add(change[1..]);
                else subscription.Remove(change[1..]);
        });
        Assert.Equal(expected, string.Concat(seen));
    }

    [Fact]
    public void DestroyedSubscribersAreDropped()
    {
        var (gone, stays) = (SceneObject.Create("gone"), SceneObject.Create("stays"));
        var subscription = new Subscription<SceneObject>();
        subscription.Add(gone);
        subscription.Add(stays);
        gone.Destroy();
        // A frame passes between the destruction and the broadcast.
        FrameLoop.Step(0.02);
        subscription.Broadcast(subscriber => seen.Add(subscriber.Name));
        Assert.Equal(["stays"], seen);
        // The broadcast itself takes the destroyed subscriber off the list and complains once.
        Assert.Equal([stays], subscription.Subscribers);
        Assert.Single(Complaints);
    }

    [Fact]
    public void AReentrantDelegateRefusesToRunInsideItself()
    {
        // The variable is declared first because the lambda calls the delegate that holds it; it
        // is set by the time the lambda runs.
        ReentrantDelegate callback = null!;
        callback = new(() => seen.Add(callback.TryInvoke().ToString()));
        Assert.True(callback.TryInvoke());
        Assert.Equal(["False"], seen);
    }

    [Fact]
    public void AOneTimeDelegateRunsUntilItSucceedsOnce()
    {
        bool fails = true;
        var callback = new OneTimeDelegate(() =>
        {
            seen.Add("run");
            if (fails) throw new InvalidOperationException();
        });
        // A run that throws returns false and doesn't use up the one time.
        Assert.False(callback.TryInvoke());
        fails = false;
        Assert.True(callback.TryInvoke());
        Assert.False(callback.TryInvoke());
        callback.Reset();
        Assert.True(callback.TryInvoke());
        // The failed run, the successful one and the one after Reset make three. The call in
        // between was refused without running.
        Assert.Equal(3, seen.Count);
        Assert.Single(Complaints);
    }

    [Fact]
    public void ACovariantDelegateCallsThoseWhoWantTheType()
    {
        var callbacks = new CovariantDelegate<Exception>();
        // Kept in a variable so that Remove can be given the same delegate.
        Action<ArgumentException> wantsArguments = _ => seen.Add("argument");
        callbacks.Add(wantsArguments);
        // Added twice, it is called twice for the ArgumentNullException, which derives from its
        // type. One Remove takes both entries away, and null reaches nobody.
        callbacks.Add(wantsArguments);
        callbacks.Add<TimeoutException>(_ => seen.Add("timeout"));
        callbacks.Invoke(new ArgumentNullException());
        callbacks.Invoke(null);
        callbacks.Remove(wantsArguments);
        callbacks.Invoke(new ArgumentException());
        callbacks.Invoke(new TimeoutException());
        Assert.Equal(["argument", "argument", "timeout"], seen);
    }

    [Fact]
    public void AnActivityChangeWaitsForTheOneBeingAnnounced()
    {
        var module = new ActivityModule();
        module.OnActiveChanged += () =>
        {
            seen.Add("first " + module.IsActive);
            // The change waits until the second listener has heard True, and only then goes round
            // as False. Asking for False again in that round changes nothing, so it ends there.
            module.SetActive(false);
        };
        module.OnActiveChanged += () => seen.Add("second " + module.IsActive);
        module.SetActive(true);
        Assert.Equal(["first True", "second True", "first False", "second False"], seen);
    }
}
