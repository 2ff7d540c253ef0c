/*
 * Follows drivers from the market into the team and back, on a date that the tests set themselves.
 * The calendar returns the field now, which jumps when a test assigns it, while Pass lets game
 * time run and counts towards transfers as well. StartAgain saves and begins another run, after
 * which drivers must be fetched anew and are recognised by name.
 */
using Brakka.Leagues;
using Brakka.Storage;

namespace Tests.Leagues;

/// <summary>Drivers are hired, arrive, are sold, and cost something.</summary>
public class DriverTests : RuntimeTest
{
    /// <summary>
    /// The calendar reads this field at each call, so a new value counts at once, without another
    /// Start.
    /// </summary>
    DateTime now = new(2026, 5, 1, 12, 0, 0);

    static ChampionshipManager Manager => ChampionshipManager.Instance;
    static DriverDatabase Database => DriverDatabase.Instance;
    static Team Team => Career.Instance.Team;

    public DriverTests() => Start();

    void Start()
    {
        // Set before KickStart, so that the market is already made by the test's date, and set
        // again for each run.
        DateTimeTools.Calendar = () => now;
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    void StartAgain()
    {
        BrakkaPlayerProfile.Instance!.Save();
        // The save must be on its way no longer when the next run begins to read it.
        Files.FinishWriting();
        BeginAnotherRun();
        Start();
    }

    static bool Hire(Driver driver) => driver.StartTransfer(Team, DateTimeTools.Now.AddHours(1));

    [Theory]
    [InlineData(1, 0, 100, 75)]
    [InlineData(10, 0.5f, 2250, 1688)]
    public void Level_and_expertise_make_the_price(int level, float expertise, int price, int sellPrice)
    {
        var assets = Manager.DriverAssetDatabase;
        // A driver sells for three quarters of his price: 2250 * 0.75 = 1687.5, rounded to 1688.
        Assert.Equal((price, sellPrice), (assets.GetDriverPrice(level, expertise), assets.GetDriverSellPrice(level, expertise)));
        // Level and expertise can each be worked out from the price and the other one, so the
        // three methods must stay in step.
        Assert.Equal(level, assets.GetDriverLevel(expertise, price));
        Assert.Equal(expertise, assets.GetDriverExpertise(level, price), 0.001f);
    }

    [Fact]
    public void Whoever_was_hired_is_there_an_hour_later_and_the_next_day_brings_new_ones()
    {
        var hired = Database.MarketDrivers[2];
        string name = $"{hired.Name}";
        Assert.True(Hire(hired));
        Assert.False(Hire(hired)); // A second "Yes" changes nothing.
        // One of 16 is gone, although he was asked for twice.
        Assert.Equal(15, Database.MarketDrivers.Count);
        Assert.Equal(2, Manager.DriverAssetDatabase.GetTransferCompletionPrice(hired).Amount);
        // 50 minutes go by between the runs and 11 in the second one, together just more than the
        // hour.
        now = now.AddMinutes(50);
        StartAgain();
        hired = Team.InactiveDrivers.Single();
        Assert.Equal((name, true), ($"{hired.Name}", hired.IsBeingTransferred));
        Pass(11 * 60);
        Assert.False(hired.IsBeingTransferred);
        var offered = Database.MarketDrivers.Select(driver => $"{driver.Name}").ToArray();
        now = now.AddDays(1);
        StartAgain();
        // The new market leaves the team as it is.
        Assert.Equal(name, $"{Team.InactiveDrivers.Single().Name}");
        Assert.NotEqual(offered, Database.MarketDrivers.Select(driver => $"{driver.Name}"));
        Assert.Empty(Complaints);
    }

    /// <summary>As after a night's sleep of the device, and as after a look at the clock's settings.</summary>
    [Fact]
    public void A_date_that_moves_on_brings_drivers_and_one_that_is_set_back_keeps_none_away()
    {
        var first = Database.MarketDrivers[0];
        Hire(first);
        // Enough for both the hour of the transfer and the day of the market, which is back to 16.
        now = now.AddHours(25);
        Pass(0.1);
        Assert.False(first.IsBeingTransferred);
        Assert.Equal(16, Database.MarketDrivers.Count);

        var second = Database.MarketDrivers[0];
        second.StartTransfer(Team, now.AddMinutes(1));
        now = now.AddDays(-1);
        // Measured by the new date he would be a day and a minute away. The time left has to stay
        // at a minute, which the 59 and 2 seconds below then use up.
        Assert.InRange(second.TransferInfo!.GetTimeLeft(), 59, 60);
        Pass(59);
        Assert.True(second.IsBeingTransferred);
        Pass(2);
        Assert.False(second.IsBeingTransferred);
        // Still 15: a date that was set back brings no new market.
        Assert.Equal(15, Database.MarketDrivers.Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Neighbours_on_the_market_have_faces_of_their_own()
    {
        for (int day = 0; day < 100; day++)
        {
            Manager.GenerateMarketDrivers();
            var market = Database.MarketDrivers;
            // Zipped with itself shifted by one, the list gives each driver together with the
            // next.
            Assert.All(market.Zip(market.Skip(1)), pair => Assert.NotSame(pair.First.Portrait, pair.Second.Portrait));
            // The sort keeps equals in their order, so only a market already sorted by quality and
            // then level, best first, matches.
            Assert.Equal(market, market.OrderByDescending(driver => driver.Stats.Quality!.Level).ThenByDescending(driver => driver.Stats.Level));
        }
    }

    [Fact]
    public void A_sold_driver_who_is_hired_again_stays()
    {
        var driver = Team.ActiveDrivers[1];
        string name = $"{driver.Name}";
        Database.RemoveDriver(driver);
        // What a sale does: out of the team first, then onto the market.
        Database.AddMarketDriver(driver);
        StartAgain();
        // The object from the former run is of no use here, so he is looked up by name.
        driver = Database.MarketDrivers.Single(offered => $"{offered.Name}" == name);
        Assert.True(Hire(driver));
        StartAgain();
        Assert.Contains(name, Team.InactiveDrivers.Select(member => $"{member.Name}"));
        Assert.Empty(Complaints);
    }

    /// <summary>Or market and transfer would wait for months.</summary>
    [Fact]
    public void A_clock_that_was_ahead_lets_nobody_wait_longer()
    {
        now = now.AddDays(90);
        // Both the market's next date and the transfer are set while the clock is 90 days ahead,
        // and saved that way.
        Manager.GenerateMarketDrivers();
        Hire(Database.MarketDrivers[0]);
        now = now.AddDays(-90);
        StartAgain();
        Assert.True(Manager.NextMarketRefreshDateTime <= now.AddDays(1));
        Assert.InRange(Team.InactiveDrivers.Single().TransferInfo!.GetTimeLeft(), 0, 3600);
        var next = Manager.NextMarketRefreshDateTime;
        now = now.AddHours(20);
        StartAgain();
        Assert.Equal(next, Manager.NextMarketRefreshDateTime); // Or who plays an hour a day would never see new ones.
    }

    [Fact]
    public void Rivals_have_the_faces_of_yesterday()
    {
        League.Generate(Manager.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates[1]);
        string[] before = Describe();
        // Six teams with four active drivers each.
        Assert.Equal(6 * 4, before.Length);
        StartAgain();
        Assert.Equal(before, Describe());

        // Text instead of drivers, as another run makes new objects. It holds face, level and team
        // beside the name.
        static string[] Describe() => [.. TeamDatabase.Instance.Teams.SelectMany(team => team.ActiveDrivers).Select(driver => $"{driver} {driver.Portrait?.NumId} {driver.Stats.Level} {driver.Team}")];
    }

    [Fact]
    public void A_full_team_and_a_full_line_up_take_nobody_else()
    {
        // Six more fill the team. The array is needed because each hiring takes a driver out of
        // the list being read.
        foreach (var driver in Database.MarketDrivers.Take(6).ToArray()) Assert.True(Hire(driver));
        var refused = Database.MarketDrivers[0];
        Assert.False(Hire(refused));
        // A refused driver gets no number and stays on the market.
        Assert.Equal((0, true), (refused.NumId, Database.MarketDrivers.Contains(refused)));
        Assert.Empty(Complaints);
        Team.SetDriverActive(Team.InactiveDrivers[0], true);
        Assert.Equal(4, Team.ActiveDrivers.Count);
        // The fifth driver is turned down with one complaint, and the line-up stays at four.
        Assert.Single(Complaints);
    }
}
