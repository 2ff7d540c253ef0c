/*
 * Compares ConservativeLinkedList with a plain List under random changes, then checks its rules
 * for duplicates, enumeration and foreign nodes, and how Pool reuses items. Make builds the list
 * in one of three modes: "item" keeps the node in the thing itself, while "map" and "walk" pass
 * true or false to the constructor. The modes have to behave alike in the random test; refusing
 * duplicates is asked of "item" and "map" only.
 */
namespace Tests.Toolkit;

public class ConservativeLinkedListTests
{
    /// <summary>
    /// It has room for a single node, so in "item" mode a thing can belong to one list at a time.
    /// </summary>
    sealed class Thing : Halcyra.Toolkit.Collections.IPoolable<Thing>
    {
        public ConservativeLinkedListNode<Thing>? PoolNode { get; set; }
        public int Disposals { get; private set; }
        public void Dispose() => Disposals++;
    }

    static ConservativeLinkedList<Thing> Make(string mode) =>
        mode == "item" ? new((thing, node) => thing.PoolNode = node, thing => thing.PoolNode) : new(mode == "map");

    [Theory]
    [InlineData("walk")]
    [InlineData("map")]
    [InlineData("item")]
    public void Behaves_as_a_list_whatever_happens_to_it(string mode)
    {
        var list = Make(mode);
        var expected = new List<Thing>();
        var things = Enumerable.Range(0, 12).Select(_ => new Thing()).ToArray();
        // The fixed seed repeats the same steps in each run, so a failure can be reproduced.
        var random = new Random(1);
        for (int step = 0; step < 2000; step++)
        {
            var thing = things[random.Next(things.Length)];
            // A thing already in the list is removed, never added again, because two of the modes
            // throw on duplicates.
            if (expected.Contains(thing)) Assert.Equal(expected.Remove(thing), list.Remove(thing));
            else if (random.Next(2) == 0) Add(() => expected.Add(thing), () => list.AddLast(thing));
            else Add(() => expected.Insert(0, thing), () => list.AddFirst(thing));
            // Now and then both are emptied, so that adding to a cleared list is covered too.
            if (random.Next(100) == 0) Add(expected.Clear, list.Clear);

            Assert.Equal(expected, list);
            Assert.Equal(expected.Count, list.Count);
            Assert.Equal(expected.LastOrDefault(), list.Last?.Value);
            Assert.Equal(expected.Contains(thing), list.Contains(thing));
        }

        static void Add(Action toExpected, Action toList)
        {
            toExpected();
            toList();
        }
    }

    [Theory]
    [InlineData("map")]
    [InlineData("item")]
    public void Holds_an_item_once_when_it_finds_it_at_once(string mode)
    {
        var (list, first, second, third) = (Make(mode), new Thing(), new Thing(), new Thing());
        list.AddRangeLast([first, second]);
        Assert.Throws<InvalidOperationException>(() => list.Add(first));
        // Setting a node's value follows the same rule as Add: another node already holds first.
        Assert.Throws<InvalidOperationException>(() => list.Last!.Value = first);
        list.Last!.Value = third;
        // The node now holds third, so the lookup has to have forgotten second.
        Assert.False(list.Remove(second));
        Assert.Equal([first, third], list);
    }

    [Fact]
    public void Notices_a_change_during_enumeration()
    {
        var list = new ConservativeLinkedList<string> { "a", "b" };
        var items = list.GetEnumerator();
        Assert.True(items.MoveNext());
        // Replacing a value leaves the chain of nodes intact and the enumeration goes on. Removing
        // a node changes the chain, so the next MoveNext throws.
        list.First!.Value = "c";
        Assert.True(items.MoveNext());
        list.Remove("b");
        Assert.Throws<InvalidOperationException>(() => items.MoveNext());
    }

    [Fact]
    public void Refuses_nodes_of_other_lists()
    {
        var (one, other, thing) = (Make("item"), Make("item"), new Thing());
        one.Add(thing);
        other.Add(new());
        // The thing carries a node of the first list. The second list notices this and throws,
        // rather than answering false.
        Assert.Throws<InvalidOperationException>(() => other.Contains(thing));
        Assert.Throws<InvalidOperationException>(() => other.Remove(one.First!));
    }

    [Fact]
    public void Pool_uses_its_items_again()
    {
        var pool = new Halcyra.Toolkit.Collections.Pool<Thing>(1);
        // The pool starts with one item and grows for the second. Enumerating it gives the items
        // in use, in the order they were handed out.
        var (first, second) = (pool.GetItem(), pool.GetItem());
        Assert.Equal([first, second], pool);
        pool.DisposeItem(first);
        // Disposing of an item twice must count once; otherwise it could be handed to two users.
        pool.DisposeItem(first);
        Assert.Equal(1, first.Disposals);
        Assert.Same(first, pool.GetItem());
        Assert.Equal([second, first], pool);
    }
}
