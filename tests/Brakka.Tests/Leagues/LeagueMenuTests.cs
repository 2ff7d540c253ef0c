/*
 * Goes through the championship's menus as a player would, from the first match to hiring,
 * selling, renaming and swapping drivers. Some tests play real input: Accept brings the focus or
 * the mouse to a button, and Press sends the press of the chosen device. The others open a menu
 * themselves and press its buttons directly. Top joins the steps, as it waits for a menu change to
 * end and checks which menu has come up. Nearly all end by asking that there were no complaints.
 */
using Brakka.Leagues;
using Brakka.Menus;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.World;
using Runtime.Devices;
using Runtime.Ui;
using Team = Brakka.Leagues.Team;

namespace Tests.Leagues;

/// <summary>The screens of the championship, as the player goes through them.</summary>
public class LeagueMenuTests : RuntimeTest
{
    static Career Career => Career.Instance;
    static Team Team => Career.Instance.Team;
    static ChampionshipManager Manager => ChampionshipManager.Instance;
    static DriverDatabase Database => DriverDatabase.Instance;
    static int Dollars => BrakkaPlayerProfile.Instance!.GetCurrencyAmount(CurrencyType.Soft);
    static LeagueTemplate[] Leagues => ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates;

    /// <summary>
    /// Accept, Press and Buttons go by this. It stays a gamepad unless a test sets another.
    /// </summary>
    string device = "gamepad";

    public LeagueMenuTests()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    static T Top<T>() where T : Menu
    {
        // The press before may still be changing menus, and the old one would be on top if this
        // looked at once.
        Pass(0.7);
        // IsType wants exactly T, so a menu derived from it fails, too.
        return Assert.IsType<T>(MenuManager.TopMenu);
    }

    /// <summary>From a fresh profile over three matches to the cup, and what it brings spent on a driver.</summary>
    [Fact]
    public void A_gamepad_is_enough_for_the_first_cup_and_the_first_driver()
    {
        SceneManager.Instance.LoadMainMenuScene();
        for (int week = 0; week < 3; week++)
        {
            // The state of the last match may still be there when the next week begins. Without
            // this comparison its go would count for the new match.
            var former = BrakkaGameState.Instance;
            AcceptUntil(() => BrakkaGameState.Instance.OrNull() is { RoundManager.HasGo: true } match && match != former);
            // Three points to nothing win the match, so the league ends in first place.
            BrakkaGameState.Instance!.LocalPlayer!.Team!.Score = 3;
            BrakkaGameState.Instance.RoundManager.EndRound();
        }
        AcceptUntil(() => MenuManager.TopMenu is LeagueRoadmapMenu);
        // The place is only known once the league has been completed, so this also shows that the
        // table was closed.
        Assert.True(Career.TryGetBestRankingPosition(Leagues[0], out int place) && place == 1);
        AcceptUntil(() => MenuManager.TopMenu is LeagueOverviewMenu);
        HireDriver();
        Assert.Empty(Complaints);
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("mouse")]
    public void Each_device_is_enough_to_hire_a_driver(string device)
    {
        this.device = device;
        // No matches are played here, so money and league are given beforehand.
        BrakkaPlayerProfile.Instance!.SetCurrencyAmount(CurrencyType.Soft, 50_000);
        League.Generate(Leagues[0]);
        MenuManager.ActivateMenu<LeagueOverviewMenu>();
        HireDriver();
        Assert.Empty(Complaints);
    }

    /// <summary>From the season's screen to the market, and the first one there who isn't too expensive.</summary>
    void HireDriver()
    {
        Accept(Top<LeagueOverviewMenu>().EditTeamButton);
        Accept(Top<TeamMenu>().TransferMarketButton);
        var market = Top<TransferMarketMenu>();
        // Measured by the money there is now. First throws if nobody is affordable, which ends the
        // test.
        var affordable = market.DriversDisplay.Panels.First(panel => ChampionshipManager.Instance.DriverAssetDatabase.GetDriverPrice(panel.Item!) <= Dollars);
        var hired = affordable.Item!;
        // Pressing his panel puts him on the card at the side, and only the card has the button to
        // hire him.
        Accept(affordable.Object.Get<HcButton>()!);
        Accept(market.SelectedDriverDisplay.HireCurrencyBox.Button!);
        // The first button is "Yes", as the transfer checked below shows.
        Accept(Top<MessageBox>().Buttons[0]);
        Assert.Equal((Team, true), (hired.Team, hired.IsBeingTransferred));
    }

    void AcceptUntil(Func<bool> isThere)
    {
        // Looks before each press, so nothing more is pressed once the goal is reached. A round
        // takes 0.4 seconds and 0.12 for the press, so it gives up after about 104 seconds.
        for (int presses = 0; presses < 200 && !isThere(); presses++)
        {
            Press(0);
            Pass(0.4);
        }
        Assert.True(isThere(), $"Nothing led on from {MenuManager.TopMenu.OrNull()?.Name}.");
    }

    /// <summary>Goes there step by step, or at once with the mouse, and presses it.</summary>
    void Accept(Selectable wanted)
    {
        if (device == "mouse") Input.Mouse.MoveTo(PlaceOf(wanted));
        else GoTo(wanted);
        Press(0);
        // Leaves time for the menu that the press may open.
        Pass(0.7);
    }

    void GoTo(Selectable wanted)
    {
        // The gamepad's numbers for its directions. Press turns them into arrow keys for the
        // keyboard.
        const int up = 11, down = 12, left = 13, right = 14;
        for (int steps = 0; steps < 40 && Focused != wanted; steps++)
        {
            // Something must have the focus already, as the way is measured from there.
            var before = Focused;
            var way = PlaceOf(wanted) - PlaceOf(before!);
            (int across, int along) = (way.X > 0 ? right : left, way.Y > 0 ? up : down);
            // The longer way goes first. For a button 300 to the right and 100 below, that is
            // right, and down is tried only if the focus didn't move.
            bool isWide = MathF.Abs(way.X) > MathF.Abs(way.Y);
            Press(isWide ? across : along);
            if (Focused == before) Press(isWide ? along : across);
        }
        // Reached after at most 40 steps, or this button can't be reached without a mouse.
        Assert.Same(wanted, Focused);
    }

    /// <summary>
    /// Null if nothing is selected, or something that isn't a Selectable.
    /// </summary>
    static Selectable? Focused => EventSystem.Current!.Selected.OrNull()?.Get<Selectable>();

    Buttons Buttons => device == "mouse" ? Input.Mouse.Buttons : Input.Pads[0].Buttons;

    /// <summary>The gamepad's button, or what does the same on the other devices.</summary>
    void Press(int button)
    {
        // Whatever isn't a direction, such as button 0, becomes Return.
        var key = button switch { 11 => Key.UpArrow, 12 => Key.DownArrow, 13 => Key.LeftArrow, 14 => Key.RightArrow, _ => Key.Return };
        // Time passes before, during and after the press, so that frames see the button down and
        // up again. Pressed and released within one frame, it could go unnoticed.
        Pass(0.04);
        if (device == "keys") Input.Keyboard.Press(key);
        else Buttons.Press(button);
        Pass(0.04);
        if (device == "keys") Input.Keyboard.Release(key);
        else Buttons.Release(button);
        Pass(0.04);
    }

    [Fact]
    public void The_play_menu_says_how_the_season_stands()
    {
        var league = League.Generate(Leagues[1]);
        for (int week = 0; week < 2; week++) league.SimulateMatchCompletion();
        MenuManager.ActivateMenu<PlayMenu>();
        // Both numbers count from 1: the league at index 1 is season 2, and after two matches
        // comes week 3.
        Assert.EndsWith("Season 2 - Week 3", Top<PlayMenu>().ChampionshipInfoText.Text);
    }

    static void Answer(string answer)
    {
        // Find gives null if no button has this text, and the test ends with an exception.
        Top<MessageBox>().Buttons.Find(button => button.Text!.Text == answer)!.Press();
        Pass(0.7);
    }

    [Fact]
    public void Prizes_come_first_each_is_paid_once_and_then_comes_the_roadmap()
    {
        var league = League.Generate(Leagues[0]);
        league.Complete();
        // One of the three match prizes is taken beforehand, so only two may be shown and paid
        // below.
        league.Record.PendingMatchRewards[0].Consume();
        // The money is read after that prize was taken, and the sum holds what is still pending:
        // two matches and the cup.
        int before = Dollars, prizes = league.Record.PendingMatchRewards.Sum(reward => reward.Prize.GetCurrencyReward(CurrencyType.Soft)) + league.Record.PendingPrize!.Currency[0].Amount;
        MenuManager.ActivateMenu<LeagueLandingMenu>();
        for (int i = 0; i < 2; i++)
        {
            var claim = Top<MatchRewardMenu>().ClaimButton;
            claim.Press();
            // The second press comes before the menu can change, and must not pay again.
            claim.Press();
        }
        Top<ChampionshipRewardMenu>().ClaimButton.Press();
        var roadmap = Top<LeagueRoadmapMenu>();
        Assert.Equal(before + prizes, Dollars);
        Assert.Null(Career.GetActiveChampionship<League>());
        // No league is active any more, so this one begins without a question.
        roadmap.LeagueTemplateDisplay.Panels[0].PlayButton.Press();
        Top<LeagueOverviewMenu>().PressBack();
        Pass(0.7);
        // Going back from the season's screen closes the menus altogether, and leads to no earlier
        // one.
        Assert.Null(MenuManager.TopMenu.OrNull());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Whoever_restarts_or_leaves_a_league_is_asked_first()
    {
        var first = League.Generate(Leagues[0]);
        Halcyra.Core.Console.Submit("ch_league_maxscore");
        // Everything up to the overview menu is preparation: a finished first league, level 5, and
        // a running league with one match played.
        first.Complete();
        first.Close();
        BrakkaPlayerProfile.Instance!.SetLevel(5, resetXp: true);
        var league = League.Generate(Leagues[0]);
        league.SimulateMatchCompletion();
        MenuManager.ActivateMenu<LeagueOverviewMenu>();

        Panel(0).ReplayButton.Press();
        Answer("No");
        Assert.Equal(1, Played());
        Panel(0).ReplayButton.Press();
        Answer("Yes");
        // Starting over keeps the league and empties its record.
        Assert.Equal((0, league), (Played(), Career.GetActiveChampionship<League>()));

        Panel(1).PlayButton.Press();
        Assert.Contains("leave your current league", Top<MessageBox>().Text);
        Answer("Yes");
        Assert.Equal("Season 2", Top<LeagueOverviewMenu>().Title);
        // Single also makes sure that the old league is gone and not just no longer shown.
        Assert.Equal(Leagues[1], Career.ActiveChampionships.Single().Template);
        Assert.Empty(Complaints);

        // Goes through league.Record at each call, so it counts in whichever record the league has
        // after a restart.
        int Played() => league.Record.GetTeamRecord(Team)!.PlayedMatches.Count;
    }

    /// <summary>Of the roadmap, which opens if need be.</summary>
    static LeagueTemplatePanel Panel(int league)
    {
        // From the season's screen the roadmap is one press away. From elsewhere it must already
        // be on top, or Top fails.
        if (MenuManager.TopMenu is LeagueOverviewMenu overview) overview.RoadmapButton.Press();
        return Top<LeagueRoadmapMenu>().LeagueTemplateDisplay.Panels[league];
    }

    [Fact]
    public void Whoever_may_not_play_reads_why_and_yes_leads_on()
    {
        // Without money, the attempt to hire below can't succeed.
        BrakkaPlayerProfile.Instance!.SetCurrencyAmount(CurrencyType.Soft, 0);
        League.Generate(Leagues[4]);
        MenuManager.ActivateMenu<MatchPreparationMenu>();
        Top<MatchPreparationMenu>().StartMatchButton.Press();
        // This league asks for a class of car, which the selected one doesn't have.
        Assert.Contains("Heavy", Top<MessageBox>().Text);
        Answer("No");
        // With only three in the line-up the next start asks something else, and "Yes" leads to
        // the market.
        Team.SetDriverActive(Team.ActiveDrivers[1], false);
        Top<MatchPreparationMenu>().StartMatchButton.Press();
        Answer("Yes");
        var market = Top<TransferMarketMenu>();
        market.SelectedDriverDisplay.HireCurrencyBox.Button!.Press();
        Answer("Yes"); // Too expensive: he gets to the shop.
        Assert.IsNotType<TransferMarketMenu>(MenuManager.TopMenu);
        // Four as before: one of them only left the line-up, and nobody was hired.
        Assert.Equal(4, Team.Drivers.Count);
        // Closed before the check, so that complaints from closing count, too.
        MenuManager.DeactivateMenus();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_full_team_hires_nobody_and_says_why()
    {
        BrakkaPlayerProfile.Instance!.SetCurrencyAmount(CurrencyType.Soft, 50_000);
        // As many as still fit. The array is needed because each transfer takes a driver out of
        // the market's list.
        foreach (var driver in Database.MarketDrivers.Take(Team.DriverCapacity - Team.Drivers.Count).ToArray()) driver.StartTransfer(Team, DateTimeTools.Now.AddHours(1));
        MenuManager.ActivateMenu<TransferMarketMenu>();
        Top<TransferMarketMenu>().SelectedDriverDisplay.Driver = Database.MarketDrivers[0];
        Top<TransferMarketMenu>().SelectedDriverDisplay.HireCurrencyBox.Button!.Press();
        Assert.Contains("sell a driver first", Top<MessageBox>().Text);
        Answer("OK");
        // Nothing is done with the menu, but the call checks that the market is on top again.
        Top<TransferMarketMenu>();
        Assert.Equal((Team.DriverCapacity, 50_000), (Team.Drivers.Count, Dollars));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_driver_is_hired_comes_at_once_for_gears_and_is_sold()
    {
        BrakkaPlayerProfile.Instance!.SetCurrencyAmount(CurrencyType.Soft, 50_000);
        MenuManager.ActivateMenu<TransferMarketMenu>();
        var card = Top<TransferMarketMenu>().SelectedDriverDisplay;
        var driver = card.Driver!;
        card.HireCurrencyBox.Button!.Press();
        Answer("Yes");
        // He leaves the market's list at once, while the card still shows him with the price for
        // completing his transfer.
        Assert.Equal((true, 15), (driver.IsBeingTransferred, Top<TransferMarketMenu>().DriversDisplay.Panels.Count));
        card.TransferCompletionPriceBox.Button!.Press();
        Answer("OK");
        // Nearly the whole hour is left, which costs two gears and leaves 18.
        Assert.Equal((false, 18), (driver.IsBeingTransferred, BrakkaPlayerProfile.Instance.GetCurrencyAmount(CurrencyType.Hard)));
        card.SellButton.Press();
        Answer("Yes");
        // After the question comes a message that he was sold.
        Answer("OK");
        Assert.Equal((null, 16), (driver.Team, Top<TransferMarketMenu>().DriversDisplay.Panels.Count));
        // Buying and selling again costs the difference between the two prices.
        Assert.Equal(50_000 - ChampionshipManager.Instance.DriverAssetDatabase.GetDriverPrice(driver) + ChampionshipManager.Instance.DriverAssetDatabase.GetDriverSellPrice(driver), Dollars);
        Assert.Empty(Complaints);
    }

    /// <summary>What it costs to have somebody here at once falls on the card, too.</summary>
    [Fact]
    public void The_open_market_tells_of_everybody_who_came_overnight()
    {
        var now = new DateTime(2026, 5, 1, 12, 0, 0);
        DateTimeTools.Calendar = () => now;
        // The constructor started the game by another date. The market is made anew so that its
        // next refresh counts from this one.
        Manager.GenerateMarketDrivers();
        MenuManager.ActivateMenu<TransferMarketMenu>();
        var market = Top<TransferMarketMenu>();
        var driver = market.SelectedDriverDisplay.Driver!;
        driver.StartTransfer(Team, now.AddHours(1));
        // 60, 35 and 10 minutes are left when the price is read, which makes 2, 1 and 0. The card
        // has to follow without being opened again.
        foreach (int price in (int[])[2, 1, 0])
        {
            Pass(0.1);
            Assert.Equal(price, market.SelectedDriverDisplay.TransferCompletionPriceBox.CurrencyAmount);
            now = now.AddMinutes(25);
        }
        // The loop ends 75 minutes after the start, and no frame has run since its last step.
        // Arrival and new market therefore fall due together, and each must get its message.
        now = now.AddDays(1);
        string[] told = [Read(), Read()];
        // Which of the two messages comes first is left open.
        Assert.Contains("New drivers have arrived!", told);
        Assert.Contains($"{driver.Name} has finished transferring and has been added to your team.", told);
        // The next refresh is a full day away again, less the moments since.
        Assert.StartsWith("23:59:", Top<TransferMarketMenu>().NextRefreshText.Text);
        Assert.Empty(Complaints);

        static string Read()
        {
            string text = Top<MessageBox>().Text;
            // Closes this box, so that the next one can come up.
            Answer("OK");
            return text;
        }
    }

    [Fact]
    public void Team_and_drivers_are_called_what_the_player_likes_unless_it_is_too_short()
    {
        MenuManager.ActivateMenu<TeamMenu>();
        var menu = Top<TeamMenu>();
        Write(menu.TeamNameInputField, "ab");
        Write(menu.TeamNameInputField, "");
        // Neither two letters nor none are taken as a name, and the field goes back to the
        // default.
        Assert.Equal("Player's team", menu.TeamNameInputField.Text);
        Write(menu.TeamNameInputField, "Rust Belts");
        Assert.Equal("Rust Belts", $"{Team.Name}");

        var card = menu.SelectedDriverDisplay;
        string generated = $"{card.Driver!.Name}";
        Write(card.NameInputField, "Bo");
        Assert.Contains("at least 3", Top<MessageBox>().Text);
        Answer("OK");
        Assert.Equal(generated, card.NameInputField.Text);
        Write(card.NameInputField, "Dent Arthur");
        // Looked up in the team, as the card could show a name that never reached the driver.
        Assert.Contains(Team.ActiveDrivers, driver => $"{driver.Name}" == "Dent Arthur");
        Write(card.NameInputField, "");
        // An empty name brings back the generated one, even though another was given in between.
        Assert.Equal((generated, generated), ($"{card.Driver.Name}", card.NameInputField.Text));
        Assert.Empty(Complaints);

        static void Write(InputField field, string text)
        {
            field.Text = text;
            // Raised by hand, as the end of typing is what the menus act on.
            field.OnEndEdit.Raise(text);
        }
    }

    /// <summary>On a full line-up, where one must leave before the other can come.</summary>
    [Fact]
    public void However_drivers_are_swapped_screen_and_team_agree()
    {
        foreach (var driver in Database.MarketDrivers.Take(4).ToArray())
        {
            driver.StartTransfer(Team, DateTimeTools.Now.AddHours(1));
            // The first three arrive at once. With the fourth, four drivers are inactive, so he
            // stays in transfer and the swaps have to cope with him as well.
            if (Team.InactiveDrivers.Count < 4) driver.CompleteTransfer();
        }
        MenuManager.ActivateMenu<TeamMenu>();
        var crew = Top<TeamMenu>().CrewDisplay;
        for (int move = 0; move < 1000; move++)
        {
            // Slots without a panel can't be picked up. Both picks come from the same list, so a
            // driver may also be swapped with himself or with one from his own row.
            var taken = crew.ActiveDriversDisplay.Slots.Concat(crew.InactiveDriversDisplay.Slots.Take(5)).Where(slot => slot.Panel.Exists()).ToArray();
            Swap(Chance.Pick(taken), Chance.Pick(taken), byPointer: move % 2 == 0);
            // Whatever was picked, the line-up stays full: a move either swaps two drivers or
            // changes nothing.
            Assert.Equal(4, Team.ActiveDrivers.Count);
            // Sorted by number, since only who is shown counts here and not in which slot.
            Assert.Equal(Team.ActiveDrivers.Select(driver => driver.NumId).Order(), crew.ActiveDriversDisplay.Items.Select(driver => driver.NumId).Order());
            Assert.Equal(Team.InactiveDrivers.Select(driver => driver.NumId).Order(), crew.InactiveDriversDisplay.Items.Select(driver => driver.NumId).Order());
        }
        // After 1000 moves the player's own driver must still be in the line-up.
        Assert.Contains(Career.PlayerDriver, Team.ActiveDrivers);
        Assert.Empty(Complaints);
    }

    static void Swap(DriverPanelSlot from, DriverPanelSlot to, bool byPointer)
    {
        if (!byPointer)
        {
            // Submitting the first slot picks the driver up, and submitting the second puts him
            // down there.
            from.OnSubmit(null);
            to.OnSubmit(null);
            Pass(0.02);
            return;
        }
        Input.Mouse.MoveTo(PlaceOf(from));
        // Each part of the drag gets time of its own: the pointer has to be over the slot before
        // the button goes down, and over the other one before it comes up.
        Pass(0.02);
        Input.Mouse.Buttons.Press(0);
        Pass(0.04);
        Input.Mouse.MoveTo(PlaceOf(to));
        Pass(0.06);
        Input.Mouse.Buttons.Release(0);
        Pass(0.1);
    }

    static System.Numerics.Vector2 PlaceOf(Component component)
    {
        var rect = component.Get<Rect>()!;
        // The middle of the component's own area, turned into the screen's coordinates that the
        // mouse uses.
        return rect.ToScreen(rect.Area.Middle);
    }
}
