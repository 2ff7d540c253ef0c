/*
 * Exercises the toolkit's callback holders: broadcasts to a list of subscribers, delegates that
 * limit when they run, delegates chosen by the type of their argument, and the event of an
 * ActivityModule. The callbacks write what they receive into a list, whose order is then compared
 * with the expected one. Exceptions that a holder catches don't reach the test but show up in
 * Complaints, which is why several tests count those.
 */
namespace Tests.Toolkit;

public class CallbackTests : RuntimeTest
{
    readonly List<string> seen = [];

    static Subscription<string> Subscribe(params string[] names)
    {
        var subscription = new Subscription<string>();
        foreach (string name in names) subscription.Add(name);
        return subscription;
    }

    [Theory]
    [InlineData(true, "abc")]
    [InlineData(false, "ab")]
    public void One_failing_subscriber_stops_only_an_unsafe_broadcast(bool safe, string expected)
    {
        // With safe set, the exception of "b" is caught and logged, and "c" is still called.
        // Without it the exception leaves Broadcast at once, so "c" is not reached and nothing is
        // logged.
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
    [InlineData("-b +d", "ac")]
    [InlineData("-a -b -c", "a")]
    [InlineData("+d", "abc")]
    public void Subscribers_may_come_and_go_during_a_broadcast(string changes, string expected)
    {
        // Someone removed before their turn is skipped, so "-b" gives "ac". Removing the one being
        // called doesn't disturb the rest. Whoever is added has to wait for the next broadcast,
        // even when a place has just become free, as in "-b +d".
        var subscription = Subscribe("a", "b", "c");
        subscription.Broadcast(name =>
        {
            seen.Add(name);
            if (name != "a") return;
            foreach (string change in changes.Split(' '))
                if (change[0] == '+') subscription.Add(change[1..]);
                else subscription.Remove(change[1..]);
        });
        Assert.Equal(expected, string.Concat(seen));
    }

    [Fact]
    public void Destroyed_subscribers_are_dropped()
    {
        var (gone, stays) = (SceneObject.Create("gone"), SceneObject.Create("stays"));
        var subscription = new Subscription<SceneObject>();
        subscription.Add(gone);
        subscription.Add(stays);
        gone.Destroy();
        // The frame gives the destruction time to take effect. The broadcast then skips the
        // destroyed subscriber and also takes it off the list.
        FrameLoop.Step(0.02);
        subscription.Broadcast(subscriber => seen.Add(subscriber.Name));
        Assert.Equal(["stays"], seen);
        Assert.Equal([stays], subscription.Subscribers);
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_reentrant_delegate_refuses_to_run_inside_itself()
    {
        ReentrantDelegate callback = null!;
        // The lambda captures the variable, not its value, so it sees the finished delegate and
        // calls itself. The inner call returns false instead of recursing, and the outer one still
        // succeeds.
        callback = new(() => seen.Add(callback.TryInvoke().ToString()));
        Assert.True(callback.TryInvoke());
        Assert.Equal(["False"], seen);
    }

    [Fact]
    public void A_one_time_delegate_runs_until_it_succeeds_once()
    {
        bool fails = true;
        var callback = new OneTimeDelegate(() =>
        {
            seen.Add("run");
            if (fails) throw new InvalidOperationException();
        });
        // A run that throws returns false, logs a complaint and doesn't use up the delegate. After
        // a success TryInvoke returns false without running until Reset. That makes three runs:
        // the failed one, the first success and the one after Reset.
        Assert.False(callback.TryInvoke());
        fails = false;
        Assert.True(callback.TryInvoke());
        Assert.False(callback.TryInvoke());
        callback.Reset();
        Assert.True(callback.TryInvoke());
        Assert.Equal(3, seen.Count);
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_covariant_delegate_calls_those_who_want_the_type()
    {
        var callbacks = new CovariantDelegate<Exception>();
        Action<ArgumentException> wantsArguments = _ => seen.Add("argument");
        callbacks.Add(wantsArguments);
        callbacks.Add(wantsArguments);
        callbacks.Add<TimeoutException>(_ => seen.Add("timeout"));
        // ArgumentNullException derives from ArgumentException, so it reaches the handler that
        // asked for the base class. TimeoutException does not, and reaches its own handler only.
        callbacks.Invoke(new ArgumentNullException());
        callbacks.Invoke(null);
        callbacks.Remove(wantsArguments);
        callbacks.Invoke(new ArgumentException());
        callbacks.Invoke(new TimeoutException());
        Assert.Equal(["argument", "argument", "timeout"], seen);
    }

    [Fact]
    public void An_activity_change_waits_for_the_one_being_announced()
    {
        var module = new ActivityModule();
        module.OnActiveChanged += () =>
        {
            seen.Add("first " + module.IsActive);
            // The module is switched off while it is still announcing that it is on. The second
            // handler must nevertheless see True first; only then are both told False. Asking for
            // false again in that second round changes nothing, so it ends there.
            module.SetActive(false);
        };
        module.OnActiveChanged += () => seen.Add("second " + module.IsActive);
        module.SetActive(true);
        Assert.Equal(["first True", "second True", "first False", "second False"], seen);
    }

    [Fact]
    public void Subscribers_that_leave_and_come_back_are_told_once()
    {
        var subscription = new Subscription<string>();
        foreach (string name in new[] { "a", "b", "c" }) subscription.Add(name);
        var told = new List<string>();
        subscription.Broadcast(name =>
        {
            // Each one leaves and joins again during its own call. Were it taken for a newcomer at
            // the end of the list, the broadcast would go on forever.
            told.Add(name);
            subscription.Remove(name);
            subscription.Add(name);
        });
        Assert.Equal(["a", "b", "c"], told);
    }
}
