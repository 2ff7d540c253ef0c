using System.Numerics;
using Brakka.Bots;
using Brakka.Rules;
using Brakka.World;

namespace Tests.Bots;

/// <summary>One bot, and me: I stand still and am what it wants.</summary>
public sealed class DriverTests : MatchTest
{
    BrakkaCar Driven => Bots[0].Car!;

    /// <summary>Nose against the fence, in a corner, with the prey behind: it has to turn round, not to push.</summary>
    [Theory]
    [InlineData(57, 57, 45)]
    [InlineData(-57, 57, -90)]
    [InlineData(0, -57, 180)]
    public void Gets_out_of_a_corner_by_itself(float x, float z, float heading)
    {
        Begin("ParkingLot1-Day", me: default, new(x, 0.1f, z), heading);
        bool wasHelped = false;
        Driven.OnRepositioned += _ => wasHelped = true;
        Pass(7);
        Assert.True(Vector3.Distance(Driven.Transform.Position, new(x, 0, z)) > 12, $"it is at {Driven.Transform.Position}");
        Assert.False(wasHelped);
    }

    /// <summary>I stand behind the crusher's pit, whose rails have a gap towards the bot.</summary>
    [Fact]
    public void Goes_round_a_pit()
    {
        Begin("ScrapYard1-Day", me: new(44, 0.1f, 60), new(44, 0.1f, 10), heading: 0);
        Pass(12);
        Assert.Equal(0, Bots[0].Deaths);
    }

    /// <summary>Who doesn't brake for them bounces from wall to wall.</summary>
    [Fact]
    public void Races_round_the_bends()
    {
        Start("Race", 1, "Race1-Day");
        PassUntilGo();
        float hardest = 0;
        Driven.OnHit += hit => hardest = Math.Max(hardest, MathF.Abs(Vector3.Dot(hit.Velocity, hit.FirstContactPoint.Normal)));
        Pass(35);
        Assert.True(((RacePlayerState)Bots[0]).CheckpointsPassed >= 5, $"it is at {Driven.Transform.Position}");
        Assert.InRange(hardest, 0, 5);
    }

    [Fact]
    public void Goes_for_who_has_hurt_it_most()
    {
        Start("Deathmatch", 3);
        PassUntilGo();
        var handler = ((BrakkaAiPlayer)((BrakkaPlayerController)Bots[0].Controller!).AiPlayer!).ThreatHandler;
        Driven.TakeDamage(new() { Damage = 12, Instigator = Bots[1].Car });
        Driven.TakeDamage(new() { Damage = 30, Instigator = Me.Car });
        Pass(1.1);
        Assert.Same(Me, handler.Aggro);
        Assert.DoesNotContain(handler.Threats, threat => threat.Target == Bots[0]);
    }

    /// <summary>So that a carrier can shake off who is close behind him, but not drive away from all.</summary>
    [Theory]
    [InlineData(52, true)]
    [InlineData(30, false)]
    public void Burns_nitro_for_a_flag_that_is_far_away(float metres, bool isBurning)
    {
        Start("FlagHunt", 1);
        PassUntilGo();
        Me.Car!.Move(FlagHuntGameState.Instance!.Flag!.Transform.Position, Quaternion.Identity);
        Pass(0.1);
        Me.Car.Move(new(25, 0.1f, 30), Quaternion.Identity);
        Driven.Move(new(25, 0.1f, 30 - metres), Quaternion.Identity);
        Pass(0.5);
        Assert.Equal(isBurning, Driven.NitroInput > 0);
    }

    void Begin(string arena, Vector3 me, Vector3 bot, float heading)
    {
        Start("Deathmatch", 1, arena);
        PassUntilGo();
        Me.Car!.Move(me, Quaternion.Identity);
        Driven.Move(bot, Maths.Rotation(0, heading, 0));
    }
}
