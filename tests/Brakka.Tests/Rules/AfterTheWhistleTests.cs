/*
 * Follows a match from the end of the round through the podium, the reward cards and the garage to
 * the next round. The tests set scores by hand with the drivers stopped, so the winner is known,
 * and go on by pressing the buttons of the menus. Watch steps single frames and fails when the
 * view leaps while the screen is visible; the other tests let time pass and look at cars, menus,
 * camera and rankings.
 */
using System.Numerics;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.World;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Drawing;

namespace Tests;

/// <summary>From the whistle over the winner, the podium and the cards to the next match.</summary>
public class AfterTheWhistleTests : MatchTest
{
    /// <summary>In metres a frame: more than any camera that one can follow with one's eyes.</summary>
    const float Jump = 2;

    /// <summary>
    /// Where the camera was a frame ago. It has to be set to Eye before Watch whenever time has
    /// passed unwatched.
    /// </summary>
    Vector3 seenFrom;

    /// <summary>The camera changes hands four times.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_view_jumps_only_in_the_dark(bool winnerLeaves)
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        StopDrivers();
        Bots[0].Score = 500;
        Pass(1);
        seenFrom = Eye;
        Round.EndRound();
        Watch(1);
        if (winnerLeaves) NetplayManager.Instance.KickPlayer(Bots[0]);
        Watch(8);
        Click<VictoryStageMenu>(menu => menu.ContinueButton);
        Watch(2);
        Pass(13);
        // The camera moved during the 13 unwatched seconds, and the first frame of Watch would
        // take that for a jump.
        seenFrom = Eye;
        Click<MatchSummaryMenu>(menu => menu.EarningsDisplay.ContinueButton);
        Watch(2);
        Assert.IsType<GarageMenu>(MenuManager.TopMenu);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void The_car_of_a_winner_who_leaves_stays_on_the_podium_until_the_next_round(int secondsAfterTheWhistle)
    {
        Start("Deathmatch", 2, password: "friends");
        PassUntilGo();
        StopDrivers();
        var (winner, car) = (Bots[0], Bots[0].Car!);
        winner.Score = 500;
        Round.EndRound();
        Pass(secondsAfterTheWhistle);
        NetplayManager.Instance.KickPlayer(winner);
        // Whenever the winner leaves, the check comes 7 seconds after the whistle.
        Pass(7 - secondsAfterTheWhistle);
        var place = BrakkaWorldSettings.Instance!.VictoryStage!.Platforms[0].SpawnPoint;
        Assert.True(car.Exists() && Vector3.Distance(car.Transform.Position, place.Position) < 1);
        // Only the new round may clear away a car whose player has gone.
        Round.StartRound();
        Pass(0.1);
        Assert.False(car.Exists());
    }

    [Theory]
    [InlineData("the podium")]
    [InlineData("the cards")]
    [InlineData("the garage")]
    public void The_next_round_takes_everybody_along_and_drops_the_old_cards(string place)
    {
        Start("Deathmatch", 1, password: "friends");
        PassUntilGo();
        Round.EndRound();
        Pass(8);
        // The clicks build on each other: the way to the garage leads through the cards.
        if (place != "the podium") Click<VictoryStageMenu>(menu => menu.ContinueButton);
        Pass(8);
        if (place == "the garage") Click<MatchSummaryMenu>(menu => menu.EarningsDisplay.ContinueButton);
        Pass(1);
        Round.StartRound();
        Pass(1);
        Assert.Null(MenuManager.TopMenu.OrNull());
        Assert.False(PlayerProfileBar.Instance.Exists());
        Assert.Empty(RewardStorage.Rewards);
        Assert.True(Me.Controller!.PlayerCameraManager!.IsControllingCamera);
        // Near the car but not inside it: the camera is back behind the player and no longer at
        // the podium or garage.
        Assert.InRange(Vector3.Distance(Eye, Me.Car!.Transform.Position), 1, 12);
    }

    /// <summary>The last challenges are told to the host when the places are taken.</summary>
    [Fact]
    public void Points_after_the_whistle_leave_the_result_in_order()
    {
        Start("Deathmatch", 3, password: "friends");
        PassUntilGo();
        StopDrivers();
        (Bots[0].Score, Bots[1].Score) = (300, 290);
        Round.EndRound();
        // This makes 390, more than the winner has, but the ranked score stays at the 290 of the
        // whistle.
        Bots[1].Score += 100;
        Pass(8);
        var shown = State.Rankings.Select(player => player.RankedScore).ToArray();
        Assert.Equal([300, 290], shown[..2]);
        Assert.Equal(shown.OrderDescending(), shown);
        Round.StartRound();
        Bots[1].Score = 7;
        // Once a round runs again, the ranked score follows the score.
        Assert.Equal(7, Bots[1].RankedScore);
    }

    static Vector3 Eye => Camera.Main!.Transform.Position;

    /// <summary>
    /// IsType asks for exactly this menu, so a click also checks that the sequence has got this
    /// far.
    /// </summary>
    static void Click<T>(Func<T, HcButton> button) where T : Menu => button(Assert.IsType<T>(MenuManager.TopMenu)).Press();

    void Watch(double seconds)
    {
        for (double end = Clock.Time + seconds; Clock.Time < end;)
        {
            FrameLoop.Step(Clock.PhysicsStep);
            float way = Vector3.Distance(Eye, seenFrom);
            // From 95 percent of black the screen counts as dark, and the camera may go anywhere.
            if (way > Jump && ScreenFade.Instance!.CanvasGroup.Alpha < 0.95f) Assert.Fail($"{way:0.0} m with {MenuManager.TopMenu.OrNull()?.Name} open, from {seenFrom:0} to {Eye:0}");
            // Updated in the dark too, so that a hidden jump is not held against the first visible
            // frame.
            seenFrom = Eye;
        }
    }
}
