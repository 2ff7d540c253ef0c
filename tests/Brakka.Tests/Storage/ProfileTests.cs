/*
 * Checks the player's profile inside the running core: levels, money, names, and what survives
 * saving and loading. The constructor starts the core and lets a moment pass before a test asks
 * for the profile, and StartAgain repeats that for a second run. Challenges and dailies are
 * objects that outlive a load, so several tests load again and look at the same objects.
 */
using Brakka.Progression;
using Brakka.Storage;
using Halcyra.Economy;
using Halcyra.Storage;

namespace Tests;

public class ProfileTests : RuntimeTest
{
    readonly List<string> told = [];

    /// <summary>
    /// Read afresh at each use, because a load returns the profile that is current from then on,
    /// and a reference kept from before could be out of date.
    /// </summary>
    static BrakkaPlayerProfile Profile => BrakkaPlayerProfile.Instance!;

    public ProfileTests()
    {
        HalcyraCore.KickStart();
        Pass(0.1);
    }

    [Fact]
    public void Enough_xp_leads_through_several_levels()
    {
        Profile.OnLevelChanged += profile => told.Add($"level {profile.Level}");
        Profile.OnXpChanged += profile => told.Add($"xp {profile.Xp}");
        // The sum pays for levels 1 and 2 and leaves 7. Each level is told by itself, but the xp
        // only once, after the levels and with the remainder.
        Profile.AddXp(400 + 500 + 7); // What the first two levels take.
        Assert.Equal(["level 2", "level 3", "xp 7"], told);
        Assert.Equal(("Learner III", "Learner IV"), (Profile.Rank!.Name, Profile.NextRank!.Name));
        Profile.SetXp(-5);
        Assert.Equal(0, Profile.Xp);
        // More than all levels take: the level stops at 50, and what is left over is dropped
        // rather than kept, as is the single point added afterwards.
        Profile.AddXp(1_000_000);
        Assert.Equal((50, 0f), (Profile.Level, Profile.LevelProgress));
        Assert.False(Profile.NextRank.Exists());
        Profile.AddXp(1);
        Assert.Equal(0, Profile.Xp);
    }

    [Fact]
    public void Everything_comes_back_in_the_next_run()
    {
        Profile.SetLevel(12, resetXp: true);
        (Profile.Kills, Profile.Deaths, Profile.PlayTime, Profile.MatchesWon) = (7, 2, 90_000, 3);
        Profile.SetCurrencyAmount(CurrencyType.Soft, 5);
        Profile.AddXp(34);
        Profile.Save();
        StartAgain();
        Assert.Equal((12, 34, 7, 2, 90_000u, 3), (Profile.Level, Profile.Xp, Profile.Kills, Profile.Deaths, Profile.PlayTime, Profile.MatchesWon));
        Assert.Equal(3.5f, Profile.KillDeathRatio);
        Assert.Equal(5, Profile.GetCurrencyAmount(CurrencyType.Soft)); // The starting money comes once.
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_player_of_early_games_keeps_what_he_has_earned()
    {
        Assert.Equal((2400, 20), (Profile.GetCurrencyAmount(CurrencyType.Soft), Profile.GetCurrencyAmount(CurrencyType.Hard)));
        Profile.SetCurrencyAmount(CurrencyType.Soft, 9000);
        Profile.SetCurrencyAmount(CurrencyType.Hard, 1);
        // With the flag cleared, the load grants the starting money again, but as a minimum and
        // not as a gift on top: 9000 stays since it is above 2400, and 1 rises to 20, not to 21.
        Profile.HasReceivedStartingCurrency = false;
        Profile.Save();
        PlayerProfileManager.Instance.LoadMainProfile();
        Assert.Equal((9000, 20), (Profile.GetCurrencyAmount(CurrencyType.Soft), Profile.GetCurrencyAmount(CurrencyType.Hard)));
    }

    /// <summary>
    /// The parts of a version compare as numbers: 1.10.2 comes after 1.2, though as text it would
    /// sort before it.
    /// </summary>
    [Theory]
    [InlineData("1.0.0", true)]
    [InlineData("1.1.9", true)]
    [InlineData("1.2.0", false)]
    [InlineData("1.10.2", false)]
    [InlineData("2.0", false)]
    [InlineData("10.0.0", false)]
    public void Only_games_before_1_2_wrote_the_old_form(string version, bool isLegacy)
    {
        Profile.GameVersion = version;
        Assert.Equal(isLegacy, Profile.IsLegacyFormatted);
    }

    /// <summary>Counts and dailies lie on assets, which live longer than a profile.</summary>
    [Fact]
    public void Nothing_is_doubled_or_inherited_however_often_a_profile_is_loaded()
    {
        var revenge = ChallengeManager.Instance.GetChallenge("REVENGE")!;
        var earlyBird = RetentionManager.Instance.GetDaily("EARLY_BIRD")!;
        var special = RetentionManager.Instance.GetDaily("HAT_TRICKS")!;
        revenge.CompletionCount = 5;
        RetentionManager.Instance.SetActiveDailies([earlyBird, special]);
        special.Count(revenge);
        Profile.Save();
        // Were the loaded count added to the one in memory, the first load would already give 10
        // instead of 5.
        for (int i = 0; i < 3; i++) Check(PlayerProfileManager.Instance.LoadMainProfile(), 5);

        // The main file breaks in the middle, and its backup is read into the same modules.
        Profile.Save();
        string path = PlayerProfileManager.GetProfileFilePath(0);
        byte[] content = File.ReadAllBytes(path);
        // The first half stays intact, so some values may have been read before the failure.
        // Reading the backup must still end at 5 and not at a sum.
        content.AsSpan(content.Length / 2).Fill(0xEE);
        File.WriteAllBytes(path, content);
        Check(PlayerProfileManager.Instance.LoadMainProfile(), 5);

        PlayerProfileManager.Instance.DeleteProfile(Profile);
        PlayerProfileManager.Instance.LoadMainProfile();
        // The same challenge object is still in memory, so a load without a saved profile has to
        // reset it.
        Assert.Equal(0, revenge.CompletionCount);
        Assert.Empty(RetentionManager.Instance.ActiveDailies);

        void Check(PlayerProfile profile, int count)
        {
            Assert.Same(profile, Profile);
            Assert.Equal(count, revenge.CompletionCount);
            Assert.Equal([earlyBird, special], RetentionManager.Instance.ActiveDailies);
            Assert.Equal(1, special.GetChallengeCompletionCount(revenge));
        }
    }

    /// <summary>A later game may ask for less.</summary>
    [Fact]
    public void A_daily_that_turns_out_to_be_done_pays_the_profile_that_was_loaded()
    {
        var daily = RetentionManager.Instance.GetDaily("EARLY_BIRD")!;
        RetentionManager.Instance.SetActiveDailies([daily]);
        // The one completion is enough for this daily, but it is saved as not yet completed. The
        // load notices that and pays 250 soft, 5 hard and 350 xp on top of the starting money.
        daily.Restore(hasBeenCompleted: false, [new("FIRST_BLOOD", 1)]);
        Profile.Save();
        PlayerProfileManager.Instance.LoadMainProfile();
        Assert.Equal((2400 + 250, 25, 350), (Profile.GetCurrencyAmount(CurrencyType.Soft), Profile.GetCurrencyAmount(CurrencyType.Hard), Profile.Xp));
        // Saved again after the payment, so the second load must find the daily completed and pay
        // nothing more.
        Profile.Save();
        PlayerProfileManager.Instance.LoadMainProfile();
        Assert.Equal(350, Profile.Xp);
    }

    /// <summary>
    /// Valid names have 3 to 25 characters, both included. The last one has only 11 and fails for
    /// the word inside it.
    /// </summary>
    [Theory]
    [InlineData("Al", false)]
    [InlineData("Ali", true)]
    [InlineData("Twenty-five letters long.", true)]
    [InlineData("Twenty-six letters in all.", false)]
    [InlineData("xXBASTARDXx", false)]
    public void Names_have_a_length_and_manners(string name, bool isValid) =>
        Assert.Equal(isValid, BrakkaPlayerProfileManager.Instance.IsNameValid(name));

    void StartAgain()
    {
        BeginAnotherRun();
        HalcyraCore.KickStart();
        Pass(0.1);
    }
}
