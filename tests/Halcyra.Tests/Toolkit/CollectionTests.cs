/*
 * Pins down the edge cases of the toolkit's collections: growth and gaps in FlexibleArray,
 * overflow in CircularBuffer, comparison in Substring and reuse in BufferCache. The tests share no
 * state.
 */
namespace Tests.Toolkit;

public class CollectionTests
{
    [Fact]
    public void Flexible_array_grows_with_what_is_written_and_keeps_indexes()
    {
        var array = new FlexibleArray<string?>();
        // Writing index 5 makes the length 6 and the capacity 9. Slots up to the capacity can be
        // read, here index 8, but index 9 throws. A write to -1 is ignored. Removing "five" leaves
        // a null behind, so "six" keeps index 6.
        array[5] = "five";
        Assert.Equal((6, 9), (array.Length, array.Capacity));
        Assert.Null(array[8]);
        Assert.Throws<IndexOutOfRangeException>(() => array[9]);
        array[-1] = "nothing";
        array.Add("six");
        Assert.True(array.Remove("five"));
        Assert.False(array.RemoveAt(7));
        Assert.Equal([null, null, null, null, null, null, "six"], array);
        // A capacity below the length cuts the array off.
        array.Capacity = 2;
        Assert.Equal((2, 2), (array.Length, array.Capacity));
    }

    [Theory]
    [InlineData(4, 10, 16)]
    [InlineData(8, 100, 152)]
    [InlineData(4, 4, 8)]
    public void Flexible_array_grows_by_half_or_doubles(int capacity, int written, int expected)
    {
        // Index 100 needs a length of 101; half as much again is 151.5, hence 152. Index 4 in four
        // slots gives 8, double the old capacity.
        var array = new FlexibleArray<int>(capacity) { [written] = 1 };
        Assert.Equal(expected, array.Capacity);
    }

    [Fact]
    public void Flexible_array_sorts_only_what_is_used()
    {
        var array = new FlexibleArray<int>(10);
        array.AddRange([3, 1, 2]);
        array.Sort((a, b) => b - a);
        Assert.Equal([3, 2, 1], array.ToArray());
    }

    [Theory]
    [InlineData(true, new[] { 2, 3, 4 })]
    [InlineData(false, new[] { 1, 2, 3 })]
    public void Circular_buffer_drops_the_oldest_or_refuses(bool allowOverflow, int[] expected)
    {
        var buffer = new CircularBuffer<int>(3, allowOverflow);
        // The fourth item finds three slots taken. With overflow it pushes out 1; without, Add
        // returns false and 4 is lost. Index 0 is the oldest item, which is the tail.
        for (int i = 1; i <= 4; i++) Assert.Equal(i < 4 || allowOverflow, buffer.Add(i));
        Assert.Equal(expected, new[] { buffer[0], buffer[1], buffer[2] });
        Assert.Equal((expected[0], expected[2]), (buffer.GetTail(), buffer.GetHead()));
        Assert.Equal(expected[0], buffer.RemoveFromTail());
        buffer.Clear();
        // An empty buffer returns the default from RemoveFromTail but throws from GetHead.
        Assert.Equal(0, buffer.RemoveFromTail());
        Assert.Throws<ArgumentOutOfRangeException>(() => buffer.GetHead());
    }

    [Fact]
    public void Substring_compares_its_slice_only()
    {
        var slice = new Substring("abc", 1, 1);
        Assert.Equal([true, false, false, false], new[] { "b", "B", "bb", null }.Select(slice.Equals));
        Assert.False(Substring.Empty.Equals(""));
        Assert.False(default(Substring).Equals(null));
    }

    [Fact]
    public void Scratch_lists_come_back_empty()
    {
        var cache = new BufferCache();
        var buffer = cache.GetBuffer<int>();
        buffer.Add(1);
        // GetBuffer returns the same list again and empties it, so a buffer may be used only until
        // the next request for its type.
        Assert.Same(buffer, cache.GetBuffer<int>());
        Assert.Empty(buffer);
    }
}
