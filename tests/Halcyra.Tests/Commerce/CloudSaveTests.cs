/*
 * Plays runs of the game on one or two machines against a pretended cloud and checks which profile
 * survives. Dollars are the marker: each run sets its own amount, and a later run shows which one
 * came through. Start, End and Restart separate the runs, and a name given to the latter two
 * chooses the machine that plays next. Cloud and SignIn are told to delay, fail or change records,
 * and questions collects each choice put to the player.
 */
using Halcyra.Commerce;
using Halcyra.Storage;

namespace Tests.Commerce;

/// <summary>The profile and its copy in the cloud, on one machine and on two.</summary>
public class CloudSaveTests : CloudTest
{
    readonly List<ProfileQuestion> questions = [];

    /// <summary>Plays on a machine until the cloud has so many dollars.</summary>
    void PlayFirst(int dollars)
    {
        Start();
        Dollars = dollars;
        SaveAndUpload();
    }

    void AnswerQuestions(bool takesCloud) => PlayFabManager.OnQuestion += question =>
    {
        questions.Add(question);
        // Answered within the event, so the run goes on without waiting; the list keeps the
        // question for the checks at the end.
        question.Answer(takesCloud);
    };

    [Fact]
    public void An_empty_machine_makes_no_profile_before_it_has_asked_the_cloud()
    {
        PlayFirst(700);
        string id = Profile.PlayerId;
        End("second");
        Cloud.Delay = 1;
        HalcyraCore.KickStart();
        // A hundred steps of 0.02 are 2 seconds, checked frame by frame, because a file that came
        // and went would otherwise be missed.
        for (int i = 0; i < 100; i++)
        {
            FrameLoop.Step(0.02);
            Assert.False(File.Exists(ProfilePath));
        }
        Until(() => PlayerProfileManager.IsProfileLoaded);
        // The id counts as much as the money: a profile newly made here would have another one.
        Assert.Equal((700, id), (Dollars, Profile.PlayerId));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Whoever_has_changed_wins_and_the_last_save_of_a_run_goes_out()
    {
        PlayFirst(700);
        Restart("second");
        Dollars = 800; // Nobody asks for a save: the end of the game makes one.
        Restart("first");
        Assert.Equal(800, Dollars);
        Dollars = 900;
        End(crash: true);
        Start();
        Assert.Equal(800, Dollars); // Never saved.
        Dollars = 950;
        Profile.Save();
        End(crash: true); // Saved, but not sent.
        // This start finds the 950 on the disk and has to send them, which the second machine then
        // proves by receiving them.
        Start();
        Restart("second");
        Assert.Equal(950, Dollars);
    }

    [Fact]
    public void A_save_soon_after_an_upload_goes_out_when_its_time_has_come()
    {
        PlayFirst(700);
        uint version = Cloud.Version;
        Dollars = 710;
        PlayerProfileManager.IsSavePending = true;
        double begin = Clock.UnscaledTime;
        Until(() => Cloud.Version > version);
        // PlayFirst has only just uploaded, so this save has to wait for its turn, but no longer
        // than that.
        Assert.InRange(Clock.UnscaledTime - begin, 9, 12);
        Pass(12);
        Assert.Equal(version + 1, Cloud.Version); // Nothing new, nothing sent.
    }

    [Theory]
    [InlineData(true, 500)]
    [InlineData(false, 900)]
    public void Two_who_have_played_apart_are_one_question_and_none_is_lost(bool takesCloud, int expected)
    {
        PlayFirst(700);
        // Both machines hold the 700 before they part. Then the first plays to 900 without the
        // cloud, and the second uploads 500, so neither profile continues the other.
        End("second");
        Start();
        End("first");
        // With the sign-in refused, the first machine goes on from its local file and its 900
        // can't reach the cloud.
        SignIn.Answer = (false, "no service");
        HalcyraCore.KickStart();
        Pass(0.1);
        PlayFabManager.Instance.LoadLocalProfile();
        Dollars = 900;
        End("second");
        SignIn.Answer = (true, "");
        Start();
        Dollars = 500;
        End("first");
        AnswerQuestions(takesCloud);
        Start();
        var question = Assert.Single(questions);
        Assert.Equal((900, 500), (question.Local.GetCurrencyAmount(default), question.Cloud.GetCurrencyAmount(default)));
        Assert.Equal(expected, Dollars);
        string kept = Assert.Single(Directory.GetFiles(Path.GetDirectoryName(ProfilePath)!, "kept-*"));
        // The two amounts add up to 1400, so this is the one not chosen: 900 if the cloud's 500
        // was taken. It must be readable from the file kept beside the profile.
        Assert.Equal(1400 - expected, PlayerProfileManager.Instance.ReadProfile(File.ReadAllBytes(kept))!.GetCurrencyAmount(default));
        Restart("second");
        Assert.Equal(expected, Dollars);
        // The answer is settled for the second machine too: it takes the result without another
        // question.
        Assert.Single(questions);
    }

    /// <summary>Each start changes the profile, but nobody has played.</summary>
    [Fact]
    public void Starting_the_game_isnt_playing()
    {
        AnswerQuestions(takesCloud: false);
        PlayFirst(700);
        Restart("second");
        Dollars = 800;
        End("first");
        SignIn.Answer = (false, "no service");
        HalcyraCore.KickStart();
        Pass(0.1);
        PlayFabManager.Instance.LoadLocalProfile();
        End();
        SignIn.Answer = (true, "");
        AnswerQuestions(takesCloud: false);
        // The first machine was started and ended offline without a change of dollars, so the 800
        // of the second must simply replace its 700. A question would be answered for the local
        // side and show as 700.
        Start();
        Assert.Equal(800, Dollars);
        Assert.Empty(questions);
    }

    [Fact]
    public void Who_went_on_with_an_empty_profile_doesnt_put_it_over_the_full_one()
    {
        PlayFirst(700);
        End("second");
        // Enough failures to last through the login, so the player goes on with an empty profile.
        Cloud.Failures = 100;
        HalcyraCore.KickStart();
        Pass(0.2);
        PlayFabManager.Instance.LoadLocalProfile();
        Cloud.Failures = 0;
        PlayFabManager.Instance.LogIn();
        // The same run logs in again and must fetch the 700 instead of uploading its empty
        // profile.
        Until(() => Dollars == 700);
        Assert.Empty(questions);
    }

    [Fact]
    public void Other_values_of_the_player_dont_bring_back_an_old_profile()
    {
        PlayFirst(700);
        // This changes the player's data in the cloud but not his profile. Taken for a newer
        // profile, it would bring 700 back over the 750 saved here.
        Cloud.Put("gift", "250");
        Dollars = 750;
        Profile.Save();
        End(crash: true);
        AnswerQuestions(takesCloud: true);
        Start();
        Assert.Equal(750, Dollars);
        Assert.Empty(questions);
    }

    [Fact]
    public void A_download_waits_until_the_player_is_at_rest()
    {
        PlayFirst(700);
        End("second");
        Start();
        Dollars = 800;
        End("first");
        Cloud.Failures = 100;
        HalcyraCore.KickStart();
        Pass(0.2);
        PlayFabManager.Instance.LoadLocalProfile();
        // Held to tell by reference when the profile has been replaced.
        var old = Profile;
        bool isAtRest = false;
        PlayFabManager.IsPlayerAtRest = () => isAtRest;
        Cloud.Failures = 0;
        PlayFabManager.Instance.LogIn();
        Until(() => PlayFabManager.Instance.CloudSaveSyncer.WaitsForPlayer);
        // Another second shows that the download is held back and not merely slow.
        Pass(1);
        Assert.Same(old, Profile);
        isAtRest = true;
        Until(() => Profile != old);
        Assert.Equal(800, Dollars);
        // Whoever still holds the replaced profile may save it, but its 1 dollar must not reach
        // the file that the next start reads.
        old.SetCurrencyAmount(default, 1);
        old.Save();
        Restart();
        Assert.Equal(800, Dollars);
    }

    [Theory]
    [InlineData(60_000, true)]
    [InlineData(1_100_000, false)]
    public void Profiles_go_both_ways_up_to_a_megabyte(int size, bool fits)
    {
        Start();
        var noise = new byte[size];
        // Random bytes hardly compress, so the profile stays about as large as the case asks; the
        // fixed seed repeats them.
        new Random(1).NextBytes(noise);
        Profile.Properties.SetBlob("NOISE", noise);
        SyncError? error = null;
        PlayFabManager.OnSaveSyncFailed += failed => error = failed;
        if (fits) SaveAndUpload();
        else
        {
            // Lets the pending save be tried now instead of waiting its turn.
            PlayFabManager.ResetUploadLimiter();
            PlayerProfileManager.IsSavePending = true;
            Until(() => error is not null);
            Assert.Equal(SyncErrorType.SerializeSaveData, error!.Value.Type);
            return;
        }
        Restart("second");
        Assert.Equal(noise, Profile.Properties.GetBlob("NOISE", []));
    }

    /// <summary>
    /// The first record isn't Base64 at all; the second is, but holds no profile. Both must fail
    /// alike and leave the local 700 in place.
    /// </summary>
    [Theory]
    [InlineData("no Base64!", SyncErrorType.ReplaceSaveData)]
    [InlineData("AAAA", SyncErrorType.ReplaceSaveData)]
    public void What_is_no_profile_replaces_none(string record, SyncErrorType expected)
    {
        PlayFirst(700);
        End();
        Cloud.Put("profile", record);
        SyncError? error = null;
        PlayFabManager.OnSaveSyncFailed += failed => error = failed;
        HalcyraCore.KickStart();
        Until(() => error is not null);
        Assert.Equal(expected, error!.Value.Type);
        PlayFabManager.Instance.LoadLocalProfile();
        Assert.Equal(700, Dollars);
    }

    [Fact]
    public void A_version_that_moves_under_a_download_is_noticed()
    {
        PlayFirst(700);
        string record = Cloud.Records["profile"].Value;
        End("second");
        Cloud.Meanwhile = () =>
        {
            // Right after the profile was fetched, the same text is put again: the content stays
            // equal and only the version moves, so comparing contents wouldn't notice it.
            if (Cloud.Calls[^1] == "get profile") Cloud.Put("profile", record);
        };
        SyncError? error = null;
        PlayFabManager.OnSaveSyncFailed += failed => error = failed;
        HalcyraCore.KickStart();
        Until(() => error is not null);
        Assert.Equal(SyncErrorType.DownloadSaveDataVersionChanged, error!.Value.Type);
        // A download in doubt must not leave a profile on the empty machine.
        Assert.False(File.Exists(ProfilePath));
    }
}
