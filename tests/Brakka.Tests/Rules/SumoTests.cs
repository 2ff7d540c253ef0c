/*
 * Checks who is credited when a car falls off the plate. The constructor starts a sumo match with
 * two stopped bots and no points for challenges, so scores come from edge wrecks alone. Cars are
 * then set beyond the edge at -6 and fall past KillY at -8.
 */
using System.Numerics;
using Brakka.Rules;

namespace Tests;

public class SumoTests : MatchTest
{
    public SumoTests()
    {
        MountPlate("""<Object> <SumoWorldSettings KillY="-8" /> </Object>""");
        Start("Sumo", 2, "Plate");
        PassUntilGo();
        StopDrivers();
        Mode.ChallengesAddScore = false;
    }

    [Theory]
    [InlineData(4.5, 1)]
    [InlineData(5.5, 0)]
    public void A_shove_counts_without_a_dent_as_long_as_it_lasts_and_five_seconds_more(double secondsAgo, int kills)
    {
        var (pushed, pusher) = (Me.Car!, Bots[0].Car!);
        // The distance between the two centres that leaves a gap of 0.4 between the bumpers. At
        // 2.2 m/s the pusher closes it in under 0.2 seconds.
        float apart = pusher.Model!.Bounds.Max.Z - pushed.Model!.Bounds.Min.Z + 0.4f;
        pusher.Move(pushed.Transform.Position - apart * Vector3.UnitZ, Quaternion.Identity);
        pusher.Rigidbody!.Velocity = 2.2f * Vector3.UnitZ; // Too slow to hurt.
        Pass(0.4);
        Assert.Same(pusher, pushed.RecentHitInstigator);
        pusher.Move(new(20, 0, 0), Quaternion.Identity);
        // The fall takes part of the 1.3 seconds below, so they are taken off here. The wreck thus
        // comes within five seconds of the shove in the first case and after them in the second.
        Pass(secondsAgo - 1.3);
        pushed.Move(new(0, -6, 60), Quaternion.Identity);
        Pass(1.3);
        Assert.Equal((1, kills * ((SumoGameMode)Mode).EdgeWreckScore, kills), (Me.Deaths, Bots[0].Score, Bots[0].Kills));
    }

    [Fact]
    public void Who_has_gone_down_too_wins_nothing_and_a_wreck_falls_once()
    {
        Me.Car!.RememberHit(Bots[0].Car!);
        Wreck(Bots[0].Car!, null);
        Me.Car.Move(new(0, -6, 60), Quaternion.Identity);
        Pass(3);
        Assert.Equal((1, 0, 0), (Me.Deaths, Bots[0].Kills, Bots[0].Score));
    }
}
