/*
 * Checks how GenericPool grows, recycles, takes items back and expires, with a Ball that counts
 * how often it goes out. Tests take handles with GetNext and give them back through the pool or
 * through the handle itself. Some handlers ask for another item while the pool is still taking one
 * back, so the pool must already be in order when it raises OnDisposed.
 */
namespace Tests.Toolkit;

public class PoolTests : RuntimeTest
{
    sealed class Ball : IPoolable<Ball>
    {
        public PoolHandle<Ball>? PoolHandle { get; set; }
        public int Uses { get; private set; }
        public void OnEnablePooled() => Uses++;
        public void OnDisablePooled() { }
    }

    static GenericPool<Ball> Make(PoolingProfile profile) => new(-1000, profile);

    static PoolingProfile Limited(int startingCapacity, int maxCapacity) =>
        new(startingCapacity, true) { CapacitySettings = { LimitCapacity = true, MaxCapacity = maxCapacity } };

    /// <summary>
    /// The sizes fit growth by half, rounded up, but by at least two: 5 becomes 7.5 and so 8, 27
    /// becomes 40.5 and so 41, while 1 goes to 3 and 0 to 2.
    /// </summary>
    [Theory]
    [InlineData(5, new[] { 5, 8, 12, 18, 27, 41 })]
    [InlineData(1, new[] { 1, 3, 5, 8 })]
    [InlineData(0, new[] { 2, 4, 6 })]
    public void Grows_by_half_when_everything_is_out(int startingCapacity, int[] expected)
    {
        var pool = Make(new(startingCapacity, true));
        var sizes = new List<int>();
        while (sizes.Count < expected.Length)
        {
            pool.GetNext();
            if (sizes.Count == 0 || sizes[^1] != pool.Capacity) sizes.Add(pool.Capacity);
        }
        Assert.Equal(expected, sizes);
    }

    [Fact]
    public void A_full_pool_takes_back_what_has_been_out_longest()
    {
        var pool = Make(Limited(5, 3));
        // The starting capacity of 5 is cut down to the maximum of 3.
        Assert.Equal(3, pool.Capacity);
        var first = pool.GetNext();
        int taken = 0;
        first.OnDisposed += _ => taken++;
        // A recycled item tells its old holder through the handle, but the pool's own event stays
        // silent because the item never comes to rest.
        pool.OnItemDisposed += _ => Assert.Fail("it goes out again at once");
        pool.GetNext();
        pool.GetNext();
        Assert.Same(first, pool.GetNext());
        Assert.Equal((1, 2, 3), (taken, first.Item.Uses, pool.Count));
    }

    [Fact]
    public void A_full_pool_stays_so_when_the_loser_asks_again_at_once()
    {
        var pool = Make(Limited(3, 3));
        var (first, second) = (pool.GetNext(), pool.GetNext());
        pool.GetNext();
        PoolHandle<Ball>? again = null;
        // Runs in the middle of the outer GetNext, which is taking first back. The inner request
        // must get second, the next oldest, and leave first to the outer one.
        first.OnDisposed += _ => again ??= pool.GetNext();
        Assert.Same(first, pool.GetNext());
        Assert.Same(second, again);
        Assert.Equal((3, 3), (pool.Count, pool.Capacity));
    }

    [Fact]
    public void Giving_back_twice_only_warns()
    {
        var pool = Make(new(2, false));
        var (one, other) = (pool.GetNext(), pool.GetNext());
        pool.DisposeItem(one);
        one.Dispose();
        Assert.Empty(Complaints);
        pool.DisposeItem(one);
        pool.RemoveItem(one);
        pool.RemoveItem(one);
        // The last three calls give two complaints: one of the removals must succeed, as the
        // capacity falls from 2 to 1.
        Assert.Equal(2, Complaints.Count);
        Assert.Equal((1, 1), (pool.Count, pool.Capacity));
        Assert.False(other.IsDisposed);
    }

    [Fact]
    public void Who_loses_an_item_may_ask_for_the_next_one_at_once()
    {
        var pool = Make(new(1, false));
        PoolHandle<Ball>? next = null;
        // The item asked for here goes out during DisposeItems and must survive that sweep.
        pool.GetNext().OnDisposed += _ => next ??= pool.GetNext();
        pool.DisposeItems();
        Assert.Equal((1, false), (pool.Count, next!.IsDisposed));
    }

    [Fact]
    public void An_unused_pool_expires()
    {
        var profile = new PoolingProfile { LifetimeSettings = { LimitLifetime = true, MaxLifetime = 20 } };
        var pool = Make(profile);
        Pass(15);
        // Taking an item restarts the 20 s: the pool still lives 19 s later, and is gone after
        // 25.1 s although the item was not given back.
        pool.GetNext();
        Pass(19);
        Assert.False(pool.IsDisposed);
        Assert.True(PoolingManager.Instance.TryGetPool<GenericPool<Ball>>(pool.Id, out _));
        Pass(6.1);
        Assert.True(pool.IsDisposed);
        Assert.False(PoolingManager.Instance.TryGetPool<GenericPool<Ball>>(pool.Id, out _));
    }
}
