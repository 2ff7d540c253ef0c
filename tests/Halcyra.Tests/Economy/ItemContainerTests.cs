/*
 * Tests a single item container without starting the framework: how amounts are spread over slots,
 * which events are raised, and how stacks are moved, sorted and used. Make builds items, and Show
 * turns the slots into text such as "1x20 -", meaning 20 of item 1 and a free slot. One long test
 * mixes random changes on two containers and compares them with its own count after each step.
 */
using Halcyra.Economy;

namespace Tests.Economy;

public class ItemContainerTests : RuntimeTest
{
    /// <summary>
    /// Needs a copy per stack, which makes it the case where items with the same number are still
    /// told apart.
    /// </summary>
    sealed class Ticket : Item
    {
        public override bool RequiresInstancing => true;
    }

    readonly List<string> seen = [];

    /// <summary>
    /// A maximum of 1 makes an item that doesn't stack at all, so each piece needs its own slot.
    /// </summary>
    static Item Make(int id, int maxStackSize = 20) =>
        new() { NumId = id, StackSettings = { IsStackable = maxStackSize > 1, MaxStackSize = maxStackSize } };

    static string Show(ItemContainer container) =>
        string.Join(' ', container.Slots.Select(slot => slot.Stack is { } stack ? $"{stack.Item.NumId}x{stack.Size}" : "-"));

    [Fact]
    public void Fills_old_stacks_first_and_takes_from_new_ones()
    {
        var container = new ItemContainer(5);
        container.OnItemAmountChanged += (_, amount, previous) => seen.Add($"{previous}>{amount}");
        container.OnItemAdded += (_, amount) => seen.Add("+" + amount);
        container.OnItemRemoved += (_, amount) => seen.Add("-" + amount);
        var nut = Make(1);
        // 45 pieces become 20, 20 and 5. The next 20 first fill the third stack with 15 and open a
        // fourth with 5. Removing 25 takes that 5 and then the whole third stack, leaving the two
        // oldest untouched.
        Assert.Equal(45, container.AddItem(nut, 45));
        Assert.Equal("1x20 1x20 1x5 - -", Show(container));
        Assert.Equal(20, container.AddItem(nut, 20));
        Assert.Equal(25, container.RemoveItem(nut, 25));
        Assert.Equal("1x20 1x20 - - -", Show(container));
        // For each change the new total is told before the amount added or removed.
        Assert.Equal(["0>45", "+45", "45>65", "+20", "65>40", "-25"], seen);
    }

    /// <summary>
    /// Two pieces that don't stack fill both slots. A third item finds no room and 0 is returned,
    /// unless the capacity is unlimited, when a slot is added.
    /// </summary>
    [Theory]
    [InlineData(false, 0, "2x1 2x1")]
    [InlineData(true, 1, "2x1 2x1 1x1")]
    public void Only_an_unlimited_container_grows(bool isUnlimited, int added, string expected)
    {
        var container = new ItemContainer(2) { HasUnlimitedCapacity = isUnlimited };
        Assert.Equal(2, container.AddItem(Make(2, 1), 2));
        Assert.Equal(added, container.AddItem(Make(1), 1));
        Assert.Equal(expected, Show(container));
    }

    /// <summary>Whatever happens, no item appears or vanishes and the events tell the truth.</summary>
    [Fact]
    public void Amounts_stay_right_in_any_mix_of_changes()
    {
        // The fixed seed repeats the same changes in each run, so a failure can be traced.
        var random = new Random(3);
        Item[] items = [Make(1, 1), Make(2, 3), Make(3, 20), new Ticket { NumId = 4 }];
        var containers = new[] { new ItemContainer(6), new ItemContainer(2) { HasUnlimitedCapacity = true } };
        // Indexed by NumId, which runs from 1 to 4 here, so element 0 stays unused.
        var (expected, told) = (new int[5], new int[5]);
        // Adds up the differences the events report, over both containers. A missed or doubled
        // event shows at the end as a gap to the expected amounts.
        foreach (var container in containers) container.OnItemAmountChanged += (item, amount, previous) => told[item.NumId] += amount - previous;
        for (int step = 0; step < 5000; step++)
        {
            // Amounts run from -2 to 11, so zero and negative requests are tried too. Only what
            // the container returns as really added or removed is counted.
            var (container, item, amount) = (containers[random.Next(2)], items[random.Next(4)], random.Next(-2, 12));
            switch (random.Next(6))
            {
                case 0 or 1: expected[item.NumId] += container.AddItem(item, amount); break;
                case 2 or 3: expected[item.NumId] -= container.RemoveItem(item, amount); break;
                // Expected amounts stay as they are, so shrinking below the slots in use must not
                // lose a stack.
                case 4: container.Capacity = random.Next(1, 9); break;
                default: Drag(random, containers); break;
            }
            if (random.Next(10) == 0) container.SortItems();

            Assert.All(items, one => Assert.Equal(expected[one.NumId], containers.Sum(c => c.GetItemAmount(one))));
            // Counts the slots one by one, which catches a container whose own totals have drifted
            // from its content.
            Assert.All(items, one => Assert.Equal(expected[one.NumId], SumOfSlots(containers, one)));
            Assert.All(containers, c => Assert.Equal(c.Stacks.Count, c.Slots.Count(slot => slot.Stack is { IsEmpty: false })));
            // Slots must be numbered from 0 up without gaps, even after growing, shrinking and
            // sorting.
            Assert.All(containers, c => Assert.Equal(Enumerable.Range(0, c.Capacity), c.Slots.Select(slot => slot.Index)));
        }
        Assert.Equal(expected, told);
        // Guards against a run that ends with nothing in the containers, where equal totals would
        // prove little.
        Assert.True(expected.Sum() > 0);
    }

    static int SumOfSlots(ItemContainer[] containers, Item item) =>
        containers.SelectMany(c => c.Slots).Where(slot => slot.Stack?.Item.NumId == item.NumId).Sum(slot => slot.Stack!.Size);

    /// <summary>Moves a stack to a free slot, perhaps of the other container, as a player does.</summary>
    static void Drag(Random random, ItemContainer[] containers)
    {
        var slots = containers.SelectMany(c => c.Slots).ToArray();
        var (from, to) = (slots[random.Next(slots.Length)], slots[random.Next(slots.Length)]);
        // The old slot isn't cleared here, so assigning a stack has to take it out of where it
        // was, or the counts would double. An occupied target is left alone.
        if (to.Stack is null) to.Stack = from.Stack;
    }

    [Fact]
    public void Sorts_in_the_order_in_which_stacks_came()
    {
        var container = new ItemContainer(4);
        // Item 2 comes first but into the last slot, so sorting by slot or by number would give a
        // different result from sorting by arrival.
        container.Slots[3].Stack = new(Make(2), 1);
        container.Slots[1].Stack = new(Make(1), 1);
        container.SortItems();
        Assert.Equal("2x1 1x1 - -", Show(container));
    }

    [Fact]
    public void Each_stack_of_an_instanced_item_has_its_own()
    {
        var (container, ticket) = (new ItemContainer(4), new Ticket { NumId = 1 });
        container.AddItem(ticket, 2);
        var one = container.Stacks[0].Item;
        // Asked for the ticket it was made from, the container counts both copies. Asked for one
        // copy, it counts only that.
        Assert.Equal((2, 1), (container.GetItemAmount(ticket), container.GetItemAmount(one)));
        // Asking for 5 of one copy removes just its single piece and doesn't go on to the other.
        container.RemoveItem(one, 5);
        Assert.Equal("- 1x1 - -", Show(container));
    }

    [Fact]
    public void A_use_is_told_before_the_item_is_consumed()
    {
        var container = new ItemContainer(1);
        var pill = Make(1);
        (pill.UsageSettings.IsUsable, pill.UsageSettings.IsConsumable) = (true, true);
        container.AddItem(pill, 1);
        // Reads the amount during the event. It is still 1, so a listener can look at the item
        // before it is gone.
        container.OnItemUsed += (item, result) => seen.Add($"{result.WasSuccessful} {result.Arguments.Slot?.Index} {container.GetItemAmount(item)}");
        Assert.Equal(1, container.Slots[0].Use().AmountConsumed);
        Assert.Equal(["True 0 1"], seen);
        // Using a slot that is now empty gives an empty result and doesn't fail.
        Assert.Equal(default, container.Slots[0].Use());
    }
}
