/*
 * Plays league matches in the arena and checks players, cars, table and money afterwards. Begin
 * starts the game and generates a league from a template, and Play starts its next match and waits
 * for the go. Tests then set scores and end the round by hand, or wreck cars, instead of waiting
 * for the bots to do it.
 */
using Brakka.Leagues;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Storage;
using Brakka.World;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Tests.Leagues;

/// <summary>Matches of a league in the arena, and what they leave behind there and in the table.</summary>
public class LeagueMatchTests : MatchTest
{
    static Career Career => Career.Instance;

    static League Begin(int template = 0)
    {
        HalcyraCore.KickStart();
        Pass(0.1);
        return League.Generate(ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates[template]);
    }

    /// <summary>Also those that nobody drives any more.</summary>
    static int CountCars()
    {
        var cars = new List<BrakkaCar>();
        Scenes.Lasting.FindAll(cars);
        Scenes.Active.FindAll(cars);
        return cars.Count;
    }

    static void Play(League league)
    {
        ChampionshipManager.Instance.StartNextMatch(league);
        Pass(1);
        PassUntilGo();
    }

    [Fact]
    public void Matches_begin_without_a_question_and_with_everybody_on_his_side()
    {
        var league = Begin();
        // The same league is started again and again and left by disconnecting, so each start has
        // to sort the players into teams from scratch.
        for (int start = 0; start < 20; start++)
        {
            Play(league);
            Assert.False(MenuManager.IsMenuActive<ScoreboardMenu>());
            foreach (var team in State.Teams)
            {
                // The arena's teams stand in the same order as those of the league's match, so the
                // index leads from one to the other.
                var own = league.Record.NextMatch!.Teams[team.Index];
                Assert.Equal($"{own.Name}", team.Name);
                Assert.Equal(own.ActiveDrivers.Select(driver => $"{driver.Name}").Order(), team.Players.Select(player => player.Name).Order());
            }
            Assert.Same(Career.PlayerDriver, Me.Driver);
            NetplayManager.Disconnect();
            Pass(2);
        }
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Three_matches_in_a_row_bring_the_cup_and_each_begins_in_an_empty_arena()
    {
        var league = Begin();
        // Follows what the wallet should hold: the rewards shown after each match are added and
        // compared at the end.
        int money = BrakkaPlayerProfile.Instance!.GetCurrencyAmount(CurrencyType.Soft);
        var prizes = new List<int>();
        for (int week = 0; week < 3; week++)
        {
            Assert.Equal(week, league.Record.WeekIndex);
            Play(league);
            // Two teams of four. A car left over from the week before would make it more.
            Assert.Equal(8, CountCars());
            Me.Team!.Score = Me.Kills = 5;
            Round.EndRound();
            Pass(0.1);
            // The win must be in the table right after the round, before any reward is shown.
            Assert.Equal(week + 1, league.Record.GetTeamRecord(Career.Team)!.TotalWins);
            Pass(8);
            money += RewardStorage.Rewards.Sum(Dollars);
            // Only what the league itself pays, since a match also brings other rewards.
            prizes.AddRange(RewardStorage.Rewards.Where(reward => reward is LeagueMatchReward or LeagueReward).Select(Dollars));
        }
        Assert.True(league.Record.HasBeenCompleted);
        // Three points for each of three wins, and five wrecks in each match.
        Assert.Equal((9, 15), (league.Record.Standings[0].TotalScore, league.Record.Standings[0].TotalWrecks));
        Assert.True(league.Record.HasExtendedPrizes);
        Assert.Empty(league.Record.PendingMatchRewards);
        // 100 for each match, and 600 for the cup after the last one.
        Assert.Equal([100, 100, 100, 600], prizes);
        Assert.Equal(money, BrakkaPlayerProfile.Instance.GetCurrencyAmount(CurrencyType.Soft));
        Assert.Empty(Complaints);
    }

    /// <summary>The player sees to his own car before he starts.</summary>
    [Fact]
    public void A_league_for_a_class_gives_its_cars_to_the_bots()
    {
        var league = Begin(template: 4);
        Play(league);
        Assert.All(Bots, bot => Assert.True(bot.Car!.HasCarClass(league.Template!.CarClass!)));
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Other currencies are left out, as the sum is compared with soft currency alone.
    /// </summary>
    static int Dollars(Reward reward) => reward.CurrencyAmounts.Where(amount => amount.CurrencyType == CurrencyType.Soft).Sum(amount => amount.Amount);

    /// <summary>Whatever its stats are set to again, and in whichever order.</summary>
    [Fact]
    public void The_third_car_of_a_driver_is_as_good_as_his_first()
    {
        var league = Begin();
        Play(league);
        StopDrivers();
        var driver = Bots[0];
        var first = Describe(driver.Car!);
        for (int car = 2; car <= 3; car++)
        {
            var old = driver.Car;
            Wreck(driver.Car!, null);
            // Waits in physics steps until he has a car that exists and isn't the old one, for at
            // most 1000 steps. Should none come, the comparison below fails.
            for (int i = 0; i < 1000 && (driver.Car == old || !driver.Car.Exists()); i++) Pass(Clock.PhysicsStep);
            Pass(0.1);
            // Compared exactly: stats applied on top of former ones would drift from car to car.
            Assert.Equal(first, Describe(driver.Car!));
        }
        // Equal cars could also mean that his stats reach none of them, so the tuner's health is
        // held against the driver's own level.
        Assert.Equal(driver.Driver!.Stats.StatLevels[3].LevelT, driver.Car!.Tuner!.Health, 0.001f);

        static (int, float, float) Describe(BrakkaCar car) => (car.MaxHealth, car.AttackDamageMultiplier, car.Tuner!.Handling);
    }
}
