/*
 * Tests what a trigger tells its listener about the colliders inside it. The constructor makes a
 * trigger 4 m wide with a VolumeWitness for each test, which then moves, switches or destroys
 * things and lets steps pass. The witness writes a sign to Log for each enter and exit, so that a
 * whole history can be compared as one string.
 */
using Runtime.Physics;

namespace Tests.Physics;

public class VolumeTests : PhysicsTest
{
    readonly VolumeWitness volume;

    public VolumeTests()
    {
        var box = Solid(default, new(4, 4, 4));
        box.IsTrigger = true;
        volume = box.Object.Add<VolumeWitness>();
    }

    [Fact]
    public void Passing_through_is_told_as_enter_stay_and_exit()
    {
        var box = Floating(new(0, 0, -5));
        box.Velocity = new(0, 0, 10);
        Pass(1);
        Assert.Equal("+-", volume.Log);
        // The box touches the trigger for 5 m of its way, which at 10 m/s is 0.5 s or 25 steps;
        // the edges may cost one or two.
        Assert.InRange(volume.Stayed, 23, 25);
        Assert.Equal(5, box.Position.Z, 0.01f);
    }

    [Fact]
    public void Who_comes_in_at_the_same_time_is_told_in_the_same_order_on_every_run()
    {
        volume.Get<BoxCollider>()!.Size = new(40, 4, 40);
        // The factor 5 shuffles the places: the first boxes stand at -16, -1, 14 and -7. An order
        // by place would thus differ from the order of creation.
        var boxes = Enumerable.Range(0, 12).Select(i => Floating(new(i * 5 % 12 * 3 - 16, 0, -25))).ToList();
        foreach (var box in boxes) box.Velocity = new(0, 0, 10);
        Pass(1);
        // Nothing has been removed from the set, so it lists its entries in the order in which
        // they came.
        Assert.Equal([.. boxes.Select(box => box.Get<Collider>()!)], volume.Inside.ToArray());
    }

    [Theory]
    [InlineData("destroy")]
    [InlineData("switch off")]
    [InlineData("disable collider")]
    [InlineData("other layer")]
    public void What_vanishes_inside_leaves_in_the_next_step_and_is_still_the_same_key(string deed)
    {
        var box = Floating(default);
        Pass(0.1);
        Assert.Single(volume.Inside);
        if (deed == "destroy") box.Object.Destroy();
        if (deed == "switch off") box.Object.IsActive = false;
        if (deed == "disable collider") box.Get<Collider>()!.IsEnabled = false;
        if (deed == "other layer") (box.Object.Layer, PhysicsWorld.Meetings[0, 9]) = (9, false);
        Pass(0.04);
        Assert.Empty(volume.Inside);
        // A destroyed collider must still be found in the hash set, or the exit would be written
        // as "?".
        Assert.Equal("+-", volume.Log);
    }

    [Fact]
    public void Sleeping_and_kinematic_bodies_are_seen_and_a_trigger_switched_on_again_tells_who_is_inside()
    {
        var still = Floating(new(0, 0, 1));
        var moved = Floating(new(0, 0, -1));
        moved.IsKinematic = true;
        Pass(3);
        Assert.True(still.IsAsleep);
        volume.Object.IsActive = false;
        Pass(0.1);
        // Emptied by hand, so that the count below comes only from the enters after switching on.
        volume.Inside.Clear();
        volume.Object.IsActive = true;
        Pass(0.02);
        Assert.Equal(2, volume.Inside.Count);
    }

    /// <summary>First in the middle of the news, when one has come in and the other is about to.</summary>
    [Fact]
    public void Whoever_is_inside_leaves_when_the_box_alone_is_switched_off()
    {
        var box = volume.Get<BoxCollider>()!;
        Floating(new(1, 0, 0));
        Floating(new(-1, 0, 0));
        // The first enter switches the box off: that one gets its exit, and the second is never
        // told at all.
        volume.Do = _ => box.IsEnabled = false;
        Pass(0.1);
        Assert.Equal("+-", volume.Log);

        volume.Do = _ => { };
        box.IsEnabled = true;
        Pass(0.1);
        // Off and on again between two steps must still be noticed, as two exits and two enters.
        box.IsEnabled = false;
        box.IsEnabled = true;
        Pass(0.1);
        box.IsTrigger = false;
        Pass(0.1);
        // By turns: the callback's case, switching on, off and on at once, and ceasing to be a
        // trigger.
        Assert.Equal("+-" + "++" + "--++" + "--", volume.Log);
    }

    /// <summary>Or counters would go wrong: no exit without an enter.</summary>
    [Fact]
    public void What_an_earlier_callback_switched_off_neither_enters_nor_leaves()
    {
        var (one, other) = (Floating(new(1, 0, 0)), Floating(new(-1, 0, 0)));
        // Works whichever of the two comes first: the one told switches off the one still waiting.
        volume.Do = entering => (entering.Body == one ? other : one).Object.IsActive = false;
        Pass(0.1);
        Assert.Equal("+", volume.Log);
    }

    sealed class VolumeWitness : Component, IVolumeListener
    {
        public readonly HashSet<Collider> Inside = [];
        public Action<Collider> Do = _ => { };
        public string Log = "";
        public int Stayed;

        public void OnVolumeEnter(Collider other)
        {
            // A second enter without an exit gives "?", as does an exit without an enter, and no
            // expected log contains that sign.
            Log += Inside.Add(other) ? "+" : "?";
            Do(other);
        }

        public void OnVolumeStay(Collider other) => Stayed++;

        public void OnVolumeExit(Collider other) => Log += Inside.Remove(other) ? "-" : "?";
    }
}
