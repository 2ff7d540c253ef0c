/*
 * Puts the player's car outside all four sides of several arenas, one after the other, and checks
 * nine seconds later that a living car lies inside the given distances and no deeper than -3.
 */
using System.Numerics;

namespace Tests;

public sealed class ArenaTests : MatchTest
{
    /// <param name="east">Metres from the middle to beyond the fence.</param>
    [Theory]
    [InlineData("ParkingLot1-Day", "Deathmatch", 72, 72)]
    [InlineData("ScrapYard1-Day", "Deathmatch", 84, 84)]
    [InlineData("Quarry1-Day", "Deathmatch", 86, 86)]
    [InlineData("Sumo1-Day", "Sumo", 60, 60)]
    [InlineData("Race1-Day", "Race", 210, 150)]
    public void Whoever_is_thrown_out_gets_another_car(string arena, string mode, float east, float north)
    {
        Start(mode, bots: 1, arena);
        PassUntilGo();
        StopDrivers();
        foreach (var place in (Vector3[])[new(east, 3, 0), new(-east, 3, 0), new(0, 3, north), new(0, 3, -north)])
        {
            // Me.Car is read afresh after the wait, since another car may have taken this one's
            // place.
            Me.Car!.Move(place, Quaternion.Identity);
            Pass(9);
            Assert.True(Me.Car!.IsAlive);
            var at = Me.Car!.Transform.Position;
            Assert.True(MathF.Abs(at.X) < east && MathF.Abs(at.Z) < north && at.Y > -3, $"the car lies at {at}");
        }
    }
}
