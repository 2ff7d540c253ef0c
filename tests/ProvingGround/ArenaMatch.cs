using Brakka.Bots;
using Brakka.Garage;
using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;

namespace ProvingGround;

/// <summary>Eight bots play a round in an arena, as fast as the machine can, and a table says how it went.</summary>
static class ArenaMatch
{
    /// <summary>What a test driver's seat is called.</summary>
    public const string TestDriver = "Test driver";

    const int Bots = 8;

    /// <summary>Seconds of the game, after which a match that never began counts as broken.</summary>
    const double LongestWait = 60;

    /// <param name="driver">A test driver who joins, if any.</param>
    /// <param name="car">His car; without one it is any.</param>
    public static MatchRecord Play(string arena, GameMode mode, int seed, string? driver, BrakkaCar? car)
    {
        Chance.Seed(seed); // The arena itself draws already, for its cameras.
        Enter(arena);
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.MaxPlayers) = (arena, mode, Bots);
        settings.GameRules = new BrakkaGameRules { BotQuota = Bots };
        NetplayManager.Instance.StartDedicatedServer(settings);
        var round = WaitForRound();
        if (driver is not null) Seat(driver, car);
        var record = new MatchRecord(BrakkaGameState.Instance!);
        while (!round.HasRoundEnded)
        {
            FrameLoop.Step(Clock.PhysicsStep);
            if (round.HasGo) record.Update();
        }
        record.Finish();
        NetplayManager.DisconnectImmediate();
        return record;
    }

    /// <summary>Afresh, or the cars of the last match would still be there.</summary>
    static void Enter(string arena)
    {
        var load = Scenes.Load(arena);
        while (!load.IsDone) FrameLoop.Step(Clock.PhysicsStep);
    }

    /// <summary>Takes the place of the first bot, with a new car that is no weaker than a player's.</summary>
    static void Seat(string kind, BrakkaCar? car)
    {
        var player = (BrakkaPlayerState)BrakkaGameState.Instance!.Players[0];
        var controller = (BrakkaPlayerController)player.Controller!;
        controller.AiPlayer!.Object.Destroy();
        Seat(controller, isGood: kind == "good");
        if (car.Exists()) player.SetCar(car, GarageManager.Instance.GetRandomModifications(car));
        BrakkaGameMode.Instance!.RespawnPlayer(player, keepCurrentPawn: false);
    }

    public static void Seat(BrakkaPlayerController controller, bool isGood)
    {
        var seat = SceneObject.Create(TestDriver, controller.Transform);
        AiPlayer driver = !isGood ? seat.Add<Beginner>() : RaceGameState.Instance.Exists() ? seat.Add<RaceAiPlayer>() : seat.Add<GoodDriver>();
        if (driver is BrakkaAiPlayer seeing) seeing.WorldLayer = Layers.Find("World");
        driver.SetController(controller);
    }

    static RoundManager WaitForRound()
    {
        double start = Clock.Time;
        while (BrakkaGameState.Instance.OrNull() is not { RoundManager.IsRoundInProgress: true })
        {
            if (Clock.Time - start > LongestWait) throw new InvalidOperationException("The round doesn't begin.");
            FrameLoop.Step(Clock.PhysicsStep);
        }
        return BrakkaGameState.Instance!.RoundManager;
    }
}
