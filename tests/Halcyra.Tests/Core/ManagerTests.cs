/*
 * Checks how managers are created, found, replaced and removed as scenes change. The managers
 * write each step they take to the static Steps, and Steps.Taken returns and clears that record,
 * so each question covers only what happened since the last. Harbour lives for the whole run and
 * Ship for one scene, and each asks for the other while waking, which makes the order of creation
 * visible.
 */
namespace Tests.Core;

public class ManagerTests : CoreTest
{
    public ManagerTests()
    {
        // The record is static, so steps left by an earlier test are thrown away first.
        Steps.Taken();
        Mount(("EngineAssets/Managers/Harbour.xml", "<Object><Harbour /></Object>"),
            ("EngineAssets/Managers/Ship.xml", "<Object><Ship /></Object>"),
            ("Assets/Levels/Bay.xml", "<Object><Object><Sailor /></Object></Object>"));
    }

    [Fact]
    public void Each_step_is_taken_once_although_managers_need_each_other()
    {
        HalcyraCore.KickStart();
        // Harbour asks for Ship before its own waking ends, and Ship then finds the half-woken
        // Harbour instead of making a second one. Ship therefore finishes its scene step first.
        Assert.Equal("harbour-awake ship-awake ship-scene harbour-scene", Steps.Taken());
        Pass(0.1);
        Assert.Equal("harbour-start", Steps.Taken());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_scene_object_that_asks_first_finds_the_managers_of_its_own_scene()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
        Steps.Taken();
        // The second visit starts with a Ship made during the first, so replacement must work more
        // than once.
        for (int visit = 0; visit < 2; visit++)
        {
            var old = Ship.Instance;
            Scenes.Load("Bay");
            Pass(0.1);
            // Sailor asks for Harbour first, which has long been awake and only takes its scene
            // step. That wakes a new Ship in Bay, and only then does Sailor go on.
            Assert.Equal("harbour-scene ship-awake ship-scene sailor on-Bay", Steps.Taken());
            Assert.False(old.Exists());
            Assert.True(Ship.Instance.Exists());
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_manager_of_the_game_takes_the_place_of_the_one_it_derives_from()
    {
        Mount(("Assets/Managers/GrandHarbour.xml", "<Object><GrandHarbour /></Object>"));
        HalcyraCore.KickStart();
        Assert.IsType<GrandHarbour>(Harbour.Instance);
        // The steps are noted by the inherited methods. Each appears once, so the base manager is
        // not created beside the derived one.
        Assert.Equal("harbour-awake ship-awake ship-scene harbour-scene", Steps.Taken());
    }

    [Fact]
    public void A_manager_that_fails_is_tried_again_by_the_core_only()
    {
        Mount(("Assets/Managers/Wreck.xml", "<Object><Wreck /></Object>"));
        HalcyraCore.KickStart();
        // The exception from AwakeManager is reported once, and the instance is still there
        // afterwards.
        Assert.True(Wreck.Instance.Exists());
        Assert.Equal("wreck-awake", Steps.Taken().Split(' ')[^1]);
        Assert.Contains("leaking", Assert.Single(Complaints));
    }

    [Fact]
    public void A_manager_of_the_run_that_stands_in_a_scene_outlives_it()
    {
        Mount(("Assets/Levels/Cape.xml", """<Object> <Object name="Managers"> <Object> <Wreck /> </Object> </Object> </Object>"""));
        HalcyraCore.KickStart();
        // No prefab of Wreck lies in a Managers folder here, so only the scene can supply one.
        Assert.False(Wreck.Instance.Exists());
        Scenes.Load("Cape");
        Pass(0.1);
        var found = Wreck.Instance;
        Scenes.Load("Bay");
        Pass(0.1);
        Assert.True(found.Exists());
        Assert.Same(found, Wreck.Instance);
    }

    [Fact]
    public void Managers_can_come_and_go_while_the_program_runs()
    {
        Mount(("Assets/Extra/GrandHarbour.xml", "<Object><GrandHarbour /></Object>"));
        HalcyraCore.KickStart();
        // The Extra folder is not searched at start, so the manager appears only when it is loaded
        // by hand.
        var template = ResourcesManager.Load<GrandHarbour>("Extra/GrandHarbour")!;
        var core = HalcyraCore.Instance;
        core.LoadManager(template);
        // A second load of the same type is refused with a complaint.
        core.LoadManager(template);
        Assert.Contains("already exists in the scene as \"GrandHarbour\"", Assert.Single(Complaints));
        var made = HalcyraCore.GetManager<GrandHarbour>()!;
        Assert.True(made.HasInitialized);
        Assert.True(core.RemoveManager(typeof(GrandHarbour)));
        Assert.False(core.RemoveManager(typeof(GrandHarbour)));
        Assert.False(HalcyraCore.GetManager<GrandHarbour>().Exists());
        // Removal ends the registration but leaves the instance fit to be registered again.
        core.AddManager(made);
        Assert.Same(made, HalcyraCore.GetManager<GrandHarbour>());
    }

    [Fact]
    public void A_duplicate_in_a_scene_leaves_the_real_one_registered()
    {
        Mount(("Assets/Levels/Port.xml", """
            <Object>
              <Object name="Managers"> <Object name="Spare"> <Harbour /> </Object> <Object> <Ship /> </Object> </Object>
            </Object>
            """));
        HalcyraCore.KickStart();
        var real = Harbour.Instance;
        Scenes.Load("Port");
        Pass(0.1);
        Assert.Contains("Ignoring manager instance \"Spare\"", Complaints[0]);
        // Leaving the scene takes the spare away with it. Its removal must not clear the
        // registration of the real one.
        Scenes.Load("Bay");
        Pass(0.1);
        Assert.Same(real, Harbour.Instance);
    }
}
