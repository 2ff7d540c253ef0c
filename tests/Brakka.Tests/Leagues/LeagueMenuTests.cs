using Brakka.Leagues;
using Brakka.Menus;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Runtime.Devices;
using Runtime.Ui;

namespace Tests.Leagues;

/// <summary>The screens of the championship, as the player goes through them.</summary>
public class LeagueMenuTests : RuntimeTest
{
    static Career Career => Career.Instance;
    static Team Team => Career.Instance.Team;
    static DriverDatabase Database => DriverDatabase.Instance;
    static int Dollars => BrakkaPlayerProfile.Instance!.GetCurrencyAmount(CurrencyType.Soft);
    static LeagueTemplate[] Leagues => ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates;

    public LeagueMenuTests()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    static T Top<T>() where T : Menu
    {
        Pass(0.7);
        return Assert.IsType<T>(MenuManager.TopMenu);
    }

    static void Answer(string answer)
    {
        Top<MessageBox>().Buttons.Find(button => button.Text!.Text == answer)!.Press();
        Pass(0.7);
    }

    [Fact]
    public void Prizes_come_first_each_is_paid_once_and_then_comes_the_roadmap()
    {
        var league = League.Generate(Leagues[0]);
        league.Complete();
        league.Record.PendingMatchRewards[0].Consume();
        int before = Dollars, prizes = league.Record.PendingMatchRewards.Sum(reward => reward.Prize.GetCurrencyReward(CurrencyType.Soft)) + league.Record.PendingPrize!.Currency[0].Amount;
        MenuManager.ActivateMenu<LeagueLandingMenu>();
        for (int i = 0; i < 2; i++)
        {
            var claim = Top<MatchRewardMenu>().ClaimButton;
            claim.Press();
            claim.Press();
        }
        Top<ChampionshipRewardMenu>().ClaimButton.Press();
        var roadmap = Top<LeagueRoadmapMenu>();
        Assert.Equal(before + prizes, Dollars);
        Assert.Null(Career.GetActiveChampionship<League>());
        roadmap.LeagueTemplateDisplay.Panels[0].PlayButton.Press();
        Top<LeagueOverviewMenu>().PressBack();
        Pass(0.7);
        Assert.Null(MenuManager.TopMenu.OrNull());
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Whoever_may_not_play_reads_why_and_yes_leads_on()
    {
        League.Generate(Leagues[4]);
        MenuManager.ActivateMenu<MatchPreparationMenu>();
        Top<MatchPreparationMenu>().StartMatchButton.Press();
        Assert.Contains("Heavy", Top<MessageBox>().Text);
        Answer("No");
        Team.SetDriverActive(Team.ActiveDrivers[1], false);
        Top<MatchPreparationMenu>().StartMatchButton.Press();
        Answer("Yes");
        var market = Top<TransferMarketMenu>();
        market.SelectedDriverDisplay.HireCurrencyBox.Button!.Press();
        Answer("Yes"); // Too expensive: he gets to the shop.
        Assert.IsNotType<TransferMarketMenu>(MenuManager.TopMenu);
        Assert.Equal(4, Team.Drivers.Count);
        MenuManager.DeactivateMenus();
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
        Assert.Equal((true, 15), (driver.IsBeingTransferred, Top<TransferMarketMenu>().DriversDisplay.Panels.Count));
        card.TransferCompletionPriceBox.Button!.Press();
        Answer("OK");
        Assert.Equal((false, 18), (driver.IsBeingTransferred, BrakkaPlayerProfile.Instance.GetCurrencyAmount(CurrencyType.Hard)));
        card.SellButton.Press();
        Answer("Yes");
        Answer("OK");
        Assert.Equal((null, 16), (driver.Team, Top<TransferMarketMenu>().DriversDisplay.Panels.Count));
        Assert.Equal(50_000 - ChampionshipManager.Instance.DriverAssetDatabase.GetDriverPrice(driver) + ChampionshipManager.Instance.DriverAssetDatabase.GetDriverSellPrice(driver), Dollars);
        Assert.Empty(Complaints);
    }

    /// <summary>On a full line-up, where one must leave before the other can come.</summary>
    [Fact]
    public void However_drivers_are_swapped_screen_and_team_agree()
    {
        foreach (var driver in Database.MarketDrivers.Take(4).ToArray())
        {
            driver.StartTransfer(Team, DateTimeTools.Now.AddHours(1));
            if (Team.InactiveDrivers.Count < 4) driver.CompleteTransfer();
        }
        MenuManager.ActivateMenu<TeamMenu>();
        var crew = Top<TeamMenu>().CrewDisplay;
        for (int move = 0; move < 1000; move++)
        {
            var taken = crew.ActiveDriversDisplay.Slots.Concat(crew.InactiveDriversDisplay.Slots.Take(5)).Where(slot => slot.Panel.Exists()).ToArray();
            Swap(Chance.Pick(taken), Chance.Pick(taken), byPointer: move % 2 == 0);
            Assert.Equal(4, Team.ActiveDrivers.Count);
            Assert.Equal(Team.ActiveDrivers.Select(driver => driver.NumId).Order(), crew.ActiveDriversDisplay.Items.Select(driver => driver.NumId).Order());
            Assert.Equal(Team.InactiveDrivers.Select(driver => driver.NumId).Order(), crew.InactiveDriversDisplay.Items.Select(driver => driver.NumId).Order());
        }
        Assert.Contains(Career.PlayerDriver, Team.ActiveDrivers);
        Assert.Empty(Complaints);
    }

    static void Swap(DriverPanelSlot from, DriverPanelSlot to, bool byPointer)
    {
        if (!byPointer)
        {
            from.OnSubmit(null);
            to.OnSubmit(null);
            Pass(0.02);
            return;
        }
        Input.Mouse.MoveTo(PlaceOf(from));
        Pass(0.02);
        Input.Mouse.Buttons.Press(0);
        Pass(0.04);
        Input.Mouse.MoveTo(PlaceOf(to));
        Pass(0.06);
        Input.Mouse.Buttons.Release(0);
        Pass(0.1);
    }

    static System.Numerics.Vector2 PlaceOf(DriverPanelSlot slot) => slot.RectTransform.ToScreen(slot.RectTransform.Area.Middle);
}
