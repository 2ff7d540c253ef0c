/*
 * Plays short, scripted matches against two bots and compares what the profile, the reward cards,
 * the event files and the summary menu say of them afterwards. StartFight brings a match past its
 * countdown with the drivers stopped, so that scores and wrecks come from the test's own calls.
 * Pass then moves the game's time on, and payments, messages and menus need that time before they
 * can be checked. RewardStorage and the profile are shared by the whole game, which is why several
 * tests note a value beforehand and compare the difference.
 */
using System.Text.Json;
using Brakka.Menus;
using Brakka.Progression;
using Brakka.Rules;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Menus;
using Halcyra.Sessions;

namespace Tests;

/// <summary>Notes the names of what is counted.</summary>
public sealed class Ledger : AnalyticsIntegration
{
    /// <summary>
    /// Static, because the integration is built from an XML template and the test holds no instance
    /// of it. Names pile up as long as the process lives, so another test that mounts this
    /// integration would add to the same list.
    /// </summary>
    public static List<string> Names { get; } = [];

    public override bool IsPlatformSupported() => true;
    protected override bool IsReady() => true;
    protected override void TrackEventInternal(AnalyticsEvent tracked) => Names.Add(tracked.Name);
}

/// <summary>What a match moves in the player's profile.</summary>
public class ProgressTests : MatchTest
{
    /// <summary>
    /// Looked up anew at each use, so that after BeginAnotherRun the values come from the profile
    /// of the new run.
    /// </summary>
    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;
    static int Dollars => Profile.GetCurrencyAmount(CurrencyType.Soft);

    /// <summary>All xp that the player has ever had.</summary>
    static int Xp => Profile.Xp + BrakkaPlayerProfileManager.Instance.Ranks.Skip(1).Take(Profile.Level - 1).Sum(rank => rank!.MaxXp);

    [Fact]
    public void Cards_show_what_the_profile_has_gained()
    {
        StartFight("Deathmatch");
        // With a single active daily, one Daily card at most can come of this match, and the fresh
        // retention module accounts for the Freshness card. Both must be set before the wrecks
        // that are to count.
        var daily = RetentionManager.Instance.GetDaily("NO_HARD_FEELINGS")!;
        RetentionManager.Instance.SetActiveDailies([daily]);
        Profile.RetentionModule.ResetFreshness();
        // Profile.Xp holds the progress within the current level, so a difference of it would be
        // wrong after a promotion. The total adds the finished levels: at level 3 it is Profile.Xp
        // plus the MaxXp of Ranks[1] and Ranks[2].
        var (xp, dollars) = (Xp, Dollars);
        WreckEachOther(3);
        Round.EndRound();
        Assert.Equal(0, Profile.MatchesPlayed); // The host's points for the last challenges are still on their way.
        Pass(3.2);
        var rewards = RewardStorage.ConsumeRewards();
        Assert.Equal(Xp - xp, rewards.Sum(reward => reward.Xp));
        Assert.Equal(Dollars - dollars, rewards.SelectMany(reward => reward.CurrencyAmounts).Where(amount => amount.CurrencyType == CurrencyType.Soft).Sum(amount => amount.Amount));
        // The names are sorted before they are compared, so the order in which the cards arrive
        // doesn't matter, but their number does: a fifth challenge fails the test.
        Assert.Equal(["Challenge", "Challenge", "Challenge", "Challenge", "Daily", "Freshness", "Match"], rewards.Select(reward => reward.GetType().Name.Replace("Reward", "")).Order());
        Assert.Equal(1, rewards.OfType<MatchReward>().Single().RankingPosition);
        Assert.True(Profile.Level >= 3);
        Assert.Equal((1, 1, 1, 3, 1), (Profile.MatchesPlayed, Profile.MatchesCompleted, Profile.MatchesWon, Profile.Kills, Profile.Deaths));
    }

    /// <summary>In the longest frames too, and for those who can't wait.</summary>
    [Theory]
    [InlineData(0.02, false)]
    [InlineData(0.02, true)]
    [InlineData(0.1, false)]
    [InlineData(0.1, true)]
    public void The_summary_ends_with_the_level_the_xp_and_the_money_of_the_profile(double frame, bool isHurried)
    {
        StartFight("Deathmatch");
        RetentionManager.Instance.SetActiveDailies([RetentionManager.Instance.GetDaily("NO_HARD_FEELINGS")!]);
        WreckEachOther(3);
        Round.EndRound();
        // Long enough for the victory stage to be the top menu. The cast below throws if another
        // one is there.
        Pass(7.5);
        ((VictoryStageMenu)MenuManager.TopMenu!).ContinueButton.Press();
        Pass(0.1);
        var summary = (MatchSummaryMenu)MenuManager.TopMenu!;
        // The limit of 60 seconds of game time, about 3000 steps of 0.02 or 600 of 0.1, lets a
        // display that never finishes fail at the assertions instead of hanging the test.
        for (double time = 0; time < 60 && !summary.EarningsDisplay.IsDone; time += frame)
        {
            if (isHurried) summary.RewardDisplay.HurryOn();
            FrameLoop.Step(frame);
        }
        Pass(1);
        Assert.True(Profile.Level >= 3);
        Assert.Equal((Profile.Level, $"{Profile.Xp:N0}/{Profile.Rank!.MaxXp:N0}", $"{Dollars:N0}"),
            (summary.XpProgressDisplay.CurrentRankDisplay.Rank!.Level, summary.XpProgressDisplay.LevelXpText.Text, summary.EarningsDisplay.BalanceDisplay.SoftCounter.ValueText.Text));
    }

    [Fact]
    public void Statistics_count_what_the_player_does_and_suffers()
    {
        string folder = NewFolder().FullName;
        // The first file makes the manager use the Ledger as its integration, the second is the
        // template that it names. They must be mounted before the match starts, or events would go
        // by uncounted.
        foreach (var (path, xml) in new[] { ("Managers/AnalyticsManager", """<AnalyticsManager IntegrationTemplates="Test/Ledger" />"""), ("Test/Ledger", "<Ledger />") })
        {
            string file = Path.Combine(folder, "Assets", path + ".xml");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, $"<Object> {xml} </Object>");
        }
        Assets.Mount(folder);
        StartFight("Deathmatch");
        Wreck(Bots[0].Car!, Me.Car);
        // One bot wrecks another here, which must add neither a kill nor a death to the player's
        // statistics. The names are compared in sequence, so the kill before it and the death
        // after it must also be told in that order.
        Wreck(Bots[1].Car!, Bots[0].Car);
        Wreck(Me.Car!, Bots[1].Car);
        Pass(0.1);
        Round.EndRound();
        Pass(0.1);
        Assert.Equal(["player.stats.kills", "player.stats.deaths", "player.stats.match.completed"], Ledger.Names.Where(name => name.StartsWith("player.stats", StringComparison.Ordinal)));
    }

    [Fact]
    public void Both_event_files_tell_each_event_of_a_match_once()
    {
        // The folder can still hold files of earlier matches, whose events would be read as those
        // of this one.
        foreach (string file in Directory.Exists(App.ServicesFolder) ? Directory.GetFiles(App.ServicesFolder, "*.jsonl") : []) File.Delete(file);
        StartFight("Deathmatch");
        WreckEachOther(1);
        Round.EndRound();
        Pass(4);
        // The events must have reached the disk before they are read back.
        Files.FinishWriting();
        string[] plain = ReadEvents("events"), underscored = ReadEvents("events-underscored");
        // The death comes first, since WreckEachOther has the player wrecked before he strikes
        // back.
        Assert.Equal(["player.stats.deaths", "player.stats.kills", "player.stats.match.completed"], plain.Where(name => name.StartsWith("player.stats", StringComparison.Ordinal)));
        Assert.Equal(plain.Select(name => name.Replace('.', '_')), underscored);
    }

    /// <summary>
    /// Each line is a JSON document of its own. One without an "event" property throws, and so
    /// fails the test that reads it.
    /// </summary>
    static string[] ReadEvents(string file) =>
        [.. File.ReadLines(Path.Combine(App.ServicesFolder, file + ".jsonl")).Select(line => JsonDocument.Parse(line).RootElement.GetProperty("event").GetString()!)];

    [Fact]
    public void Each_round_adds_only_what_is_new_and_pays_once()
    {
        // The password keeps host and session together after the whistle. A public game
        // disconnects there, and no second round could start.
        StartFight("Deathmatch", password: "friends");
        for (int round = 1; round <= 2; round++)
        {
            if (round > 1)
            {
                Round.StartRound();
                PassUntilGo();
            }
            Wreck(Me.Car!, Bots[0].Car!);
            Round.EndRound();
            // Taken between the whistle and the payment, so the rise seen after 3.2 seconds
            // belongs to this round alone. The counts run on over the rounds: after the second,
            // two matches are played, two deaths are noted and none is won.
            int dollars = Dollars;
            Pass(3.2);
            Assert.Equal((round, round, 0), (Profile.MatchesPlayed, Profile.Deaths, Profile.MatchesWon));
            Assert.True(Dollars > dollars);
        }
        int paid = Dollars;
        RewardStorage.ExtendRewards(); // Whoever skips the cards has them in the store still.
        Assert.Equal(paid, Dollars);
    }

    [Theory]
    [InlineData("in the round", 0, 0)]
    [InlineData("after the whistle", 1, 1)]
    public void Who_leaves_early_is_paid_on_the_way_out_if_he_has_played_to_the_end(string when, int completed, int won)
    {
        StartFight("Deathmatch");
        WreckEachOther(2);
        int dollars = Dollars;
        if (when == "after the whistle") Round.EndRound();
        Pass(0.5);
        NetplayManager.Disconnect();
        Pass(5);
        Assert.Equal((1, completed, won), (Profile.MatchesPlayed, Profile.MatchesCompleted, Profile.MatchesWon));
        // Money must rise for him who left after the whistle, and must stay exactly the same for
        // him who left during the round, though his match still counts as played.
        Assert.Equal(completed == 1, Dollars > dollars);
        Assert.Equal(completed, RewardStorage.Rewards.OfType<MatchReward>().Count());
    }

    [Theory]
    [InlineData("before the payment", 1)]
    [InlineData("at the podium", 5)]
    public void Who_closes_the_window_after_the_whistle_finds_all_of_it_in_the_next_run(string when, double seconds)
    {
        StartFight("Deathmatch");
        WreckEachOther(1);
        Round.EndRound();
        // Other tests wait 3.2 seconds for the payment. One second falls short of that, five go
        // beyond it, and the result must be the same.
        Pass(seconds);
        App.ShutDown();
        // The cards are taken out before the next run begins, as the measure for what its profile
        // must hold: their xp from zero, and their money on top of 2400.
        var cards = RewardStorage.ConsumeRewards();
        BeginAnotherRun();
        HalcyraCore.KickStart();
        Pass(0.1);
        Assert.True(Profile.MatchesCompleted == 1 && cards.OfType<MatchReward>().Count() == 1, when);
        Assert.Equal((cards.Sum(card => card.Xp), 2400 + cards.Sum(card => card.CurrencyAmounts.Sum(amount => amount.Amount))), (Xp, Dollars));
        Assert.Equal(1, ChallengeManager.Instance.GetChallenge("REVENGE")!.CompletionCount);
    }

    [Fact]
    public void Bots_of_this_host_gain_nothing_for_the_player()
    {
        StartFight("Deathmatch");
        Wreck(Bots[1].Car!, Bots[0].Car!);
        Pass(0.1);
        Assert.True(Bots[0].Score > 100); // His first dent has counted.
        Assert.Equal((0, 0), (Profile.Xp, RewardStorage.Rewards.Count));
    }

    /// <summary>A client may say anything.</summary>
    [Fact]
    public void A_challenge_counts_only_as_often_as_it_can_have_been_done()
    {
        // The test sets Kills and Deaths by hand and claims challenges as a client would. The host
        // must weigh each claim against these numbers: one kill without a death allows FIRST_BLOOD
        // but no REVENGE, five kills and one death allow REVENGE and KILLSTREAK_FIVE, and COMEBACK
        // has to wait for the third death. Claims run in the order of the names, so a name that
        // comes twice shows that the second claim earns nothing.
        StartFight("Deathmatch");
        Assert.Equal(0, Claim("REVENGE"));
        Assert.Equal(0, Claim("FIRST_PLACE")); // The round runs.
        Assert.Equal(0, Claim("FLAGHUNT_COMPLETION"));
        Me.Kills = 1;
        Assert.Equal([0, 0, 0, 0], ((string[])["REVENGE", "COMEBACK", "KILLSTREAK_THREE", "KILLSTREAK_FIVE"]).Select(Claim));
        Assert.Equal([25, 0], ((string[])["FIRST_BLOOD", "FIRST_BLOOD"]).Select(Claim));
        (Me.Kills, Me.Deaths) = (5, 1);
        Assert.Equal([20, 0, 70, 0, 0], ((string[])["REVENGE", "REVENGE", "KILLSTREAK_FIVE", "KILLSTREAK_FIVE", "COMEBACK"]).Select(Claim));
        Me.Deaths = 3;
        Assert.Equal([30, 0], ((string[])["COMEBACK", "COMEBACK"]).Select(Claim));
        Round.EndRound();
        Pass(0.1);
        Assert.Equal(0, Claim("FIRST_PLACE")); // It was told at the whistle.
        Assert.Equal(40, Claim("SECOND_PLACE"));
        Assert.Equal(0, Claim("SECOND_PLACE"));
    }

    /// <summary>
    /// Sends the claim as a message to the host, gives it 0.1 seconds to arrive, and returns by how
    /// much the score has grown. Zero means refused. Other points won in that moment would be
    /// counted too, so nothing else may happen meanwhile.
    /// </summary>
    static int Claim(string challenge)
    {
        int score = Me.Score;
        ServerTransport.Send(MatchMessage.ChallengeCompleted, new ChallengeCompletedMessage { ControllerId = Me.ControllerId, ChallengeId = challenge });
        Pass(0.1);
        return Me.Score - score;
    }

    static void StartFight(string mode, string password = "")
    {
        Start(mode, 2, password: password);
        PassUntilGo();
        StopDrivers();
    }

    /// <summary>The player is wrecked, takes revenge, and goes on.</summary>
    static void WreckEachOther(int wrecks)
    {
        // The first car is the one that is wrecked, the second the one that gets the credit.
        Wreck(Me.Car!, Bots[0].Car!);
        for (int i = 0; i < wrecks; i++)
        {
            // A wrecked driver gets his next car after about five seconds, and without this wait
            // there would be no car to wreck. A call with 3 thus gives the player one death and
            // three kills in some 16 seconds.
            Pass(5.2);
            Wreck(Bots[0].Car!, Me.Car!);
        }
        Pass(0.2);
    }
}
