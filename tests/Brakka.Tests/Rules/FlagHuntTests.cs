/*
 * Follows the flag through being picked up, dropped and brought home in a match with two bots that
 * stand still. The constructor starts the match and turns the flag's events into lines of text, so
 * tests can check what happened and in which order. Cars are moved onto the flag instead of
 * driven, and wrecked through damage that equals their health.
 */
using System.Numerics;
using Brakka.Rules;
using Brakka.World;

namespace Tests;

public class FlagHuntTests : MatchTest
{
    /// <summary>
    /// The test runner makes a new instance for each test, so the list starts empty.
    /// </summary>
    readonly List<string> notices = [];

    static Flag Flag => FlagHuntGameState.Instance!.Flag!;

    /// <summary>The arrow that leads everybody to the flag but its carrier.</summary>
    static bool HasMarker => Flag.Object.Find("Marker")!.IsActive;

    public FlagHuntTests()
    {
        Start("FlagHunt", 2);
        PassUntilGo();
        StopDrivers();
        Flag.OnPickedUp += (_, car) => notices.Add($"{car.Player!.Name} has it");
        // The car may be gone when the event comes, which leaves the name blank instead of
        // failing.
        Flag.OnDropped += (_, car) => notices.Add($"{car.OrNull()?.Player!.Name} has lost it");
        Flag.OnRespawned += _ => notices.Add("back");
    }

    [Fact]
    public void Whoever_drives_into_it_has_it_and_scores_in_each_whole_second()
    {
        PutAtFlag(Me.Car!);
        Pass(0.1);
        Assert.Same(Me.Car, Flag.Carrier);
        Assert.False(HasMarker);
        Pass(3.5);
        // About 3.6 seconds have passed since the car reached the flag, and only the three whole
        // ones count.
        Assert.Equal(3 * ((FlagHuntGameMode)Mode).ScorePerSecond, Me.Score);
        Assert.True(Vector3.Distance(Me.Car!.Transform.Position, Flag.Transform.Position) < 2);
        Me.Car.TakeDamage(new() { Damage = 7, Instigator = Bots[0].Car });
        Bots[1].Car!.TakeDamage(new() { Damage = 7, Instigator = Bots[0].Car });
        // Two equal hits were dealt, one on the carrier and one on another car, but only one of
        // them may pay.
        Assert.Equal((int)MathF.Round(7 * ((FlagHuntGameMode)Mode).ScorePerDamage), Bots[0].Score);
    }

    [Fact]
    public void It_goes_over_to_who_wrecks_the_carrier()
    {
        PutAtFlag(Me.Car!);
        Pass(0.1);
        Wreck(Me.Car!, Bots[0].Car!);
        Assert.Equal([$"{Me.Name} has it", $"{Me.Name} has lost it", $"{Bots[0].Name} has it"], notices);
        Assert.Same(Bots[0].Car, Flag.Carrier);
        Assert.True(HasMarker);
    }

    /// <summary>In a public match the host has left the network before.</summary>
    [Fact]
    public void The_winner_stands_on_the_podium_without_it()
    {
        PutAtFlag(Me.Car!);
        Pass(2);
        Round.EndRound();
        Pass(6);
        Assert.True(BrakkaWorldSettings.Instance!.VictoryStage!.HasBeenActivated);
        Assert.True(Vector3.Distance(Me.Car!.Transform.Position, Flag.Transform.Position) > 5);
    }

    [Fact]
    public void Who_is_put_elsewhere_leaves_it_behind()
    {
        PutAtFlag(Me.Car!);
        Pass(0.1);
        var place = Me.Car!.Transform.Position;
        BrakkaGameState.Instance!.RequestSpawn(Me.ControllerId, isBot: false);
        Pass(0.2);
        Assert.True(Vector3.Distance(Me.Car.Transform.Position, place) > 10);
        Assert.False(Flag.IsCarried);
        Assert.True(Vector3.Distance(Flag.Transform.Position, place) < 5);
    }

    [Fact]
    public void A_lost_one_lies_where_it_fell_and_goes_home_after_a_while()
    {
        var home = Flag.Transform.Position;
        PutAtFlag(Me.Car!);
        Pass(0.1);
        Me.Car!.Move(new(30, 0, 5), Quaternion.Identity);
        Pass(0.1);
        Wreck(Me.Car, null);
        // The two waits bracket the return: after 4 seconds the flag must still lie near the
        // wreck, after 11 it must be home.
        Pass(4);
        Assert.False(Flag.IsCarried);
        Assert.InRange(Flag.Transform.Position.Y, -0.1f, 2);
        Assert.True(Vector3.Distance(Flag.Transform.Position, new(30, 0, 5)) < 8);
        Pass(7);
        Assert.True(Vector3.Distance(Flag.Transform.Position, home) < 0.1f);
        Assert.Equal("back", notices[^1]);
    }

    static void PutAtFlag(BrakkaCar car) => car.Move(Flag.Transform.Position, Quaternion.Identity);
}
