using Brakka.Rules;
using Halcyra.Sessions;

namespace ProvingGround;

/// <summary>Eight bots play a round in an arena, as fast as the machine can, and a table says how it went.</summary>
static class ArenaMatch
{
    const int Bots = 8;

    /// <summary>Seconds of the game, after which a match that never began counts as broken.</summary>
    const double LongestWait = 60;

    public static MatchRecord Play(string arena, GameMode mode, int seed)
    {
        Chance.Seed(seed);
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.MaxPlayers) = (arena, mode, Bots);
        settings.GameRules = new BrakkaGameRules { BotQuota = Bots };
        NetplayManager.Instance.StartDedicatedServer(settings);
        var round = WaitForRound();
        var record = new MatchRecord(BrakkaGameState.Instance!);
        while (!round.HasRoundEnded)
        {
            FrameLoop.Step(Clock.PhysicsStep);
            if (round.HasGo) record.Update();
        }
        record.Finish();
        NetplayManager.DisconnectImmediate();
        FrameLoop.Step(Clock.PhysicsStep);
        return record;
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
