using Brakka.Bots;
using Brakka.Rules;
using Halcyra.Sessions;

namespace ProvingGround;

/// <summary>Eight bots play a round in an arena, as fast as the machine can, and a table says how it went.</summary>
static class ArenaMatch
{
    const int Bots = 8;

    /// <summary>Seconds of the game, after which a match that never began counts as broken.</summary>
    const double LongestWait = 60;

    public static MatchRecord Play(string arena, GameMode mode, int seed, string? driver)
    {
        Chance.Seed(seed); // The arena itself draws already, for its cameras.
        Enter(arena);
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.MaxPlayers) = (arena, mode, Bots);
        settings.GameRules = new BrakkaGameRules { BotQuota = Bots };
        NetplayManager.Instance.StartDedicatedServer(settings);
        var round = WaitForRound();
        if (driver is not null) Seat(driver);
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

    /// <summary>Takes the place of the first bot, whose car is then no weaker than a player's.</summary>
    static void Seat(string kind)
    {
        var controller = (BrakkaPlayerController)((BrakkaPlayerState)BrakkaGameState.Instance!.Players[0]).Controller!;
        controller.AiPlayer!.Object.Destroy();
        Seat(controller, isGood: kind == "good");
    }

    public static void Seat(BrakkaPlayerController controller, bool isGood)
    {
        var seat = SceneObject.Create("Test driver", controller.Transform);
        AiPlayer driver = isGood ? seat.Add<GoodDriver>() : seat.Add<Beginner>();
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
