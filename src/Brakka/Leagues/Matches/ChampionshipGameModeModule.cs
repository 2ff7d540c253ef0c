using Brakka.Garage;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;
using Halcyra.Storage;
using Halcyra.World;

namespace Brakka.Leagues;

/// <summary>
/// Lets a match in the arena be one of a championship: its teams and players stand for those of the championship, and its
/// result counts there. It sits on the game mode.
/// </summary>
public sealed class ChampionshipGameModeModule : Component
{
    /// <summary>Those who are still to be given to a bot, team by team.</summary>
    readonly Queue<Driver> driverQueue = new();

    BrakkaGameMode gameMode = null!;

    public Match Match { get; private set; } = null!;

    protected override void OnCreate()
    {
        gameMode = Get<BrakkaGameMode>()!;
        Match = gameMode.GameRules!.Match!;
        foreach (var team in Match.Teams)
            foreach (var driver in team.GetActiveDrivers(excludePlayerDriver: true)) driverQueue.Enqueue(driver);
        for (int i = 0; i < gameMode.Teams.Count; i++) (gameMode.Teams[i].Name, gameMode.Teams[i].Logo) = ($"{Match.Teams[i].Name}", Match.Teams[i].Logo?.Sprite);
        gameMode.OnConfigurePlayerState += AssignDriver;
        gameMode.RoundManager.OnRoundEnded += PostResult;
        gameMode.BrakkaGameState.OnPlayerPawnChangedEvent += OnPlayerPawnChanged;
    }

    /// <summary>Before anybody asks which team he would like.</summary>
    void AssignDriver(BrakkaPlayerState player)
    {
        if (player.IsBot) GiveCar(player);
        if ((player.IsBot ? driverQueue.TryDequeue(out var next) ? next : null : Career.Instance.PlayerDriver) is not { } driver)
        {
            Log.Warning($"Could not assign a driver to player {player.Name} because there aren't enough drivers available.");
            return;
        }
        player.SetDriver(driver);
        gameMode.ChangePlayerTeam(player, gameMode.Teams[driver.Team == Match.Teams[0] ? 0 : 1], useTeamBalancing: false);
    }

    /// <summary>One of the class that the championship asks for, with whatever its driver likes on it.</summary>
    void GiveCar(BrakkaPlayerState bot)
    {
        if (Match.Championship.Template.OrNull()?.CarClass.OrNull() is not { } carClass) return;
        if (CarManager.Instance.GetCars(carClass) is not { Count: > 0 } cars)
        {
            Log.Warning($"Could not conform the car of player \"{bot.Name}\" to car class \"{carClass.Name}\" because no cars in that car class could be found (match requirement).");
            return;
        }
        var car = Chance.Pick(cars);
        bot.SetCar(car, GarageManager.Instance.GetRandomModifications(car));
    }

    /// <summary>A bot's car is as good as its driver, whatever car it is.</summary>
    void OnPlayerPawnChanged(PlayerState player, Pawn? newPawn, Pawn? oldPawn)
    {
        if (!player.IsBot || (newPawn as BrakkaCar).OrNull()?.Tuner.OrNull() is not { } tuner || ((BrakkaPlayerState)player).Driver is not { } driver) return;
        var levels = new StatLevels();
        foreach (var stat in driver.Stats.StatLevels)
            foreach (var affected in stat.Stat.AffectedCarStats) levels.SetStat(affected, stat.LevelT);
        (tuner.StatOverrides, tuner.UseStatOverriding) = (levels, true);
    }

    /// <summary>It is saved before anybody can see it: whoever pulls the plug now finds the match played.</summary>
    void PostResult()
    {
        var record = new MatchRecord(Match)
        {
            WinningTeam = gameMode.BrakkaGameState.GetWinningTeam(out var winner) ? Match.Teams[winner.Index] : null,
        };
        foreach (var team in gameMode.Teams)
        {
            var teamRecord = record.AddTeamMatchRecord(Match.Teams[team.Index], 0, 0);
            foreach (var player in team.Players) teamRecord.AppendPlayerStats(player);
        }
        Match.Championship.OnMatchCompletedInternal(record);
        PlayerProfileManager.IsSavePending = true;
    }
}
