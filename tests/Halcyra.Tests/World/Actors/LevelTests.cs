/*
 * Checks the settings a scene brings along, and the triggers that keep track of pawns in a volume.
 * Volume makes a trigger box of 4 m around the origin, MakePawn a body with a collider at each
 * end, and Put moves that body and lets some time pass so that the physics notices. The trigger
 * tests log the events for entering and leaving, and compare the log with the list of pawns and
 * their health.
 */
using System.Numerics;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Physics;

namespace Tests.World;

public sealed class LapSettings : GameModeWorldSettings
{
    public int Laps;
}

/// <summary>What a level knows about itself, and its hazards.</summary>
public class LevelTests : HostTest
{
    [Fact]
    public void The_settings_of_a_scene_are_found_and_forgotten_with_it()
    {
        Assert.False(WorldSettings.Instance.Exists());
        Mount(("Assets/Levels/Bay.xml", """
            <Object>
              <Object name="World"> <WorldSettings SpawnPointsRoot="#Starts" GameModeSettingsRoot="#Modes" /> </Object>
              <Object name="Starts"> <Object name="A" /> <Object name="B" /> </Object>
              <Object name="Modes"> <Object> <LapSettings Laps="2" /> </Object> <Object> <LapSettings Laps="3" /> </Object> <Object /> </Object>
            </Object>
            """));
        Scenes.Load("Bay");
        Pass(0.1);
        WorldSettings settings = WorldSettings.Instance!;
        Assert.Equal(["A", "B"], settings.SpawnPoints.Select(point => point.Name));
        // Two of the three mode objects carry LapSettings and the later one counts; the empty one
        // behind it changes nothing.
        Assert.Equal(3, settings.GetGameModeSettings<LapSettings>()!.Laps);
        settings.Object.Destroy();
        Pass(0.02);
        Assert.False(WorldSettings.Instance.Exists());
        Assert.Empty(Complaints);
    }

    static T Volume<T>() where T : PawnTrigger, new()
    {
        SceneObject volume = SceneObject.Create("Volume");
        volume.Add<BoxCollider>().Size = new(4);
        volume.Get<BoxCollider>()!.IsTrigger = true;
        return volume.Add<T>();
    }

    /// <summary>With a collider at each end, four metres apart.</summary>
    static Pawn MakePawn(Vector3 position)
    {
        SceneObject made = SceneObject.Create("Pawn");
        made.Transform.Position = position;
        // Without gravity the pawn stays where a test puts it.
        made.Add<RigidBody>().UsesGravity = false;
        foreach (int end in new[] { -2, 2 })
        {
            SceneObject part = SceneObject.Create("End", made.Transform);
            part.Transform.LocalPosition = new(end, 0, 0);
            part.Add<SphereCollider>().Radius = 0.5f;
        }
        return made.Add<Pawn>();
    }

    static void Put(Pawn pawn, float x)
    {
        pawn.Transform.Position = new(x, 0, 0);
        Pass(0.06);
    }

    [Fact]
    public void A_pawn_is_inside_until_its_last_collider_has_left()
    {
        var trigger = Volume<PawnTrigger>();
        var told = new List<string>();
        trigger.OnPawnEntered += _ => told.Add("in");
        trigger.OnPawnLeft += _ => told.Add("out");
        Pawn pawn = MakePawn(new(10, 0, 0));
        // The box reaches from -2 to 2. At 3 the colliders stand at 1 and 5, so one is inside; at
        // 0 they stand at -2 and 2 and both reach in; at -3 the other one is left, at -1. So "in"
        // must come once, and "out" only at -10.
        Put(pawn, 3);
        Put(pawn, 0);
        Assert.Equal(2, trigger.GetPawnCount(pawn));
        Put(pawn, -3);
        Assert.Equal(["in"], told);
        Put(pawn, -10);
        Assert.Equal(["in", "out"], told);
        Put(pawn, 0);
        // Destroyed while inside, the pawn must still be reported as gone and leave the list.
        pawn.Object.Destroy();
        Pass(0.04);
        Assert.Equal(["in", "out", "in", "out"], told);
        Assert.Empty(trigger.Pawns);
    }

    [Theory]
    [InlineData("object")]
    [InlineData("component")]
    public void A_hazard_that_is_switched_off_lets_everybody_go(string what)
    {
        var trigger = Volume<DamageTrigger>();
        Pawn pawn = MakePawn(default);
        var told = new List<string>();
        trigger.OnPawnEntered += _ => told.Add("in");
        trigger.OnPawnLeft += _ => told.Add("out");
        for (int i = 0; i < 3; i++)
        {
            int before = pawn.Health;
            Pass(0.5);
            // The pawn hasn't moved since the trigger was switched off, so switching it on again
            // must find it without a new crossing of the border.
            Assert.Equal([pawn], trigger.Pawns);
            Assert.True(pawn.Health < before);
            Switch(false);
            before = pawn.Health;
            Pass(0.5);
            Assert.Empty(trigger.Pawns);
            Assert.Equal(before, pawn.Health);
            // Moved away while the trigger is off in the last round, so switching it on must find
            // nobody and log no further "in".
            if (i == 2) Put(pawn, 10);
            Switch(true);
        }
        int left = pawn.Health;
        Pass(1);
        Assert.Empty(trigger.Pawns);
        Assert.Equal(left, pawn.Health);
        Assert.Equal(["in", "out", "in", "out", "in", "out"], told);

        void Switch(bool isOn)
        {
            if (what == "object") trigger.Object.IsActive = isOn;
            else trigger.IsEnabled = isOn;
        }
    }

    /// <summary>
    /// 10 per second in steps of 0.25 s is 2.5 a step, which comes down to 2 whole points. In 1.05
    /// s four steps fit, so 92 is left. The instant kill takes everything with its first hurt, and
    /// the dead aren't hurt again.
    /// </summary>
    [Theory]
    [InlineData(false, 0.25f, 10, 100 - 4 * 2)]
    [InlineData(true, 0.1f, 10, 0)]
    public void A_hazard_hurts_again_and_again(bool instaKill, float interval, float perSecond, int left)
    {
        var trigger = Volume<DamageTrigger>();
        (trigger.InstaKill, trigger.TickInterval, trigger.DamagePerSecond) = (instaKill, interval, perSecond);
        Pawn pawn = MakePawn(default);
        int hurts = 0;
        pawn.OnDamaged += _ => hurts++;
        Pass(1.05);
        Assert.Equal(left, pawn.Health);
        Assert.Equal(instaKill ? 1 : 4, hurts);
    }
}
