/*
 * Loads each scene marked as a level and checks that cars can start there and that nothing moves
 * on its own. Spawn points are measured with physics queries first. Then the loose bodies are
 * watched for two seconds of game time. Both checks look at whichever scene is active, so they
 * have to follow its loading.
 */
using System.Numerics;
using Brakka.Rules;
using Halcyra.World;
using Runtime.Physics;

namespace Tests;

public class LevelTests : RuntimeTest
{
    /// <summary>Managers have roots of their own.</summary>
    static SceneObject Level => Scenes.Active.Roots.First(root => root.Find("SpawnPoints").Exists());

    [Fact]
    public void Every_arena_is_at_rest_and_has_room_for_its_cars()
    {
        foreach (string name in Assets.All<SceneInfo>().Where(info => info.SceneType == SceneType.Level).Select(info => info.FileName))
        {
            Scenes.Load(name);
            Pass(0.1);
            CheckSpawnPoints(name, Level.Find("SpawnPoints")!.Transform.Children);
            CheckLooseThings(name);
        }
    }

    static void CheckSpawnPoints(string level, IReadOnlyList<Transform> points)
    {
        bool isForOne = Level.GetInChildren<BowlingWorldSettings>().Exists();
        // A bowling level may have a single spawn point, other levels need at least 8, and 12 is
        // the limit for both.
        Assert.InRange(points.Count, isForOne ? 1 : 8, 12);
        var near = new Collider[8];
        float room = Level.GetInChildren<RaceWorldSettings>().Exists() ? 6 : 12; // Racers start in rows.
        foreach (var point in points)
        {
            string place = $"{level}, spawn point at {point.Position}";
            // The sphere's centre is 2.6 above the point and its radius 2.5, so it ends 0.1 above
            // the point and flat ground does not count as an obstacle.
            Assert.True(PhysicsWorld.OverlapSphere(point.Position + new Vector3(0, 2.6f, 0), 2.5f, near) == 0, $"{place}: something stands there");
            // The ray starts 1 above the point and is 1.8 long, so the ground may lie at most 0.8
            // below the point.
            Assert.True(PhysicsWorld.RayCast(point.Position + Vector3.UnitY, -Vector3.UnitY, out _, 1.8f), $"{place}: no ground is below");
            Assert.False(PhysicsWorld.RayCast(point.Position + Vector3.UnitY, point.Forward, out _, 12), $"{place}: it faces a wall");
            Assert.True(points.All(other => other == point || Vector3.Distance(other.Position, point.Position) >= room), $"{place}: too near to another");
        }
    }

    /// <summary>What overlaps something would be thrown out of it.</summary>
    static void CheckLooseThings(string level)
    {
        var bodies = new List<RigidBody>();
        Level.GetAll(bodies);
        bodies.RemoveAll(body => body.Get<BowlingBall>().Exists()); // It rolls down its chute.
        // Positions and bodies are matched by index, so bodies have to be removed from the list
        // before this copy is made.
        var before = bodies.ConvertAll(body => body.Transform.Position);
        Pass(2);
        for (int i = 0; i < bodies.Count; i++)
            Assert.True(Vector3.Distance(before[i], bodies[i].Transform.Position) < 0.1f, $"{level}: {bodies[i].Name} at {before[i]} moves by itself");
    }
}
