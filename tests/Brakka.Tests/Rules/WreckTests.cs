/*
 * Plays short matches and checks who is credited when a car is wrecked or hit. Each test starts a
 * mode, waits for the go, then wrecks or damages cars directly and reads the counters of players
 * and teams. Time is moved on by hand with Pass, so the limits of credit and respawn can be tried
 * exactly.
 */
using Brakka.Garage;
using Brakka.Rules;

namespace Tests;

public class WreckTests : MatchTest
{
    [Fact]
    public void A_wreck_counts_once()
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        StopDrivers();
        // With scores for challenges off, the bot's score can be compared with WreckScore alone.
        Mode.ChallengesAddScore = false;
        int announced = 0;
        State.OnPlayerKilledEvent += (_, _, _) => announced++;
        var wreck = Me.Car!;
        Wreck(wreck, Bots[0].Car!);
        Pass(0.1);
        Assert.Equal((1, 1, 1), (Bots[0].Kills, Me.Deaths, announced));
        Assert.Equal(((DeathmatchGameMode)Mode).WreckScore, Bots[0].Score);
        // Just after the wreck the player still holds the broken car; five seconds later he must
        // have another one that is alive.
        Assert.Same(wreck, Me.Car);
        Pass(5);
        Assert.NotSame(wreck, Me.Car);
        Assert.True(Me.Car!.IsAlive);
    }

    /// <summary>The car hits a wall and breaks; before that, something happened to it.</summary>
    [Theory]
    [InlineData("hit", 3.0, true)]
    [InlineData("hit", 3.1, false)]
    [InlineData("hit by somebody who has left", 1.0, false)]
    [InlineData("hit by a wreck", 1.0, false)]
    [InlineData("predicted hit", 1.0, false)]
    [InlineData("nothing", 1.0, false)]
    public void Who_drove_a_car_into_its_end_gets_the_credit(string before, double secondsAgo, bool isCredited)
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        StopDrivers();
        var (rammer, car) = (Bots[0], Me.Car!);
        if (before == "hit by a wreck") Wreck(rammer.Car!, null);
        // One point of damage only names the rammer as instigator; the wreck itself comes later
        // and names nobody. A hit 3.0 seconds old still earns the kill, one of 3.1 no longer.
        if (before != "nothing") car.TakeDamage(new() { Damage = 1, Instigator = rammer.Car, IsSimulation = before == "predicted hit" });
        if (before == "hit by somebody who has left") Mode.Server.DisconnectPlayer(rammer, default);
        Pass(secondsAgo);
        Wreck(car, null);
        Assert.Equal(isCredited ? 1 : 0, rammer.Kills);
        Assert.Equal(1, Me.Deaths);
    }

    [Fact]
    public void Team_mates_neither_hurt_nor_score()
    {
        Start("TeamDeathmatch", 3);
        PassUntilGo();
        var mate = Bots.First(bot => bot.Team == Me.Team);
        var opponent = Bots.First(bot => bot.Team != Me.Team);
        // Assert.Single fails on none as well as on two, so a body must carry exactly the colour
        // of its team.
        Assert.All([Me, mate, opponent], player => Assert.Equal(player.Team!.SkinColorModification, Assert.Single(player.Car!.Body!.Modifications.OfType<SkinColorModification>())));
        Me.Car!.TakeDamage(new() { Damage = 20, Instigator = mate.Car });
        Assert.Equal((Me.Car.MaxHealth, 0), (Me.Car.Health, mate.Score));
        Wreck(Me.Car, opponent.Car!);
        Assert.Equal((1, 0), (opponent.Team!.Score, Me.Team!.Score));
        Assert.Equal(2, Me.Team.Players.Count);
    }
}
