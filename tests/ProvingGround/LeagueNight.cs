using Brakka.Garage;
using Brakka.Leagues;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Controls;
using Team = Brakka.Leagues.Team;

namespace ProvingGround;

/// <summary>
/// Real matches of a league, with a test driver in the player's car. He comes with the level, and beside the team, that he
/// would have by then.
/// </summary>
static class LeagueNight
{
    /// <summary>For each league: his level, and the dollars that he has left for drivers.</summary>
    static readonly (int Level, int Savings)[] stages = [(1, 0), (2, 600), (5, 2400), (7, 3800), (9, 5300)];

    /// <summary>So many days he has looked around on the market.</summary>
    const int Days = 3;

    static Team Team => Career.Instance.Team;
    static LeagueTemplate[] Leagues => ChampionshipManager.Instance.ChampionshipAssetDatabase!.TemplateDatabase!.LeagueTemplates;

    public static void Play(int number, bool isGood, bool hasFirstTeam, int rounds, int seed)
    {
        Chance.Seed(seed);
        FrameLoop.Step(Clock.PhysicsStep);
        var profile = BrakkaPlayerProfile.Instance!;
        var template = Leagues[number - 1];
        profile.SetLevel(stages[number - 1].Level, resetXp: true);
        if (!hasFirstTeam) HireDrivers(stages[number - 1].Savings);
        InputManager.Instance.IsEnabled = false; // No hand on the keys: they would hold the wheel too.
        int won = 0, drawn = 0, wrecks = 0, deaths = 0;
        for (int round = 0; round < rounds; round++)
        {
            Chance.Seed(seed + round);
            profile.SetLevel(stages[number - 1].Level, resetXp: true); // The last match has brought some, and with it better cars.
            var league = League.Generate(template);
            var cars = template.CarClass.Exists() ? CarManager.Instance.GetCars(template.CarClass)! : CarManager.Instance.GetCars();
            var car = cars.Where(car => car.Product.OrNull()?.LevelRequirement <= profile.Level).DefaultIfEmpty(cars[0]).Last();
            profile.Garage.SelectedCarSlot = profile.Garage.GetCarSlot(car) ?? profile.Garage.AddCarSlot(car);
            league.UpdateNextMatchDrivers(ignoreCooldown: true);
            var match = league.Record.NextMatch!;
            Play(league, isGood);
            var record = match.GetRecord()!;
            if (record.WinningTeam == Team) won++;
            else if (record.IsDraw) drawn++;
            wrecks += record.GetMatchTeamRecord(Team)!.Wrecks;
            deaths += record.GetMatchTeamRecord(Team)!.Deaths;
            Career.Instance.SetChampionshipActive(league, false);
        }
        System.Console.WriteLine($"{template.Name}, {(isGood ? "good driver" : "beginner")}{(hasFirstTeam ? ", first team" : "")} in a {profile.Garage.SelectedCar!.Name}: {won} of {rounds} won, {drawn} drawn, {(float)wrecks / rounds:0.0} : {(float)deaths / rounds:0.0} wrecks a match");
    }

    static void Play(League league, bool isGood)
    {
        var former = BrakkaGameState.Instance;
        ChampionshipManager.Instance.StartNextMatch(league);
        while (BrakkaGameState.Instance == former || BrakkaGameState.Instance.OrNull()?.LocalPlayerState.OrNull()?.Controller is not BrakkaPlayerController)
            FrameLoop.Step(Clock.PhysicsStep);
        var state = BrakkaGameState.Instance!;
        ArenaMatch.Seat((BrakkaPlayerController)state.LocalPlayerState!.Controller!, isGood);
        bool isOver = false;
        state.OnMatchOver += () => isOver = true;
        while (!isOver) FrameLoop.Step(Clock.PhysicsStep);
    }

    /// <summary>Each day he takes whoever makes the team best for what is left, and sells the worst.</summary>
    static void HireDrivers(int savings)
    {
        var prices = ChampionshipManager.Instance.DriverAssetDatabase;
        for (int day = 0; day < Days; day++)
        {
            ChampionshipManager.Instance.GenerateMarketDrivers();
            foreach (var driver in DriverDatabase.Instance.MarketDrivers.OrderByDescending(Strength).ToArray())
            {
                var worst = Team.GetActiveDrivers(excludePlayerDriver: true).MinBy(Strength)!;
                int price = prices.GetDriverPrice(driver) - prices.GetDriverSellPrice(worst);
                if (price > savings || Strength(driver) <= Strength(worst)) continue;
                savings -= price;
                DriverDatabase.Instance.RemoveDriver(worst);
                driver.StartTransfer(Team, DateTimeTools.Now);
                driver.CompleteTransfer();
                Team.SetDriverActive(driver, true);
            }
        }
        System.Console.WriteLine($"With {string.Join(", ", Team.GetActiveDrivers(excludePlayerDriver: true).Select(driver => $"{driver.Stats.Quality!.Name} {driver.Stats.Level}"))}, {savings} dollars left");
    }

    static float Strength(Driver driver) => driver.Stats.StatLevels.Average(stat => stat.LevelT);
}
