/*
 * Checks the small helpers for angles, bits, colours, enum names, streams, files, chance, physics,
 * rotations, the object tree and UI events. The class has no fields, so each test sets up what it
 * needs, calls a helper with inputs worked out by hand and compares the result. Where chance is
 * involved, the test repeats the call and checks bounds instead of exact values.
 */
using System.IO.Compression;
using System.Numerics;
using Runtime.Physics;
using Runtime.Ui;

namespace Tests.Toolkit;

public class ToolsTests : RuntimeTest
{
    /// <summary>
    /// Only what is above 180 comes down by a turn: 181 - 360 = -179, whereas -190 stays although
    /// it is below -180. Whole turns are dropped first, so 540 gives 180 and -400 gives -40.
    /// </summary>
    [Theory]
    [InlineData(180, 180)]
    [InlineData(181, -179)]
    [InlineData(540, 180)]
    [InlineData(-190, -190)]
    [InlineData(-400, -40)]
    public void Angles_are_signed_from_above_only(float angle, float expected)
    {
        Assert.Equal(expected, AngleTools.SignAngle(angle));
        Assert.InRange(AngleTools.UnsignAngle(angle), 0, 359.99f);
        // The remainder to the nearest multiple of 360 is zero when both angles point the same
        // way.
        Assert.Equal(0, MathF.IEEERemainder(AngleTools.UnsignAngle(angle) - angle, 360));
    }

    /// <summary>
    /// 12 has two bits set and 0 has none, so both are refused with index 0. That is also the index
    /// of the lowest bit, so the returned flag has to be looked at first.
    /// </summary>
    [Theory]
    [InlineData(0u, false, 0)]
    [InlineData(8u, true, 3)]
    [InlineData(12u, false, 0)]
    [InlineData(0x80000000u, true, 31)]
    public void Finds_the_only_bit(uint mask, bool expected, int place) =>
        Assert.Equal((expected, place), (BitwiseTools.TryGetBitIndex(mask, out int index), index));

    [Fact]
    public void Colours_as_text_and_hue()
    {
        Assert.Equal("#7f0000ff", new Color(0.5f, 0, 0).ToHex());
        Assert.Equal("#ffff0000", new Color(1, 3, -1, 0).ToHex());
        // Grey has no hue, and 0 is given for it.
        Assert.Equal([0, 120, 240, 300, 0], new[] { "FF0000", "00FF00", "0000FF", "FF00FF", "808080" }.Select(c => Color.Parse(c).GetHue()));
    }

    [Theory]
    [InlineData("gamma", true, Letters.Gamma)]
    [InlineData("gamma", false, null)]
    [InlineData("Alpha, Gamma", false, Letters.Alpha | Letters.Gamma)]
    [InlineData("Delta", true, null)]
    [InlineData(null, true, null)]
    public void Names_of_choices_are_read_or_refused(string? text, bool ignoreCase, Letters? expected)
    {
        Assert.Equal(expected is not null, EnumTools.TryParse(text, ignoreCase, out Letters kind));
        // A refused text leaves Letters.None behind, the default of the enum.
        Assert.Equal(expected ?? default, kind);
    }

    /// <summary>
    /// Counting on gives Alpha 1 and Beta 2. The next would be 3, which is both of them together,
    /// so Gamma has its 4 written out.
    /// </summary>
    [Flags]
    public enum Letters { None, Alpha, Beta, Gamma = 4 }

    /// <summary>From a stream that gives a few bytes at a time, as one from the network does.</summary>
    [Theory]
    [InlineData(50, 50)]
    [InlineData(1000, 250)]
    public void Reads_what_there_is_room_for(int room, int expected)
    {
        using var packed = new MemoryStream();
        // Disposing the writer brings the last compressed bytes into packed, and leaveOpen keeps
        // packed usable for the reading that follows.
        using (var writer = new DeflateStream(packed, CompressionLevel.Fastest, leaveOpen: true)) writer.Write(new byte[250]);
        packed.Position = 0;
        // A single Read may return fewer bytes than asked for, so the helper has to go on until
        // the buffer is full or the stream ends. A buffer of 1000 gets the 250 there are, without
        // an exception.
        Assert.Equal(expected, new DeflateStream(packed, CompressionMode.Decompress).ReadBytesSafe(new byte[room]));
    }

    /// <summary>
    /// Only the last extension is cut off, and a dot in a folder's name does not count as one.
    /// </summary>
    [Theory]
    [InlineData("saves/slot.1.bin", true, "slot.1.bin")]
    [InlineData("saves/slot.1.bin", false, "slot.1")]
    [InlineData("a.b/slot", false, "slot")]
    public void File_names_stand_behind_the_last_slash(string path, bool includeExtension, string expected) =>
        Assert.Equal(expected, FileTools.GetFileName(path, includeExtension));

    [Fact]
    public void A_replaced_file_survives_under_another_name()
    {
        string folder = NewFolder().FullName, fresh = folder + "/new", old = folder + "/old", backup = folder + "/backup";
        // Each file holds its own name, so its content tells later where it has gone. The backup
        // exists beforehand and must be overwritten.
        foreach (string file in new[] { fresh, old, backup }) File.WriteAllText(file, Path.GetFileName(file));
        FileTools.Replace(fresh, old, backup);
        Assert.Equal((false, "new", "old"), (File.Exists(fresh), File.ReadAllText(old), File.ReadAllText(backup)));
    }

    [Fact]
    public void Weights_decide_how_often_an_item_is_picked()
    {
        var counts = new int[4];
        float[] weights = [1, 0, 3, -5];
        for (int i = 0; i < 4000; i++)
        {
            Assert.True(RandomTools.TryGetRandomWeightedItem([0, 1, 2, 3], item => weights[item], out int picked));
            counts[picked]++;
        }
        Assert.Equal((0, 0), (counts[1], counts[3]));
        // Weight 1 of a total of 4 gives about 1000 picks in 4000. The standard deviation is about
        // 27, so 150 either way is rarely left by chance. Zero and negative weights are out of the
        // draw.
        Assert.InRange(counts[0], 850, 1150);
        Assert.False(RandomTools.TryGetRandomWeightedItem(["a", "b"], _ => 0, out _));
        // A single item is returned without asking for its weight, or the exception would come
        // through.
        Assert.True(RandomTools.TryGetRandomWeightedItem(["a"], _ => throw new InvalidOperationException(), out _));
    }

    [Fact]
    public void Uneven_parts_add_up_and_stay_near_the_average()
    {
        for (int i = 0; i < 200; i++)
        {
            var parts = RandomTools.DivideUnevenly(10, 4, 1, 0, 5);
            Assert.Equal(10, parts.Sum(), 0.0001f);
            // The average is 10 / 4 = 2.5 and a part may stray from it by 1, so it lies between
            // 1.5 and 3.5.
            Assert.All(parts, part => Assert.InRange(part, 1.4999f, 3.5001f));
        }
        // Four parts of at most 2 reach 8 and can't add up to 10.
        Assert.Throws<ArgumentException>(() => RandomTools.DivideUnevenly(10, 4, 1, 0, 2));
    }

    /// <summary>The chaser starts 10 m behind the target, which moves along z (away from it) and x (across).</summary>
    [Theory]
    [InlineData(0, 0, 10, 1)]
    [InlineData(5, 0, 10, 2)]
    [InlineData(-10, 0, 10, 0.5)]
    [InlineData(0, 6, 10, 1.25)]
    [InlineData(12, 0, 10, -1)]
    [InlineData(0, 11, 10, -1)]
    public void Meets_a_moving_target_where_it_will_be(float away, float across, float speed, float expectedTime)
    {
        // Straight away at 5, the gap of 10 closes at 10 - 5 and takes 2 s; coming closer at 10,
        // it takes 10 / 20 s. Across at 6, 10² + (6t)² = (10t)² gives t = 1.25. A target faster
        // than the chaser, at 11 or 12, gives -1.
        var (start, velocity) = (new Vector3(0, 0, 10), new Vector3(across, 0, away));
        bool canReach = PhysicsTools.GetIntersection(Vector3.Zero, speed, start, velocity, out var direction, out var point, out float time);
        Assert.Equal(expectedTime > 0, canReach);
        Assert.Equal(expectedTime, time, 0.001f);
        // The direction carries the speed as its length and is filled in even when the target
        // can't be reached.
        Assert.Equal(speed, direction.Length(), 0.001f);
        if (canReach) Assert.True(VectorTools.Approximately(start + velocity * time, point, 0.001f));
    }

    [Fact]
    public void Forces_stop_at_the_maximum()
    {
        var max = new Vector3(12);
        Assert.Equal(new Vector3(12, 0, 0), PhysicsTools.AddForceInDirection(new(10, 0, 0), Vector3.UnitX, 5, 12));
        // On each axis the force may only fill up what is left to 12: 10 + 5 leaves room for 2,
        // and the same holds downwards.
        Assert.Equal(new Vector3(2, -2, 3), PhysicsTools.AdjustForce(false, new(5, -5, 3), new(10, -10, 0), max));
        // An axis already past the maximum, at 15, gets no more push but isn't slowed either. With
        // true, as in the next line, it is pulled back by 12 - 15 = -3.
        Assert.Equal(new Vector3(0, -3, 0), PhysicsTools.AdjustForce(false, new(1, -3, 0), new(15, 0, 0), max));
        Assert.Equal(new Vector3(-3, 0, 0), PhysicsTools.AdjustForce(true, new(1, 0, 0), new(15, 0, 0), max));
    }

    [Fact]
    public void A_layer_touches_those_of_the_table()
    {
        var thing = new SceneObject { Layer = 3 };
        PhysicsWorld.Meetings[3, 5] = false;
        // One pair was switched off in the table, so the mask is every layer except 5.
        Assert.Equal(~(LayerMask)(Layer)5, PhysicsTools.GetCollisionMask(thing));
    }

    [Fact]
    public void Only_the_first_hits_of_a_buffer_are_sorted()
    {
        var hits = new[] { 3f, 1, 2, 0 }.Select(distance => default(RayHit) with { Distance = distance }).ToArray();
        // Only three entries count as filled, so the 0 behind them stays last although it is the
        // smallest.
        PhysicsTools.SortRaycastHits(hits, 3);
        Assert.Equal([1, 2, 3, 0], hits.Select(hit => hit.Distance));
    }

    [Fact]
    public void Rotations_turn_within_limits()
    {
        var target = Maths.Rotation(0, -90, 0);
        var (none, limit) = (Quaternion.Identity, new Vector3(30));
        Assert.Equal(-20, AngleTools.GetAngles(none, QuaternionTools.RotateTowards(none, target, 20, -limit, limit)).Y, 0.01f);
        // A step of 50 would pass the limit of 30 and is held there, while the step of 20 above is
        // allowed in full.
        Assert.Equal(-30, AngleTools.GetAngles(none, QuaternionTools.RotateTowards(none, target, 50, -limit, limit)).Y, 0.01f);
        var turned = none;
        // The limit is for the whole rotation and not for one step: 400 turns of 0.1 would add up
        // to 40 degrees.
        for (int i = 0; i < 400; i++) turned = QuaternionTools.RotateTowards(turned, turned * Maths.Rotation(0, 0.1f, 0), 50, -limit, limit);
        Assert.Equal(30, AngleTools.GetAngles(none, turned).Y, 0.01f);
        // These aren't degrees: yaw and pitch fit a share of 180, as in -90 / 180 and 45 / 180,
        // while a roll of 45 gives 0.5.
        Assert.Equal(-0.5f, QuaternionTools.GetYaw(target), 0.001f);
        Assert.Equal(0.25f, QuaternionTools.GetPitch(Maths.Rotation(45, 0, 0)), 0.001f);
        Assert.Equal(0.5f, QuaternionTools.GetRoll(Maths.Rotation(0, 0, 45)), 0.001f);
    }

    [Fact]
    public void Finds_and_changes_parts_of_a_tree()
    {
        var top = SceneObject.Create("top");
        var arm = top.CreateChild("arm");
        var hand = arm.CreateChild("hand");
        Assert.Same(arm, top.CreateChild("arm", skipIfAlreadyExists: true));
        Assert.NotSame(arm, top.CreateChild("arm"));
        Assert.Same(hand.Transform, top.Transform.FindRecursive("hand"));
        top.SetLayerRecursive(5);
        Assert.Equal((Layer)5, hand.Layer);

        arm.Add<Witness>();
        arm.Add<Witness>();
        hand.Add<Witness>();
        var witnesses = new ComponentCollection<Witness>(top);
        // The second Witness on arm is not listed: the collection has one entry per object. The
        // root has none of its own, so RootComponent is null.
        Assert.Equal([arm, hand], witnesses.Components.Select(w => w.Object));
        Assert.Null(witnesses.RootComponent);

        top.Transform.DestroyChildren();
        Assert.Empty(top.Transform.Children);
    }

    [Fact]
    public void Children_are_a_collection()
    {
        var parent = SceneObject.Create("parent").Transform;
        parent.Position = Vector3.UnitX;
        var (one, two) = (SceneObject.Create("one").Transform, SceneObject.Create("two").Transform);
        // The initialiser calls Add for each entry, and null is passed over. An added child keeps
        // its place in the world although its parent stands at (1, 0, 0).
        var children = new TransformCollection(parent) { one, null, two };
        Assert.Equal([one, two], children);
        Assert.Equal(Vector3.Zero, one.Position);
        Assert.True(children.Remove(one));
        Assert.False(children.Remove(null));
        Assert.Equal([two], children);
        children.Clear();
        Assert.Empty(children);
    }

    [Fact]
    public void Listens_to_one_kind_of_event()
    {
        var element = SceneObject.Create("Button").Add<Rect>();
        int clicks = 0, drops = 0;
        var entry = element.BindEvent(UiEventKind.PointerClick, _ => clicks++);
        element.BindEvent(UiEventKind.Drop, _ => drops++);
        UiEvents.Send(element.Object, UiEventKind.PointerClick);
        element.UnbindEvent(entry);
        // Nothing is bound to Scroll, and the drop handler must outlast both calls of UnbindEvent.
        element.UnbindEvent(UiEventKind.Scroll);
        UiEvents.Send(element.Object, UiEventKind.PointerClick);
        UiEvents.Send(element.Object, UiEventKind.Drop);
        Assert.Equal((1, 1), (clicks, drops));
    }

    [Fact]
    public void Destroys_and_forgets_what_is_set()
    {
        Witness? one = SceneObject.Create("one").Add<Witness>(), none = null;
        // Kept beforehand, because Destroy sets the variable one to null.
        var destroyed = one.Object;
        SceneObjectTools.Destroy(ref one, ref none);
        Assert.Null((object?)one);
        Assert.True(destroyed.IsLeaving);
    }
}
