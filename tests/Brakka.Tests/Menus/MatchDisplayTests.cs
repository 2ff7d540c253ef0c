/*
 * Runs matches with bots and checks what the HUD and the menus show, and which keys or pad buttons
 * open and close them. All but the last two tests begin with Start, and those that need a running
 * round go on with PassUntilGo. PlateOf and All look things up in the active scene, while Press
 * and PressPad hold a control briefly and then give the menus time to change. The waiting times
 * are part of the checks: several fall just before or after a moment at which the display changes.
 */
using Brakka.Menus;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Menus;
using Halcyra.Sessions;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Menus;

/// <summary>What is seen while a match runs, and what the keys do there.</summary>
public class MatchDisplayTests : MatchTest
{
    [Fact]
    public void Each_other_car_has_a_plate_that_tells_friend_from_foe()
    {
        Start("TeamDeathmatch", 3);
        State.ChangeTeam(State.Teams[0]);
        PassUntilGo();
        Pass(0.5);
        // Keeps the bots from wrecking each other, which would take plates away in the middle of
        // the checks.
        StopDrivers();
        Assert.Null(PlateOf(Me));
        foreach (var bot in Bots)
        {
            Assert.Equal(bot.Team == Me.Team, PlateOf(bot)!.FriendMark.IsActive);
            // Being a child of the car, the plate moves along with it.
            Assert.Equal(bot.Car!.Transform, PlateOf(bot)!.Transform.Parent);
        }
        Mode.ChangePlayerTeam(Me, State.GetOpposingTeam(Me.Team!), useTeamBalancing: false); // Guests may learn of their own team last.
        Pass(0.1);
        // My change of team turns every mark around, though no bot has changed anything itself.
        Assert.All(Bots, bot => Assert.Equal(bot.Team == Me.Team, PlateOf(bot)!.FriendMark.IsActive));

        var plate = PlateOf(Bots[0])!;
        Wreck(Bots[0].Car!, null);
        Assert.False(plate.Object.IsActive);
        // Hiding and showing the whole HUD must not bring back the plate of a wrecked car.
        foreach (bool isSeen in (ReadOnlySpan<bool>)[false, true]) HudManager.Instance.HudTransform.Object.IsActive = isSeen;
        Assert.False(plate.Object.IsActive);
        Pass(State.RespawnTime + 1);
        Assert.True(PlateOf(Bots[0])!.Object.IsActive);
        // The car is read anew, so the plate has to sit on the one the bot drives after his
        // return.
        Assert.Equal(Bots[0].Car!.Transform, PlateOf(Bots[0])!.Transform.Parent);
        // One for each of the three bots, so the wreck has left no spare plate behind.
        Assert.Equal(3, All<PlayerPlate>().Count);
    }

    /// <summary>So that the plates of those who are near stay readable.</summary>
    [Fact]
    public void A_plate_folds_while_a_nearer_one_would_cover_it()
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        StopDrivers();
        Pass(0.5);
        // Both cars are straight ahead at 10 and 14, so the farther plate folds. Moved 8 to the
        // right it is free again, and at 6 it is the nearer one, so the other folds instead.
        Put(Bots[0], ahead: 10, right: 0);
        Put(Bots[1], ahead: 14, right: 0);
        Assert.Equal((false, true), (PlateOf(Bots[0])!.IsFolded, PlateOf(Bots[1])!.IsFolded));
        Put(Bots[1], ahead: 14, right: 8);
        Assert.False(PlateOf(Bots[1])!.IsFolded);
        Put(Bots[1], ahead: 6, right: 0);
        Assert.Equal((true, false), (PlateOf(Bots[0])!.IsFolded, PlateOf(Bots[1])!.IsFolded));

        static void Put(BrakkaPlayerState driver, float ahead, float right)
        {
            // Physics would otherwise move the car away from where it is put. The place is
            // relative to my own car, and the second that follows lets the plates fold or open.
            driver.Car!.Rigidbody!.IsKinematic = true;
            driver.Car.Transform.Position = Me.Car!.Transform.ToWorld(new(right, 0, ahead));
            Pass(1);
        }
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1080, 1920)]
    public void Camera_and_pause_have_keys_on_every_screen(int width, int height)
    {
        // Set before the match starts, so that its display comes up on a screen of this shape.
        Screen.SetResolution(width, height, false);
        Start("Deathmatch", 1);
        PassUntilGo();
        Pass(0.5);
        var view = BrakkaPlayerCameraManager.PreferredViewpoint;
        Press(Key.C);
        Assert.NotEqual(view, BrakkaPlayerCameraManager.PreferredViewpoint);
        // Goes through the console command; the Escape key is covered by the tests that follow.
        Halcyra.Core.Console.Submit("pause");
        Assert.IsType<PauseMenu>(MenuManager.TopMenu);
    }

    /// <summary>The car is shown only after the countdown has begun, which closes what was open before.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void One_Escape_in_the_countdown_pauses_and_the_next_goes_on(bool isCarSeen, bool isSomebodyElseThere)
    {
        Start("Deathmatch", 2);
        // A second player on the host's own client is enough for the game to count somebody else,
        // and needs no real connection.
        if (isSomebodyElseThere) Server.Instance!.AddPlayerInfo(Server.Instance.ClientInfos[0], new(1, Server.Instance.PlayerInfos[0].Id, "Ann"));
        // Goes on by single physics steps, 500 at most, to stop right where the countdown begins
        // or, for isCarSeen, where the HUD first appears.
        for (int i = 0; i < 500 && !(isCarSeen ? HudManager.Instance.HudTransform.Object.IsActive : Round.IsCountdownInProgress); i++) Pass(Clock.PhysicsStep);
        Assert.True(Round.IsCountdownInProgress);
        Press(Key.Escape);
        // Gives a countdown that still runs the time to go on under the menu, which must stay on
        // top.
        Pass(6);
        Assert.IsType<PauseMenu>(MenuManager.TopMenu);
        // A player on his own stops the clock, but with somebody else there it has to run on.
        Assert.Equal(isSomebodyElseThere ? 1 : 0, Clock.TimeScale);
        Press(Key.Escape);
        Pass(0.5);
        Assert.Null(MenuManager.TopMenu);
        Assert.Equal(1, Clock.TimeScale);
        Assert.True(HudManager.Instance.HudTransform.Object.IsActive);
    }

    [Fact]
    public void A_break_outlasts_the_car_that_others_wreck_meanwhile()
    {
        Start("Deathmatch", 2);
        // With Ann in the match the clock runs during the break, so the respawn can happen behind
        // the menu.
        Server.Instance!.AddPlayerInfo(Server.Instance.ClientInfos[0], new(1, Server.Instance.PlayerInfos[0].Id, "Ann"));
        PassUntilGo();
        Press(Key.Escape);
        Wreck(Me.Car!, Bots[0].Car);
        Pass(State.RespawnTime + 1);
        Assert.True(Me.Car!.IsAlive);
        Assert.IsType<PauseMenu>(MenuManager.TopMenu);
    }

    /// <summary>
    /// The two times fall into different notices after a wreck: the notification at 0.5 seconds and
    /// the death camera at 3.2.
    /// </summary>
    [Theory]
    [InlineData(0.5, typeof(NotificationMenu))]
    [InlineData(3.2, typeof(DeathCamMenu))]
    public void Who_is_wrecked_can_take_a_break_too(double time, Type notice)
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        Wreck(Me.Car!, Bots[0].Car);
        Pass(time);
        Assert.IsType(notice, MenuManager.TopMenu);
        Press(Key.Escape);
        Pass(6);
        Assert.IsType<PauseMenu>(MenuManager.TopMenu);
        Press(Key.Escape);
        // Alone, the break stops the clock and the respawn with it, so a whole RespawnTime is
        // allowed for what is left.
        Pass(State.RespawnTime);
        Assert.Null(MenuManager.TopMenu);
        Assert.True(Me.Car!.IsAlive);
    }

    [Fact]
    public void Who_waits_for_others_can_turn_back()
    {
        Start("Deathmatch", 0);
        // With no bots and no other players the match does not begin, and the status menu stays
        // up.
        Pass(2);
        Assert.IsType<ConnectionStatusMenu>(MenuManager.TopMenu);
        Press(Key.Escape);
        Pass(1);
        Assert.False(NetplayManager.IsConnected);
    }

    [Fact]
    public void The_scoreboard_comes_and_goes_with_its_key_but_leaves_a_break_alone()
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        // The second turn shows that closing leaves the scoreboard ready to be opened again.
        for (int turn = 0; turn < 2; turn++)
        {
            Press(Key.Tab);
            Assert.IsType<ScoreboardMenu>(MenuManager.TopMenu);
            Press(Key.Tab);
            Assert.Null(MenuManager.TopMenu);
        }
        Press(Key.Escape);
        Press(Key.Tab);
        Assert.IsType<PauseMenu>(MenuManager.TopMenu);
    }

    [Fact]
    public void A_team_that_somebody_leaves_can_be_joined_again()
    {
        Start("TeamDeathmatch", 1);
        var menu = Assert.IsType<ScoreboardMenu>(MenuManager.TopMenu);
        // With one player against none, only the empty team may still be joined.
        Mode.ChangePlayerTeam(Bots[0], State.Teams[0], useTeamBalancing: false);
        Pass(0.1);
        Assert.Equal(1, CountOpenTeams());
        // Takes the bot out of the match, which makes the teams even and opens both.
        GameMode.BotQuota = 0;
        Pass(0.1);
        Assert.Equal(2, CountOpenTeams());

        // The team buttons are the siblings of the auto join button, which is itself left out of
        // the count.
        int CountOpenTeams() => All<HcButton>().Count(button =>
            button.Transform.Parent == menu.AutoJoinButton.Transform.Parent && button != menu.AutoJoinButton && button.IsRunning && button.IsUsable);
    }

    [Theory]
    [InlineData(4, typeof(ScoreboardMenu))]
    [InlineData(6, typeof(PauseMenu))]
    public void A_button_of_a_gamepad_closes_what_it_has_opened(int button, Type menu)
    {
        Input.Pads[0].Connect("Standard");
        Start("Deathmatch", 2);
        PassUntilGo();
        Pass(0.5);
        for (int turn = 0; turn < 2; turn++)
        {
            PressPad(button);
            Assert.IsType(menu, MenuManager.TopMenu);
            PressPad(button);
            Assert.Null(MenuManager.TopMenu);
        }
    }

    static void PressPad(int button)
    {
        Input.Pads[0].Buttons.Press(button);
        // Held for a moment so that the game sees the button down before it goes up.
        Pass(0.1);
        Input.Pads[0].Buttons.Release(button);
        Pass(0.5);
    }

    /// <summary>What comes within a second is one number, which is then counted in.</summary>
    [Fact]
    public void Gains_gather_beside_the_score()
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        StopDrivers();
        Pass(0.5);
        Me.Score += 50;
        Pass(0.5);
        Me.Score += 50;
        Pass(0.1);
        var display = All<ScoreDisplay>().Single();
        // Two gains of 50, half a second apart, make one label, and the total stays at 0 until
        // they are counted in. Comparing the whole list also rules out a second label.
        Assert.Equal(["+100"], All<Label>().Where(label => label.IsRunning && label.Transform.Parent == display.ScoreAdditionRoot).Select(label => label.Text));
        Assert.Equal("0", display.ScoreText.Text);
        Pass(2);
        Assert.Equal("100", display.ScoreText.Text);
    }

    /// <summary>Whatever the others hit meanwhile.</summary>
    [Fact]
    public void An_idle_player_is_warned_before_his_contact_timer_runs_out()
    {
        Start("Deathmatch", 2);
        PassUntilGo();
        StopDrivers();
        Pass(20);
        var display = All<ContactTimerDisplay>().Single();
        Assert.False(display.Box.IsActive);
        // Resets the timer of a bot only. Mine runs on, so after 30.5 seconds in all the warning
        // is up and shows 9.
        DestructionGameMode.Instance!.ResetContactTimer(Bots[0]);
        Pass(10.5);
        Assert.True(display.Box.IsActive);
        Assert.Equal("9", display.SecondsText.Text);
    }

    [Fact]
    public void Who_plays_alone_is_first()
    {
        Start("Deathmatch", 0, password: "alone");
        // Together with the password this lets the match begin with nobody else, where it would
        // otherwise wait for others.
        State.MaxPlayers = 1;
        PassUntilGo();
        Me.Score = 10;
        Pass(1);
        var row = All<RadialRankingRow>().Single(row => row.IsRunning);
        Assert.Equal("#1", row.PositionText.Text);
        // The row must have been moved out from the centre, but not far off the display.
        Assert.True(row.Transform.LocalPosition.Length() is > 1 and < 1000);
    }

    [Fact]
    public void Small_buttons_fan_out_and_fold_after_a_press()
    {
        HalcyraCore.KickStart();
        var group = SceneObject.Create("Group", UiManager.Instance.UiRoot.HudRoot.Transform);
        group.Add<Rect>();
        // Inactive until the buttons are in place, so that the menu finds them when it starts.
        group.IsActive = false;
        var buttons = Enumerable.Range(0, 3).Select(i => SceneObject.Instantiate(Assets.Find<Button>("UI/IconButton")!, group.Transform)).ToList();
        var menu = group.Add<ExpandableMenu>();
        group.IsActive = true;
        Assert.False(buttons[0].IsEnabled);
        menu.Toggle();
        Pass(2);
        Assert.Equal(500, group.Transform.LocalPosition.X, 0.01f);
        // Each button sits 125 below the one before, so the third is at -250.
        Assert.Equal([0, -125, -250], buttons.Select(button => button.Transform.LocalPosition.Y));
        buttons[1].Press();
        Pass(2);
        // Pressing any of the buttons folds the group, and both movements have to run back to
        // their start.
        Assert.Equal((0, 0), (menu.SlideT, menu.ExpandT));
        Assert.False(buttons[1].IsEnabled);
    }

    /// <summary>Up on the wheel is north.</summary>
    [Theory]
    [InlineData(0, 1, 0, 1)]
    [InlineData(90, 1, 0, 0)]
    [InlineData(90, 0, 1, -1)]
    [InlineData(350, 0, 1, 0.25f)]
    public void The_steering_wheel_turns_the_car_to_where_the_finger_points(float heading, float x, float y, float steer)
    {
        // The heading becomes a direction with north at (0, 1). From 350 degrees to north is a
        // turn of 10, not -350, and 10 / 40 gives 0.25; turns of 40 degrees or more steer fully,
        // as from 0 to east, where 90 / 40 is cut to 1.
        float turn = SteerControl.CalculateAngle(new(MathF.Sin(float.DegreesToRadians(heading)), MathF.Cos(float.DegreesToRadians(heading))), new(x, y));
        Assert.Equal(steer, Math.Clamp(turn / 40, -1, 1), 0.001f);
    }

    /// <summary>
    /// Null for a player without a plate, such as the local one. Single fails unless the scene has
    /// exactly one manager.
    /// </summary>
    static PlayerPlate? PlateOf(BrakkaPlayerState player) => All<PlayerPlateManager>().Single().GetPlayerPlate(player);

    static List<T> All<T>() where T : Component
    {
        var found = new List<T>();
        // Callers that want only what is on screen filter by IsRunning themselves.
        Scenes.Active.FindAll(found);
        return found;
    }

    static void Press(Key key)
    {
        Input.Keyboard.Press(key);
        Pass(0.1);
        Input.Keyboard.Release(key);
        // Time for a menu to open or close, so the callers can check TopMenu right away.
        Pass(0.5);
    }
}
