/*
 * Starts a match in every game mode that some level supports and gathers the challenges that the
 * mode allows. A daily with a challenge outside that set could not be completed by anyone.
 */
using Brakka.Progression;
using Halcyra.Sessions;
using Halcyra.World;

namespace Tests;

public class DailyTests : MatchTest
{
    /// <summary>Otherwise the day of a player would be lost.</summary>
    [Fact]
    public void Every_daily_can_be_done_in_modes_that_players_can_choose()
    {
        HalcyraCore.KickStart();
        // One level is enough for each mode: if the first offers A and B and the second B and C,
        // the matches are A and B on the first and C on the second.
        var choices = Assets.All<SceneInfo>().Where(level => level.SceneType == SceneType.Level)
            .SelectMany(level => level.GetSupportedGameModes().Select(mode => (Level: level.FileName, Mode: mode.Id))).DistinctBy(choice => choice.Mode).ToList();
        var possible = new HashSet<string>();
        foreach (var (level, mode) in choices)
        {
            Start(mode, 1, level);
            possible.UnionWith(ChallengeManager.Instance.Challenges.Where(challenge => challenge.IsGameModeSupported(State)).Select(challenge => challenge.Id));
            NetplayManager.DisconnectImmediate();
            Pass(0.5);
        }
        Assert.NotEmpty(RetentionManager.Instance.Dailies);
        Assert.Empty(RetentionManager.Instance.Dailies.SelectMany(daily => daily.Challenges).Select(challenge => challenge.Id).Except(possible));
    }
}
