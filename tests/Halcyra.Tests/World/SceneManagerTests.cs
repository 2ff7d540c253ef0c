/*
 * Drives SceneManager through scene changes over mounted level files and compares the order in
 * which its events arrive. The constructor mounts the files, starts the core and subscribes to the
 * manager's own events, while Watched subscribes to those of one command. Both write into the same
 * list of steps, so a test can compare a whole change as one joined string. Nothing moves on by
 * itself: after asking for a change, a test calls Pass to let game time go by.
 */
using Halcyra.Sessions;
using Halcyra.World;

namespace Tests.World;

public class SceneManagerTests : CoreTest
{
    readonly List<string> steps = [];

    public SceneManagerTests()
    {
        // Bay has both a level and a record, Nameless only a level: it can be loaded, but no
        // SceneInfo exists for it.
        Mount(("Assets/Levels/Bay.xml", """<Object name="Bay" />"""), ("Assets/Scenes/Bay.xml", """<SceneInfo NumId="900" FileName="Bay" />"""),
            ("Assets/Levels/Nameless.xml", "<Object />"));
        HalcyraCore.KickStart();
        SceneManager.OnActiveSceneChanged += info => steps.Add($"in {info.FileName}");
        SceneManager.OnScenePreActivation += info => steps.Add($"before {info.FileName}");
    }

    SceneLoadCommand Watched(SceneLoadCommand command)
    {
        command.OnSceneLoadStarted += _ => steps.Add("started");
        command.OnSceneLoadFinished += _ => steps.Add("finished");
        command.OnSceneActivated += _ => steps.Add("activated");
        command.OnSceneChangeFinished += _ => steps.Add("changed");
        return command;
    }

    SceneInfo Bay => SceneManager.Instance.GetSceneInfo(900)!;

    [Fact]
    public void A_change_leads_through_the_transition_scene_step_by_step()
    {
        // Paused beforehand, so that the last but one assertion shows that the change lifts the
        // pause.
        HalcyraCore.IsPaused = true;
        SceneManager.Instance.LoadScene(Watched(new(Bay)));
        Pass(0.5);
        Assert.Equal("in Transition, started, finished, before Bay, activated, in Bay, changed", string.Join(", ", steps));
        Assert.Equal(Bay, SceneManager.Instance.ActiveSceneInfo);
        Assert.False(HalcyraCore.IsPaused);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_mode_that_a_record_names_and_nobody_knows_is_told()
    {
        var modes = SceneObject.Create("Modes").Add<GameTypeManager>();
        // The new database holds no modes, so the 7 below matches nothing.
        modes.GameModeDatabase = new();
        HalcyraCore.Instance.AddManager(modes);
        Bay.SupportedGameModeIds = [7];
        Pass(0.1);
        Assert.Contains("[Scene Management] Found unknown supported game mode \"7\" in scene info \"Bay\".", Complaints);
    }

    [Fact]
    public void A_scene_that_is_ready_can_be_held_back()
    {
        // Without the transition scene, "in Transition" is missing from the steps, and without
        // activation they stop at "finished".
        var command = Watched(new(Bay) { UseTransitionScene = false, AutoActivateScene = false });
        SceneManager.Instance.LoadScene(command);
        Pass(0.5);
        Assert.Equal("started, finished", string.Join(", ", steps));
        // Setting the flag on the running command releases it: HasSceneBeenActivated must be true
        // before any more time passes.
        command.AutoActivateScene = true;
        Assert.True(command.HasSceneBeenActivated);
        Pass(0.5);
        Assert.Equal("started, finished, before Bay, activated, in Bay, changed", string.Join(", ", steps));
    }

    [Fact]
    public void A_scene_can_come_at_once_and_beside_the_others()
    {
        var before = Scenes.Active;
        // Loaded at once, the scene is announced before "finished", not after it. Being additive,
        // it does not become the active one, so "in Bay" is missing and its root joins those of
        // the scene before.
        SceneManager.Instance.LoadScene(Watched(new(Bay) { UseTransitionScene = false, LoadAsynchronously = false, LoadSceneMode = LoadSceneMode.Additive }));
        Pass(0.5);
        Assert.Equal("started, before Bay, finished, activated, changed", string.Join(", ", steps));
        Assert.Same(before, Scenes.Active);
        Assert.Contains(before.Roots, root => root.Name == "Bay");
    }

    [Fact]
    public void The_console_changes_scenes_with_and_without_a_record()
    {
        Console.Submit("scene_change");
        Console.Submit("scene_change Nameless");
        Pass(0.5);
        Assert.Equal("Nameless", Scenes.Active.Name);
        Assert.False(SceneManager.Instance.ActiveSceneInfo.Exists());
        // Two commands have run by now, and Assert.Single also fails if they complained more than
        // once together.
        Assert.Contains("Could not find scene info", Assert.Single(Complaints));
        Console.Submit("scene_change Bay");
        Pass(0.5);
        // A reloaded scene has the same name, so only its id tells it from the first.
        int first = Scenes.Active.Id;
        Console.Submit("scene_reload");
        Pass(0.5);
        // Nameless has left no step, since the list begins with the change to Bay.
        Assert.Equal("in Transition, before Bay, in Bay, in Transition, before Bay, in Bay", string.Join(", ", steps));
        Assert.NotEqual(first, Scenes.Active.Id);
        // The second reload comes in the middle of the first, while the transition scene is
        // active, and must still end in Bay.
        Console.Submit("scene_reload");
        while (!SceneManager.Instance.IsInTransitionScene) Pass(0.02);
        Console.Submit("scene_reload");
        Pass(0.5);
        Assert.Equal("Bay", Scenes.Active.Name);
    }
}
