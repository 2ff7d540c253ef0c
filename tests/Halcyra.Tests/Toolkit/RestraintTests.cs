/*
 * Checks that Restraint.Time keeps Clock.TimeScale at the lowest value held, and gives back the
 * scale set underneath once the last holder has let go.
 */
namespace Tests.Toolkit;

public class RestraintTests : CoreTest
{
    [Fact]
    public void The_lowest_counts_and_the_last_one_brings_back_what_was_set_below()
    {
        object slow = new(), stopped = new();
        Restraint.Time.Hold(slow, 0.2f);
        Restraint.Time.Hold(stopped);
        Assert.Equal(0, Clock.TimeScale);
        // Comes while the clock is held, so the 2 shows only after both have released.
        Console.Submit("timescale 2");
        Restraint.Time.Release(stopped);
        Assert.Equal(0.2f, Clock.TimeScale);
        // A second release by the same holder must not undo the hold of slow.
        Restraint.Time.Release(stopped);
        Restraint.Time.Release(slow);
        Assert.Equal(2, Clock.TimeScale);
    }

    [Fact]
    public void Whoever_is_destroyed_has_let_go()
    {
        HalcyraCore.KickStart();
        var holder = SceneObject.Create("Holder");
        Restraint.Time.Hold(holder);
        holder.Destroy();
        FrameLoop.Step(0.02);
        FrameLoop.Step(0.02);
        Assert.Equal(1, Clock.TimeScale);
    }
}
