/*
 * Gives the tests of game modes a hosted match and short ways to its state, players and cars.
 * Start must come first, since the static properties read instances that exist only while a match
 * runs; PassUntilGo then waits for the cars to be released. MountPlate adds a bare arena for tests
 * that need known ground, and has to run before a match is started there.
 */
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
    /// <summary>
    /// Builds a new array at each reading, so keep it in a variable where bots may come or go.
    /// </summary>
    protected static BrakkaPlayerState[] Bots => [.. State.BotPlayers.Cast<BrakkaPlayerState>()];

    protected static void Start(string mode, int bots, string arena = "ParkingLot1-Day", string password = "", BrakkaGameRules? rules = null)
    {
        HalcyraCore.KickStart();
        var settings = ServerSettings.GetDefault();
        (settings.Scene, settings.GameMode, settings.Password) = (arena, GameTypeManager.GetGameMode(mode)!, password);
        // The bot count is written into the rules handed in, replacing whatever they held.
        settings.GameRules = rules ?? new();
        ((BrakkaGameRules)settings.GameRules).BotQuota = bots;
        NetplayManager.Instance.StartHost(settings);
        Pass(1);
    }

    protected static BrakkaCar[] Cars => [.. State.Players.Select(player => ((BrakkaPlayerState)player).Car!)];

    /// <summary>Adds a bare arena: a steel plate of 60 metres, with starts in two rows and what a mode needs.</summary>
    protected static void MountPlate(string settings)
    {
        string folder = NewFolder().FullName;
        Directory.CreateDirectory(Path.Combine(folder, "Assets/Levels"));
        Directory.CreateDirectory(Path.Combine(folder, "Assets/Scenes"));
        // Integer division gives the row and the remainder the column: 0 lies at (-12, -16), 4 at
        // (0, 0) and 5 at (12, 0).
        string starts = string.Concat(Enumerable.Range(0, 6).Select(i => $"""<Object position="{i % 3 * 12 - 12} 0 {i / 3 * 16 - 16}" />"""));
        // The plate is one metre thick and centred at -0.5, so its top is at height 0, where the
        // starts are.
        File.WriteAllText(Path.Combine(folder, "Assets/Levels/Plate.xml"), $"""
            <Object>
              <BrakkaWorldSettings SpawnPointsRoot="#Starts" GameModeSettingsRoot="#Modes" />
              <Object name="Plate" layer="IgnoreDamage" position="0 -0.5 0"> <BoxCollider Size="60 1 60" /> </Object>
              <Object name="Starts">{starts}</Object>
              <Object name="Modes">{settings}</Object>
            </Object>
            """);
        File.WriteAllText(Path.Combine(folder, "Assets/Scenes/Plate.xml"), """<BrakkaSceneInfo NumId="99" FileName="Plate" SupportedGameModeIds="3, 5" />""");
        Assets.Mount(folder);
    }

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
        // Goes in single physics steps, so it stops right at the go and not some time after it.
        for (int i = 0; i < 1000 && !Round.HasGo; i++) Pass(Clock.PhysicsStep);
        Assert.True(Round.HasGo);
    }
}
