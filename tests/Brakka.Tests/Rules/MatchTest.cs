using Brakka.Rules;
using Brakka.World;
using Halcyra.Sessions;

namespace Tests;

/// <summary>A host plays with bots in the first arena.</summary>
public abstract class MatchTest : RuntimeTest
{
    protected static BrakkaGameMode Mode => BrakkaGameMode.Instance!;
    protected static BrakkaGameState State => BrakkaGameState.Instance!;
    protected static RoundManager Round => State.RoundManager;
    protected static BrakkaPlayerState Me => (BrakkaPlayerState)State.LocalPlayerState!;
    protected static BrakkaPlayerState[] Bots => [.. State.BotPlayers.Cast<BrakkaPlayerState>()];

    protected static void Start(string mode, int bots, string arena = "ParkingLot1-Day", string password = "", BrakkaGameRules? rules = null)
    {
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.Password) = (arena, GameTypeManager.GetGameMode(mode)!, password);
        settings.GameRules = rules ?? new();
        ((BrakkaGameRules)settings.GameRules).BotQuota = bots;
        NetplayManager.Instance.StartHost(settings);
        Pass(1);
    }

    protected static BrakkaCar[] Cars => [.. State.Players.Select(player => ((BrakkaPlayerState)player).Car!)];

    /// <summary>Their cars stand still from now on.</summary>
    protected static void StopDrivers()
    {
        foreach (var bot in Bots) ((BrakkaPlayerController)bot.Controller!).AiPlayer!.IsEnabled = false;
    }

    /// <param name="by">None: it drives into a wall.</param>
    protected static void Wreck(BrakkaCar car, BrakkaCar? by) => car.TakeDamage(new() { Damage = car.Health, Instigator = by });

    /// <summary>Until the cars may drive.</summary>
    protected static void PassUntilGo()
    {
        for (int i = 0; i < 1000 && !Round.HasGo; i++) Pass(Clock.PhysicsStep);
        Assert.True(Round.HasGo);
    }
}
