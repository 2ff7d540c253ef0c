/*
 * Runs the game's storage on real files and checks that a player's progress survives restarts,
 * crashes, failed writes and damaged files. Setting IsSavePending only asks for a write, which a
 * later frame begins; FinishSaves sees it through, while FrameLoop.Step followed by
 * Files.FinishWriting lets a test stop in between. ProfileAutoSaver puts its own delay before such
 * a request. Restart ends the run in good order, but with crash: true only what already lies on
 * the disk comes back, so tests use it to prove that something was written.
 */
using Halcyra.Economy;
using Halcyra.Storage;

namespace Tests.Storage;

public class ProfileTests : StorageTest
{
    [Fact]
    public void A_profile_comes_back_after_a_restart()
    {
        Start();
        string id = Profile.PlayerId;
        Console.Submit("name Ada");
        // The numbers are the currencies: 0 is the soft one, 1 the hard one. The hard one starts
        // at nothing, so adding 20 gives 20.
        Console.Submit("profile_setcurrency 0 2400");
        Console.Submit("profile_addcurrency 1 20");
        Profile.Properties.SetBool("MUSIC", false);
        Profile.Billing.History.SetInt32("GEARS_115", 2);
        Restart();
        Assert.Equal((id, "Ada"), (Profile.PlayerId, Profile.PlayerName));
        Assert.Equal((2400, 20), (Profile.GetCurrencyAmount(CurrencyType.Soft), Profile.GetCurrencyAmount(CurrencyType.Hard)));
        Assert.False(Profile.Properties.GetBool("MUSIC", true));
        Assert.Equal(2, Profile.Billing.History.GetInt32("GEARS_115", 0));
        // META comes last, behind the directories of the modules.
        Assert.Equal(["BILLING", "ECONOMY", "INVENTORY", "PROPERTIES", "META"], Profile.RootDir!.ChildNodes.Select(node => node.Name));
        Assert.Empty(Complaints);
    }

    /// <summary>A module that joins when the profile is announced still loads from the file, and one listener that fails harms nobody.</summary>
    [Fact]
    public void Events_come_in_order()
    {
        var seen = new List<string>();
        void Listen()
        {
            seen.Clear();
            // The first listener throws on purpose. The second must still be called, and the
            // failure is found among the complaints.
            PlayerProfileManager.OnProfileCreated += _ => throw new InvalidOperationException("first listener");
            PlayerProfileManager.OnProfileCreated += profile => { seen.Add("created"); profile.AddModule(new Garage(profile, seen)); };
            PlayerProfileManager.OnPlayerNameChanged += _ => seen.Add("name");
            PlayerProfileManager.OnProcessProfile += _ => seen.Add("process");
            PlayerProfileManager.OnProfileLoaded += _ => seen.Add("loaded");
            PlayerProfileManager.BindProfileLoaded<PlayerProfile>(_ => seen.Add("typed"));
            PlayerProfileManager.OnProfileSaved += _ => seen.Add("saved");
        }
        // The events fire during the start, so listening has to begin before it.
        Listen();
        Start();
        // Without a file nothing is loaded, and the new profile is written at once.
        Assert.Equal("created in-slot process loaded typed save saved", string.Join(' ', seen));

        App.ShutDown();
        BeginAnotherRun();
        // The listeners of the first run are gone by now, or each word would appear twice. Listen
        // also clears what the shutdown may have added.
        Listen();
        Start();
        // This time there is a file, so load comes before in-slot, and no write follows.
        Assert.Equal("created load in-slot process loaded typed", string.Join(' ', seen));
        Assert.All(Complaints, line => Assert.Contains("first listener", line));
    }

    [Fact]
    public void Many_requests_make_one_write()
    {
        Start();
        int saves = 0;
        PlayerProfileManager.OnProfileSaved += _ => saves++;
        // The request is a flag and not a queue, so ten of them in one frame are one.
        for (int i = 0; i < 10; i++) PlayerProfileManager.IsSavePending = true;
        FinishSaves();
        Assert.Equal(1, saves);
    }

    /// <summary>Requests at these seconds after the last write are answered by a write at this one, also in a paused game.</summary>
    [Theory]
    [InlineData(5.0, 1.0)]
    [InlineData(12.0, 10.0)]
    [InlineData(8.0, 1.0, 3.0, 4.5, 6.0)]
    [InlineData(11.0, 1.0, 2.0, 3.0, 4.0, 5.0, 6.0, 7.0, 8.0, 9.0, 10.0, 11.0, 12.0, 13.0)]
    public void The_auto_saver_waits_for_calm(double expected, params double[] requests)
    {
        Start();
        // A paused game stops the scaled time, so the saver must go by the unscaled one.
        Clock.TimeScale = 0;
        // This write is the zero from which the seconds of the cases are counted.
        Profile.Save();
        double start = Clock.UnscaledTime, saved = 0;
        PlayerProfileManager.OnProfileSaved += _ => saved = Clock.UnscaledTime - start;
        // Ends with the first write or after 80 steps, which are 20 seconds. The cases fit these
        // rules: two seconds after the last request, but at least five after the last write and at
        // most ten after the first request. So 1 gives 5, 10 gives 12, 6 gives 8, and a request
        // each second from 1 on gives 11.
        for (int i = 0; saved == 0 && i < 80; i++)
        {
            if (requests.Contains(Clock.UnscaledTime - start)) ProfileAutoSaver.Instance.TriggerSave();
            // Quarters of a second are exact in binary, which the comparisons by equality rely on.
            FrameLoop.Step(0.25);
            FinishSaves();
        }
        Assert.Equal(expected, saved);
    }

    [Fact]
    public void A_change_during_a_write_is_written_too()
    {
        Start();
        PlayerProfileManager.IsSavePending = true;
        // The frame begins the write with the old amount. The change after it can reach the disk
        // only by another write.
        FrameLoop.Step(0.02);
        Profile.SetCurrencyAmount(CurrencyType.Soft, 7);
        ProfileAutoSaver.Instance.TriggerSave();
        FinishSaves();
        // Eleven seconds are more than the auto saver's longest wait.
        Pass(11);
        FinishSaves();
        Restart(crash: true);
        Assert.Equal(7, Profile.GetCurrencyAmount(CurrencyType.Soft));
    }

    /// <summary>A write that began before the question doesn't count.</summary>
    [Fact]
    public void Whoever_asks_hears_whether_his_change_lies_on_the_disk()
    {
        Start();
        PlayerProfileManager.IsSavePending = true;
        FrameLoop.Step(0.02);
        Profile.SetCurrencyAmount(CurrencyType.Soft, 7);
        // Null means that there is no answer yet.
        bool? isSaved = null;
        PlayerProfileManager.WhenSaved(saved => isSaved = saved);
        for (int i = 0; i < 9 && isSaved is null; i++)
        {
            // The steps take no time, so the answer can't depend on the auto saver's delay. Each
            // round lets a write begin and end, and there must be an answer within nine.
            FrameLoop.Step(0);
            Files.FinishWriting();
        }
        // The crash follows right after the answer, so a yes given too early would lose the 7.
        Restart(crash: true);
        Assert.True(isSaved);
        Assert.Equal(7, Profile.GetCurrencyAmount(CurrencyType.Soft));

        PlayerProfileManager.Instance.DeleteProfile(Profile);
        PlayerProfileManager.WhenSaved(saved => isSaved = saved);
        // Without a profile the answer comes at once, with no frame between. It was true before,
        // so the false can only be the new one.
        Assert.False(isSaved);
    }

    [Fact]
    public void A_write_that_failed_is_tried_again()
    {
        Start();
        string folder = PlayerProfileManager.GetProfileDirectoryPath(0);
        Directory.Delete(folder, recursive: true);
        // A file with the folder's name makes the write fail.
        File.WriteAllText(folder, "in the way");
        Profile.SetCurrencyAmount(CurrencyType.Soft, 7);
        PlayerProfileManager.IsSavePending = true;
        FinishSaves();
        Assert.NotEmpty(Complaints);

        File.Delete(folder);
        // Nobody asks again after the failure. The new attempt has to come by itself, and it must
        // make the folder anew.
        Pass(11);
        FinishSaves();
        Restart(crash: true);
        Assert.Equal(7, Profile.GetCurrencyAmount(CurrencyType.Soft));
    }

    [Fact]
    public void A_deleted_profile_never_returns()
    {
        Start();
        Console.Submit("name Ada");
        FinishSaves();
        File.WriteAllText(ProfilePath + ".bak.tmp", "left by a crash");
        // One request is still waiting when the profile is deleted and two more come afterwards.
        // None of them may bring a file back, and the half-written backup must go too.
        PlayerProfileManager.IsSavePending = true;
        Console.Submit("profile_delete");
        Console.Submit("profile_save");
        PlayerProfileManager.IsSavePending = true;
        FinishSaves();
        App.ShutDown();
        Assert.Empty(Directory.GetFiles(PlayerProfileManager.GetProfileDirectoryPath(0)));

        BeginAnotherRun();
        Start();
        Assert.Equal(PlayerProfile.DefaultPlayerName, Profile.PlayerName);
    }

    [Fact]
    public void A_replaced_profile_cant_overwrite_the_new_one()
    {
        Start();
        var old = Profile;
        old.SetCurrencyAmount(CurrencyType.Soft, 7);
        old.Save();
        PlayerProfileManager.Instance.LoadMainProfile();
        // The replaced object still works in memory, but its Save must no longer touch the file,
        // or the 0 would win over the 7.
        old.SetCurrencyAmount(CurrencyType.Soft, 0);
        old.Save();
        Restart(crash: true);
        Assert.Equal(7, Profile.GetCurrencyAmount(CurrencyType.Soft));
    }

    [Theory]
    [InlineData(false, "played elsewhere")]
    [InlineData(true, "played here")]
    public void A_game_started_twice_keeps_what_was_played(bool isPlayed, string expected)
    {
        Start();
        // Two games on one file are imitated with copies of it: start is what both began with,
        // other is what the second one left behind.
        byte[] start = File.ReadAllBytes(ProfilePath);
        Profile.PlayerName = "played elsewhere";
        Profile.Save();
        byte[] other = File.ReadAllBytes(ProfilePath);
        // The earlier content is put back so that the next run loads it, as if the other game
        // hadn't saved yet.
        File.WriteAllBytes(ProfilePath, start);

        Restart(crash: true);
        File.WriteAllBytes(ProfilePath, other);
        // Makes the file clearly newer than the one this run has loaded, however quickly the test
        // runs.
        File.SetLastWriteTimeUtc(ProfilePath, DateTime.UtcNow.AddSeconds(1));
        // Only a run in which something was played may replace the other's file when it shuts
        // down.
        if (isPlayed) PlayerProfileManager.Instance.SetPlayerName("played here");
        Restart();
        Assert.Equal(expected, Profile.PlayerName);
    }

    [Fact]
    public void Unreadable_profiles_give_way_to_a_new_one_and_are_kept()
    {
        Start();
        Restart();
        // Twenty bytes are too few for a profile. The backup gets the same ones, so there is
        // nothing left to fall back on.
        byte[] damaged = File.ReadAllBytes(ProfilePath)[..20];
        File.WriteAllBytes(ProfilePath, damaged);
        File.WriteAllBytes(ProfilePath + ".bak", damaged);
        Restart(crash: true);
        Assert.True(Profile.IsLoaded);
        Assert.Equal(damaged, File.ReadAllBytes(ProfilePath + ".damaged"));
        Assert.Contains(Complaints, line => line.Contains("Failed to load player profile"));
    }

    /// <summary>The disk is write-protected or another program holds the file: tomorrow it may be readable.</summary>
    [Fact]
    public void An_unreadable_profile_that_cant_be_set_aside_is_never_overwritten()
    {
        Start();
        File.WriteAllText(ProfilePath, "damaged");
        Directory.CreateDirectory(ProfilePath + ".damaged"); // In the way.
        Restart(crash: true);
        Assert.True(Profile.IsLoaded);
        // The new profile works in memory only. Neither a request nor the shutdown may write it
        // over the file that couldn't be moved.
        PlayerProfileManager.IsSavePending = true;
        FinishSaves();
        App.ShutDown();
        Assert.Equal("damaged", File.ReadAllText(ProfilePath));
        Directory.Delete(ProfilePath + ".damaged");
    }

    [Fact]
    public void Other_slots_have_files_of_their_own()
    {
        Start();
        var manager = PlayerProfileManager.Instance;
        var guest = manager.LoadProfile(3, createIfMissing: false)!;
        Assert.EndsWith("_3", guest.PlayerId);
        Assert.True(PlayerProfileManager.ProfileFileExists(3));
        Assert.NotSame(guest, PlayerProfile.Main);
        Assert.Empty(Complaints);

        // 8 and -1 lie outside the slots. Even with createIfMissing they give null and one
        // complaint each.
        Assert.Null(manager.LoadProfile(8, createIfMissing: true));
        Assert.Null(manager.LoadProfile(-1, createIfMissing: true));
        Assert.Equal(2, Complaints.Count);
    }

    [Fact]
    public void The_global_storage_is_saved_on_request()
    {
        Start();
        Assert.True(File.Exists(GlobalStorageManager.GlobalStoragePath));
        // The start has already written the file. Once it is deleted, only the request still open
        // at the shutdown can bring it back.
        File.Delete(GlobalStorageManager.GlobalStoragePath);
        GlobalStorageManager.IsSavePending = true;
        App.ShutDown();
        Assert.True(File.Exists(GlobalStorageManager.GlobalStoragePath));
    }

    /// <summary>Or it could say after a power cut that the player has got what his profile lacks.</summary>
    [Fact]
    public void The_global_storage_never_runs_ahead_of_the_profile()
    {
        Start();
        FinishSaves();
        File.Delete(GlobalStorageManager.GlobalStoragePath);
        PlayerProfileManager.Instance.StartRoutine(AskBehindTheProfileManager());
        FrameLoop.Step(0.02);
        Files.FinishWriting();
        // The profile's request is still open although the frame is over, so it came after the
        // manager's turn. The global storage must then wait as well, even though its own request
        // was made at the same moment.
        Assert.True(PlayerProfileManager.IsSavePending);
        Assert.False(File.Exists(GlobalStorageManager.GlobalStoragePath));
        FinishSaves();
        Assert.True(File.Exists(GlobalStorageManager.GlobalStoragePath));

        Profile.SetCurrencyAmount(CurrencyType.Soft, 7);
        PlayerProfileManager.IsSavePending = true;
        // A direct Save has to bring the profile to the disk too, or the crash would lose the 7.
        GlobalStorage.Instance.Save();
        Restart(crash: true);
        Assert.Equal(7, Profile.GetCurrencyAmount(CurrencyType.Soft));
    }

    static IEnumerator<Wait> AskBehindTheProfileManager()
    {
        // Waits for the next frame and then sets both flags in the middle of it.
        yield return Wait.Frame;
        PlayerProfileManager.IsSavePending = GlobalStorageManager.IsSavePending = true;
    }

    /// <summary>
    /// Stores nothing and only notes which of its methods is called and when.
    /// </summary>
    sealed class Garage(PlayerProfile profile, List<string> seen) : ProfileModule(profile, "GARAGE")
    {
        protected override void Save(Node moduleNode) => seen.Add("save");
        protected override void Load(Node moduleNode) => seen.Add("load");
        protected override void OnLoadedInternal() => seen.Add("in-slot");
    }
}
