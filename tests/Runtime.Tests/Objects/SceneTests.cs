using static Tests.Witness;

namespace Tests;

public class SceneTests : RuntimeTest
{
    public SceneTests()
    {
        Reset();
        var folder = NewFolder();
        Directory.CreateDirectory(Path.Combine(folder.FullName, "Assets/Levels"));
        foreach (string name in (string[])["One", "Two"])
            File.WriteAllText(Path.Combine(folder.FullName, $"Assets/Levels/Test-{name}.xml"), $"""<Object name="{name}"><Witness /></Object>""");
        Assets.Mount(folder.FullName);
    }

    [Fact]
    public void Three_changes_each_remove_the_old_scene_before_the_new_one_is_created()
    {
        SceneObject.Create("Manager").KeepForever();
        Scenes.Loaded += scene => Assert.Equal((scene, 1), (Scenes.Active, scene.Roots.Count));
        Scenes.Load("Test-One");
        Saw("");
        FrameLoop.Step(0.01);
        Saw("One.create One.on One.start One.tick One.late");
        int first = Scenes.Active.Id;

        Scenes.Load("Test-Two");
        FrameLoop.Step(0.01);
        Saw("One.off One.removed Two.create Two.on Two.start Two.tick Two.late");

        Scenes.Load("Test-One");
        FrameLoop.Step(0.01);
        Saw("Two.off Two.removed One.create One.on One.start One.tick One.late");
        Assert.NotEqual(first, Scenes.Active.Id);
        Assert.Equal("Manager", Assert.Single(Scenes.Lasting.Roots).Name);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_scene_that_leads_on_at_once_still_gets_its_frame()
    {
        Do = (callback, _) => { if (callback == "One.create") Scenes.Load("Test-Two"); };
        Scenes.Load("Test-One");
        FrameLoop.Step(0.01);
        Saw("One.create One.on One.start One.tick One.late");
        FrameLoop.Step(0.01);
        Saw("One.off One.removed Two.create Two.on Two.start Two.tick Two.late");
    }

    [Fact]
    public void A_background_load_waits_until_it_may_activate()
    {
        var load = Scenes.LoadInBackground("Test-One");
        FrameLoop.Step(0.01);
        FrameLoop.Step(0.01);
        Assert.Equal((SceneLoad.ReadyAt, false), (load.Progress, load.IsDone));
        Saw("");
        load.MayActivate = true;
        FrameLoop.Step(0.01);
        Assert.Equal((1f, true, "Test-One"), (load.Progress, load.IsDone, Scenes.Active.Name));
    }

    [Fact]
    public void A_scene_that_is_missing_leaves_the_old_one_alone()
    {
        Scenes.Load("Test-One");
        FrameLoop.Step(0.01);
        var load = Scenes.Load("Test-Three");
        FrameLoop.Step(0.01);
        Assert.Equal(("Test-One", true), (Scenes.Active.Name, load.IsDone));
        Assert.Contains("Test-Three", Assert.Single(Complaints));
    }
}
