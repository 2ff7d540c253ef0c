using System.Numerics;
using Brakka.World;
using Halcyra.World;

namespace Tests;

public sealed class ArenaTests : MatchTest
{
    /// <summary>Metres from the middle to beyond each fence.</summary>
    public static TheoryData<string, string, float, float> Arenas => new()
    {
        { "ParkingLot1-Day", "Deathmatch", 72, 72 }, { "ScrapYard1-Day", "Deathmatch", 84, 84 }, { "Quarry1-Day", "Deathmatch", 86, 86 },
        { "Sumo1-Day", "Sumo", 60, 60 }, { "Race1-Day", "Race", 210, 150 },
    };

    [Theory, MemberData(nameof(Arenas))]
    public void WhoeverIsThrownOutGetsAnotherCar(string arena, string mode, float east, float north)
    {
        Start(mode, bots: 1, arena);
        PassUntilGo();
        StopDrivers();
        foreach (var place in (Vector3[])[new(east, 3, 0), new(-east, 3, 0), new(0, 3, north), new(0, 3, -north)])
        {
            Me.Car!.Move(place, Quaternion.Identity);
            Pass(9);
            Assert.True(Me.Car!.IsAlive);
            var at = Me.Car!.Transform.Position;
            Assert.True(MathF.Abs(at.X) < east && MathF.Abs(at.Z) < north && at.Y > -3, $"the car lies at {at}");
        }
    }

    [Theory, MemberData(nameof(Arenas))]
    public void StartsStandOnTheGroundApartFromEachOther(string arena, string mode, float east, float north)
    {
        Start(mode, bots: 0, arena);
        var starts = WorldSettings.Instance!.SpawnPoints;
        Assert.True(starts.Count >= 8 && east > 0 && north > 0);
        foreach (var start in starts)
        {
            Assert.True(Runtime.Physics.PhysicsWorld.RayCast(start.Position + Vector3.UnitY, -Vector3.UnitY, out var hit, 2), $"no ground below {start.Position}");
            Assert.InRange(hit.Point.Y - start.Position.Y, -0.8f, 0.3f);
            Assert.All(starts.Where(other => other != start), other => Assert.True(Vector3.Distance(other.Position, start.Position) > 6));
        }
    }
}
