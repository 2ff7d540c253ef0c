/*
 * Tests the player's inventory together with the item database, the saved profile, the console
 * commands and the item window. The constructor mounts a small database through Prepare and only
 * then starts the game: item 7 is a stackable nut, item 8 a Diary that carries its own text, and
 * one item has no number. Tests of saving call Restart and look at what was loaded again.
 */
using Halcyra.Economy;
using Halcyra.Storage;

namespace Tests.Economy;

public sealed class Diary : Item
{
    public string Text = "";

    /// <summary>
    /// Gives each stack a copy of its own. Without that, all diaries would share one Text.
    /// </summary>
    public override bool RequiresInstancing => true;
    public override void Save(Node node) => node.GetStringAttributes().SetString("TEXT", Text);
    /// <summary>
    /// A node without the attribute gives an empty text, not null.
    /// </summary>
    public override void Load(Node node) => Text = node.GetStringAttributes().GetString("TEXT", "");
}

public class InventoryTests : StorageTest
{
    /// <summary>
    /// Looked up at each use, since a test that restarts must see the inventory of the new run and
    /// not the one before.
    /// </summary>
    static Inventory Inventory => Inventory.Instance!;

    static Item Item(int id) => ItemManager.Instance.GetItem(id)!;

    public InventoryTests()
    {
        // The resources must be in place before the start, which is when the managers are loaded.
        Prepare();
        Start();
    }

    /// <summary>The first manager of a class counts, and the game brings one along.</summary>
    protected override void Prepare() => Mount(
        ("Assets/Managers/A.xml", """<Object> <ItemManager ItemDatabase="Test/Items" QualityDatabase="Items/Qualities" /> </Object>"""),
        ("Assets/Test/Items.xml", """<ItemDatabase Items="Test/Nut, Test/Diary, Test/Nameless" />"""),
        ("Assets/Test/Nut.xml", """<Item NumId="7" StackSettings.IsStackable="true" Metadata.Name.Singular="wing nut" Metadata.Quality="Items/Qualities/Rare" />"""),
        ("Assets/Test/Diary.xml", """<Diary NumId="8" />"""),
        ("Assets/Test/Nameless.xml", """<Item />"""));

    [Fact]
    public void A_new_player_has_an_empty_bag()
    {
        var bag = Assert.Single(Inventory.Containers);
        Assert.Equal(("Bag", 50, false, 0), (bag.Name, bag.Capacity, bag.HasUnlimitedCapacity, bag.Stacks.Count));
        Assert.Same(Profile.GetModule<Inventory>(), Inventory);
    }

    [Fact]
    public void Containers_items_and_their_data_come_back()
    {
        Inventory.AddContainer(new(2) { Name = "Glovebox", HasUnlimitedCapacity = true });
        // A stack of nuts holds 20, so 25 of them take slots 0 and 1, and the diary lands in slot
        // 2, where it is looked for after the restart.
        Inventory.AddItem(Item(7), 25);
        Inventory.AddItem(Item(8), 1);
        ((Diary)Inventory.GetItemStacks(Item(8)).Single().Item).Text = "Dear diary";
        // Leaves slot 0 of the glovebox empty, so the test also fails if stacks move up when
        // loaded.
        Inventory.Containers[1].Slots[1].Stack = new(Item(7), 3);
        Restart();
        Assert.Equal([("Bag", 50, false), ("Glovebox", 2, true)], Inventory.Containers.Select(c => (c.Name, c.Capacity, c.HasUnlimitedCapacity)));
        Assert.Equal("Dear diary", Assert.IsType<Diary>(Inventory.Containers[0].Slots[2].Stack!.Item).Text);
        Assert.Equal((28, 3), (Inventory.GetItemAmount(Item(7)), Inventory.Containers[1].Slots[1].Stack!.Size));
    }

    [Fact]
    public void A_forged_file_cant_fill_the_memory()
    {
        File.WriteAllBytes(ProfilePath, TestFile.Bytes(root =>
        {
            // A thousand containers, each with the largest possible number in an attribute.
            // Reading them has to break off with a complaint, after which the player gets the one
            // bag of a new profile.
            for (int i = 0; i < 1000; i++) root.CreateNode($"INVENTORY/CONTAINERS/{i}").GetIntAttributes().SetPackedUInt32(1, uint.MaxValue);
        }));
        // Restarts as after a crash, so that the forged file is what the next run finds.
        Restart(crash: true);
        Assert.Contains(Complaints, complaint => complaint.Contains("whilst deserializing a file"));
        Assert.Equal(50, Assert.Single(Inventory.Containers).Capacity);
    }

    [Fact]
    public void What_this_version_doesnt_know_is_kept_for_one_that_does()
    {
        // Number 99 is in no database. It can be added and saved, but after the restart it can't
        // be resolved and is missing from Stacks.
        Inventory.AddItem(new Item { NumId = 99 }, 1);
        Inventory.AddItem(Item(7), 1);
        Restart();
        Assert.Contains(Complaints, complaint => complaint.Contains("unknown item with ID 99"));
        Assert.Equal(7, Inventory.Containers.Single().Stacks.Single().Item.NumId);
        Inventory.AddItem(Item(8), 1); // Takes the place that looks free.
        Restart();
        // The second restart shows that the unknown item also outlasts being saved by a run that
        // couldn't read it.
        Restart();
        Assert.Equal([8, 7], Inventory.Containers.Single().Slots.Take(2).Select(slot => slot.Stack?.Item.NumId));
        // Three nodes for two visible stacks: the diary now in slot 0, the nut in slot 1, and the
        // unknown item, which gave up its slot but not its data.
        Assert.Equal(3, PlayerProfile.Main!.RootDir!.FindNodes("INVENTORY/CONTAINERS/0/SLOTS").Count);
    }

    [Fact]
    public void Fills_the_first_container_and_empties_the_last()
    {
        var told = new List<int>();
        Inventory.RemoveContainer(Inventory.Containers[0]);
        Inventory.AddContainer(new(2));
        Inventory.AddContainer(new(2));
        Inventory.OnItemAdded += (_, amount) => told.Add(amount);
        // Each container has two slots of 20 nuts. The first takes 40 and the second the other 30,
        // each with an event of its own. Removing starts at the last container, so taking 30
        // empties that one and leaves the first alone.
        Assert.Equal(70, Inventory.AddItem(Item(7), 70));
        Assert.Equal([40, 30], told);
        Assert.Equal(30, Inventory.RemoveItem(Item(7), 30));
        Assert.Equal([40, 0], Inventory.Containers.Select(c => c.GetItemAmount(Item(7))));
    }

    /// <summary>
    /// An amount that can't be read counts as 1, whereas an ID that can't be read is refused. An
    /// empty complaint means that none may appear.
    /// </summary>
    [Theory]
    [InlineData("inv_item_add 7 3", 3, "")]
    [InlineData("inv_item_add 7 abc", 1, "")]
    [InlineData("inv_item_add abc", 0, "Invalid item ID \"abc\".")]
    [InlineData("inv_item_add 0", 0, "Failed to find item with ID 0.")]
    [InlineData("inv_bag_add 0", 0, "Invalid capacity 0.")]
    [InlineData("inv_bag_remove 1", 0, "Could not find an item container at index 1.")]
    [InlineData("inv_item_add 7 30; inv_item_remove 7 9", 21, "")]
    [InlineData("inv_item_add 7 30; inv_clear", 0, "")]
    public void The_console_changes_it(string line, int amount, string complaint)
    {
        // Forgets what was reported while starting, as the complaints are compared as a whole.
        Complaints.Clear();
        foreach (string command in line.Split(';')) Halcyra.Core.Console.Submit(command.Trim());
        Assert.Equal(amount, Inventory.GetItemAmount(Item(7)));
        Assert.Equal(complaint == "" ? [] : [complaint], Complaints);
    }

    [Fact]
    public void The_console_opens_one_window()
    {
        // The steps build on each other: opening twice keeps the window open, so the first toggle
        // closes it and the second opens it again.
        foreach (var (command, isOpen) in new[] { ("inv_open", true), ("inv_open", true), ("inv_toggle", false), ("inv_toggle", true), ("inv_close", false) })
        {
            Halcyra.Core.Console.Submit(command);
            Assert.Equal(isOpen, Halcyra.Menus.MenuManager.Instance.IsWindowActive("INVENTORY"));
        }
    }

    [Fact]
    public void A_name_shows_its_quality_and_amount()
    {
        // Each word of the name gets a capital, and the colour comes from the item's quality. The
        // diary has no name, so nothing is shown for it.
        Assert.Equal("<color=#3e9df2ff>Wing Nut</color> x2", Item(7).GetDisplayText(2));
        Assert.Equal("", Item(8).GetDisplayText(1));
    }

    /// <summary>
    /// A level belongs to the quality whose range it falls in. Zero still counts as the lowest,
    /// while a level below zero has none.
    /// </summary>
    [Theory]
    [InlineData(0f, "Poor")]
    [InlineData(0.69f, "Uncommon")]
    [InlineData(0.95f, "Legendary")]
    [InlineData(-0.1f, null)]
    public void Every_level_has_a_quality(float level, string? expected)
    {
        var qualities = ItemManager.Instance.QualityDatabase!;
        Assert.Equal(expected, qualities.GetQuality(level).OrNull()?.Name);
        // The qualities must be numbered from 1 to 6 without a gap and listed in that order.
        Assert.Equal(Enumerable.Range(1, 6), qualities.Qualities.Select(quality => quality.NumId));
    }
}
