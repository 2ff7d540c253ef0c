/*
 * Plays the tutorial as a newcomer, by keys, gamepad or mouse, and disturbs it at chosen points.
 * Tests of the tour reset it with BeginAsNewPlayer and then give Follow a condition; Follow
 * presses the one confirming button of the device until the condition holds or its time is up.
 * While IsDriving holds it presses nothing, so a match goes on until the tour or the test itself
 * moves it along. FollowTo builds on both and halts at the guide's box for one step after another.
 * Steps are known by their ids, so a change to the tour's steps has to be carried over here.
 */
using Brakka.Garage;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>A player who has never seen the game, from the first picture to his second match.</summary>
public class FirstStepsTests : RuntimeTest
{
    const int A = 0, B = 1, PadUp = 11, PadLeft = 13;

    /// <summary>What the guide's frames may lose at the edge of the screen, in pixels.</summary>
    const float FrameWidth = 8;

    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    /// <summary>
    /// True only while the round runs and neither a menu nor the guide's box waits for an answer.
    /// Follow relies on it to know when a press would be pointless.
    /// </summary>
    static bool IsDriving => BrakkaGameState.Instance.OrNull()?.RoundManager is { HasGo: true, HasRoundEnded: false } && !MenuManager.TopMenu.Exists() && !TutorialStep.MessageBox.Exists();

    /// <summary>Tests start as somebody who knows it all.</summary>
    static void BeginAsNewPlayer()
    {
        HalcyraCore.KickStart();
        Pass(0.04);
        // BOWLING keeps its state; the others are opened again, and the change isn't saved to the
        // profile.
        foreach (var tutorial in TutorialManager.Instance.Tutorials.Where(tutorial => tutorial.Id != "BOWLING")) tutorial.SetCompleted(false, saveProfile: false);
        // Loaded after the reset, so that the main menu already meets a player with the tour ahead
        // of him.
        SceneManager.Instance.LoadMainMenuScene();
        Pass(0.5);
    }

    [Theory]
    [InlineData("keys", 1920, 1080)]
    [InlineData("keys", 1024, 768)]
    [InlineData("gamepad", 1080, 1920)]
    [InlineData("mouse", 1440, 1080)]
    public void One_button_leads_through_the_whole_tour_and_into_the_next_match(string device, int width, int height)
    {
        Screen.SetResolution(width, height, false);
        BeginAsNewPlayer();
        // REM_1 during the drive is where the confirming button leads no further. Follow would
        // only wait there, so the test ends the round itself.
        Follow(device, () => IsDriving && TutorialManager.Step?.Id == "REM_1");
        var first = BrakkaGameState.Instance!;
        first.RoundManager.EndRound();
        Follow(device, () => !TutorialManager.IsTutorialInProgress);
        Assert.True(TutorialManager.GetTutorial("MAIN")!.HasBeenCompleted());
        Assert.True(GarageModule.Instance!.SelectedCarSlot!.HasModification(GarageManager.Instance.GetModificationTemplate("EXHAUST_002")!));
        // Daily tasks completed on the way pay in the same currency, so their rewards are added to
        // the 20.
        Assert.Equal(20 + DailyGears, Profile.GetCurrencyAmount(CurrencyType.Hard)); // The guide has paid for the delivery.
        // Complaints about a gamepad profile are let through, and any other fails the test.
        Assert.DoesNotContain(Complaints, complaint => !complaint.Contains("Gamepad profile"));
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void Nobody_leaves_the_first_shop_without_a_car(string device)
    {
        BeginAsNewPlayer();
        // Follow has connected the pad by now if the gamepad is used, so its buttons can be taken
        // below.
        Follow(device, () => TutorialManager.Step is { Id: "FCP_P1S3" });
        var pad = Input.Pads[0].Buttons;
        // Each entry is a walk to some other control, which is then pressed. The empty one tries
        // going back alone, without a press before it.
        foreach (var arrows in (Key[][])[[], [Key.UpArrow, Key.LeftArrow], [Key.UpArrow, Key.UpArrow, Key.LeftArrow], [Key.LeftArrow, Key.UpArrow, Key.LeftArrow, Key.UpArrow]])
        {
            foreach (var arrow in arrows)
                if (device == "keys") Tap(arrow);
                else Tap(pad, arrow == Key.UpArrow ? PadUp : PadLeft);
            if (arrows.Length > 0) Press(device);
            if (device == "keys") Tap(Key.Escape);
            else Tap(pad, B);
            Pass(1);
            // Whatever was pressed, he must still stand in the garage and own nothing, or the next
            // walk would begin elsewhere.
            Assert.IsType<GarageMenu>(MenuManager.TopMenu);
            Assert.Empty(GarageModule.Instance!.CarSlots.CarSlots);
        }
        // The refusals mustn't have blocked the proper way: plain confirming still buys exactly
        // one car and leads out.
        Follow(device, () => MenuManager.TopMenu is MainMenu);
        Assert.Single(GarageModule.Instance!.CarSlots.CarSlots);
    }

    /// <summary>Also on a machine so busy that the game's clock falls behind.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0.1f)]
    public void Whoever_keeps_pressing_hears_the_guide_before_he_buys(float pace)
    {
        BeginAsNewPlayer();
        Clock.TimeScale = pace;
        var said = new List<string>();
        for (int presses = 0; MenuManager.TopMenu is not MainMenu; presses++)
        {
            // Without this bound a tour that hangs would keep the loop running for ever.
            Assert.True(presses < 200, $"Nothing leads on from {TutorialManager.Step?.Id}.");
            Tap(Key.Return);
            // A step counts as heard only when its box is there. The box may outlast several
            // presses, so the same id isn't added twice in a row.
            if (TutorialStep.MessageBox.Exists() && TutorialManager.Step is { } step && said.LastOrDefault() != step.Id) said.Add(step.Id);
            // Checked after each press, so a purchase that slips in ahead of the second step is
            // caught at once and not only by the final list.
            Assert.True(GarageModule.Instance!.CarSlots.CarSlots.Count == 0 || said.Count >= 2, "He has a car before the guide has spoken.");
        }
        // The last id belongs to the main menu. It still gets in because the loop looks at the top
        // menu only after the body has noted the step.
        Assert.Equal(["FCP_P1S1", "FCP_P1S2", "FCP_P1S3", "MM_F1S1"], said);
        Assert.Single(GarageModule.Instance!.CarSlots.CarSlots);
    }

    [Fact]
    public void A_player_without_a_car_always_finds_the_shop()
    {
        BeginAsNewPlayer();
        Profile.PlayerName = "Rusty";
        // Marked as done although he owns no car, which is the contradiction under test: the part
        // about buying has to come back all the same.
        TutorialManager.GetTutorial("FIRST_CAR_PURCHASE")!.SetCompleted(true, saveProfile: false);
        SceneManager.Instance.LoadMainMenuScene();
        Pass(0.5);
        Assert.Equal("FCP_P1S1", TutorialManager.Step?.Id); // The tour is still ahead of him.
        TutorialManager.StopTutorial();
        // With both tutorials done no guide sends him to the shop, so the garage button itself has
        // to open it in shop mode.
        TutorialManager.GetTutorial("MAIN")!.SetCompleted(true, saveProfile: false);
        SceneManager.Instance.LoadMainMenuScene();
        Pass(0.5);
        Assert.IsType<MainMenu>(MenuManager.TopMenu).GarageButton.Press();
        Assert.Equal(GarageMode.Shop, Assert.IsType<GarageMenu>(MenuManager.TopMenu).GarageMode);
    }

    /// <summary>
    /// Dailies that aren't completed have paid nothing and are left out of the sum.
    /// </summary>
    static int DailyGears => RetentionManager.Instance.ActiveDailies.Where(daily => daily.HasBeenCompleted).Sum(daily => daily.GetCurrencyReward(CurrencyType.Hard));

    [Fact]
    public void After_the_tours_match_comes_a_normal_one()
    {
        HalcyraCore.KickStart();
        QuickMatch.Start("ParkingLot1-Day", "Tutorial");
        Pass(2);
        BrakkaGameState.Instance!.RoundManager.EndRound();
        Pass(5);
        BrakkaGameState.Instance.PlayNextMatch();
        Pass(2);
        Assert.IsNotType<TutorialGameMode>(BrakkaGameMode.Instance);
        // More than two cars and a time limit tell an ordinary match from the tour's.
        Assert.True(BrakkaGameState.Instance!.Players.Count > 2);
        Assert.True(BrakkaGameState.Instance.RoundManager.HasTimeLimit);
    }

    [Theory]
    [InlineData("sv_round_end")]
    [InlineData("disconnect")]
    public void What_can_not_come_any_more_is_left_out(string command)
    {
        BeginAsNewPlayer();
        // The id alone isn't enough: the step can be current before its context is there, and the
        // command is meant to strike in the middle of the fight.
        Follow("keys", () => TutorialManager.Step is { Id: "IG_F2S1", IsInCorrectContext: true });
        // Either command takes away the match on which the step depends. The tour has to skip what
        // can't happen any more and still come to its end, or Follow fails when its time is up.
        Console.Submit(command);
        Follow("keys", () => !TutorialManager.IsTutorialInProgress);
        Assert.IsType<MainMenu>(MenuManager.TopMenu);
    }

    [Fact]
    public void The_first_fight_can_be_left_for_good()
    {
        BeginAsNewPlayer();
        Follow("keys", () => TutorialManager.Step is { Id: "IG_F2S1", IsInCorrectContext: true });
        Tap(Key.Escape);
        Pass(0.5);
        // Leaving goes by way of the pause menu and a question, whose first button agrees.
        Assert.IsType<PauseMenu>(MenuManager.TopMenu).QuitButton.Press();
        Pass(0.5);
        Assert.IsType<MessageBox>(MenuManager.TopMenu).Buttons[0].Press();
        Pass(3);
        Assert.IsType<MainMenu>(MenuManager.TopMenu);
        // Back in the main menu the guide mustn't start over or stay stuck at the fight.
        Assert.False(TutorialManager.IsTutorialInProgress);
    }

    /// <summary>In a menu, in the match, at the podium and in the garage.</summary>
    static readonly string[] places = ["MM_F1S1", "IG_F2S1", "REM_4", "CM_P2S1"];

    [Theory]
    [InlineData("keys")]
    [InlineData("gamepad")]
    [InlineData("mouse")]
    public void A_question_can_be_answered_while_the_guide_waits(string device)
    {
        // FollowTo runs lazily, so this body works while the tour stands at the step. It has to
        // leave the tour as it found it, since the next round plays on from there.
        foreach (var step in FollowTo(places, device))
        {
            string said = TutorialStep.MessageBox!.MessageText.Text;
            Console.Submit("showmessage Sure? Really?");
            Pass(0.5);
            Assert.IsType<MessageBox>(MenuManager.TopMenu);
            Press(device);
            Pass(0.5);
            Assert.False(MenuManager.TopMenu is MessageBox, $"The question stays at {step}.");
            // The press belongs to the question alone. Had the guide taken it as well, the step or
            // the text would have moved on.
            Assert.Equal((step, said), (TutorialManager.Step?.Id, TutorialStep.MessageBox.OrNull()?.MessageText.Text));
        }
    }

    [Fact]
    public void A_window_that_turns_keeps_the_guide_whole()
    {
        foreach (var step in FollowTo(places, "keys"))
            foreach (var (width, height) in new[] { (1080, 1920), (1920, 1080) })
            {
                Screen.SetResolution(width, height, false);
                Pass(1.5);
                Assert.True(TutorialStep.MessageBox.Exists(), $"Nothing is said any more at {step}.");
                // The line and the blocking panel aren't measured; everything else that is active
                // in the guide's layer has to fit.
                foreach (var shown in TutorialLayer.Current.Transform.Children.Select(child => child.Object).Where(child => child.IsActive && child.Name is not ("Line" or "RaycastBlockingPanel")))
                {
                    var rect = shown.Get<Rect>()!;
                    var (low, high) = (rect.ToScreen(rect.Area.Min), rect.ToScreen(rect.Area.Max));
                    // A frame may stick out by less than eight pixels: on a width of 1080 a right
                    // edge at 1087 passes and one at 1088 fails.
                    Assert.True(low.X > -FrameWidth && low.Y > -FrameWidth && high.X < width + FrameWidth && high.Y < height + FrameWidth,
                        $"At {step}, {shown.Name} lies from {low} to {high} on {width} x {height}.");
                }
            }
    }

    /// <summary>Plays the tour, and stops at the box of each of these steps.</summary>
    static IEnumerable<string> FollowTo(string[] steps, string device)
    {
        BeginAsNewPlayer();
        foreach (var step in steps)
        {
            Follow(device, () =>
            {
                // Runs on each round of Follow. Ending the round here carries the tour past the
                // drive, without which the steps at the podium and in the garage would never come.
                if (IsDriving && TutorialManager.Step?.Id == "REM_1") BrakkaGameState.Instance!.RoundManager.EndRound();
                // The box must be on the screen too, as the callers read its text at once.
                return TutorialManager.Step is { IsInCorrectContext: true } current && current.Id == step && TutorialStep.MessageBox.Exists();
            });
            Pass(0.5);
            yield return step;
        }
    }

    /// <summary>
    /// Asks before it presses, so no press is spent once the condition holds and the tour stays
    /// exactly where the caller wants it. A round counts as 0.3 seconds, 0.04 for a tap and 0.26 of
    /// waiting, which makes about 400 rounds before it gives up.
    /// </summary>
    static void Follow(string device, Func<bool> isThere)
    {
        for (double time = 0; time < 120; time += 0.3)
        {
            if (isThere()) return;
            if (!IsDriving) Press(device);
            Pass(0.26);
        }
        Assert.Fail($"Nothing led on from {TutorialManager.Step?.Id} in {MenuManager.TopMenu.OrNull()?.Name}.");
    }

    /// <summary>
    /// With the mouse nothing happens when there is no target; Follow then waits and looks again in
    /// its next round.
    /// </summary>
    static void Press(string device)
    {
        if (device == "keys") Tap(Key.Return);
        else if (device == "gamepad")
        {
            Input.Pads[0].Connect("Pad");
            Tap(Input.Pads[0].Buttons, A);
        }
        else if (FindTarget().OrNull() is { } target)
        {
            var place = target.Get<Rect>()!;
            // The pointer needs screen coordinates, while the area is given in the control's own.
            Input.Mouse.MoveTo(place.ToScreen(place.Area.Middle));
            Tap(Input.Mouse.Buttons, 0);
        }
    }

    /// <summary>What a new player would click: the guide's answer or what he points at, else the amber button.</summary>
    static Button? FindTarget()
    {
        // The order follows what lies on top: a question covers the guide, and the guide covers
        // the menu. Asking for a menu's button first would click on something the guide blocks.
        if (MenuManager.TopMenu is MessageBox question) return question.Buttons[0];
        if (TutorialLayer.Current.Object.Find("OverlayButton").OrNull()?.Get<Button>().OrNull() is { IsRunning: true } pointed) return pointed;
        if (TutorialStep.MessageBox.OrNull() is { Buttons: [var answer, ..] } && answer.IsRunning) return answer;
        // Without a car slot the garage acts as the shop, where the price is what leads on.
        if (MenuManager.TopMenu is GarageMenu { CarSlot: null } shop) return shop.MultiPriceBox.FirstPrice;
        // The names are tried in this order, and one that is hidden or unusable gives way to the
        // next. With none left the result is null.
        return new[] { "ConfirmButton", "ContinueButton", "HurryButton" }.Select(name => MenuManager.TopMenu.OrNull()?.Object.Find(name).OrNull()?.Get<Button>())
            .FirstOrDefault(button => button.Exists() && button.IsRunning && button.IsUsable);
    }

    static void Tap(Key key)
    {
        // Time passes both while the key is down and after it is up, so two taps in a row remain
        // two presses.
        Input.Keyboard.Press(key);
        Pass(0.02);
        Input.Keyboard.Release(key);
        Pass(0.02);
    }

    static void Tap(Buttons buttons, int button)
    {
        buttons.Press(button);
        Pass(0.02);
        buttons.Release(button);
        Pass(0.02);
    }
}
