/*
 * Follows rounds and matches from countdown to podium and on to the next one: who may move, who
 * wins, what is reset, and what becomes of cars, props and the connection. Tests start a match
 * with a number of bots and move time on by Pass. A password makes it a match among friends, which
 * outlives its round, while a public one disconnects. State gives the state of the current match,
 * so tests that cross into the next one keep the old object to compare.
 */
using System.Numerics;
using Brakka.Garage;
using Brakka.Menus;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Networking;

namespace Tests;

public class RoundTests : MatchTest
{
    [Fact]
    public void Nobody_moves_before_go_in_any_round()
    {
        Start("Deathmatch", 3);
        // The key stays down through all three rounds, so the player's car would roll off at once
        // if the countdown didn't hold it.
        Input.Keyboard.Press(Key.W);
        foreach (string before in new[] { "the first round", "a second one", "one after a podium" })
        {
            if (before != "the first round") Round.StartRound();
            Assert.True(Round.IsCountdownInProgress, before);
            var starts = Cars.Select(car => car.Transform.Position).ToArray();
            while (Round.IsCountdownInProgress)
            {
                // Single physics steps, so that a car that jumps ahead and is put back is caught
                // as well.
                Pass(Clock.PhysicsStep);
                Assert.All(Cars.Zip(starts), pair => Assert.True(Vector3.Distance(pair.First.Transform.Position, pair.Second) < 0.3f, before));
            }
            Pass(1);
            Assert.All(Cars, car => Assert.True(car.AbsSpeedKmh > 5, $"{car.Object.Name} stands still in {before}"));
            Round.EndRound();
            Pass(0.1);
            Assert.All(Cars, car => Assert.Equal(0, car.AccelInput));
            // Leaves input switched off, as it can be after a podium. The third round must switch
            // it on again, or the cars would stand still a second after go.
            if (before == "a second one") State.IsInputEnabled = false;
        }
    }

    [Fact]
    public void The_host_can_put_a_car_somewhere_and_hold_it_there()
    {
        Start("Deathmatch", 1);
        PassUntilGo();
        Input.Keyboard.Press(Key.W);
        // The key is still down and pulls against the hold. The car is set 0.2 above the ground
        // and may settle, hence the tolerance.
        Me.Car!.FreezeMove(new(10, 0.2f, 5), Quaternion.Identity);
        Pass(2);
        Assert.True(Vector3.Distance(Me.Car.Transform.Position, new(10, 0, 5)) < 0.5f, $"it is at {Me.Car.Transform.Position}");
    }

    [Fact]
    public void A_round_ends_with_winners_and_the_next_one_owes_it_nothing()
    {
        Start("Deathmatch", 3, password: "friends");
        PassUntilGo();
        (Bots[0].Score, Bots[1].Score, Bots[2].Score) = (300, 100, 200);
        Wreck(Bots[1].Car!, Bots[0].Car!);
        Round.EndRound();
        Assert.Equal([Bots[0].Name, Bots[2].Name, Bots[1].Name], State.Winners.Select(winner => winner.Name));
        // Points that come after the whistle must not change the ranking any more.
        Bots[1].Score = 5000;
        Assert.Equal(Bots[0], State.Rankings[0]);

        Round.StartRound();
        Assert.All(State.Players.Cast<BrakkaPlayerState>(), player => Assert.Equal((0, 0), (player.Score, player.Kills)));
        // Score and kills start over with the round, but deaths are kept.
        Assert.Equal(1, Bots[1].Deaths);
        var car = Bots[1].Car;
        // Twice as long as a wrecked driver waits for his next car, so a respawn left over from
        // the last round would show.
        Pass(10);
        Assert.Same(car, Bots[1].Car); // The wreck of the last round brought no further car.
        Assert.True(NetplayManager.IsConnected && Round.IsRoundInProgress);
    }

    [Fact]
    public void What_was_hit_just_before_a_round_stands_there_all_through_it()
    {
        Start("Deathmatch", 0, password: "friends");
        PassUntilGo();
        var prop = Scenes.Active.Find<Prop>()!;
        var place = prop.Transform.Position;
        // Four metres beside the prop and heading for it at 15 m/s, so it is hit well within the
        // second that follows.
        Me.Car!.Move(place + 4 * Vector3.UnitX, Maths.Rotation(0, -90, 0));
        Me.Car.Rigidbody!.Velocity = -15 * Vector3.UnitX;
        Pass(1);
        Assert.True(Vector3.Distance(prop.Transform.Position, place) > 0.5f); // A wall throws it back.
        Round.StartRound();
        Pass(7);
        Assert.True(prop.Object.IsActive && Vector3.Distance(prop.Transform.Position, place) < 0.1f);
    }

    [Fact]
    public void What_fell_off_the_arena_is_back_in_the_next_round()
    {
        Start("Deathmatch", 0, password: "friends");
        PassUntilGo();
        var prop = Scenes.Active.Find<Prop>()!;
        var place = prop.Transform.Position;
        // Far outside and below the arena. The prop is switched off there, and the new round must
        // both switch it on and bring it home.
        prop.Transform.Position = new(300, -45, 0);
        Pass(3);
        Assert.False(prop.Object.IsActive);
        Round.StartRound();
        Pass(1);
        Assert.True(prop.Object.IsActive && Vector3.Distance(prop.Transform.Position, place) < 0.1f);
    }

    [Fact]
    public void Namesakes_with_the_same_score_have_one_order()
    {
        Start("Deathmatch", 3);
        foreach (var bot in Bots) bot.Name = "Player";
        foreach (int first in new[] { 0, 1, 2 })
        {
            // One bot gets the score before the others, a different one each time. With equal
            // names and points the order must follow NumId and not who was there first.
            Bots[first].Score = 100 * (first + 1);
            foreach (var bot in Bots) bot.Score = 100 * (first + 1);
            Assert.Equal(Bots.OrderBy(bot => bot.NumId), State.Rankings.Where(Bots.Contains));
        }
    }

    [Fact]
    public void Nobody_claims_more_than_the_highest_rank_and_one_part_of_each_kind()
    {
        Start("Deathmatch", 1);
        var profile = new MessageWriter();
        profile.Start(MessageType.PlayerProfile);
        // Values must be written in the order in which the profile is read: level, car, number of
        // parts, parts. The claimed level of four million comes out as 50, and of 500 equal
        // spoilers one remains.
        profile.WritePacked(4_000_000);
        profile.Write("CRUMB");
        profile.Write((ushort)500);
        for (int i = 0; i < 500; i++) Modification.Serialize(GarageManager.Instance.GetModificationTemplate("SPOILER_003")!, profile);
        Me.DeserializePlayerProfile(MessageReader.Of(profile.Finish()));
        Assert.Equal((50, "CRUMB"), (Me.Level, Me.CarTemplate!.Id));
        Assert.Single(Me.Modifications);
    }

    [Fact]
    public void An_idle_car_is_wrecked_when_its_time_since_go_is_over()
    {
        Start("Deathmatch", 1);
        PassUntilGo();
        double go = Clock.Time;
        StopDrivers();
        var (killed, flags) = (0.0, default(DeathFlags));
        // Notes the time since go, not since the start of the match, because the countdown must
        // not use up the contact timer. The car should be wrecked after 40 seconds, and 41 leave
        // room to see it.
        State.OnPlayerKilledEvent += (_, _, how) => (killed, flags) = (Clock.Time - go, how);
        Pass(41);
        Assert.Equal(40, killed, 0.1);
        Assert.True(flags.HasFlag(DeathFlags.ContactTimer));
        Assert.Equal($"{Bots[0].Name}'s contact timer expired!", BrakkaHudPart.Instance!.NotificationText.Text);
    }

    [Fact]
    public void A_public_game_is_over_after_its_round_but_its_cars_stay_until_the_next()
    {
        Start("Deathmatch", 2, rules: new() { TimeLimit = 6 });
        // Kept from before the end, since the mode is gone afterwards and State gives another
        // object once the next match is on.
        var (state, cars, isOver) = (State, Cars, false);
        state.OnMatchOver += () => isOver = true;
        Pass(10.5);
        Assert.True(isOver && !NetplayManager.IsConnected && !BrakkaGameMode.Instance.Exists());
        Assert.All(cars, car => Assert.True(car.Exists()));
        Assert.Equal(3, state.Winners.Count);

        state.PlayNextMatch();
        Pass(1);
        Assert.All(cars, car => Assert.False(car.Exists()));
        Assert.NotSame(state, State);
        PassUntilGo();
        Assert.Equal(3, Cars.Length);
    }

    [Fact]
    public void Friends_go_on_to_the_next_match_together()
    {
        Start("Deathmatch", 2, password: "friends", rules: new() { TimeLimit = 5 });
        var state = State;
        Pass(8);
        Assert.Equal(0, State.NextMatchTime); // Who plays alone says himself when it goes on.
        Mode.StartNextMatch();
        Pass(2);
        Assert.NotSame(state, State);
        PassUntilGo();
    }

    [Fact]
    public void Nobody_waits_for_the_next_match_of_a_host_who_has_gone()
    {
        Start("Deathmatch", 2, password: "friends");
        Round.EndRound();
        // A pending time, as if the next match were due in a minute. When the server stops it must
        // go back to 0, which means that none is coming.
        State.NextMatchTime = 60;
        Server.Instance!.Stop(DisconnectReason.ServerClosing);
        Pass(1);
        Assert.Equal(0, State.NextMatchTime);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 0)]
    public void The_rotation_goes_on_to_a_level_that_offers_something_to_play(bool isRandom, int from)
    {
        HalcyraCore.KickStart();
        // Mode 1 is what B alone offers, and Deathmatch is what must come out. From index 2 the
        // search goes past the end of the list and over A, whose mode 3 doesn't do, to B at index
        // 1. From 0, B is next.
        BrakkaSceneInfo Level(string name, params int[] modes) => DataAsset.Create<BrakkaSceneInfo>(info => (info.Name, info.SupportedGameModeIds) = (name, modes));
        var rules = new BrakkaGameRules { UseLevelRotation = true, UseRandomGameMode = isRandom, LevelRotationIndex = from };
        rules.LevelRotation.AddRange([Level("A", 3), Level("B", 1), Level("C", 8)]);
        Assert.True(rules.AdvanceLevelRotation(GameTypeManager.GetGameMode("Deathmatch"), out var level, out var mode));
        Assert.Equal("B", level.Name);
        Assert.Equal("Deathmatch", mode.Id);
        Assert.Equal(1, rules.LevelRotationIndex);
    }
}
