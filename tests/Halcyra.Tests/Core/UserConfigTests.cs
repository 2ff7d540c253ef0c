/*
 * Checks how the player's config file is read at start and rewritten by console_save. A test that
 * needs an earlier file writes it before HalcyraCore.KickStart, which reads it, then changes
 * variables through the console and compares the exact text that SaveAndRead returns. All tests
 * share the variable test_volume, which has the default 50 and is archived.
 */
namespace Tests.Core;

/// <summary>What the player changed holds from run to run.</summary>
public class UserConfigTests : CoreTest
{
    static string ConfigFile => Path.Combine(App.DataFolder, "config.txt");

    readonly IntConVar volume;

    public UserConfigTests()
    {
        // The file outlives a test, so a leftover would be read by the next one as the player's
        // own choices.
        File.Delete(ConfigFile);
        volume = new("test_volume", 50, flags: ConFlags.Archive);
    }

    static string SaveAndRead()
    {
        Console.Submit("console_save");
        // Saving may still be under way when the command returns, and reading without this wait
        // could find the old text.
        Files.FinishWriting();
        return File.ReadAllText(ConfigFile);
    }

    [Fact]
    public void Changed_variables_are_written_and_those_that_are_archived_only()
    {
        // Has no Archive flag, so its change to 77 must not reach the file.
        _ = new IntConVar("test_other", 50);
        HalcyraCore.KickStart();
        Console.Submit("test_other 77");
        Console.Submit("test_volume 77");
        Assert.Equal("test_volume 77\n", SaveAndRead());
    }

    [Fact]
    public void A_value_survives_a_run_that_leaves_it_alone()
    {
        File.WriteAllText(ConfigFile, "test_volume 77\n");
        HalcyraCore.KickStart();
        Assert.Equal(77, volume.Value);
        // No command touched the variable in this run, so the line can only come from what was
        // read at the start.
        Assert.Equal("test_volume 77\n", SaveAndRead());
    }

    [Fact]
    public void A_choice_that_happens_to_be_the_default_stays_a_choice()
    {
        File.WriteAllText(ConfigFile, "test_volume 50\n");
        HalcyraCore.KickStart();
        Assert.Equal("test_volume 50\n", SaveAndRead());
    }

    [Fact]
    public void Lines_that_nobody_knows_or_came_to_stay_in_the_file()
    {
        _ = new ConCommand("fail", () => throw new InvalidOperationException("no"));
        // The failing command ends the reading: test_volume stays at 60, and neither the 70 nor
        // "last 1" is carried out. Saving still keeps the comment and the unknown lines in place,
        // but leaves one line for test_volume, the first, with the current value.
        File.WriteAllText(ConfigFile, "// mine\nnext_version 1\ntest_volume 60\nfail\ntest_volume 70\nlast 1\n");
        HalcyraCore.KickStart();
        Assert.Equal(60, volume.Value);
        Assert.Equal("// mine\nnext_version 1\ntest_volume 60\nfail\nlast 1\n", SaveAndRead());
    }

    /// <summary>His key bindings, as Controls.txt shows him.</summary>
    [Fact]
    public void What_the_player_writes_into_the_file_meanwhile_stays_there()
    {
        File.WriteAllText(ConfigFile, "bind x y\n");
        HalcyraCore.KickStart();
        Console.Submit("test_volume 60");
        Assert.Equal("bind x y\ntest_volume 60\n", SaveAndRead());
        // The file is edited while the game runs and holds 70 where the last save wrote 60. With
        // no newer choice from the console, the next save takes the file's value over into the
        // variable. The 80 submitted afterwards is newer than the file and replaces that line
        // where it stands.
        File.WriteAllText(ConfigFile, "bind f horn\ntest_volume 70\n");
        Assert.Equal("bind f horn\ntest_volume 70\n", SaveAndRead());
        Assert.Equal(70, volume.Value);
        Console.Submit("test_volume 80");
        Assert.Equal("bind f horn\ntest_volume 80\n", SaveAndRead());
    }

    [Fact]
    public void What_is_chosen_after_the_players_own_commands_holds()
    {
        // Sets the variable from within a command, so the file has no test_volume line of its own.
        // The chosen 80 must be written below "quiet", since a line above it would be overruled by
        // the 10 in the next run.
        _ = new ConCommand("quiet", () => volume.Value = 10);
        File.WriteAllText(ConfigFile, "quiet\n");
        HalcyraCore.KickStart();
        Console.Submit("test_volume 80");
        Assert.Equal("quiet\ntest_volume 80\n", SaveAndRead());
    }

    [Fact]
    public void A_disk_that_takes_nothing_is_reported_once()
    {
        HalcyraCore.KickStart();
        Directory.CreateDirectory(ConfigFile); // In the way of the file.
        Console.Submit("console_save");
        Console.Submit("console_save");
        Files.FinishWriting();
        Directory.Delete(ConfigFile);
        // With the folder gone saving works again, and as no archived variable was changed, the
        // file comes out empty. Both failed attempts together leave a single complaint.
        Assert.Equal("", SaveAndRead());
        Assert.Contains("while trying to save the user config", Assert.Single(Complaints));
    }

    [Fact]
    public void Nothing_is_written_before_the_old_file_was_read()
    {
        File.WriteAllText(ConfigFile, "test_volume 77\n");
        // This config from the resources runs before the player's file is read. If its
        // console_save wrote at once, the 77 would be lost.
        Mount(("Assets/Cfg/config.txt", "console_save"));
        HalcyraCore.KickStart();
        Assert.Equal(77, volume.Value);
    }

    [Fact]
    public void Configs_run_in_their_order()
    {
        var order = new List<string>();
        _ = new ConCommand("note", arguments => order.Add(arguments[0]));
        // Mounted out of order on purpose, so the result shows the order of the framework and not
        // that of the files. The comment line and the "\r\n" ending also have to be coped with,
        // and the player's file comes last, so that it can overrule all the others.
        Mount(("Assets/Cfg/autoexec.txt", "// first\nnote auto"), ("Assets/Cfg/early_config.txt", "note early"),
            ("Assets/Cfg/config_desktop.txt", "note desktop\r\nnote end"), ("Assets/Cfg/config.txt", "note late"));
        File.WriteAllText(ConfigFile, "note player");
        HalcyraCore.KickStart();
        Assert.Equal(["early", "late", "desktop", "end", "auto", "player"], order);
        Console.Submit("exec missing");
        Assert.Equal("Could not find config file \"missing\" in resources.", Assert.Single(Complaints));
    }
}
