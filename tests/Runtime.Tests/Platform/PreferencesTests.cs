/*
 * Checks what Preferences and Device.Id carry over when BeginAnotherRun starts the next run, and
 * how a damaged preferences.json is replaced.
 */
namespace Tests;

public class PreferencesTests : RuntimeTest
{
    static string FilePath => Path.Combine(App.DataFolder, "preferences.json");

    [Fact]
    public void Values_come_back_in_the_next_run()
    {
        Preferences.Set("fps", 60);
        Preferences.Set("volume", 0.3f);
        Preferences.Set("name", "Zoë");
        // JSON has no number for NaN. This value must not spoil the others, and reading it later
        // yields the fallback, 2.
        Preferences.Set("broken", float.NaN);
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        Preferences.Flush();
        BeginAnotherRun();
        Assert.Equal((60, 0.3f, "Zoë", false), (Preferences.GetInt("fps"), Preferences.GetFloat("volume"), Preferences.GetText("name"), Preferences.Has("gone")));
        Assert.Equal(2, Preferences.GetFloat("broken", 2));
        // A value of another kind counts as missing: "name" holds text, so GetInt gives 5.
        Assert.Equal((5, "none"), (Preferences.GetInt("name", 5), Preferences.GetText("other", "none")));
    }

    [Fact]
    public void A_device_keeps_its_id_even_if_the_first_run_crashes()
    {
        string id = Device.Id;
        // No Flush comes first, so reading the id must be enough to store it.
        BeginAnotherRun();
        Assert.Equal(id, Device.Id);
    }

    /// <summary>
    /// The cases are a file cut short, a key given twice, and valid JSON that is no object.
    /// </summary>
    [Theory]
    [InlineData("{ \"fps\": 6")]
    [InlineData("{ \"fps\": 6, \"fps\": 7 }")]
    [InlineData("[]")]
    public void A_damaged_file_is_set_aside_and_a_fresh_one_begun(string content)
    {
        File.WriteAllText(FilePath, content);
        BeginAnotherRun();
        Assert.False(Preferences.Has("fps"));
        Preferences.Set("fps", 30);
        Preferences.Flush();
        BeginAnotherRun();
        Assert.Equal(30, Preferences.GetInt("fps"));
        Assert.Equal(content, File.ReadAllText(FilePath + ".damaged"));
        Assert.Single(Complaints);
        File.Delete(FilePath + ".damaged");
    }
}
