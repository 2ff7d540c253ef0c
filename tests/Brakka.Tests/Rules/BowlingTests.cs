/*
 * Plays bowling matches without bots, by simulated keys or gamepad where the controls matter and
 * by tipping pins over where the score does. The scoring tests start a match, end turns through
 * KnockOver, wait for the summary menu with PassBreak and compare the profile with what it held
 * before. Others follow the slowed time while a throw is being aimed, the steps of the guide and
 * the ads. Waiting is done in bounded loops, so what fails to happen ends in a failed check and
 * not in a hang.
 */
using System.Numerics;
using Brakka.Commerce;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Commerce;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Drawing;
using Runtime.Ui;

namespace Tests;

/// <summary>Bowls by keys, or knocks pins over by hand where only the count matters.</summary>
public class BowlingTests : MatchTest
{
    /// <summary>
    /// These two hide the general ones of MatchTest to give the bowling types. Round and Me still
    /// go through the general State there, because static members are bound where they are written.
    /// </summary>
    static new BowlingGameMode Mode => BowlingGameMode.Instance!;
    static new BowlingGameState State => BowlingGameState.Instance!;
    static IReadOnlyList<BowlingPin> Pins => Mode.PinMachine.Pins;
    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;

    static void StartBowling()
    {
        Start("Bowling", 0, "Bowling1-Day");
        PassUntilGo();
        Pass(0.1);
    }

    /// <summary>So many more fall over, and the turn ends.</summary>
    static void KnockOver(int count)
    {
        // Counts from the pins still standing, so 7 and then 3 clear all ten. ToList settles the
        // choice before the first pin turns, and the short pass lets the game run with the pins
        // down before the turn is ended.
        foreach (var pin in Pins.Where(pin => !pin.HasFallenOver).Take(count).ToList()) pin.Transform.Rotation = Maths.Rotation(90, 0, 0);
        Pass(0.05);
        Mode.DisqualifyPlayer();
    }

    [Fact]
    public void A_throw_by_keys_takes_pins_and_leads_to_the_next_one()
    {
        StartBowling();
        Input.Keyboard.Press(Key.W);
        // At most ten seconds of driving; a car that stops short fails at the checks below.
        for (int i = 0; i < 500 && State.LocalCar!.Transform.Position.Z < -13; i++) Pass(0.02);
        Input.Keyboard.Press(Key.E);
        Pass(0.1);
        Assert.True(State.LocalCar!.DriverEjector!.IsPickingAngle);
        Assert.Equal(0.25f, Clock.TimeScale);
        for (int i = 0; i < 500 && State.LocalCar.DriverEjector.CurrentPickingAngle < 12; i++) Pass(0.02);
        Input.Keyboard.Release(Key.E);
        Pass(0.1);
        Assert.Equal(1, Clock.TimeScale);
        // The throw hands the player over from the car to the ragdoll, and the distance shows that
        // the camera went along.
        var driver = Assert.IsType<DriverRagdoll>(Me.Controller!.Pawn);
        Assert.InRange(Vector3.Distance(Camera.Main!.Transform.Position, driver.Torso.Position), 2, 20);
        Assert.True(BowlingHudPart.Instance!.DriverKeys.IsActive);
        for (int i = 0; i < 1000 && !Round.HasRoundEnded; i++) Pass(0.02);
        Assert.False(BowlingHudPart.Instance.DriverKeys.IsActive);
        Assert.InRange(State.TotalFallenPins, 1, 10);
        Pass(5);
        Assert.Empty(Complaints);
    }

    /// <summary>Pins pay ten points each, a strike twenty and a spare ten more, and each cleared round in a row a tenth. Half of it all is dollars.</summary>
    [Fact]
    public void A_strike_a_spare_and_an_open_round_are_paid_and_counted_once_each()
    {
        StartBowling();
        int matches = Profile.MatchesPlayed;
        // Both cleared rounds come to 132: the strike as (100 + 20) * 1.1, the spare as (100 + 10)
        // * 1.2, being the second cleared round in a row. The open one brings 6 * 10 = 60 and
        // breaks the row.
        foreach (var (turns, result, score, cards) in new[]
        {
            (new[] { 10 }, BowlingSpecialResult.Strike, 132, 4), ([7, 3], BowlingSpecialResult.Spare, 132, 4), ([4, 2], BowlingSpecialResult.None, 60, 2),
        })
        {
            var (xp, dollars) = (TotalXp, Profile.GetCurrencyAmount(CurrencyType.Soft));
            for (int turn = 0; turn < turns.Length; turn++)
            {
                Assert.Single(State.Pawns);
                // Fallen pins must be cleared away between turns: after the 7 of the spare, 3 are
                // active.
                Assert.Equal(10 - turns.Take(turn).Sum(), Pins.Count(pin => pin.Object.IsActive));
                KnockOver(turns[turn]);
                Assert.Equal(turns[turn], State.Round.Turns[turn].FallenPins);
                // Between turns the wait must reach until the next pawn is there, which the head
                // of the loop checks; after the last turn only the result is needed.
                Pass(turn == turns.Length - 1 ? 3.1 : 4.5);
            }
            Assert.Equal((result, score), (State.Turn.SpecialResult, State.Round.TotalScore));
            PassBreak();
            Assert.Empty(State.Pawns);
            int special = State.Scoreboard.GetSpecialScore(result);
            // The tuple is evaluated from left to right, so ++matches raises the count for both
            // places: a round counts as played and as won, even an open one. This needs a profile
            // that starts with as many matches won as played.
            Assert.Equal((score + special + 10 * turns.Sum(), score / 2, ++matches, matches),
                (TotalXp - xp, Profile.GetCurrencyAmount(CurrencyType.Soft) - dollars, Profile.MatchesPlayed, Profile.MatchesWon));
            Assert.Equal(cards, ((MatchSummaryMenu)MenuManager.TopMenu!).RewardDisplay.Panels.Count);
            Round.StartRound();
            Pass(0.5);
        }
        Assert.Equal(3 + 1, State.Round.Number);
        Assert.Equal(0, State.Scoreboard.PinClearStreak);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Twenty_rounds_are_counted_and_leave_nothing_behind()
    {
        StartBowling();
        var objects = new List<int>();
        int dollars = Profile.GetCurrencyAmount(CurrencyType.Soft), earned = 0;
        int xp = TotalXp, due = 0;
        for (int round = 0; round < 20; round++)
        {
            KnockOver(10);
            Pass(3.1);
            PassBreak();
            earned += State.Scoreboard.LastSoftCurrencyEarnings;
            // Experience is the score, the special score and ten for each pin. It is compared in
            // each round, the dollars only after the last.
            due += State.Round.TotalScore + State.Scoreboard.GetSpecialScore(BowlingSpecialResult.Strike) + 10 * 10;
            Assert.Equal((4, xp + due), (((MatchSummaryMenu)MenuManager.TopMenu!).RewardDisplay.Panels.Count, TotalXp));
            Round.StartRound();
            Pass(1);
            objects.Add(Scenes.Active.Roots.Sum(CountObjects));
        }
        Assert.Equal((20, 20, dollars + earned), (Profile.MatchesPlayed, Profile.MatchesWon, Profile.GetCurrencyAmount(CurrencyType.Soft)));
        // Twenty tenths would make 2, so 0.5 shows that the bonus for the row is capped.
        Assert.Equal((20, 0.5f), (State.Scoreboard.PinClearStreak, State.Scoreboard.GetClearStreakMultiplier()));
        // The samples are 18 rounds apart, so a single object left behind per round would show as
        // 18 more.
        Assert.Equal(objects[1], objects[^1]);
        Assert.Single(State.Pawns);
    }

    static int CountObjects(SceneObject at) => 1 + at.Transform.Children.Sum(child => CountObjects(child.Object));

    /// <summary>From the car on the stage to the pins, without ever touching the mouse.</summary>
    [Theory]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void The_main_menu_leads_to_the_lane_by(string device)
    {
        HalcyraCore.KickStart();
        SceneManager.Instance.LoadMainMenuScene();
        // Whatever menu comes before the main menu is confirmed; while there is none, only time
        // passes.
        for (int i = 0; i < 40 && MenuManager.TopMenu is not MainMenu; Pass(0.5), i++)
            if (MenuManager.TopMenu.Exists()) Press(device, Key.Return, 0);
        Pass(1);
        var menu = (MainMenu)MenuManager.TopMenu!;
        for (int i = 0; i < 3; i++) Press(device, Key.UpArrow, 11);
        Assert.Equal(menu.BowlingButton.Object, EventSystem.Current!.Selected);
        Press(device, Key.Return, 0);
        Pass(0.3);
        Assert.Equal(menu.BowlingConfirmationMessage.YesButton.Object, EventSystem.Current!.Selected);
        Press(device, Key.Return, 0);
        // The order matters: State has no instance to read from until the first condition holds.
        PassUntil(() => BowlingGameState.Instance.Exists() && State.LocalCar.Exists());
        Assert.False(menu.Exists() && menu.BowlingNewLabel.IsActive);
    }

    /// <summary>
    /// Holds the key, or its counterpart on the first pad, for a moment before letting go, so that
    /// the game can run with it down.
    /// </summary>
    static void Press(string device, Key key, int button)
    {
        if (device == "keys") Input.Keyboard.Press(key);
        else Input.Pads[0].Buttons.Press(button);
        Pass(0.04);
        if (device == "keys") Input.Keyboard.Release(key);
        else Input.Pads[0].Buttons.Release(button);
        Pass(0.1);
    }

    /// <summary>Whatever ends a turn in which the driver still holds on.</summary>
    [Theory]
    [InlineData("the ditch")]
    [InlineData("a wreck")]
    [InlineData("the clock")]
    [InlineData("the main menu")]
    public void Time_runs_again_after(string end)
    {
        StartBowling();
        // E is never let go here, so time must return to normal through the end of the turn alone.
        Input.Keyboard.Press(Key.E);
        Pass(0.1);
        Assert.Equal(0.25f, Clock.TimeScale);
        switch (end)
        {
            case "the ditch": State.LocalCar!.Move(new(0, -5, 10), Quaternion.Identity); break;
            case "a wreck": State.LocalCar!.Die(); break;
            case "the clock": Round.EndRound(); break;
            case "the main menu": NetplayManager.Disconnect(); break;
        }
        Pass(1);
        Assert.Equal(1, Clock.TimeScale);
        // After a disconnect the state may be gone, and Round cannot be read without it; hence the
        // check for existence first.
        Assert.True(!State.Exists() || Round.HasRoundEnded);
    }

    [Fact]
    public void Nobody_is_thrown_from_behind_a_menu()
    {
        StartBowling();
        Input.Keyboard.Press(Key.E);
        Pass(0.1);
        Halcyra.Core.Console.Submit("pause");
        Pass(0.1);
        // The key is let go while the menu is open, and closing the menu must not make up for it
        // with a throw.
        Input.Keyboard.Release(Key.E);
        Pass(0.1);
        MenuManager.TopMenu!.PressBack();
        Pass(0.5);
        Assert.True(State.LocalCar.Exists());
        Assert.Equal(1, Clock.TimeScale);
    }

    [Fact]
    public void The_guide_leads_through_the_first_throw_and_never_comes_back()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
        // The guide can only be looked up once the game is running, hence the early KickStart,
        // though Start calls it again.
        TutorialManager.GetTutorial("BOWLING")!.SetCompleted(false, saveProfile: false);
        Start("Bowling", 0, "Bowling1-Day");
        Assert.True(State.IsTutorialActive);
        Answer("STEP_001", "Yes");
        foreach (string step in new[] { "STEP_002", "STEP_003", "STEP_005" }) Answer(step, step == "STEP_005" ? "Let's do it!" : "Next");
        Input.Keyboard.Press(Key.W);
        foreach (string step in new[] { "STEP_006", "STEP_007", "STEP_008" }) Answer(step, "Next");
        WaitFor("STEP_009");
        Pass(2);
        // Checked before E is pressed: the guide has stopped time and locked the ejector by now.
        Assert.Equal((0, false), (Clock.TimeScale, State.LocalCar!.DriverEjector!.IsEnabled));
        Input.Keyboard.Press(Key.E);
        PassUntil(() => State.LocalCar!.DriverEjector.CurrentPickingAngle > 14);
        Input.Keyboard.Release(Key.E);
        Answer("STEP_010", "Got it!");
        Answer("STEP_011", "Finish tutorial");
        Pass(1);
        Assert.Equal(1, Clock.TimeScale);
        Assert.False(TutorialManager.IsTutorialInProgress || State.IsTutorialActive);
        Assert.True(Round.HasTimeLimit && TutorialManager.GetTutorial("BOWLING")!.HasBeenCompleted());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_guide_who_was_sent_away_lets_the_player_bowl_and_never_comes_back()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
        TutorialManager.GetTutorial("BOWLING")!.SetCompleted(false, saveProfile: false);
        Start("Bowling", 0, "Bowling1-Day");
        Answer("STEP_001", "No");
        Pass(1);
        Assert.Equal((1, false), (Clock.TimeScale, TutorialManager.IsTutorialInProgress));
        Assert.True(Round.HasTimeLimit && State.LocalCar!.DriverEjector!.IsEnabled);
        NetplayManager.Disconnect();
        Pass(2);
        // The second match shows that a refusal counts for good, not just for the match in which
        // it was given.
        StartBowling();
        Pass(3);
        Assert.False(State.IsTutorialActive || TutorialManager.IsTutorialInProgress);
        Assert.Empty(Complaints);
    }

    /// <summary>The network has an ad ready, and then fails to show it, or tells of it long after the game has gone on.</summary>
    [Theory]
    [InlineData("play", 0)]
    [InlineData("play", 1)]
    [InlineData("refuse", 0)]
    [InlineData("throw", 0)]
    [InlineData("hang", 0)]
    public void The_cards_come_once_whatever_becomes_of_the_ad(string answer, int secondsLate)
    {
        PlayWithAds();
        HalcyraCore.KickStart();
        BrakkaAdManager.Instance.PrivacySettings.RequirePersonalizationChoice = false;
        StartBowling();
        var placement = BrakkaAdManager.Instance.DefaultAdPlacements.Main!;
        for (int i = 0; i < 500 && !placement.CanShow(); i++) PassSlowly();
        Assert.True(placement.CanShow());
        Assert.True(OfferModule.Instance!.TryCreateOffer(out _)); // The next one would come much later, and not instead of the ad.
        Halcyra.Core.Console.Submit($"ads_answer {answer}");
        Halcyra.Core.Console.Submit($"ads_delay {secondsLate}");
        KnockOver(10);
        int cards = 0;
        bool wereThere = false, wasAdTaken = false;
        for (int i = 0; i < 1000; i++)
        {
            // With a delay of 1 this sleeps 1.5 real seconds, so the late answer falls into the
            // remaining 200 steps.
            if (i == 800) Thread.Sleep(TimeSpan.FromSeconds(secondsLate * 1.5)); // The network's clock is the real one.
            PassSlowly();
            bool areThere = MenuManager.TopMenu is MatchSummaryMenu;
            // Counts the moments at which the menu appears, so cards that close and come again
            // would make 2.
            if (areThere && !wereThere) cards++;
            wereThere = areThere;
            wasAdTaken |= BrakkaAdManager.Instance.IsShowingInterstitial;
        }
        // Set back before the checks, so that a failed one does not leave the setting to later
        // runs.
        Halcyra.Core.Console.Submit("ads_answer play"); // The network remembers it from run to run.
        Halcyra.Core.Console.Submit("ads_delay 0");
        Assert.Equal((true, 1, true, 1), (wasAdTaken, cards, wereThere, Profile.MatchesPlayed));
        Assert.Equal(1, Restraint.Sound.Value);
    }

    /// <summary>Leaves other threads time to answer.</summary>
    static void PassSlowly()
    {
        Pass(0.02);
        Thread.Sleep(1);
    }

    static void Answer(string step, string answer)
    {
        WaitFor(step);
        // The text must match exactly; otherwise the failure lists what the box does offer.
        var button = TutorialStep.MessageBox!.Buttons.FirstOrDefault(button => button.Text!.Text == answer);
        Assert.True(button.Exists(), $"{step} offers {string.Join(", ", TutorialStep.MessageBox.Buttons.Select(other => other.Text!.Text))}");
        button.Press();
    }

    static void WaitFor(string step) => PassUntil(() => TutorialManager.Step?.Id == step && TutorialStep.MessageBox.Exists());

    static void PassUntil(Func<bool> isSo)
    {
        // Waits up to 30 seconds of game time. The condition is asked once more by the check, so
        // it must still hold then.
        for (int i = 0; i < 1500 && !isSo(); i++) Pass(0.02);
        Assert.True(isSo(), $"It stays at {TutorialManager.Step?.Id}");
    }

    [Fact]
    public void Who_leaves_between_two_turns_is_not_paid()
    {
        StartBowling();
        KnockOver(6);
        // Noted after the turn, so the comparison catches a payment made on leaving.
        int dollars = Profile.GetCurrencyAmount(CurrencyType.Soft);
        NetplayManager.Disconnect();
        Pass(2);
        Assert.Equal((dollars, 0), (Profile.GetCurrencyAmount(CurrencyType.Soft), Profile.MatchesPlayed));
        Assert.Empty(RewardStorage.Rewards);
    }

    [Fact]
    public void A_car_on_its_roof_comes_back()
    {
        StartBowling();
        // Half a turn about Z points the car's up axis down, from where it must return to within
        // about 26 degrees of upright.
        State.LocalCar!.Move(new(0, 1.5f, -40), Maths.Rotation(0, 0, 180));
        Pass(6);
        Assert.InRange(State.LocalCar!.Transform.Up.Y, 0.9f, 1);
    }

    /// <summary>Until the cards are there: an offer may come first.</summary>
    static void PassBreak()
    {
        // The menu is looked at before each press, so the summary itself is not closed. Each of
        // the five tries gives the next menu a second to open.
        for (int i = 0; i < 5 && MenuManager.TopMenu is not MatchSummaryMenu; i++)
        {
            MenuManager.TopMenu.OrNull()?.PressBack();
            Pass(1);
        }
        Assert.IsType<MatchSummaryMenu>(MenuManager.TopMenu);
    }

    /// <summary>
    /// Xp starts again with each level, so the spans of the finished levels are added: at level 3
    /// those of 1 and 2, at level 1 none. Differences thus stay right across a rise in level.
    /// </summary>
    static int TotalXp => Profile.Xp + Enumerable.Range(1, Profile.Level - 1).Sum(level => BrakkaPlayerProfileManager.Instance.GetRank(level)!.MaxXp);
}
