/*
 * Hosts one match after another on the same profile and writes what each brought in experience and
 * dollars, then the averages. The outer Play prepares profile and settings once, so that level and
 * balance carry over, and moves the rotation on before each match. The inner Play starts the
 * match, seats a computer driver and steps frames until the match reports its end, then hands back
 * the player's progression for the row.
 */
using System.Globalization;
using Brakka.Bots;
using Brakka.Garage;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Controls;
using Halcyra.Economy;
using Halcyra.Sessions;

namespace ProvingGround;

/// <summary>The first matches of a new player through the modes of the rotation, with a test driver at the wheel of his first car, and what they bring.</summary>
static class FirstMatches
{
    /// <summary>
    /// Twelve cells, which the heading and the rows must pass in the same order: a missing one
    /// makes string.Format throw, and one too many is silently left out.
    /// </summary>
    const string Columns = "{0,5} {1,-16} {2,-15} {3,5} {4,6} {5,10} {6,6} {7,6} {8,6} {9,8} {10,6} {11,8}";

    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    /// <summary>
    /// Read afresh at each use, so that two readings around a match differ by what it brought.
    /// </summary>
    static int Dollars => Profile.GetCurrencyAmount(CurrencyType.Soft);

    public static void Play(int matches, int seed)
    {
        Chance.Seed(seed);
        FrameLoop.Step(Clock.PhysicsStep);
        Profile.Garage.SelectedCarSlot = Profile.Garage.AddCarSlot(CarManager.Instance.GetCars()[0]);
        InputManager.Instance.IsEnabled = false; // No hand on the keys: they would hold the wheel too.
        Halcyra.Core.Console.Submit("ret_daily_invalidate"); // He has been to the main menu.
        var settings = ServerSettings.GetDefault();
        var rules = GameTypeManager.Instance is BrakkaGameTypeManager types ? types.GetGameRules() : new();
        rules.LevelRotationIndex = -1;
        settings.GameRules = rules;
        Write("match", "arena", "mode", "place", "score", "challenges", "daily", "bonus", "xp", "dollars", "level", "balance");
        int xp = 0, start = Dollars;
        for (int match = 1; match <= matches; match++)
        {
            if (!rules.AdvanceLevelRotation(null, out var level, out var mode)) throw new InvalidOperationException("There is nothing to play.");
            (settings.Scene, settings.GameMode) = (level.FileName, mode);
            int before = Dollars;
            var progression = Play(settings);
            // Single throws unless the match has left exactly one MatchReward.
            int place = RewardStorage.ConsumeRewards().OfType<MatchReward>().Single().RankingPosition;
            xp += progression.TotalXp;
            Write(match, level.FileName, mode.Id, place, progression.RoundXp, progression.ChallengeXp, progression.DailyXp, progression.BonusXp,
                progression.TotalXp, Dollars - before, Profile.Level, Dollars);
        }
        // Whole-number division cuts off the fraction: 1000 xp in 3 matches are shown as 333. It
        // needs at least one match.
        System.Console.WriteLine($"{xp / matches} xp and {(Dollars - start) / matches} dollars a match, {Dollars - start} dollars in all");
    }

    static PlayerProgression Play(ServerSettings settings)
    {
        var former = BrakkaGameState.Instance;
        NetplayManager.Instance.StartHost(settings);
        // The state of the former match may still be there after StartHost, and its player could
        // pass the second test at once; hence the comparison.
        while (BrakkaGameState.Instance == former || BrakkaGameState.Instance.OrNull()?.LocalPlayerState.OrNull()?.Controller is not BrakkaPlayerController)
            FrameLoop.Step(Clock.PhysicsStep);
        var (state, mode) = (BrakkaGameState.Instance!, BrakkaGameMode.Instance!);
        var controller = (BrakkaPlayerController)state.LocalPlayerState!.Controller!;
        Seat(controller, mode);
        bool isOver = false;
        state.OnMatchOver += () => isOver = true;
        while (!isOver) FrameLoop.Step(Clock.PhysicsStep);
        var progression = state.StatsManager.LocalPlayerTracker!.Progression;
        state.DestroyRetainedSpawnedObjects();
        return progression;
    }

    /// <summary>He wrecks like a beginner. Flags, bends and edges are left to the driver of the mode, who knows what to do there.</summary>
    static void Seat(BrakkaPlayerController controller, BrakkaGameMode mode)
    {
        // SumoGameMode passes the first test as well, so it is excluded by name and gets the
        // driver from its template, like the modes that are no deathmatch.
        AiPlayer driver = mode is DeathmatchGameMode and not SumoGameMode
            ? SceneObject.Create("Beginner", controller.Transform).Add<Beginner>()
            : SceneObject.Instantiate(mode.AiPlayerTemplate!, controller.Transform);
        driver.SetController(controller);
    }

    static void Write(params object[] cells) => System.Console.WriteLine(string.Format(CultureInfo.InvariantCulture, Columns, cells));
}
