using static Tests.Witness;

namespace Tests;

public class LifecycleTests : RuntimeTest
{
    public LifecycleTests() => Reset();

    [Fact]
    public void Each_callback_has_its_place_in_the_frame_and_parents_come_first()
    {
        var parent = SceneObject.Instantiate(Template("P", Template("A"), Template("B")));
        Saw("P.create A.create B.create P.on A.on B.on");
        FrameLoop.Step(0.01);
        Saw("P.start A.start B.start P.tick A.tick B.tick P.late A.late B.late");
        parent.Destroy();
        FrameLoop.Step(0.01);
        Saw("P.tick A.tick B.tick P.late A.late B.late P.off A.off B.off P.removed A.removed B.removed");
    }

    [Fact]
    public void A_row_switched_off_in_its_lists_creation_serves_as_a_template()
    {
        Do = (callback, it) => { if (callback == "List.create") it.Find("Row")!.IsActive = false; };
        var list = SceneObject.Instantiate(Template("List", Template("Row", Template("Text"))));
        var copy = SceneObject.Instantiate(list.Find("Row")!, list.Transform);
        Saw("List.create List.on");
        copy.IsActive = true;
        Saw("Row.create Text.create Row.on Text.on");
        list.Find("Row")!.Destroy();
        Assert.Same(copy, list.Find("Row"));
        FrameLoop.Step(0.01);
        Saw("List.start Row.start Text.start List.tick Row.tick Text.tick List.late Row.late Text.late");
    }

    [Fact]
    public void What_a_tick_makes_starts_at_once_and_ticks_in_the_next_frame()
    {
        Do = (callback, _) => { if (callback == "Old.tick") SceneObject.Instantiate(Template("New")); };
        SceneObject.Instantiate(Template("Old"));
        FrameLoop.Step(0.01);
        Saw("Old.create Old.on Old.start Old.tick New.create New.on New.start Old.late New.late");
        Reset();
        FrameLoop.Step(0.01);
        Saw("Old.tick New.tick Old.late New.late");
    }

    [Fact]
    public void A_destroyed_object_works_until_the_end_of_the_frame_but_is_no_longer_found()
    {
        var parent = SceneObject.Instantiate(Template("P", Template("A")));
        var child = parent.Find("A")!;
        child.Destroy();
        Assert.Null(parent.Find("A"));
        Assert.Empty(parent.Transform.Children);
        Assert.True(child.Exists());
        Assert.Same(parent.Transform, child.Transform.Parent);
        FrameLoop.Step(0.01);
        Assert.False(child.Exists());
        Assert.False(child.Transform.Exists());
    }

    [Fact]
    public void What_is_made_below_a_dying_object_dies_with_it()
    {
        var parent = SceneObject.Instantiate(Template("P"));
        FrameLoop.Step(0.01);
        Reset();
        Do = (callback, it) => { if (callback == "P.off") SceneObject.Instantiate(Template("New"), it.Transform); };
        parent.Destroy();
        FrameLoop.Step(0.01);
        FrameLoop.Step(0.01);
        Saw("P.tick P.late P.off New.create New.on P.removed New.off New.removed");
    }

    [Fact]
    public void A_pass_survives_errors_and_changes_of_the_tree()
    {
        foreach (string name in (string[])["A", "B", "C", "D"]) SceneObject.Instantiate(Template(name));
        FrameLoop.Step(0.01);
        Reset();
        Do = (callback, it) =>
        {
            if (callback == "A.tick") throw new InvalidOperationException("on purpose");
            if (callback == "B.tick") it.IsActive = false;
            if (callback == "C.tick") it.Transform.SetParent(SceneObject.Create("New parent").Transform);
        };
        FrameLoop.Step(0.01);
        Saw("A.tick B.tick B.off C.tick D.tick A.late C.late D.late");
        Assert.Contains("on purpose", Assert.Single(Complaints));
    }

    [Fact]
    public void A_delay_counts_scaled_time_and_changes_nothing_before()
    {
        var parent = SceneObject.Create("P");
        var child = SceneObject.Create("A", parent.Transform);
        child.Destroy(0.05f);
        Clock.TimeScale = 0;
        Pass(0.1);
        Clock.TimeScale = 1;
        Pass(0.04);
        Assert.Same(child, parent.Find("A"));
        Pass(0.04);
        Assert.False(child.Exists());
    }

    [Fact]
    public void A_class_may_tick_before_older_ones_and_bring_others_along()
    {
        SceneObject.Instantiate(Template("Old"));
        var early = SceneObject.Create("Early").Add<EarlyBird>();
        Assert.Equal([typeof(Witness), typeof(EarlyBird)], ComponentsOf(early.Object).Select(c => c.GetType()));
        Reset();
        string order = "";
        Do = (callback, it) => order += callback == "Old.tick" ? "old " : "";
        early.OnTick = () => order += "early ";
        FrameLoop.Step(0.01);
        Assert.Equal("early old ", order);
    }

    [Fact]
    public void Quitting_is_told_before_anything_is_removed()
    {
        SceneObject.Instantiate(Template("A")).KeepForever();
        FrameLoop.Step(0.01);
        Reset();
        App.Quitting += () => Assert.True(App.IsQuitting);
        App.ShutDown();
        Saw("A.quit A.off A.removed");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_message_reaches_every_component_that_knows_its_name()
    {
        var sent = SceneObject.Create("A");
        var receivers = new[] { sent.Add<Receiver>(), sent.Add<Receiver>() };
        sent.Send("Nobody");
        sent.Send("Take", "bump");
        sent.Send("Clap", "unheard");
        Assert.All(receivers, receiver => Assert.Equal("bump clap ", receiver.Heard));
        Assert.Empty(Complaints);
    }

    static List<Component> ComponentsOf(SceneObject owner)
    {
        var found = new List<Component>();
        owner.GetOwn(found);
        return found;
    }
}

[TickPlace(-5), Needs(typeof(Witness))]
public sealed class EarlyBird : Component
{
    public Action OnTick = () => { };
    protected override void Tick() => OnTick();
}

public sealed class Receiver : Component
{
    public string Heard = "";
    public void Take(string text) => Heard += text + " ";
    public void Take(string text, int times) => throw new InvalidOperationException();
    public void Clap() => Heard += "clap ";
}
